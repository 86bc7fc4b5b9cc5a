/*
 * Keeps up to two purchasable zones standing beside the rooms of a fully upgraded hotel. Changes
 * of the event and upgrades in the hotel lead to Check, which either clears the zones or fills the
 * gaps through Place. A payment arrives in Paid, which removes that zone, hands out tokens and
 * calls Check again for a successor. `_zones` tells which rooms are taken, while the saved count
 * sets price and name and outlives the component.
 */
#include "features/grand_opening/EndGameZones.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "core/GameEventSystem.h"
#include "core/LowerCase.h"
#include "core/Saved.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/tutorial/CharacterGoalsHandler.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game::grand_opening {

namespace {

constexpr int kCount = 2, kLeastPrestige = 2;

const Saved<int> kPaid{"CascadingEndgameOpenedZonesCount"};  // in this event

CascadingAwardsService& Event() { return The<CascadingAwardsService>(); }

bool IsRoom(const BaseUpgrader& upgrader) {
  using enum UpgradeEventType;
  return upgrader.upgradeEventType == Room || upgrader.upgradeEventType == RoomRw ||
         upgrader.upgradeEventType == RoomHard;
}

CharacterGoalsHandler* Goals() { return The<GameSession>().Hotel->GetNode().Get<CharacterGoalsHandler>(); }

}  // namespace

void EndGameZones::OnCreated() {
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         if (evt.As<ItemUpgradeEvent>()) Check();
                                       }});
  Event().OnChanged.Add(this, &EndGameZones::Check);
  // The count is saved, so without this a new run of the event would start at the price the last
  // one had reached.
  Event().OnChangeEventState.Add({*this, [](EventState state) {
                                    if (state == EventState::InProgress) kPaid.Set(0);
                                  }});
  Check();
}

bool EndGameZones::AreOpen() const {
  const GameSession& hotel = The<GameSession>();
  if (!Event().IsIncomeStatus() || The<GameData>().GetHotelPrestige(hotel.hotel) < kLeastPrestige) return false;
  // Empty entries and upgraders that are not rooms don't hold the zones back.
  return std::ranges::all_of(hotel.Hotel->UpgradableObjects, [](const auto& upgrader) {
    return !upgrader || !IsRoom(*upgrader) || upgrader->IsFullyUpgraded();
  });
}

/// When the last stage opens they go: nobody shall pay for what opens nothing.
void EndGameZones::Check() {
  if (!AreOpen()) {
    // `_zones` is emptied before the first Remove, so the loop runs over a list of its own and
    // Count is already 0.
    for (const auto old = std::exchange(_zones, {}); const Zone& zone : old) Remove(zone);
    return;
  }
  // Place returns false when no room is free or the hotel has no price, which ends the loop with
  // fewer than two zones.
  while (Count() < kCount && Place()) {
  }
}

std::vector<engine::Ref<BaseUpgrader>> EndGameZones::FreeRooms() const {
  std::vector<engine::Ref<BaseUpgrader>> free;
  for (const auto& upgrader : The<GameSession>().Hotel->UpgradableObjects) {
    const bool canHave =
        upgrader && IsRoom(*upgrader) && upgrader->ActiveZoneCachedTransform() && upgrader->GetNode().IsActive();
    if (canHave && std::ranges::count(_zones, upgrader, &Zone::room) == 0) free.push_back(upgrader);
  }
  return free;
}

bool EndGameZones::Place() {
  const auto rooms = FreeRooms();
  const auto* cost = Event().Config().zones.Find(The<GameSession>().hotel);
  if (rooms.empty() || !cost) return false;
  const auto& room = rooms[engine::App::Get().random.Range(0, static_cast<int>(rooms.size()))];
  auto& made = Create<UnlockZone>(engine::PrefabRef("Hotel/UnlockZone"), room->GetNode());
  const engine::Node& place = *room->ActiveZoneCachedTransform();  // its own tag is gone by now
  made.GetNode().SetPosition(place.Position() + engine::kUp * 0.15f);
  made.GetNode().SetRotation(place.Rotation());
  const Zone zone{room, made};
  _zones.push_back(zone);

  // With a first price of 100 and a step of 50, both zones cost 100 at the start. After one
  // payment its successor costs 150, while the other keeps its 100, because a price is fixed when
  // the zone is placed.
  const int paid = kPaid.Get();
  const Price price{The<HotelsData>().GetCurrencyByHotel(The<GameSession>().hotel),
                    static_cast<float>(cost->first + cost->step * paid)};
  made.Initialize(std::make_shared<Cost>(Cost{{price}, {}}),
                  The<RoomUpgradeData>().GetIconInfoByZoneType(FloorZoneType::CascadeEndGame), {}, {});
  const std::string name = ToLower(engine::ToName(MoneySourceTarget::CascadeEndGame)) + "_" + std::to_string(paid + 1);
  // The name is held by value, so later payments don't change it; with nothing paid yet it ends in
  // "_1".
  made.GetPlacement = [name] { return name; };
  made.OnUnlock.Add({*this, [this, zone](const std::string&) { Paid(zone); }});
  made.Show(false);
  if (auto* goals = Goals()) goals->AddEndGamePoint(*room);
  return true;
}

void EndGameZones::Remove(const Zone& zone) {
  auto* goals = Goals();
  if (goals && zone.room) goals->RemoveEndGamePoint(*zone.room);
  if (!zone.zone) return;
  zone.zone->Hide();
  engine::Destroy(zone.zone->GetNode());
}

void EndGameZones::Paid(Zone zone) {
  // The count rises first, because the tokens are booked under the new number and Check prices the
  // successor with it.
  kPaid.Set(kPaid.Get() + 1);
  const engine::vec3 place = zone.zone->GetNode().Position();
  // Frees the room and lowers Count, so that Check finds a gap to fill; the same room may be drawn
  // again.
  std::erase_if(_zones, [&](const Zone& one) { return one.zone == zone.zone; });
  Remove(zone);
  Vibrate(HapticType::MediumImpact);
  PlaySound(SoundType::appear_room);
  constexpr auto kKind = UpgradeEventType::CascadingEndGame;
  Event().AddTokens(kKind, kPaid.Get(), Event().Config().GetTokenCount(kKind, 0), place);
  Check();
}

engine::Task<> AddEndGameZones(GameSession& hotel) {
  if (Event().IsEnabled()) hotel.Hotel->GetNode().Add<EndGameZones>();
  co_return;
}

}  // namespace game::grand_opening
