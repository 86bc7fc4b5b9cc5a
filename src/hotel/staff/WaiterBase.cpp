/*
 * Ties the general carrier base to a restaurant's food shelves and the waiters' upgrade data.
 */
#include "hotel/staff/WaiterBase.h"

#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"

namespace game {

void WaiterBase::Initialize(GameSession&, const Shelves& foodShelves) {
  Open(foodShelves, The<RemoteData>().waiterUpgradeData);
}

}  // namespace game
