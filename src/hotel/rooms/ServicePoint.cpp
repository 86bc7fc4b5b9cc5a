#include "hotel/rooms/ServicePoint.h"

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/StoredMoney.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "ui/SoundService.h"

namespace game {

Price PriceInHotel(const GameSession& session, float value) {
  return {The<HotelsData>().GetCurrencyByHotel(session.hotel), value};
}

void OpenStack(StackOfMoney& stack, const BaseObject& owner, BaseUpgrader& upgrader, MoneySourceTarget placement,
               GameSession& session) {
  const std::string id = owner.id, hotelId(engine::ToName(session.hotel));
  stack.Placement = placement;
  stack.Initialize(session);
  const float stored = GetStoredMoney(id, hotelId);
  if (stored < 1) {
    SetStoredMoney(id, hotelId, 0);
  } else {
    session.Hotel->StackMoney(stack, stack.GetNode().Position(), PriceInHotel(session, stored), false);
  }
  stack.OnMoneyAmountChanged.Add(
      engine::Handler<float>(owner, [id, hotelId](float amount) { SetStoredMoney(id, hotelId, amount); }));
  upgrader.MoneyCollector = {stack};
}

void ProgressSound::Play(engine::vec3 position) {
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (sounds && !_sound) _sound = sounds->PlayAtPosition(SoundType::progress_bar, position);
}

void ProgressSound::Stop() {
  auto* sounds = ServiceLocator<SoundService>::Get();
  if (sounds && _sound) sounds->Stop(_sound.Get());
  _sound = nullptr;
}

}  // namespace game
