/*
 * Works out what the player still owes and what he earns, by joining the balance tables with his
 * saved records and the prestige multiplier. Asking GetRoomUnlockData for a price also creates or
 * corrects the saved record, so it is not a plain read. Functions without a hotel argument read
 * The<HotelData> and The<RemoteData>, which GameData::OpenRecords registers, so GameData has to be
 * initialised first.
 */
#include "economy/progress/CostsAndRewards.h"

#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/progress/GameData.h"
#include "engine/base/Log.h"

namespace game {

namespace {

/// Caps each price at the one in the price list, and takes over its currency.
void LowerPrices(Cost& saved, const Cost& remote) {
  // Saved 300 against a listed 500 stays 300, while saved 500 against a listed 400 drops to 400.
  // Saved prices beyond the end of the listed ones are left alone.
  for (std::size_t i = 0; i < std::min(saved.prices.size(), remote.prices.size()); ++i) {
    saved.prices[i] = {remote.prices[i].currency, std::min(saved.prices[i].value, remote.prices[i].value)};
  }
}

/// Keeps what the player has paid towards the level that is for sale; later levels cost their full price. Levels that
/// he already has are skipped, even if they look unpaid: those were gifts.
void BringPricesInLine(CostData& saved, const CostData& remote, bool isNextLevelShown) {
  int unpaidLevels = 0;
  for (std::size_t i = 0; i < saved.costs.size(); ++i) {
    Cost& cost = saved.costs[i];
    // Indexing the list by the saved position relies on GetRoomUnlockData having made both the
    // same length.
    LowerPrices(cost, remote.costs[i]);
    if (The<HotelData>().IsUpgradeLevelReached(saved.id, static_cast<int>(i) + 1)) continue;
    // Say level 1 is reached, level 2 has 50 of 100 left and level 3 costs 200. Level 2 makes the
    // count 1 and keeps its 50 if it is shown; level 3 makes it 2 and goes back to the listed
    // price.
    if (!cost.IsZero()) ++unpaidLevels;
    if (unpaidLevels >= 2 || (unpaidLevels == 1 && !isNextLevelShown)) cost.prices = remote.costs[i].prices;
  }
}

/// Caps the number of items still to be brought at the one in the price list.
void LowerItems(std::vector<TransferableItemSet>& saved, const std::vector<TransferableItemSet>& remote) {
  for (TransferableItemSet& items : saved) {
    const auto listed = std::ranges::find(remote, items.type, &TransferableItemSet::type);
    if (listed != remote.end()) items.value = std::min(items.value, listed->value);
  }
}

// Saved items survive if the list still asks for items and IsZeroResources is false for its cost;
// otherwise they are dropped.
void BringItemsInLine(Cost& saved, const Cost& remote) {
  auto& items = saved.transferItems;
  if (!remote.transferItems.empty() && !remote.IsZeroResources()) {
    LowerItems(items, remote.transferItems);
    // Goes by position: with one saved set and three listed, the second and third listed sets are
    // added in full.
    for (std::size_t i = items.size(); i < remote.transferItems.size(); ++i) items.push_back(remote.transferItems[i]);
    return;
  }
  // Has to be worked out before the items are cleared below.
  const bool wereOwed = std::ranges::any_of(items, [](const auto& set) { return set.value > 0; });
  // A small price remains: otherwise a level whose money is paid would open by itself once its items are no longer
  // asked for.
  if (wereOwed && !saved.prices.empty() && saved.prices[0].value < 1) saved.prices[0].value = 10;
  items.clear();
}

float OpenScaler() { return GetPrestigeScaler(The<HotelData>().id); }

/// The row of a level; the last row for any level beyond it.
template <class Row>
const Row& RowOfLevel(const std::vector<Row>& rows, int level) {
  // With 5 rows, level 7 gives row 4. An empty table makes at() throw, because size() - 1 wraps
  // round and no longer limits the level.
  return rows.at(std::min<std::size_t>(rows.size() - 1, level));
}

}  // namespace

std::shared_ptr<CostData> GetRoomUnlockData(const std::string& id) {
  const CostData* remote = The<RemoteData>().FindPrices(The<HotelData>().prestigeLevel, id);
  if (!remote) {
    engine::LogError("<color=red>No prices for room {}</color>", id);
    return nullptr;
  }
  auto& all = The<HotelData>().unlockedData;
  const auto found = std::ranges::find_if(all, [&](const auto& cost) { return cost->id == id; });
  std::shared_ptr<CostData> saved;
  if (found == all.end()) {
    // A fresh copy already equals the list, so none of the corrections below apply to it.
    saved = all.emplace_back(std::make_shared<CostData>(*remote));
  } else {
    saved = *found;
    // Levels new to the list are added at full price, then surplus ones are cut off. This comes
    // first because the steps below index both by the same position.
    for (std::size_t i = saved->costs.size(); i < remote->costs.size(); ++i) saved->costs.push_back(remote->costs[i]);
    saved->costs.resize(remote->costs.size());
    // At 0, a part payment on the first unpaid level is put back to full price, so this key must
    // match the one under which the flag is written.
    const std::string shownKey = "WasLastUpgradeUnlocked" + id + "_" + std::string(engine::ToName(The<HotelData>().id));
    BringPricesInLine(*saved, *remote, CloudPlayerPrefs::GetInt(shownKey) != 0);
    for (std::size_t i = 0; i < saved->costs.size(); ++i) BringItemsInLine(saved->costs[i], remote->costs[i]);
    The<GameData>().Dirty();
  }
  return saved;
}

std::optional<CostData> GetRoomUnlockDataRemote(const std::string& id) {
  const CostData* remote = The<RemoteData>().FindPrices(The<HotelData>().prestigeLevel, id);
  return remote ? std::optional(*remote) : std::nullopt;
}

// Prestige 0 has no entry and gives 1; prestige n reads entry n - 1. With scalers {2, 5}, prestige
// 2 gives 5, and prestige 3 would throw.
float GetPrestigeScaler(HotelId hotel) {
  const RemoteData* balance = The<HotelBalances>().Find(hotel);
  const int prestige = The<GameData>().GetHotelPrestige(hotel);
  return balance && prestige > 0 ? balance->prestigeScalers.at(prestige - 1) : 1;
}

int MoneyCountInStack() {
  return static_cast<int>(
      engine::RoundHalfEven(static_cast<float>(The<RemoteData>().moneyCountInStack) * OpenScaler()));
}

Price ConvertPriceByPrestige(const Price& price) { return price * OpenScaler(); }

RoomIncomeInfo GetUpgradeRoomData(int roomLevel, bool isPremium) {
  // A copy, so the scaling does not build up in the balance from call to call.
  RoomIncomeInfo info = The<RemoteData>().GetRoomIncomeData(roomLevel, isPremium);
  info.rentPrice = ConvertPriceByPrestige(info.rentPrice);
  info.tips = ConvertPriceByPrestige(info.tips);
  return info;
}

float GetServiceUseReward(UpgradeEventType type) {
  using enum UpgradeEventType;
  const RemoteData& balance = The<RemoteData>();
  // The lambda lets the multiplier be applied in one place; a type without a case earns 0.
  const auto reward = [&]() -> float {
    switch (type) {
      case Toilet: return static_cast<float>(balance.toiletUseReward);
      case Parking: return static_cast<float>(balance.parkingCarServeReward);
      case Restaurant: return balance.restaurantServeReward;
      case Vending:
      case Coffee: return static_cast<float>(balance.vendingUseReward);
      case Pool: return static_cast<float>(balance.poolUseReward);
      case Bar: return static_cast<float>(balance.barServeReward);
      case FireZone: return static_cast<float>(balance.fireplaceUseReward);
      case StoneGarden: return static_cast<float>(balance.gardeneUseReward);
      default: return 0;
    }
  };
  return reward() * OpenScaler();
}

Price GetVipReward() {
  const auto* offers = The<IngameOfferData>().FindHotel(The<HotelData>().id);
  return offers ? ConvertPriceByPrestige(offers->vipTips)
                : Price{The<HotelsData>().GetCurrencyByHotel(The<HotelData>().id), 0};
}

Price GetGuestReward() { return ConvertPriceByPrestige(The<RemoteData>().wishTips); }

int GetStarsForItemUpgrade(UpgradeEventType type, int currentLevel) {
  for (const HotelUpgradeEventInfo& info : The<RemoteData>().upgradeEventsRewardInfo) {
    if (info.upgradeType == type && info.level == currentLevel) return info.starsReward;
  }
  return -1;
}

std::vector<Price> GetHotelLevelReachReward() {
  const auto& levels = The<RemoteData>().hotelStarsInfoByPrestige;
  // Picked by level, then by prestige, both from 0. The level must be below the number of rows:
  // for a fully upgraded hotel at() throws.
  return levels.at(The<HotelData>().upgradeLevel).reachReward.at(The<HotelData>().prestigeLevel).prices;
}

std::vector<Price> GetPrestigeUpgradeRewardByLevel(HotelId hotel, int prestige) {
  const RemoteData* balance = The<HotelBalances>().Find(hotel);
  if (!balance) return {};
  // Reads entry prestige, not prestige - 1 as GetPrestigeScaler does, so 1 gives the scaler that
  // applies at prestige 2. Past the end the last entry is used; the lists must not be empty.
  const auto at = [prestige](const auto& list) {
    return list.at(std::clamp<int>(prestige, 0, static_cast<int>(list.size()) - 1));
  };
  return {{The<HotelsData>().GetCurrencyByHotel(hotel),
           balance->prestigeUpgradeRewardSoft.value * at(balance->prestigeScalers)},
          {game::Currency::Token, at(balance->prestigeUpgradeReward).value}};
}

const ConciergeUpgradeSpeedData& GetConciergeData() {
  return RowOfLevel(The<RemoteData>().conciergeUpgradeSpeedData, The<HotelData>().conciergeLevel);
}
const CleanerUpgradeSpeedData& GetCleanerData() {
  return RowOfLevel(The<RemoteData>().cleanerUpgradeSpeedData, The<HotelData>().cleanerLevel);
}

const ResourcesConditionInfoByLevel* GetResourcesByLevel(HotelId hotel, const std::string& itemId, int level) {
  const RemoteData* balance = The<HotelBalances>().Find(hotel);
  return balance ? balance->FindResources(The<GameData>().GetHotelPrestige(hotel), itemId, level) : nullptr;
}

}  // namespace game
