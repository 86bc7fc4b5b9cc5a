#pragma once

#include "features/map/MapCameraController.h"
#include "features/map/MapIsland.h"
#include "features/map/SpecialMapIsland.h"
#include "hotel/worlds/WorldAbove.h"

namespace game::map {

/// The world map: all hotels at a glance, and the way to each of them.
class MapLocation : public WorldAbove {
 public:
  static void Describe(engine::Fields<MapLocation>& fields);

  void UpdateIndicators();
  MapIsland* GetIslandById(HotelId hotel) const;
  MapCameraController& Camera() const override { return *_mapCamera; }
  MapClickableItem* LookAt(HotelId hotel) override;

 private:
  void Begin() override;
  void End() override;
  void OnTravel(HotelId hotel) override;
  void OnStatsChanged() override { UpdateIndicators(); }
  void OnIndicatorClick(MapClickableItem& item);
  engine::Task<> ShowHotel(HotelId hotel);
  engine::Task<> ShowSeason(bool comesByItself);
  void ShowSpecialHotelEnd();
  void Reveal(MapIsland& island);
  void EndReveal(HotelId hotel);

  std::vector<engine::Ref<MapIsland>> _islands;
  engine::Ref<SpecialMapIsland> _eventIsland;
  std::vector<IndicatorsIcons> _indicatorsIcons;
  engine::Ref<MapCameraController> _mapCamera;
  engine::PrefabRef _indicatorPrefab;
  engine::Ref<engine::Node> _ferry;
};

/// Opens the map over this hotel. Does nothing unless the game is in normal play.
engine::Task<> OpenMap(GameSession& hotel);

}  // namespace game::map
