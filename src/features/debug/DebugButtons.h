#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game::debug {

/// Makes the button on the same node press a developer's option.
class OptionButton : public engine::Component {
 public:
  static void Describe(engine::Fields<OptionButton>& fields);
  void OnCreated() override;

 private:
  std::string _option;
};

/// A few of the options on the HUD, for testers of a released game: there while the server says so.
class DebugButtons : public engine::Component {
 public:
  static void Describe(engine::Fields<DebugButtons>& fields);
  void OnCreated() override;

 private:
  engine::Ref<engine::Node> _restartOffers;  // appears once no special offer is left to show
};

}  // namespace game::debug
