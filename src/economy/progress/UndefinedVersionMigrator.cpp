/*
 * Moves a save from one shared amount of money, "Dollar", to a currency for each hotel, with gems
 * as compensation. `FindYardstick` picks a typical price in a hotel. Taken from the old price
 * table, it measures what the shared money was worth; taken from the current prices, it sets the
 * new amount of each unlocked hotel. Saves in which `Hotel_2` is still locked keep their money as
 * it is.
 */
#include <algorithm>
#include <limits>

#include "core/CloudPlayerPrefs.h"
#include "core/Collections.h"
#include "core/LowerCase.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/IncomeCalculator.h"
#include "economy/progress/Migrators.h"
#include "engine/App.h"
#include "engine/data/Records.h"

namespace game {

namespace {

/// The prices of an object, level by level.
struct ObjectPrices {
  std::string id;
  // The index is the level the object has before paying: index 0 buys level 1.
  std::vector<float> prices;
  static void Describe(engine::Fields<ObjectPrices>& fields) {
    fields.Add<&ObjectPrices::id>("id").Add<&ObjectPrices::prices>("prices");
  }
};

// The hotel must have balance data; both ways of calculating a price make sure of that first.
bool IsForSale(const std::string& id, const HotelData& hotel) {
  if (The<HotelBalances>().Find(hotel.id)->KindOf(id) == UpgradeEventType::Elevator) return false;
  // An id such as "zone_2.bar" belongs to the zone before the dot and is for sale only once that
  // zone is unlocked. The first zone is open from the start.
  const auto dot = id.find('.');
  if (dot != std::string::npos) {
    const std::string zone = id.substr(0, dot);
    const bool isOpen = ToLower(zone) == "zone_1" || Contains(hotel.unlockItems, zone);
    if (!isOpen) return false;
  }
  const std::string hotelName(engine::ToName(hotel.id));
  return CloudPlayerPrefs::GetInt("WasLastUpgradeUnlocked" + id + "_" + hotelName) == 1;
}

/// The highest price that the player could pay next; when nothing is for sale, what the last room cost.
float FindYardstick(const std::vector<ObjectPrices>& objects, const HotelData& hotel) {
  const RoomUnlockInfo* lastRoom = hotel.unlockedRooms.empty() ? nullptr : hotel.unlockedRooms.back().get();
  float best = 0, lastRoomPrice = 0;
  for (const auto& [id, prices] : objects) {
    if (prices.empty()) continue;
    const int count = static_cast<int>(prices.size());
    // A room at level 3 was last paid for with `prices[2]`. If the list is shorter, its last price
    // is taken.
    if (lastRoom && lastRoom->roomId == id) lastRoomPrice = prices[std::clamp(lastRoom->roomLevel - 1, 0, count - 1)];
    if (!IsForSale(id, hotel)) continue;
    const RoomUnlockInfo* room = hotel.GetRoomUpgrades(id);
    // Objects that aren't rooms are always valued at their first price.
    const int next = room ? room->roomLevel : 0;
    // A room at its highest level has no next price and is passed over.
    if (next >= 0 && next < count) best = std::max(best, prices[next]);
  }
  return best > 0 ? best : lastRoomPrice;
}

/// The factor by which the first releases multiplied prices at this prestige; 1 when it isn't known.
float OldPrestigeFactor(const HotelData& hotel) {
  engine::OrderedMap<std::string, std::vector<std::vector<std::string>>> tables;
  engine::FromJson(Remote().customBalanceOld, tables);
  const auto* rows = tables.Find("Prestige\u0421oefficient");  // the name contains a Cyrillic letter
  if (!rows) return 1;
  // A row holds the hotel, the prestige and the factor as text. The table counts prestiges from 1,
  // so a hotel at prestige 1 looks for "2".
  for (const auto& row : *rows) {
    const bool isOurs = row.size() >= 3 && IsSameInAnyCase(row[0], engine::ToName(hotel.id)) &&
                        row[1] == std::to_string(hotel.prestigeLevel + 1);
    if (isOurs) return std::strtof(row[2].c_str(), nullptr);
  }
  return 1;
}

float CalculateOldBalancePrice(HotelId id, const SavedGameData& game) {
  const auto hotel = game.FindHotel(id);
  const RemoteData* balance = The<HotelBalances>().Find(id);
  engine::OrderedMap<std::string, std::vector<ObjectPrices>> table;
  engine::FromJson(Remote().pricesBalanceOld, table);
  const auto* rows = table.Find(std::string(engine::ToName(id)));
  // A result of 0 makes the caller go on to the hotel unlocked before this one.
  if (!hotel || !balance || !rows || balance->pricesByPrestige.empty()) return 0;

  // The old table wrote ids in lower case.
  std::vector<ObjectPrices> objects;
  for (const ObjectPrices& row : *rows) {
    const auto& known = balance->pricesByPrestige[0].prices;
    // The spelling of the current balance is taken over, since later steps build preference keys
    // from the id and look rooms up by it. Objects that the balance no longer knows are dropped.
    const auto object =
        std::ranges::find_if(known, [&](const CostData& price) { return IsSameInAnyCase(price.id, row.id); });
    if (object != known.end()) objects.push_back({object->id, row.prices});
  }
  const float price = FindYardstick(objects, *hotel);
  if (hotel->prestigeLevel <= 0) return price;
  // Rounds to whole hundreds: 1000 with a factor of 1.234 becomes 1200.
  return static_cast<float>(engine::RoundHalfEven(price * OldPrestigeFactor(*hotel) / 100) * 100);
}

float CalculateHotelActualPrice(const HotelData& hotel) {
  const RemoteData* balance = The<HotelBalances>().Find(hotel.id);
  // Prices are listed by prestige here, so no factor is needed.
  if (!balance || hotel.prestigeLevel >= static_cast<int>(balance->pricesByPrestige.size())) return 0;
  std::vector<ObjectPrices> objects;
  for (const CostData& object : balance->pricesByPrestige[hotel.prestigeLevel].prices) {
    ObjectPrices& prices = objects.emplace_back(ObjectPrices{object.id, {}});
    // A level without a price still gets an entry of 0, so that the index keeps matching the
    // level.
    for (const game::Cost& cost : object.costs) prices.prices.push_back(cost.prices.empty() ? 0 : cost.prices[0].value);
  }
  return FindYardstick(objects, hotel);
}

/// The gems that replace the old money, which all hotels shared: measured by what it could buy in the latest hotel.
int CalculateCompensation(const SavedGameData& game) {
  float price = 0;
  // Goes back from the hotel unlocked last until one yields a price.
  for (auto hotel = game.unlockedHotels->rbegin(); hotel != game.unlockedHotels->rend() && price == 0; ++hotel) {
    price = CalculateOldBalancePrice(*hotel, game);
  }
  const float balance = CloudPlayerPrefs::GetFloat("Dollar");
  // With 2600 in money and a yardstick of 1000, 2.6 is rounded to 3 purchases; at 10 gems for
  // each, that makes 30.
  const double count = price > 0 ? engine::RoundHalfEven(balance / price) : 0;
  const double gems = engine::RoundHalfEven(The<CurrencyData>().hardUpgradeMigrationPrice * count);
  const auto& borders = The<CurrencyData>().hardCompensationBorders;
  const int lower = std::max(0, borders.x);
  // A negative `y` means no upper limit. Otherwise the upper limit is raised to the lower one if
  // need be, because `std::clamp` requires them in order.
  const int upper = borders.y < 0 ? std::numeric_limits<int>::max() : std::max(lower, borders.y);
  // The limits are applied before the conversion, since a double too large for an int can't be
  // converted.
  return static_cast<int>(std::clamp<double>(gems, lower, upper));
}

void SplitCurrencies(const SavedGameData& game) {
  // The compensation is worked out before the loop writes any currency, while "Dollar" still holds
  // the old amount.
  CloudPlayerPrefs::SetInt("ShowCurrencyTransferPopup", CalculateCompensation(game));
  for (const auto& hotel : game.hotelData) {
    if (!game.IsHotelUnlocked(hotel->id)) continue;
    const double amount =
        engine::RoundHalfEven(CalculateHotelActualPrice(*hotel) * The<CurrencyData>().migrationSoftMultiplier);
    const std::string currency(engine::ToName(The<HotelsData>().GetCurrencyByHotel(hotel->id)));
    CloudPlayerPrefs::SetFloat(currency, static_cast<float>(amount));
  }
  for (const HotelId id : *game.unlockedHotels) {
    if (!game::IncomeCalculator::TryResetHotelSavedMoney(id, game)) continue;
    GameData::SetDateTime(*game.FindHotel(id), engine::App::Get().clock.UtcNow());
  }
}

}  // namespace

void UndefinedVersionMigrator::ModifySaves() const {
  const SavedGameData game = ReadSavedGame();
  // This check also proves that the list of unlocked hotels exists, which `SplitCurrencies` reads
  // without asking.
  if (game.IsHotelUnlocked(HotelId::Hotel_2)) SplitCurrencies(game);
  CloudPlayerPrefs::SetString("SoftCurrencyFlowData", "");
  // The split may have changed hotel records through their pointers, so the game has to be written
  // after it.
  WriteSavedGame(game);
}

}  // namespace game
