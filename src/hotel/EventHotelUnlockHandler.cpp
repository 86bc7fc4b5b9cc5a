/*
 * Watches the condition that unlocks an event hotel and announces the moment it is met; an empty
 * condition stands for unlocked.
 */
#include "hotel/EventHotelUnlockHandler.h"

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"
#include "hotel/GameSession.h"

namespace game {

void EventHotelUnlockHandler::Describe(engine::Fields<EventHotelUnlockHandler>& fields) {
  fields.Add<&EventHotelUnlockHandler::hotelUnlockCondition>("hotelUnlockCondition");
}

void EventHotelUnlockHandler::Initialize(const GameSession& session) {
  if (The<GameData>().GetHotelPrestige(session.hotel) > 0) hotelUnlockCondition.reset();
  if (!hotelUnlockCondition) return;
  hotelUnlockCondition->Initialize();
  // OnUnlocked isn't raised in this case, so after Initialize the caller must see for itself
  // whether a condition is left.
  if (hotelUnlockCondition->IsTrue()) return Deinitialize();
  hotelUnlockCondition->OnConditionFullfiled.Add({*this, [this](ICondition&) {
                                                    // Cleared before the event, so handlers already find
                                                    // the hotel unlocked.
                                                    Deinitialize();
                                                    OnUnlocked.Raise();
                                                  }});
}

void EventHotelUnlockHandler::Deinitialize() {
  if (const auto ending = std::exchange(hotelUnlockCondition, nullptr)) ending->Deinitialize();
}

}  // namespace game
