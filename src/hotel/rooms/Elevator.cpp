/*
 * Sells the way to the next hotel and announces when the player steps in. Initialize works out the
 * next hotel, the condition and the price, then either unlocks that hotel at once or waits for the
 * purchase. The zones are hooked up on enabling and unhooked on disabling, and their events have
 * no effect until Initialize has run to its end.
 */
#include "hotel/rooms/Elevator.h"

#include "core/GameEventSystem.h"
#include "core/ICondition.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/anim/Animator.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/ServicePoint.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeLimiter.h"
#include "ui/Feedback.h"

namespace game {

void Elevator::Describe(engine::Fields<Elevator>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&Elevator::upgrader>("upgrader")
      .Add<&Elevator::zone>("zone")
      .Add<&Elevator::zoneForDoors>("zoneForDoors")
      .Add<&Elevator::animator>("animator");
}

void Elevator::OnEnabled() {
  if (zone) zone->OnActivated.Add(this, &Elevator::Zone_OnActivated);
  // Only the doors are skipped here, so the inner zone has to be handled before this return.
  if (!zoneForDoors) return;
  zoneForDoors->OnActivated.Add(this, &Elevator::OpenDoors);
  zoneForDoors->OnStopActivate.Add(this, &Elevator::CloseDoors);
}

void Elevator::OnDisabled() {
  if (zone) zone->OnActivated.Remove(this, &Elevator::Zone_OnActivated);
  if (!zoneForDoors) return;
  zoneForDoors->OnActivated.Remove(this, &Elevator::OpenDoors);
  zoneForDoors->OnStopActivate.Remove(this, &Elevator::CloseDoors);
}

void Elevator::Initialize(GameSession& session) {
  const HotelsData& hotels = The<HotelsData>();
  // Has to be set before FindCosts, which charges nothing only if there is a next hotel.
  _hotelToUnlock = hotels.GetSubsequentHotel(session.hotel);
  if (auto* limiter = upgrader->GetNode().Get<UpgradeLimiter>()) {
    limiter->SetConditionForLevel(hotels.GetElevatorConditionByHotel(session.hotel)->Copy(), 0);
  }
  const auto upgrade = SavedUpgrade(*this);
  upgrade->costs = FindCosts(session.hotel);
  upgrader->Initialize(upgrade);
  const auto price = upgrader->NextUpgradeCost();
  // A price of zero unlocks the next hotel without a purchase; having no next price does not count
  // as free.
  const bool opensByItself = price && price->IsZero();
  if (upgrader->IsUnlocked() || opensByItself) {
    UnlockNextHotel();
  } else {
    upgrader->OnItemLevelChanged.Add(this, &Elevator::Upgrader_OnItemLevelChanged);
  }
  _wasInitialized = true;
}

/// A player who restarts a hotel has usually opened the next one already, so the way there is free.
std::shared_ptr<CostData> Elevator::FindCosts(HotelId hotel) const {
  const bool isFree = The<GameData>().GetHotelPrestige(hotel) > 0 && _hotelToUnlock != HotelId::None;
  if (!isFree) return GetRoomUnlockData(id);
  const Price free{The<HotelsData>().GetCurrencyByHotel(hotel), 0};
  // A single level that costs 0 in this hotel's currency, which Initialize then recognises as
  // opening by itself.
  return std::make_shared<CostData>(CostData{id, {game::Cost{{free}, {}}}});
}

void Elevator::Upgrader_OnItemLevelChanged(int level, bool force) {
  // Forced changes and level 0 are not purchases. The first real one ends the subscription, so
  // later levels do not unlock again.
  if (level <= 0 || force) return;
  upgrader->OnItemLevelChanged.Remove(this, &Elevator::Upgrader_OnItemLevelChanged);
  UnlockNextHotel();
}

void Elevator::UnlockNextHotel() const { The<GameData>().UnlockHotel(_hotelToUnlock); }

bool Elevator::IsNewHotelUnlocked() const {
  const UpgradeLimiter* limiter = upgrader->Limiter();
  const ICondition* condition = limiter ? limiter->CurrentCondition() : nullptr;
  // A missing limiter or condition counts as fulfilled.
  return GetNode().IsActive() && _hotelToUnlock != HotelId::None && (!condition || condition->IsTrue()) &&
         !The<GameData>().IsHotelUnlocked(_hotelToUnlock);
}

void Elevator::Zone_OnActivated() {
  if (!_wasInitialized) return;
  PlaySound(SoundType::change_hotel);
  The<GameEventSystem>().Emit(ElevatorEntered{});
}

void Elevator::SetDoors(bool areOpen) {
  if (_wasInitialized) animator->SetBool("DoorsOpened", areOpen);
}

}  // namespace game
