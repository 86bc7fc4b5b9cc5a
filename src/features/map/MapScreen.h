#pragma once

#include <functional>

#include "engine/ui/Button.h"
#include "hotel/worlds/WorldAbove.h"
#include "ui/ScreenBase.h"

namespace game::map {

/// The interface over the map: the player's balances, and the button back to the hotel.
class MapScreen : public ScreenBase {
 public:
  struct MapScreenData : ScreenData {
    std::function<void()> onClose;
  };

  static void Describe(engine::Fields<MapScreen>& fields);
  void Initialize(const std::shared_ptr<ScreenData>& data) override;

 private:
  engine::Ref<engine::Button> _closeButton;
};

/// The button on the HUD. It comes once the player has been in a second hotel.
class MapButton : public WorldButton {
 public:
  static void Describe(engine::Fields<MapButton>&) {}
  void OnEnabled() override;

 private:
  void Appear();
};

}  // namespace game::map
