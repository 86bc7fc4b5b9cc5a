#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game::debug {

/// Presses a developer's option. Its node has a Button.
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
  engine::Ref<engine::Node> _restartOffers;  // once there is nothing left to offer
};

}  // namespace game::debug
