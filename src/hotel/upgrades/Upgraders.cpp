/*
 * Looks up upgraders by object id or type and works out the prices of their steps. The price
 * searches go through the hotel's UpgradableObjects and read costs from the remote room data,
 * where the entry at index n is the step up from level n. CalculateMaxPrice builds on
 * FindHighestPrice and falls back to the newest room when nothing gives a price.
 */
#include "hotel/upgrades/Upgraders.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "engine/scene/Scene.h"
#include "hotel/BaseObject.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {

namespace {

/// The price of the step after this level, without carried items; 0 when there is none.
float PriceOf(const BaseUpgrader& upgrader, int level) {
  const auto price = GetRoomUnlockDataRemote(upgrader.Id());
  // A fully upgraded object has no entry at its level, so it yields 0 and can't win a search for
  // the highest price.
  if (!price || level >= std::ssize(price->costs) || price->costs[level].prices.empty()) return 0;
  return price->costs[level].prices[0].value;
}

}  // namespace

BaseUpgrader* FindUpgrader(const Hotel& hotel, const std::string& objectId) {
  for (const auto& upgrader : hotel.UpgradableObjects) {
    // Every upgrader on this list must have a BaseObject on its node; the scene search below
    // checks for it instead.
    if (upgrader->GetNode().Get<BaseObject>()->id == objectId) return upgrader.Get();
  }
  return nullptr;
}

BaseUpgrader* FindUpgrader(const GameSession& session, const std::string& objectId) {
  // Searching the whole scene takes long, and most upgraders are on the hotel's list.
  if (BaseUpgrader* known = session.Hotel ? FindUpgrader(*session.Hotel, objectId) : nullptr) return known;
  for (const auto& root : session.GetScene().Roots()) {
    for (BaseUpgrader* upgrader : root->GetAllBelow<BaseUpgrader>(true)) {
      const auto* object = upgrader->GetNode().Get<BaseObject>();
      if (object && object->id == objectId) return upgrader;
    }
  }
  return nullptr;
}

BaseUpgrader* FindUnlockedRoomOfType(const Hotel& hotel, UpgradeEventType type) {
  const auto found = std::ranges::find_if(
      hotel.UpgradableObjects, [type](const auto& u) { return u->IsUnlocked() && u->upgradeEventType == type; });
  return found == hotel.UpgradableObjects.end() ? nullptr : found->Get();
}

float FindHighestPrice(const Hotel& hotel) {
  float best = 0;
  for (const auto& upgrader : hotel.UpgradableObjects) {
    const bool isForSale = upgrader->GetNode().IsActive() && upgrader->LinkedObject() && upgrader->CanUpgrade();
    if (isForSale && upgrader->upgradeEventType != UpgradeEventType::Zone) {
      best = std::max(best, PriceOf(*upgrader, upgrader->Level()));
    }
  }
  return best;
}

float CalculateMaxPrice(const Hotel& hotel) {
  if (const float best = FindHighestPrice(hotel); best > 0) return best;
  const auto& bought = The<HotelData>().unlockedRooms;
  const BaseUpgrader* last = bought.empty() ? nullptr : FindUpgrader(hotel, bought.back()->roomId);
  // The step that led to the present level is one index back: a room at level 3 was last paid for
  // with costs[2].
  return last && last->IsUnlocked() ? PriceOf(*last, last->Level() - 1) : 0;
}

void UnlockAll(const Hotel& hotel) {
  for (const auto& upgrader : hotel.UpgradableObjects) upgrader->ForceFullUpgrade();
}

}  // namespace game
