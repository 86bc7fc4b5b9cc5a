#pragma once

#include <vector>

#include "hotel/hud/TrayTile.h"

namespace game {

/// The open tray: its tiles in rows, to the right of the button and upwards, so that the player stays in sight.
class TrayCard : public engine::Component {
 public:
  static void Describe(engine::Fields<TrayCard>&) {}

  /// `top`: how far up there is room, seen from the middle of the button, where the tiles lie while it is closed.
  void Show(const std::vector<TrayTile*>& tiles, bool isOpen, float top, bool isAtOnce);

 private:
  float _size = 0;
};

}  // namespace game
