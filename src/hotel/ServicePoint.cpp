/*
 * Restores the money lying at a service point, keeps its saved amount up to date, and holds the
 * sound of a running progress bar.
 */
#include "hotel/ServicePoint.h"

#include "core/ServiceLocator.h"
#include "hotel/Hotel.h"
#include "hotel/StackOfMoney.h"
#include "progression/BaseUpgrader.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"
#include "startup/HotelsData.h"
#include "ui/SoundService.h"

namespace hotel {

ui::Price PriceInHotel(const startup::GameSession& session, float value) {
  return {session.GameData->hotelsData->GetCurrencyByHotel(session.hotel), value};
}

void OpenStack(StackOfMoney& stack, const BaseObject& owner, progression::BaseUpgrader& upgrader,
               ui::MoneySourceTarget placement, startup::GameSession& session) {
  const std::string id = owner.id, hotelId(engine::ToName(session.hotel));
  stack.Placement = placement;
  stack.Initialize(session);
  const float stored = BaseObject::GetStoredMoney(id, hotelId);
  // Less than one unit is not laid out: 0.4 is dropped and saved as 0, while 12.5 is stacked in
  // full.
  if (stored < 1) {
    BaseObject::SetStoredMoney(id, hotelId, 0);
  } else {
    session.Hotel->StackMoney(stack, stack.GetNode().Position(), PriceInHotel(session, stored), false);
  }
  // Added after the old money is laid out, so this handler sees later changes only. Both ids are
  // captured by value because the locals end with this call.
  stack.OnMoneyAmountChanged.Add(
      engine::Handler<float>(owner, [id, hotelId](float amount) { BaseObject::SetStoredMoney(id, hotelId, amount); }));
  upgrader.MoneyCollector = {stack};
}

void ProgressSound::Play(engine::vec3 position) {
  auto* sounds = core::ServiceLocator<ui::SoundService>::Get();
  // While `_sound` is set, a repeated call starts no second sound. Without a sound service nothing
  // happens.
  if (sounds && !_sound) _sound = sounds->PlayAtPosition(ui::SoundType::progress_bar, position);
}

void ProgressSound::Stop() {
  auto* sounds = core::ServiceLocator<ui::SoundService>::Get();
  if (sounds && _sound) sounds->Stop(_sound.Get());
  // Cleared even if there is no service, so that `Play` can start again.
  _sound = nullptr;
}

}  // namespace hotel
