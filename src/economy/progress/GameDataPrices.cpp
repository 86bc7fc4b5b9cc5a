/*
 * Works out what rooms cost and what services, guests and hotel levels pay, from the balance of
 * the hotel. Most rewards are multiplied by GetPrestigeScaler, whereas room prices are looked up
 * by prestige level. GetRoomUnlockData keeps a saved copy of each room's prices, which holds what
 * is still to be paid, and brings it in line with the balance whenever it is asked. The functions
 * without a hotel parameter need currentHotel and currentRemoteData to be set.
 */
#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/progress/GameData.h"
#include "engine/base/Log.h"

/// What the player pays and earns.
namespace game {

namespace {

// Pairs the prices by position and changes only their values, not the currency. With `onlyIfLower`
// a saved 80 against a remote 50 becomes 50, while a saved 30 stays 30.
void TakePrices(Cost& saved, const Cost& remote, bool onlyIfLower) {
  for (std::size_t i = 0; i < std::min(saved.prices.size(), remote.prices.size()); ++i) {
    if (!onlyIfLower || saved.prices[i].value > remote.prices[i].value) saved.prices[i].value = remote.prices[i].value;
  }
}

/// What the player has paid of the level that is for sale stays paid; later levels show their full price.
void BringPricesInLine(CostData& saved, const CostData& remote, bool isNextLevelShown) {
  // Counts the levels not yet paid in full; the first of them is for sale. Take money only, saved
  // 0, 40, 100 against remote 50, 100, 200: the first stays 0, the second stays 40 if it is shown
  // and otherwise returns to 100, the third becomes 200.
  int unpaidLevels = 0;
  // Indexes both lists alike, so the caller has to give them the same length first.
  for (std::size_t i = 0; i < saved.costs.size(); ++i) {
    Cost& cost = saved.costs[i];
    TakePrices(cost, remote.costs[i], true);
    if (!cost.IsZero()) ++unpaidLevels;
    if (unpaidLevels >= 2 || (unpaidLevels == 1 && !isNextLevelShown)) TakePrices(cost, remote.costs[i], false);
  }
}

void BringItemsInLine(Cost& saved, const Cost& remote) {
  auto& items = saved.transferItems;
  if (!remote.transferItems.empty() && !remote.IsZeroResources()) {
    // Sets that are already saved keep what was delivered; only missing ones are added. With 1
    // saved and 3 remote sets, those at index 1 and 2 are appended.
    for (std::size_t i = items.size(); i < remote.transferItems.size(); ++i) items.push_back(remote.transferItems[i]);
    return;
  }
  // Has to be found out before the items are cleared below.
  const bool wereOwed = std::ranges::any_of(items, [](const auto& set) { return set.value > 0; });
  // A level whose money is paid would open by itself once its items are no longer asked for.
  if (wereOwed && !saved.prices.empty() && saved.prices[0].value < 1) saved.prices[0].value = 10;
  items.clear();
}

}  // namespace

// Returns the saved record itself, not a copy, so a payment made on it changes the saved game.
// Null if the balance has no prices for the room at this prestige.
std::shared_ptr<CostData> GameData::GetRoomUnlockData(const std::string& id) {
  const CostData* remote = currentRemoteData->FindPrices(currentHotel->prestigeLevel, id);
  if (!remote) {
    engine::LogError("<color=red>No prices for room {}</color>", id);
    return nullptr;
  }
  auto& all = currentHotel->unlockedData;
  const auto found = std::ranges::find_if(all, [&](const auto& cost) { return cost->id == id; });
  std::shared_ptr<CostData> saved;
  if (found == all.end()) {
    saved = all.emplace_back(std::make_shared<CostData>(*remote));
  } else {
    saved = *found;
    // Adds missing levels and then cuts surplus ones, so the loops below can index both lists.
    // Saved 3 and remote 5 adds two levels; saved 5 and remote 3 drops two.
    for (std::size_t i = saved->costs.size(); i < remote->costs.size(); ++i) saved->costs.push_back(remote->costs[i]);
    saved->costs.resize(remote->costs.size());
    // The key is stored data, built from the room and the hotel's name; with any other text the
    // flag would read as unset.
    const std::string shownKey = "WasLastUpgradeUnlocked" + id + "_" + std::string(engine::ToName(CurrentHotelId()));
    BringPricesInLine(*saved, *remote, CloudPlayerPrefs::GetInt(shownKey) != 0);
    // Must follow the prices: it may raise a paid price again, and BringPricesInLine would then
    // count that level as unpaid.
    for (std::size_t i = 0; i < saved->costs.size(); ++i) BringItemsInLine(saved->costs[i], remote->costs[i]);
    SaveNow();
  }
  const game::Currency currency = hotelsData->GetCurrencyByHotel(CurrentHotelId());
  for (Cost& cost : saved->costs) {
    for (Price& price : cost.prices) price.currency = currency;
  }
  return saved;
}

// A copy of the balance prices, without regard to what the player has already paid.
std::optional<CostData> GameData::GetRoomUnlockDataRemote(const std::string& id) const {
  const CostData* remote = currentRemoteData->FindPrices(currentHotel->prestigeLevel, id);
  return remote ? std::optional(*remote) : std::nullopt;
}

float GameData::GetPrestigeScaler(HotelId hotel) const {
  const RemoteData* balance = FindBalance(hotel);
  const int prestige = GetHotelPrestige(hotel);
  // The table starts at prestige 1: prestige 0 gives 1, prestige 1 the entry at index 0. A
  // prestige beyond the table throws.
  return balance && prestige > 0 ? balance->prestigeScalers.at(prestige - 1) : 1;
}

int GameData::MoneyCountInStack() const {
  // Halves go to the even neighbour: 5 × 1.5 = 7.5 gives 8, and 5 × 2.5 = 12.5 gives 12.
  return static_cast<int>(engine::RoundHalfEven(static_cast<float>(currentRemoteData->moneyCountInStack) *
                                                GetPrestigeScaler(CurrentHotelId())));
}

Price GameData::ConvertPriceByPrestige(const Price& price) const { return price * GetPrestigeScaler(CurrentHotelId()); }

RoomIncomeInfo GameData::GetUpgradeRoomData(int roomLevel, bool isPremium) const {
  // A copy, so the scaling below doesn't pile up in the balance.
  RoomIncomeInfo info = currentRemoteData->GetRoomIncomeData(roomLevel, isPremium);
  info.rentPrice = ConvertPriceByPrestige(info.rentPrice);
  info.tips = ConvertPriceByPrestige(info.tips);
  return info;
}

float GameData::GetServiceUseReward(UpgradeEventType type) const {
  using enum UpgradeEventType;
  const RemoteData& balance = *currentRemoteData;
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
  return reward() * GetPrestigeScaler(CurrentHotelId());
}

Price GameData::GetVipReward() const {
  const auto* offers = ingameOfferData->FindHotel(CurrentHotelId());
  // Without offers the result is zero in the hotel's own currency, so callers needn't handle a
  // missing price.
  return offers ? ConvertPriceByPrestige(offers->vipTips) : Price{hotelsData->GetCurrencyByHotel(CurrentHotelId()), 0};
}

Price GameData::GetGuestReward() const { return ConvertPriceByPrestige(currentRemoteData->wishTips); }

// The level must match exactly, and the first entry wins. -1 means that there is no entry, as
// distinct from a reward of 0 stars.
int GameData::GetStarsForItemUpgrade(UpgradeEventType type, int currentLevel) const {
  for (const HotelUpgradeEventInfo& info : currentRemoteData->upgradeEventsRewardInfo) {
    if (info.upgradeType == type && info.level == currentLevel) return info.starsReward;
  }
  return -1;
}

std::vector<Price> GameData::GetHotelLevelReachReward() const {
  const auto& levels = currentRemoteData->hotelStarsInfoByPrestige;
  return levels.at(currentHotel->upgradeLevel).reachReward.at(currentHotel->prestigeLevel).prices;
}

std::vector<Price> GameData::GetPrestigeUpgradeRewardByLevel(HotelId hotel, int prestige) const {
  const RemoteData* balance = FindBalance(hotel);
  if (!balance) return {};
  const auto at = [prestige](const auto& list) {
    // Indexed by the prestige itself, not by prestige - 1 as in GetPrestigeScaler: prestige 0
    // takes the scaler that applies at prestige 1. With 5 entries, prestige 7 takes index 4. The
    // list must not be empty, as clamp needs a valid range.
    return list.at(std::clamp<int>(prestige, 0, static_cast<int>(list.size()) - 1));
  };
  return {
      {hotelsData->GetCurrencyByHotel(hotel), balance->prestigeUpgradeRewardSoft.value * at(balance->prestigeScalers)},
      {game::Currency::Token, at(balance->prestigeUpgradeReward).value}};
}

}  // namespace game
