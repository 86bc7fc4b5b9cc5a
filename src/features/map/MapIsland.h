#pragma once

#include <functional>

#include "core/HotelId.h"
#include "engine/tween/Tween.h"
#include "hotel/worlds/MapIndicator.h"
#include "hotel/worlds/WorldCamera.h"

namespace game::map {

/// A hotel on the map: a house with a sign once it is unlocked, and before that a house in the clouds.
class MapIsland : public MapClickableItem {
 public:
  HotelId hotelType = HotelId::None;

  static void Describe(engine::Fields<MapIsland>& fields);
  void OnUpdate() override;

  void Initialize(const std::vector<IndicatorsIcons>& icons);
  void AddIndicator(const engine::Prefab& indicator);
  void UpdateIndicator();

  bool IsUnlocked() const { return _isUnlocked; }
  engine::Node& IndicatorRoot() const { return *_indicationRoot; }
  /// The clouds drift apart and reveal the house.
  void ShowHotelUnlock(std::function<void()> onComplete, float delay);

 private:
  void ShowUnlocked(bool isUnlocked);
  void PuffAtProps();

  engine::Ref<engine::Node> _indicationRoot, _enabledRoot, _disabledRoot, _lockIcon, _hotelObject, _props;
  engine::Ref<engine::Node> _flag, _ribbon;
  engine::Ref<engine::Node> _clouds;

  const std::vector<IndicatorsIcons>* _icons = nullptr;  // of the map
  engine::Ref<MapIndicator> _indicator;
  bool _isUnlocked = false;
  float _untilUpdate = 0;
};

}  // namespace game::map
