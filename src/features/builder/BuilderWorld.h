#pragma once

#include "core/GameEventSystem.h"
#include "features/builder/BuilderCamera.h"
#include "features/builder/HotelSite.h"
#include "hotel/worlds/BuilderEvents.h"
#include "hotel/worlds/WorldAbove.h"

namespace game::builder {

/// Every open hotel on its island in the clouds, with the stations that give it water and electricity. Beyond the last
/// one, clouds hide the next hotel.
class BuilderWorld : public WorldAbove {
 public:
  /// Another hotel came into view. New listeners ask `CurrentChosenHotel` first.
  engine::Event<HotelId> OnHotelChosen;
  engine::Event<> OnSupplyUpdate;

  static void Describe(engine::Fields<BuilderWorld>& fields);

  void Prepare(const BuilderVisit& visit) { _visit = visit; }
  HotelId CurrentChosenHotel() const { return _open[_chosen]->hotel; }
  /// Glides to the neighbour on this side (-1 or 1); does nothing past the last one.
  void Choose(int step);
  bool HasNeighbour(int step) const;
  BuilderCamera& Camera() const override { return *_camera; }
  MapClickableItem* LookAt(HotelId hotel) override;
  const std::vector<engine::Ref<HotelSite>>& Hotels() const { return _open; }

  /// A station of the chosen hotel that can give more of what the player lacks; null when there is none. `canBeBuilt`:
  /// only one whose next level can be built right now.
  SupplyStation* FindLacking(bool canBeBuilt = false) const;

 private:
  void Begin() override;
  void End() override;
  void OnStatsChanged() override;
  void PlaceHotels();
  void PlaceNextHotel();
  void Wake(HotelSite& site);
  engine::Task<> WakeOthers();
  HotelSite* Find(HotelId hotel) const;
  int IndexOf(HotelId hotel) const;

  void OnFocus(int stop);
  void OnTap(MapClickableItem& item);
  void OnEvent(const IEvent& evt);
  engine::Task<> ShowHotel(HotelId hotel, bool comesByItself = false);
  void ShowSeasonEnd();
  engine::Task<> ShowStation(Station station);
  void ShowLacking(const SupplyStation& tower);
  engine::Task<> Reveal(HotelId hotel);

  std::vector<engine::Ref<HotelSite>> _hotels;
  engine::Ref<engine::Node> _nextHotel;
  engine::Ref<BuilderCamera> _camera;
  engine::PrefabRef _indicatorPrefab;
  std::vector<IndicatorsIcons> _indicatorsIcons;
  float _distance = 22;  // from one hotel to the next

  BuilderVisit _visit;
  std::vector<engine::Ref<HotelSite>> _open;  // from left to right
  int _chosen = 0;
  double _openedAt = -1;  // when a tap last opened a station
};

/// Opens the builder world over this hotel; does nothing unless the game is in normal play.
engine::Task<> OpenBuilder(GameSession& hotel, BuilderVisit visit);

}  // namespace game::builder
