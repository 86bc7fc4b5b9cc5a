#pragma once

#include "core/GameEventSystem.h"
#include "features/builder/BuilderCamera.h"
#include "features/builder/HotelSite.h"
#include "hotel/worlds/BuilderEvents.h"
#include "hotel/worlds/WorldAbove.h"

namespace game::builder {

/// Every open hotel on its island in the clouds, with the stations that give it water and electricity. The next hotel
/// hides behind the last one.
class BuilderWorld : public WorldAbove {
 public:
  /// The hotel that is seen, also for those who come later.
  engine::Event<HotelId> OnHotelChosen;
  engine::Event<> OnSupplyUpdate;

  static void Describe(engine::Fields<BuilderWorld>& fields);

  void Prepare(const BuilderVisit& visit) { _visit = visit; }
  HotelId CurrentChosenHotel() const { return _open[_chosen]->hotel; }
  /// The neighbour on this side; nothing past the last one.
  void Choose(int step);
  bool HasNeighbour(int step) const;
  BuilderCamera& Camera() const override { return *_camera; }
  MapClickableItem* LookAt(HotelId hotel) override;
  const std::vector<engine::Ref<HotelSite>>& Hotels() const { return _open; }

  /// Of the chosen hotel, one that gives what the player came for; none when he came for nothing. `canBeBuilt`: right
  /// now.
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
  void ShowLacking();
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
  double _openedAt = -1;  // a station, by a tap
};

/// Opens it over this hotel; nothing while something else has the player's attention.
engine::Task<> OpenBuilder(GameSession& hotel, BuilderVisit visit);

}  // namespace game::builder
