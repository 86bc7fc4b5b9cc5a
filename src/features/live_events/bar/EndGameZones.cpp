#include "features/live_events/bar/EndGameZones.h"

#include <algorithm>

#include "economy/ReactiveData.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "hotel/Hotel.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Feedback.h"

namespace game::live_events {

namespace {

constexpr std::size_t kZones = 2;
constexpr float kAboveTag = 0.15f;

LiveEvents& Events() { return The<LiveEvents>(); }
CharacterGoalsHandler* Goals() { return The<GameSession>().GetNode().GetBelow<CharacterGoalsHandler>(true); }

}  // namespace

void EndGameZones::OnCreated() {
  _subscriptions.Add(The<ReactiveData>().ModularEventInProcess.Subscribe({*this, [this](bool) { Refresh(); }}));
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         if (evt.As<ItemUpgradeEvent>() && _zones.empty()) Refresh();
                                       }});
}

/// Once around is not enough: its next prestige would still have everything to buy.
bool EndGameZones::IsHotelFinished() const {
  const HotelId hotel = The<GameSession>().hotel;
  return The<GameData>().IsHotelFullyUpgraded(hotel) && The<GameData>().GetHotelPrestige(hotel) > 1;
}

void EndGameZones::Refresh() {
  if (Events().IsInProcess() && IsHotelFinished()) {
    while (_zones.size() < kZones && !FreeObjects().empty()) Add();
  } else if (!Events().IsInProcess()) {
    for (const Zone& zone : std::exchange(_zones, {})) Remove(zone);
  }
}

std::vector<BaseUpgrader*> EndGameZones::FreeObjects() const {
  constexpr UpgradeEventType kinds[] = {UpgradeEventType::Zone, UpgradeEventType::Toilet, UpgradeEventType::Cleaner,
                                        UpgradeEventType::Restaurant};
  std::vector<BaseUpgrader*> free;
  for (const auto& object : The<GameSession>().Hotel->UpgradableObjects) {
    const bool isFit = object && object->IsActive() && object->IsFullyUpgraded() && object->UnlockZoneRoot() &&
                       std::ranges::count(kinds, object->upgradeEventType);
    if (isFit && !std::ranges::count(_zones, object, &Zone::object)) free.push_back(object.Get());
  }
  return free;
}

void EndGameZones::Add() {
  const auto free = FreeObjects();
  BaseUpgrader& object = *free[engine::App::Get().random.Range(0, static_cast<int>(free.size()))];
  const HotelId hotel = The<GameSession>().hotel;
  const auto& costs = Events().Data().zoneCosts;
  const auto row = std::ranges::find(costs, hotel, &EndGameZoneCost::hotel);
  const EndGameZoneCost cost = row == costs.end() ? costs.at(0) : *row;
  const int opened = Events().Record().openedZones;
  const auto price = std::make_shared<Cost>();
  price->prices.push_back({The<HotelsData>().GetCurrencyByHotel(hotel),
                           static_cast<float>(cost.zoneCost) + static_cast<float>(cost.zoneCostStep * opened)});

  engine::Assets& assets = engine::App::Get().assets;
  auto& tag = assets.Clone(*assets.ReadPrefab("Hotel/UnlockZone"), GetNode()).Need<UnlockZone>();
  const Zone zone{object, tag};
  _zones.push_back(zone);
  tag.GetNode().SetPosition(object.ActiveZoneCachedTransform()->Position() + kAboveTag * engine::kUp);
  tag.GetPlacement = [opened] { return "huntevent_endgame_" + std::to_string(opened + 1); };
  tag.Initialize(price, The<RoomUpgradeData>().GetIconInfoByZoneType(FloorZoneType::CascadeEndGame), {}, {});
  tag.OnUnlock.Add({*this, [this, zone](const std::string&) { Paid(zone); }});
  tag.Show(false);
  if (auto* goals = Goals()) goals->AddEndGamePoint(object);
}

void EndGameZones::Remove(const Zone& zone) {
  auto* goals = Goals();
  if (goals && zone.object) goals->RemoveEndGamePoint(*zone.object);
  if (zone.tag) engine::Destroy(zone.tag->GetNode());
}

void EndGameZones::Paid(const Zone& zone) {
  Events().Edit([](ModularEventsSaveData& record) { ++record.openedZones; });
  const engine::vec3 place = zone.tag->GetNode().Position();
  std::erase_if(_zones, [&](const Zone& each) { return each.tag == zone.tag; });
  Remove(zone);
  Refresh();
  Vibrate(HapticType::MediumImpact);
  PlaySound(SoundType::appear_room);
  constexpr auto kKind = UpgradeEventType::ModularEventEndGame;
  The<ReactiveData>().AddEventPoints.Notify(
      {Events().Kind()->GetRewardForUpgradeByType(kKind), place, "ModularEventEndGame", kKind});
}

}  // namespace game::live_events
