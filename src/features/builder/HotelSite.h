/*
 * Declares the site that holds a hotel's building, indicator and stations together, so that they
 * can be set up, refreshed and searched as one.
 */
#pragma once

#include "features/builder/SupplyStation.h"
#include "hotel/worlds/MapIndicator.h"

namespace game::builder {

/// A hotel with its stations around it, as wide as a screen.
class HotelSite : public MapClickableItem {
 public:
  HotelId hotel = HotelId::None;

  static void Describe(engine::Fields<HotelSite>& fields);

  // Call it before `UpdateIndicator`, which needs the indicator created here.
  void Initialize(const engine::Prefab& indicator, const std::vector<IndicatorsIcons>& icons);
  void UpdateStations();
  void UpdateIndicator(const std::vector<IndicatorsIcons>& icons);
  SupplyStation* Find(const std::string& station) const;
  const std::vector<engine::Ref<SupplyStation>>& Stations() const { return _stations; }

 private:
  engine::Ref<engine::Node> _stages, _indicatorRoot, _flag;
  std::vector<engine::Ref<SupplyStation>> _stations;
  // Cloned under `_indicatorRoot` by `Initialize`, so it isn't among the described fields.
  engine::Ref<MapIndicator> _indicator;
};

}  // namespace game::builder
