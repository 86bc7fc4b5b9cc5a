#pragma once

#include <vector>

#include "hotel/hud/TrayTile.h"

namespace game {

/// The open tray: its tiles in rows, to the right of the button and upwards, so that the player stays in sight.
class TrayCard : public engine::Component {
 public:
  static void Describe(engine::Fields<TrayCard>&) {}

  /// `top`: how far the open tray may reach above the middle of the button. When it closes, the tiles shrink into that
  /// middle.
  void Show(const std::vector<TrayTile*>& tiles, bool isOpen, float top, bool isAtOnce);

 private:
  float _size = 0;
};

}  // namespace game
