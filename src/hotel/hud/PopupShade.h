#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// One shade below all popups, in the colour of the lowest one's backdrop. It stays from one popup to the next, so that
/// the hotel behind them doesn't flash.
class PopupShade : public engine::Component {
 public:
  static void Describe(engine::Fields<PopupShade>&) {}
  void OnUpdate() override;

 private:
  float _seconds = 0;  // since the last popup began to close
};

}  // namespace game
