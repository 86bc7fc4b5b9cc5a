#pragma once

#include "engine/task/Task.h"
#include "features/map/MapIsland.h"
#include "features/map/SpecialMapIsland.h"

namespace game {
class GameSession;
}

namespace game::map {

/// The world map over the open hotel, which goes on below it: all hotels at a glance, and the way to each of them. It
/// ends once, however that comes about.
class MapLocation : public engine::Component {
 public:
  static void Describe(engine::Fields<MapLocation>& fields);
  void OnDisabled() override { Deinitialize(); }

  /// May throw half-way; `Close` then leads back as well.
  void Initialize(GameSession& session);
  /// Back to the hotel below.
  void Close();
  /// To any hotel; to the one below without loading anything, unless it is to begin anew. Who doesn't want to wait for
  /// the content stays here.
  void CloseMap(HotelId nextHotel, bool needReload, std::function<void()> declineSwitchAction = {});

  void UpdateIndicators();
  MapIsland* GetIslandById(HotelId hotel) const;
  MapCameraController& MapCamera() const { return *_mapCamera; }

  /// Whether the player has seen a new hotel come out of the clouds.
  static bool GetLocationUnlockShown(HotelId hotel);
  static void SetLocationUnlockShown(HotelId hotel);

 private:
  void OnIndicatorClick(MapClickableItem& item);
  engine::Task<> ShowHotel(HotelId hotel);
  engine::Task<> ShowSpecialHotel();
  void ShowSpecialHotelEnd();
  MapIsland* FindNewHotel() const;
  void Reveal(MapIsland& island);
  void EndReveal(HotelId hotel);
  void SetTouches(bool areFree);
  void SailTo(HotelId hotel);
  void Deinitialize();

  std::vector<engine::Ref<MapIsland>> _islands;
  engine::Ref<SpecialMapIsland> _eventIsland;
  std::vector<IndicatorsIcons> _indicatorsIcons;
  engine::Ref<MapCameraController> _mapCamera;
  engine::PrefabRef _indicatorPrefab;
  engine::Ref<engine::Node> _ferry;

  engine::Ref<GameSession> _session;
  bool _isOpen = false;
  bool _isAsking = false;  // a popup of the map is up or on its way
  bool _areTouchesBlocked = false;
};

/// Opens it over this hotel; nothing while something else has the player's attention.
engine::Task<> OpenMap(GameSession& hotel);

}  // namespace game::map
