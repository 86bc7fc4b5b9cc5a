/*
 * Plays a hotel through without a player: it buys whatever is for sale, adds up the stars, raises
 * the level and starts again. `CheckLevels` leads the loop, `BuyAll` empties the shop at one
 * level, and `IsForSale` decides on each single purchase. The hotel and `GameData` are really
 * changed on the way, so the hotel must be new when the check begins.
 */
#include "app/CheckLevels.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "hotel/BaseObject.h"
#include "hotel/HotelRoot.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "hotel/upgrades/UpgradeLimiter.h"

namespace game {

namespace {

// Goods count as within reach if the hotel has a shelf for their type; an amount of 0 needs no
// shelf.
bool CanFetch(const HotelRoot& hotel, const TransferableItemSet& goods) {
  const auto shelves = hotel.GetNode().GetAllBelow<StorageShelf>();
  return goods.value <= 0 || std::ranges::count(shelves, goods.type, &StorageShelf::itemType) > 0;
}

bool IsForSale(const HotelRoot& hotel, const BaseUpgrader& upgrader) {
  const auto cost = upgrader.NextUpgradeCost();
  // A storage room isn't sold: it opens with the first object that needs its goods.
  const bool isSold = !dynamic_cast<const StorageRoom*>(upgrader.LinkedObject());
  // `cost` comes first because the last condition reads from it: an upgrader without a next cost
  // is refused before that.
  return cost && isSold && upgrader.GetNode().IsActive() &&
         (!upgrader.Limiter() || upgrader.Limiter()->CanUpgradeNextLevel(upgrader.Level())) &&
         std::ranges::all_of(cost->transferItems, [&](const auto& goods) { return CanFetch(hotel, goods); });
}

/// Buys all that is for sale, and what goes on sale because of that. Returns the stars earned.
int BuyAll(const HotelRoot& hotel) {
  int stars = 0;
  // Each pass first resets `hasBought`, so the loop ends after a pass that bought nothing. One
  // purchase can put an object on sale that this pass has already left behind, hence the further
  // pass.
  for (bool hasBought = true; std::exchange(hasBought, false);) {
    for (const auto& upgrader : hotel.UpgradableObjects) {
      if (!IsForSale(hotel, *upgrader)) continue;
      // Must be read before `Upgrade`, since afterwards the next cost is that of another level.
      // Gifts earn no stars.
      const bool isGift = upgrader->NextUpgradeCost()->IsZero();
      upgrader->Upgrade(true, true);
      if (!isGift) stars += std::max(GetStarsForItemUpgrade(upgrader->upgradeEventType, upgrader->Level()), 0);
      hasBought = true;
    }
  }
  return stars;
}

}  // namespace

std::vector<std::string> CheckLevels(HotelRoot& hotel) {
  std::vector<std::string> problems;
  GameData& game = The<GameData>();
  // `stars` is never reset: each target is compared with the sum since the first level.
  for (int stars = 0; !game.IsHotelFullyUpgraded(hotel.id); engine::App::Get().Step()) {
    stars += BuyAll(hotel);
    const int level = game.GetHotelLevel(hotel.id, true) + 1, needed = game.GetTargetStarsCount(hotel.id, false);
    if (stars < needed) {
      problems.push_back(fmt::format("{}: players get stuck at level {}, with {} of {} stars", engine::ToName(hotel.id),
                                     level, stars, needed));
      // Later levels can't be reached from here, so the search for unsold objects is skipped.
      return problems;
    }
    game.UpdateHotelLevel(hotel.id, 1);
    The<GameEventSystem>().Emit(UpgradeHotelEvent{std::string(engine::ToName(hotel.id)), level});
  }
  // The last level gained may have put more on sale, and the loop ends without buying it.
  BuyAll(hotel);
  for (const auto& upgrader : hotel.UpgradableObjects) {
    if (upgrader->IsFullyUpgraded() || dynamic_cast<const StorageRoom*>(upgrader->LinkedObject())) continue;
    problems.push_back(fmt::format("{}: {} is never for sale", engine::ToName(hotel.id), upgrader->Id()));
  }
  return problems;
}

}  // namespace game
