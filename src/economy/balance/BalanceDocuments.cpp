/*
 * Writes built-in remote documents as JSON text, computed afresh from the hotels' balances at each
 * request. MakeBalanceDocument picks a maker by key, and each maker walks the first hotels of
 * HotelsInOrder: nine for the prices, eight for the tables, seven for the needs and both old
 * documents. The tables are lists of rows whose cells are text, so a cell's place carries its
 * meaning. The needs of rooms also depend on the supply stations in the default BuilderConfig
 * document, because the rooms share what the stations give.
 */
#include "economy/balance/BalanceDocuments.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>
#include <span>

#include "core/LowerCase.h"
#include "economy/balance/DefaultDocuments.h"
#include "economy/balance/HotelBalance.h"

namespace game {

namespace {

using engine::Json;
using engine::ToName;

// The count cuts off the end, so a hotel put in early in the order pushes another one out of these
// documents. The order must hold at least `count` hotels.
std::span<const HotelId> FirstHotels(std::size_t count) { return std::span(HotelsInOrder()).first(count); }

/// "820;toiletpaper;3"
std::string PriceText(const HotelBalance::Object& object, std::size_t prestige, std::size_t step) {
  std::string text = std::to_string(object.price[prestige][step]);
  if (step > 0) return text;
  for (const auto& [item, count] : object.goods) text += fmt::format(";{};{}", ToLower(ToName(item)), count);
  return text;
}

Json MakePrices() {
  Json document = Json::object();
  for (const HotelId hotel : FirstHotels(9)) {
    Json& lists = document[ToName(hotel)] = {Json::array(), Json::array(), Json::array()};
    for (const HotelBalance::Object& object : BalanceOf(hotel).objects) {
      for (std::size_t prestige = 0; prestige < lists.size(); ++prestige) {
        Json prices = Json::array();
        // `from` sets the number of steps, so each object needs three price lists that are at
        // least as long as it.
        for (std::size_t step = 0; step < object.from.size(); ++step)
          prices.push_back(PriceText(object, prestige, step));
        lists[prestige].push_back({{"id", ToLower(object.id)}, {"prices", std::move(prices)}});
      }
    }
  }
  return document;
}

/// The first release knew no goods and no prestige, and rounded more coarsely.
Json MakeOldPrices() {
  Json document = Json::object();
  for (const HotelId hotel : FirstHotels(7)) {
    for (const HotelBalance::Object& object : BalanceOf(hotel).objects) {
      Json prices = Json::array();
      // Above 100, prices go up to the next multiple of 50: 820 becomes 850, 850 stays and 101
      // becomes 150. They are written as numbers, not as text as in MakePrices.
      for (const int price : object.price[0]) prices.push_back(price > 100 ? (price + 49) / 50 * 50 : price);
      document[ToName(hotel)].push_back({{"id", ToLower(object.id)}, {"prices", std::move(prices)}});
    }
  }
  return document;
}

template <class... Cells>
Json Row(const Cells&... cells) {
  return Json::array({Json(fmt::format("{}", cells))...});
}

/// Rows of the hotels that the remote tables know.
template <class AddRows>
Json ForEachHotel(AddRows addRows) {
  Json rows = Json::array();
  for (const HotelId hotel : FirstHotels(8)) addRows(rows, ToName(hotel), BalanceOf(hotel));
  return rows;
}

/// Hotel, payment, and either the chance that a guest comes or the pause between clients.
Json ServiceRows(UpgradeEventType kind) {
  return ForEachHotel([kind](Json& rows, std::string_view hotel, const HotelBalance& balance) {
    const HotelBalance::Service* service = balance.FindService(kind);
    if (!service) return;
    // A pause of 0 means there is none, and the chance fills the same cell.
    rows.push_back(service->every ? Row(hotel, service->pays, service->every)
                                  : Row(hotel, service->pays, service->chance));
  });
}

void AddRoomRows(Json& rows, std::string_view hotel, const HotelBalance& balance) {
  for (const HotelBalance::Room& room : balance.rooms) {
    // The row has no cell for the premium flag that AuthoredBalance keeps, so only ordinary rooms
    // are listed.
    if (!room.isPremium) rows.push_back(Row(hotel, room.level, room.rent, room.tips));
  }
}

void AddPassiveIncomeRows(Json& rows, std::string_view hotel, const HotelBalance& balance) {
  for (const auto& [kind, incomes] : balance.passiveIncome) {
    int level = 1;
    for (const float income : incomes) rows.push_back(Row(hotel, level++, income, ToName(kind)));
  }
}

void AddStarRows(Json& rows, std::string_view hotel, const HotelBalance& balance) {
  for (const auto& [kind, stars] : balance.stars) {
    int level = 1;
    for (const int count : stars) rows.push_back(Row(hotel, level++, ToName(kind), count));
  }
}

void AddLevelRows(Json& rows, std::string_view hotel, const HotelBalance& balance) {
  // The first listed level is shown as 2, the next as 3. The stars, first in the record, go to the
  // last cell.
  int shown = 2;
  for (const auto& [stars, reward, tokens] : balance.levels) {
    rows.push_back(Row(hotel, shown++, reward[0], reward[1], reward[2], tokens[0], tokens[1], tokens[2], stars));
  }
}

void AddIncomeUpgradeRows(Json& rows, std::string_view hotel, const HotelBalance& balance) {
  int number = 1;
  for (const auto& [price, income] : balance.incomeUpgrades) {
    rows.push_back(Row(hotel, price, fmt::format("upgrade_{}", number++), income));
  }
}

/// All hotels' second prestige stands before the third.
template <class ScalerOf>
Json PrestigeRows(std::size_t hotelCount, ScalerOf scalerOf) {
  Json rows = Json::array();
  // Step 0 is written as prestige 2 and step 1 as prestige 3: with eight hotels, the first hotel's
  // second row is the ninth.
  for (std::size_t step = 0; step < 2; ++step) {
    for (const HotelId hotel : FirstHotels(hotelCount))
      rows.push_back(Row(ToName(hotel), step + 2, scalerOf(hotel, step)));
  }
  return rows;
}

Json MakeTables() {
  using enum UpgradeEventType;
  // Each name and its rows form a pair, and a brace list of such pairs becomes a JSON object. That
  // is also why the short tables below need Json::array: {Row(180, 2)} alone is a list of one pair
  // that starts with text, and would become {"180": "2"}.
  return {
      {"RoomSettings", ForEachHotel(AddRoomRows)},
      {"PassiveIncome", ForEachHotel(AddPassiveIncomeRows)},
      {"StarsIncome", ForEachHotel(AddStarRows)},
      {"ToiletSettings", ServiceRows(Toilet)},
      {"VendingSettings", ServiceRows(Vending)},
      {"RestaurantSettings", ServiceRows(Restaurant)},
      {"BarSettings", ServiceRows(Bar)},
      {"PoolSettings", ServiceRows(Pool)},
      {"FireZoneSettings", ServiceRows(FireZone)},
      {"StoneGardenSettings", ServiceRows(StoneGarden)},
      {"ParkingSettings", ServiceRows(Parking)},
      {"MoneyInStack", ForEachHotel([](Json& rows, std::string_view hotel, const HotelBalance& balance) {
         rows.push_back(Row(hotel, balance.billValue));
       })},
      {"SpecialRequestsSettings", ForEachHotel([](Json& rows, std::string_view hotel, const HotelBalance& balance) {
         const auto& [tips, tokens, stars, pause] = balance.wish;
         rows.push_back(Row(hotel, tips, tokens, stars, pause));
       })},
      // The letter before "oefficient" is a Cyrillic one.
      {"PrestigeСoefficient",
       PrestigeRows(8, [](HotelId hotel, std::size_t step) { return BalanceOf(hotel).prestige.scalers[step]; })},
      {"PrestigeUpgradeSettings", ForEachHotel([](Json& rows, std::string_view hotel, const HotelBalance& balance) {
         const auto& [scalers, reward, tokens] = balance.prestige;
         rows.push_back(Row(hotel, 0, reward, tokens[0], tokens[1]));
       })},
      {"LevelRewardSettings", ForEachHotel(AddLevelRows)},
      {"PassiveIncomeUpgradeSettings", ForEachHotel(AddIncomeUpgradeRows)},
      {"VipTipsValue", ForEachHotel([](Json& rows, std::string_view hotel, const HotelBalance& balance) {
         rows.push_back(Row(hotel, balance.vipTips));
       })},
      {"InstantOffersSettings", Json::array({Row(25, 40, 0.9)})},
      {"WorkerBoostSetting", Json::array({Row(180, 2)})},
      {"IncomeBoostSetting", Json::array({Row(120, 2)})},
      {"HalloweenQuestSettings",
       Json::array({Row(1, 500, 2), Row(2, 1000, 3), Row(3, 2000, 4), Row(4, 3500, 5), Row(5, 5000, 6)})},
      // Nothing reads these; they belong to the document all the same.
      {"GraveyardSettings", ServiceRows(Graveyard)},
      {"LunaParkSettings", ServiceRows(Lunapark)},
      {"SceneSettings", ServiceRows(FestivalScene)},
      {"CinemaSettings", ServiceRows(Cinema)},
      {"DailyQuestPremiumSettings", Json::array({Row(1, 2)})},
  };
}

// --- Water and electricity ---

constexpr int kWater = 1, kElectricity = 2;

/// What a room needs at prestige 0 for its levels 0, 1 and 2, and what its premium designs need instead.
struct Needs {
  // Sum counts the ordinary design only: 10 of electricity and 6 of water. The first premium
  // number isn't used, because LevelNeeds adds premium needs from level 1 up.
  std::array<int, 3> ordinary, premium;
  int Sum() const { return ordinary[0] + ordinary[1] + ordinary[2]; }
};
constexpr Needs kElectricityNeeds = {{1, 3, 6}, {0, 2, 4}};
constexpr Needs kWaterNeeds = {{1, 2, 3}, {0, 1, 2}};
/// At each prestige so many times as much.
constexpr std::array kNeedFactors = {1, 5, 35};

/// What all stations of a hotel give once they are built as far as a prestige allows.
int SupplyOf(const Json& stations, std::string_view hotel, int type, int prestige) {
  int supply = 0;
  for (const Json& station : stations) {
    if (station["HotelId"] != hotel || station["Type"] != type) continue;
    // Levels add up: at prestige 1 the first two upgrades of each station count. Each station must
    // therefore have at least one upgrade more than the number of the prestige.
    for (int level = 0; level <= prestige; ++level) {
      supply += std::stoi(station["Upgrades"][level]["RewardAmountAdditive"].get<std::string>());
    }
  }
  return supply;
}

/// A row a level: pairs of type and amount, those of the premium design behind the ordinary ones, and the level.
Json LevelNeeds(int factor, int firstLevel, bool needsWater, bool isRelieved) {
  Json rows = Json::array();
  for (int level = firstLevel; level < 3; ++level) {
    // The bool takes 1 off level 2 only. With water and factor 1, the row of level 1 reads 2, 3,
    // 1, 2, 2, 2, 1, 1, 1: ordinary electricity 3 and water 2, premium electricity 2 and water 1,
    // then the level.
    Json row = {kElectricity, kElectricityNeeds.ordinary[level] * factor - (isRelieved && level == 2)};
    const auto add = [&row](int type, int amount) { row.insert(row.end(), {type, amount}); };
    if (needsWater) add(kWater, kWaterNeeds.ordinary[level] * factor);
    if (level > 0) add(kElectricity, kElectricityNeeds.premium[level] * factor);
    if (level > 0 && needsWater) add(kWater, kWaterNeeds.premium[level] * factor);
    row.push_back(level);
    rows.push_back(std::move(row));
  }
  return rows;
}

/// Never more than the stations can give: the first rooms do without water, and where electricity is a little short,
/// the last rooms need one less. The first zone needs nothing at prestige 0 and never water.
void AddRoomNeeds(Json& needs, const std::vector<std::string>& rooms, int prestige, int electricity, int water) {
  const int factor = kNeedFactors[prestige];
  // The dot keeps zone_10 and its like out. Ids must be in lower case, as MakeNeeds passes them.
  const auto isInFirstZone = [](const std::string& room) { return room.starts_with("zone_1."); };
  const int count = static_cast<int>(rooms.size());
  const int firstZoneRooms = static_cast<int>(std::ranges::count_if(rooms, isInFirstZone));
  const int suppliedRooms = prestige == 0 ? count - firstZoneRooms : count;
  // Rounded down to whole rooms: with 20 of water at factor 1, 20 / 6 gives 3, and the last three
  // rooms get it. The cap keeps the first zone dry as long as its rooms come first in the list.
  const int withWater = std::min(count - firstZoneRooms, water / (kWaterNeeds.Sum() * factor));
  // What is subtracted is level 0 of zone_1.room_01, whose rows start at level 1: 12 rooms at
  // prestige 1 need 12 * 10 * 5 - 5 = 595.
  const int needed = suppliedRooms * kElectricityNeeds.Sum() * factor - (prestige == 0 ? 0 : factor);
  // With 590 to give against 595, the last five rooms are relieved of 1 each.
  const int relieved = std::max(0, needed - electricity);

  for (int i = 0; i < count; ++i) {
    // Such a room gets no entry for prestige 0 at all, so its list starts with prestige 1.
    if (prestige == 0 && isInFirstZone(rooms[i])) continue;
    const int firstLevel = rooms[i] == "zone_1.room_01" ? 1 : 0;  // it is there from the start
    needs[rooms[i]].push_back(
        {{"pr", prestige}, {"amByLvl", LevelNeeds(factor, firstLevel, i >= count - withWater, i >= count - relieved)}});
  }
}

Json MakeNeeds() {
  // Taken from the default document, so stations that BuilderConfig loads later don't change the
  // needs.
  const Json stations = Json::parse(DefaultDocument("BuilderConfig"));
  Json document = Json::object();
  for (const HotelId hotel : FirstHotels(7)) {
    std::vector<std::string> rooms;
    for (const HotelBalance::Object& object : BalanceOf(hotel).objects) {
      // Rooms keep the order of the balance's objects, which decides in AddRoomNeeds which of them
      // get water and which are relieved.
      if (object.kind == UpgradeEventType::Room) rooms.push_back(ToLower(object.id));
    }
    for (int prestige = 0; prestige < 3; ++prestige) {
      const auto supply = [&](int type) { return SupplyOf(stations, ToName(hotel), type, prestige); };
      AddRoomNeeds(document[ToName(hotel)], rooms, prestige, supply(kElectricity), supply(kWater));
    }
  }
  return document;
}

}  // namespace

std::optional<std::string> MakeBalanceDocument(std::string_view key) {
  if (key == "pricesBalance") return MakePrices().dump();
  if (key == "customBalance") return MakeTables().dump();
  if (key == "resourcesRequirments") return MakeNeeds().dump();
  if (key == "pricesBalanceOld") return MakeOldPrices().dump();
  if (key == "customBalanceOld") {
    // The same two numbers for all seven hotels: 4 for prestige 2 and 8 for prestige 3. The key
    // needs the same Cyrillic letter as in MakeTables.
    return Json{{"PrestigeСoefficient", PrestigeRows(7, [](HotelId, std::size_t step) { return step ? 8 : 4; })}}
        .dump();
  }
  return std::nullopt;
}

}  // namespace game
