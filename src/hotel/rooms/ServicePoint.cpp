/*
 * Carries money from guests to a room's stack and keeps the saved amount in step with it.
 * OpenStack first restores the stack from what was saved and then subscribes to its changes, so
 * later payments need no saving of their own. ProgressSound holds at most one playing sound, so
 * callers can call Play and Stop on each update.
 */
#include "hotel/rooms/ServicePoint.h"

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/StoredMoney.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/money/Bills.h"
#include "hotel/money/StackOfMoney.h"
#include "ui/SoundService.h"

namespace game {

Price PriceInHotel(const GameSession& session, float value) {
  return {The<HotelsData>().GetCurrencyByHotel(session.hotel), value};
}

std::shared_ptr<BaseUpgrader::BaseUpgradeData> SavedUpgrade(BaseObject& object) {
  auto upgrade = std::make_shared<BaseUpgrader::BaseUpgradeData>();
  upgrade->target = object;
  upgrade->level = The<HotelData>().IsUnlockedItem(object.id) ? 1 : 0;
  upgrade->costs = GetRoomUnlockData(object.id);
  return upgrade;
}

void OpenStack(StackOfMoney& stack, const BaseObject& owner, BaseUpgrader& upgrader, MoneySourceTarget placement,
               GameSession& session) {
  // Copied into strings because the handler below outlives this call and must not hold the
  // references.
  const std::string id = owner.id, hotelId(engine::ToName(session.hotel));
  stack.Placement = placement;
  stack.Initialize(session);
  const float stored = GetStoredMoney(id, hotelId);
  // Less than one unit is dropped and cleared from the save: 0.6 becomes 0, while 1.0 is laid out.
  if (stored < 1) {
    SetStoredMoney(id, hotelId, 0);
  } else {
    session.Hotel->bills->StackMoney(stack, stack.GetNode().Position(), PriceInHotel(session, stored), false);
  }
  // Added after the stored money was handed over, so that changes made during that call aren't
  // written back.
  stack.OnMoneyAmountChanged.Add(
      engine::Handler<float>(owner, [id, hotelId](float amount) { SetStoredMoney(id, hotelId, amount); }));
  upgrader.MoneyCollector = {stack};
}

void TakePayments(std::vector<engine::Ref<Customer>>& guests, const engine::Node& payPoint, float distance, int reward,
                  StackOfMoney& stack, GameSession& session) {
  std::erase_if(guests, [&](const engine::Ref<Customer>& guest) {
    // Guests who no longer exist leave the list without paying.
    if (!guest) return true;
    const engine::vec3 place = guest->GetNode().Position(), way = place - payPoint.Position();
    // Height is ignored: a guest 3 away along x and 4 along z is 5 away, and pays when `distance`
    // is 5 or more.
    if (glm::length(engine::vec2(way.x, way.z)) > distance) return false;
    Hotel& hotel = *session.Hotel;
    hotel.bills->StackMoney(stack, place,
                            PriceInHotel(session, hotel.bills->CheckServeReward(static_cast<float>(reward))), true);
    return true;
  });
}

void ProgressSound::Play(engine::vec3 position) {
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (sounds && !_sound) _sound = sounds->PlayAtPosition(SoundType::progress_bar, position);
}

void ProgressSound::Stop() {
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (sounds && _sound) sounds->Stop(_sound.Get());
  // Cleared even when there is no sound service, so that a later Play can start afresh.
  _sound = nullptr;
}

}  // namespace game
