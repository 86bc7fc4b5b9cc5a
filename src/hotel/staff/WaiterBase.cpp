#include "hotel/staff/WaiterBase.h"

#include "core/ServiceLocator.h"
#include "economy/progress/GameData.h"

namespace game {

void WaiterBase::Initialize(GameSession&, const Shelves& foodShelves) {
  Open(foodShelves, The<GameData>().currentRemoteData->waiterUpgradeData);
}

}  // namespace game
