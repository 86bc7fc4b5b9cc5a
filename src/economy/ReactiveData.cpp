/*
 * Tells whether the player has begun the live event: by lottery progress or, while an event config
 * is active, by a balance of its points.
 */
#include "economy/ReactiveData.h"

#include "core/ServiceLocator.h"
#include "economy/ModularEventConfig.h"
#include "economy/Wallet.h"

namespace game {

bool TakesPartInEvent() {
  const ReactiveData& shared = The<ReactiveData>();
  const auto& event = shared.ActiveModularEventConfig.Value();
  return shared.LotteryProgressValue.Value() > 0 || (event && The<Wallet>().GetValue(event->victoryPoints) > 0);
}

}  // namespace game
