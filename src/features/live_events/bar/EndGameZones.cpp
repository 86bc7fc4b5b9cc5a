/*
 * Keeps up to two price tags standing in a finished hotel during an event, and remembers what was
 * paid towards them. Refresh puts tags up or takes them down; a tag reports its payments to
 * NotePayments and its purchase to Paid, which gives the points and calls Refresh for the next
 * tag. The saved sum is `_advance` plus what is paid on the standing tags, so money may move
 * between the two without changing it. ZonesPart hands that sum back.
 */
#include "features/live_events/bar/EndGameZones.h"

#include <algorithm>

#include "core/Saved.h"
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

/// In zones that aren't opened yet, by currency. Not in the event's record, since it changes in each frame of a
/// payment.
const Saved<Rewards> kHalfPaid{"EventZonesHalfPaid"};

LiveEvents& Events() { return The<LiveEvents>(); }
Currency Money() { return The<HotelsData>().GetCurrencyByHotel(The<GameSession>().hotel); }
float HalfPaidHere() {
  const Rewards all = kHalfPaid.Get();
  const float* paid = all.Find(std::string(engine::ToName(Money())));
  return paid ? *paid : 0;
}
CharacterGoalsHandler* Goals() { return The<GameSession>().GetNode().GetBelow<CharacterGoalsHandler>(true); }

}  // namespace

void EndGameZones::OnCreated() {
  _subscriptions.Add(The<ReactiveData>().ModularEventInProcess.Subscribe({*this, [this](bool) { Refresh(); }}));
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         // Any purchase may be the one that finishes the hotel.
                                         // Once tags are up, Paid replaces them itself.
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
    // Only with no tags up: the saved sum includes what standing tags hold, which would otherwise
    // count twice.
    if (_zones.empty()) _advance = HalfPaidHere();
    while (_zones.size() < kZones && !FreeObjects().empty()) Add();
  } else if (!Events().IsInProcess()) {
    // The saved sum is left as it is here, for ZonesPart to hand back.
    for (const Zone& zone : std::exchange(_zones, {})) Remove(zone);
  }
}

std::vector<BaseUpgrader*> EndGameZones::FreeObjects() const {
  constexpr UpgradeEventType kinds[] = {UpgradeEventType::Zone, UpgradeEventType::Toilet, UpgradeEventType::Cleaner,
                                        UpgradeEventType::Restaurant};
  std::vector<BaseUpgrader*> free;
  for (const auto& object : The<GameSession>().Hotel->UpgradableObjects) {
    const bool isFit = object && object->IsActive() && object->IsFullyUpgraded() &&
                       object->ActiveZoneCachedTransform() && std::ranges::count(kinds, object->upgradeEventType);
    if (isFit && !std::ranges::count(_zones, object, &Zone::object)) free.push_back(object.Get());
  }
  return free;
}

void EndGameZones::Add() {
  const auto free = FreeObjects();
  // Needs at least one free object, which Refresh makes sure of before each call.
  BaseUpgrader& object = *free[engine::App::Get().random.Range(0, static_cast<int>(free.size()))];
  const HotelId hotel = The<GameSession>().hotel;
  const auto& costs = Events().Data().zoneCosts;
  const auto row = std::ranges::find(costs, hotel, &EndGameZoneCost::hotel);
  // A hotel without a row of its own takes the first one; `at` throws if the table is empty.
  const EndGameZoneCost cost = row == costs.end() ? costs.at(0) : *row;
  const int opened = Events().Record().openedZones;
  // With a cost of 100, a step of 50 and 3 opened zones, the price is 250.
  const float price = static_cast<float>(cost.zoneCost) + static_cast<float>(cost.zoneCostStep * opened);
  // Leaves at least 1 to pay, so the advance alone never covers a tag. With an advance of 300 and
  // a price of 250, 249 is used and 51 waits for the next tag.
  const float advance = std::min(_advance, price - 1);
  _advance -= advance;
  // Shared with the tag, so that Zone::Paid follows the payments. An advance counts as paid from
  // the start: 250 less the 190 left gives 60.
  const auto left = std::make_shared<Cost>();
  left->prices.push_back({Money(), price - advance});

  engine::Assets& assets = engine::App::Get().assets;
  auto& tag = assets.Clone(*assets.ReadPrefab("Hotel/UnlockZone"), GetNode()).Need<UnlockZone>();
  const Zone zone{object, tag, left, price};
  _zones.push_back(zone);
  tag.GetNode().SetPosition(object.ActiveZoneCachedTransform()->Position() + kAboveTag * engine::kUp);
  tag.GetPlacement = [opened] { return "huntevent_endgame_" + std::to_string(opened + 1); };
  tag.Initialize(left, The<RoomUpgradeData>().GetIconInfoByZoneType(FloorZoneType::CascadeEndGame), {}, {});
  tag.onValuesUpdatedEvent.Add(this, &EndGameZones::NotePayments);
  // The zone is captured by value, since its entry in `_zones` may move or go before the tag is
  // bought.
  tag.OnUnlock.Add({*this, [this, zone](const std::string&) { Paid(zone); }});
  tag.Show(false);
  if (auto* goals = Goals()) goals->AddEndGamePoint(object);
}

// Doesn't touch `_zones`: callers take the zone out themselves. The object and the tag may already
// be gone.
void EndGameZones::Remove(const Zone& zone) {
  auto* goals = Goals();
  if (goals && zone.object) goals->RemoveEndGamePoint(*zone.object);
  if (zone.tag) engine::Destroy(zone.tag->GetNode());
}

void EndGameZones::NotePayments() {
  float paid = _advance;
  for (const Zone& zone : _zones) paid += zone.Paid();
  Rewards all = kHalfPaid.Get();
  const std::string money(engine::ToName(Money()));
  // Only this hotel's currency is rewritten; the entries of others stay.
  paid > 0 ? (void)(all[money] = paid) : (void)all.Remove(money);
  kHalfPaid.Set(all);
}

// The order matters. The count rises first, so that Refresh prices the next tag higher; the
// position is read before the tag is destroyed; and the zone leaves the list before NotePayments,
// or its full price would be saved as half paid. Refresh comes after that, as it may read the
// saved sum again.
void EndGameZones::Paid(const Zone& zone) {
  Events().Edit([](ModularEventsSaveData& record) { ++record.openedZones; });
  const engine::vec3 place = zone.tag->GetNode().Position();
  std::erase_if(_zones, [&](const Zone& each) { return each.tag == zone.tag; });
  NotePayments();
  Remove(zone);
  Refresh();
  Vibrate(HapticType::MediumImpact);
  PlaySound(SoundType::appear_room);
  constexpr auto kKind = UpgradeEventType::ModularEventEndGame;
  The<ReactiveData>().AddEventPoints.Notify(
      {Events().Kind()->GetRewardForUpgradeByType(kKind), place, "ModularEventEndGame", kKind});
}

EventPart ZonesPart() {
  return {[](LiveEventRecord&, const EventKind&) {},
          [](LiveEventRecord&, Rewards&) {
            // Read before it is forgotten, and forgotten before it is handed out, so that the same
            // sum isn't given back twice.
            const Rewards paid = kHalfPaid.Get();
            kHalfPaid.Forget();
            Hand(paid, {.place = "EventZones"}).Detach();
          }};
}

}  // namespace game::live_events
