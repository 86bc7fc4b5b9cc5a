/*
 * Applies the remote tables of custom balance, driven by a list that gives for each table its
 * name, its columns with their limits, and the function that writes a row. ApplyRemoteTables finds
 * the entry by name, lets it check the cells of a row, and only then calls its fill function. Fill
 * functions therefore read cells by fixed indexes without testing them again, and these indexes
 * must agree with the order of the columns in Tables. What they still have to handle is a hotel,
 * level or kind that the balance lacks: some throw, which refuses the row with a log line, others
 * skip it silently.
 */
#include "economy/balance/RemoteTables.h"

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/EnumText.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/IngameOfferData.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/RemoteRows.h"
#include "engine/data/Records.h"

namespace game {

namespace {

// --- What a row sets. Its cells have been checked by then ---

Price MoneyOf(const RemoteTarget& to, const RemoteData& hotel, int amount) {
  return {to.hotels.GetCurrencyByHotel(hotel.id), static_cast<float>(amount)};
}
Price Tokens(int amount) { return {Currency::Token, static_cast<float>(amount)}; }

/// The row for this kind of object and level; null when the hotel has none.
template <class Row>
Row* FindStep(std::vector<Row>& rows, std::string_view kind, int level) {
  // The kind is compared by its name, so a text that names no known kind finds no row and needs no
  // parsing first.
  const auto found = std::ranges::find_if(
      rows, [&](const Row& row) { return engine::ToName(row.upgradeType) == kind && row.level == level; });
  return found == rows.end() ? nullptr : &*found;
}

// Cells: hotel, level, rent, tips, kind of room. Any kind other than "RoomRW" means an ordinary
// room. The search is FindRoomIncomeData and not GetRoomIncomeData, whose fallback would put
// premium values into the ordinary row when the premium one is missing.
void FillRoom(const RemoteTarget& to, const Cells& cells) {
  RemoteData& hotel = to.balances.Need(cells.Text(0));
  const bool isPremium = cells.Text(4) == "RoomRW";
  RoomIncomeInfo* room = hotel.FindRoomIncomeData(cells.Whole(1), isPremium);
  if (!room) throw std::runtime_error(fmt::format("{} has no rooms of level {}", cells.Text(0), cells.Whole(1)));
  room->rentPrice = MoneyOf(to, hotel, cells.Whole(2));
  room->tips = MoneyOf(to, hotel, cells.Whole(3));
}

// Cells: hotel, level, income, kind. An unknown hotel throws, but a step that the hotel doesn't
// have is skipped without a log line.
void FillPassiveIncome(const RemoteTarget& to, const Cells& cells) {
  auto* row = FindStep(to.balances.Need(cells.Text(0)).passiveIncomeInfo, cells.Text(3), cells.Whole(1));
  if (row) row->income = cells.Decimal(2);
}

// Skips unknown steps like FillPassiveIncome, but here the kind comes before the value.
void FillStars(const RemoteTarget& to, const Cells& cells) {
  auto* row = FindStep(to.balances.Need(cells.Text(0)).upgradeEventsRewardInfo, cells.Text(2), cells.Whole(1));
  if (row) row->starsReward = cells.Whole(3);
}

/// Sets what a service pays, and how many guests want it or how often they come.
template <auto reward, auto rate>
void FillService(const RemoteTarget& to, const Cells& cells) {
  RemoteData& hotel = to.balances.Need(cells.Text(0));
  // `reward` and `rate` are pointers to members of RemoteData, so one template serves all
  // services, whether the field is an int or a float.
  hotel.*reward = cells.Whole(1);
  // For the bar and the parking the rate is an int field. Their column is checked as a whole
  // number beforehand, so the conversion from float cuts off no fraction.
  hotel.*rate = cells.Decimal(2);
}

void FillBillValue(const RemoteTarget& to, const Cells& cells) {
  to.balances.Need(cells.Text(0)).moneyCountInStack = cells.Whole(1);
}

void FillWishes(const RemoteTarget& to, const Cells& cells) {
  RemoteData& hotel = to.balances.Need(cells.Text(0));
  hotel.wishTips = MoneyOf(to, hotel, cells.Whole(1));
  hotel.wishFullfillTokensReward = cells.Whole(2);
  hotel.wishFullfillStarsReward = cells.Whole(3);
  // This may be 0: its column takes only the upper limit from kPause and sets the lower one to 0.
  hotel.nextWishCountdown = cells.Whole(4);
}

void FillPrestigeScaler(const RemoteTarget& to, const Cells& cells) {
  // The list starts with the second prestige, which the table calls 2: a row with 2 sets entry 0,
  // one with 3 sets entry 1. The list isn't extended; for a prestige outside it `at` throws and
  // the row is refused.
  to.balances.Need(cells.Text(0)).prestigeScalers.at(cells.Whole(1) - 2) = cells.Decimal(2);
}

void FillPrestigeReward(const RemoteTarget& to, const Cells& cells) {
  RemoteData& hotel = to.balances.Need(cells.Text(0));
  hotel.prestigeUpgradeRewardSoft = MoneyOf(to, hotel, cells.Whole(2));
  // The new list is as long as the row makes it: 6 cells give 3 token rewards, from cells 3 to 5.
  // Clearing first loses nothing to a broken cell, because all of them were checked before. Cell 1
  // is not used.
  hotel.prestigeUpgradeReward.clear();
  for (std::size_t i = 3; i < cells.Count(); ++i) hotel.prestigeUpgradeReward.push_back(Tokens(cells.Whole(i)));
}

void FillLevel(const RemoteTarget& to, const Cells& cells) {
  RemoteData& hotel = to.balances.Need(cells.Text(0));
  const std::size_t index = cells.Whole(1) - 2;  // the list begins with level 2
  // Level 1 would give -1, which becomes a huge unsigned index, so this one comparison refuses
  // levels on both sides of the list.
  if (index >= hotel.hotelStarsInfoByPrestige.size()) {
    throw std::runtime_error(fmt::format("{} has no level {}", cells.Text(0), cells.Text(1)));
  }
  HotelLevelInfoNew& level = hotel.hotelStarsInfoByPrestige[index];
  // Replaces the whole entry, so that the rewards pushed below don't pile up behind the old ones.
  level = {cells.Whole(8), {}};
  // Money for the three prestiges is in cells 2 to 4 and tokens in cells 5 to 7: prestige 1 takes
  // cells 3 and 6. Cell 8 holds the stars.
  for (int prestige = 0; prestige < 3; ++prestige) {
    const Price money = MoneyOf(to, hotel, cells.Whole(2 + prestige));
    level.reachReward.push_back({{money, Tokens(cells.Whole(5 + prestige))}, {}});
  }
}

void FillIncomeUpgrade(const RemoteTarget& to, const Cells& cells) {
  // Cells: hotel, price, type, income. With an unknown type the hotel isn't even looked up, and
  // the row is skipped silently.
  const auto type = engine::FromName<PassiveIncomeUpgradeType>(cells.Text(2));
  auto* upgrade = type ? to.hotels.FindPassiveIncomeUpgrade(to.balances.Need(cells.Text(0)).id, *type) : nullptr;
  if (!upgrade) return;
  // Only the value changes; the currency of the cost stays as authored.
  upgrade->cost.value = cells.Decimal(1);
  upgrade->incomeReward = cells.Decimal(3);
}

void FillVipTips(const RemoteTarget& to, const Cells& cells) {
  const RemoteData& hotel = to.balances.Need(cells.Text(0));
  // A hotel without offers is skipped, while a name that fits no balance throws in Need.
  if (auto* offers = to.offers.FindHotel(hotel.id)) offers->vipTips = MoneyOf(to, hotel, cells.Whole(1));
}

void FillInstantOffers(const RemoteTarget& to, const Cells& cells) {
  // The row names no hotel: both cooldowns go to every hotel, and the scaler is a single one
  // shared by all.
  for (auto& offer : to.offers.ingameOfferInfoByHotel) {
    offer.moneyRwOfferCooldown = cells.Decimal(0);
    offer.moneyRwOfferForceShowCooldown = cells.Decimal(1);
  }
  to.offers.instantOfferGlobalScaler = cells.Decimal(2);
}

/// A row holds the hotel (in any letter case), a level, and a factor for each prestige.
void FillInstantOfferScalers(const RemoteTarget& to, const Cells& cells) {
  // Levels in the table count from 1. A 0 would wrap around to a huge index, so the limits of this
  // column have to keep it out.
  const std::size_t level = cells.Whole(1) - 1;
  auto* offers = to.offers.FindHotel(ParseEnum<HotelId>(cells.Text(0), LetterCase::Ignored).value_or(HotelId::None));
  if (!offers) throw std::runtime_error(fmt::format("there is no hotel {}", cells.Text(0)));
  auto& byPrestige = offers->moneyRwScalers;
  // The subtraction can't wrap, as the check has required at least three cells. Prestiges beyond
  // those in the row keep their factors.
  byPrestige.resize(std::max(byPrestige.size(), cells.Count() - 2));
  for (std::size_t i = 2; i < cells.Count(); ++i) {
    auto& scalers = byPrestige[i - 2].scalers;
    // Levels that no row has set get the neutral factor 1. If a prestige has one level so far and
    // the row is for level 3, the list grows to three entries: the old one, a 1, and the new
    // factor.
    if (scalers.size() <= level) scalers.resize(level + 1, 1);
    scalers[level] = cells.Decimal(i);
  }
}

template <auto offerType>
void FillBoost(const RemoteTarget& to, const Cells& cells) {
  // Applies to each hotel and to all its offers of this type. The type is a template argument, so
  // that the function fits the plain pointer `Table::fill`.
  for (auto& hotel : to.offers.ingameOfferInfoByHotel) {
    for (auto& offer : hotel.timeOfferInfo) {
      if (offer.offerType != offerType) continue;
      offer.activeDuration = cells.Decimal(0);
      offer.scaler = cells.Decimal(1);
    }
  }
}

/// Nothing uses these values, but a broken table should still be logged.
void CheckOnly(const RemoteTarget&, const Cells&) {}

// --- What the tables look like ---

struct Column {
  enum Kind { Text, Whole, Decimal } kind = Text;
  Limits limits = {};

  // A text cell only has to exist, which Text ensures by throwing. The numeric kinds must also
  // parse and lie within `limits`.
  void Check(const Cells& cells, std::size_t index) const {
    if (kind == Text) cells.Text(index);
    if (kind == Whole) limits.Check(cells.Whole(index));
    if (kind == Decimal) limits.Check(cells.Decimal(index));
  }
};
// Both are plain text columns and are checked alike; the two names only tell the reader of the
// tables what the cell holds.
constexpr Column kHotel, kName;
constexpr Column Whole(Limits limits) { return {Column::Whole, limits}; }
constexpr Column Decimal(Limits limits) { return {Column::Decimal, limits}; }

struct Table {
  std::string_view name;
  std::string_view what;  // how the log names the table
  void (*fill)(const RemoteTarget& to, const Cells& cells);
  std::vector<Column> columns;
  bool goesOn = false;  // rows may have more cells, which are checked like the last column

  void Check(const Cells& cells) const {
    // A row that is too short fails in either case, since all declared columns are visited. With
    // `goesOn`, 4 columns and 6 cells, cells 4 and 5 are checked like column 3. Without it,
    // surplus cells are neither checked nor refused.
    const std::size_t count = goesOn ? std::max(cells.Count(), columns.size()) : columns.size();
    for (std::size_t i = 0; i < count; ++i) columns[std::min(i, columns.size() - 1)].Check(cells, i);
  }
};

/// In the names, the letters before "oefficient" and "aler" are Cyrillic, as in the remote documents.
const std::vector<Table>& Tables() {
  using namespace limits;
  using Data = RemoteData;
  using enum TimeLimitedOfferType;
  // Column lists shared by several tables, which copy them. As statics they are built once, on the
  // first call, and before the tables that use them.
  static const std::vector<Column> wanted = {kHotel, Whole(kPay), Decimal(kChance)};
  static const std::vector<Column> visited = {kHotel, Whole(kPay), Whole(kPause)};
  static const std::vector<Column> boost = {Whole(kPause), Decimal(kFactor)};
  // clang-format off
  static const std::vector<Table> tables = {
      {"RoomSettings", "room settings", FillRoom, {kHotel, Whole(kLevel), Whole(kPay), Whole(kPay), kName}},
      {"PassiveIncome", "passive income", FillPassiveIncome, {kHotel, Whole(kLevel), Decimal(kIncome), kName}},
      {"StarsIncome", "stars income", FillStars, {kHotel, Whole(kLevel), kName, Whole(kAmount)}},
      {"ToiletSettings", "toilet settings",
       FillService<&Data::toiletUseReward, &Data::customerWantToiletPossibility>, wanted},
      {"VendingSettings", "vending settings",
       FillService<&Data::vendingUseReward, &Data::customerWantVendingPossibility>, wanted},
      {"RestaurantSettings", "restaurant settings",
       FillService<&Data::restaurantServeReward, &Data::customerWantRestaurantPossibility>, wanted},
      {"PoolSettings", "pool settings",
       FillService<&Data::poolUseReward, &Data::customerWantPoolPossibility>, wanted},
      {"FireZoneSettings", "fire zone settings",
       FillService<&Data::fireplaceUseReward, &Data::customerWantFireplacePossibility>, wanted},
      {"StoneGardenSettings", "stone garden settings",
       FillService<&Data::gardeneUseReward, &Data::customerWantGardenPossibility>, wanted},
      {"BarSettings", "bar settings",
       FillService<&Data::barServeReward, &Data::barClientArrivalCooldown>, visited},
      {"ParkingSettings", "parking settings",
       FillService<&Data::parkingCarServeReward, &Data::parkingCarArrivalCooldown>, visited},
      {"MoneyInStack", "soft in stack settings", FillBillValue, {kHotel, Whole(kBill)}},
      {"SpecialRequestsSettings", "guest wish settings", FillWishes,
       {kHotel, Whole(kReward), Whole(kExtra), Whole(kExtra), Whole({0, kPause.most})}},
      {"PrestigeСoefficient", "prestige coefficients settings", FillPrestigeScaler,
       {kHotel, Whole(kScaledPrestige), Decimal(kFactor)}},
      {"PrestigeUpgradeSettings", "prestige upgrade settings", FillPrestigeReward,
       {kHotel, kName, Whole(kReward), Whole(kAmount)}, true},
      {"LevelRewardSettings", "level reward settings", FillLevel,
       {kHotel, Whole(kHotelLevel), Whole(kReward), Whole(kReward), Whole(kReward),
        Whole(kAmount), Whole(kAmount), Whole(kAmount), Whole(kStars)}},
      {"PassiveIncomeUpgradeSettings", "passive income upgrades", FillIncomeUpgrade,
       {kHotel, Decimal(kPrice), kName, Decimal(kIncome)}},
      {"VipTipsValue", "soft in vip tips", FillVipTips, {kHotel, Whole(kPay)}},
      {"InstantOffersSettings", "instant offer settings", FillInstantOffers,
       {Whole(kPause), Whole(kPause), Decimal(kFactor)}},
      {"InstantOffersSсaler", "instant offer settings", FillInstantOfferScalers,
       {kHotel, Whole(kHotelLevel), Decimal(kFactor)}, true},
      {"WorkerBoostSetting", "worker boost settings", FillBoost<WorkersBoost>, boost},
      {"IncomeBoostSetting", "income boost settings", FillBoost<IncomeBoost>, boost},
      {"HalloweenQuestSettings", "halloween reward settings", CheckOnly,
       {kName, Decimal(kReward), Decimal(kReward)}},
  };
  // clang-format on
  return tables;
}

}  // namespace

void ApplyRemoteTables(const std::string& document, const RemoteTarget& target) {
  constexpr std::string_view problem = "Exception, problem filling custom balance: ";
  ForEachRow(document, problem, [&](const std::string& name, const engine::Json& rows) {
    // Names must match exactly. A table that isn't listed is left out without a log line, so the
    // document may hold more than is known here.
    const auto table = std::ranges::find(Tables(), name, &Table::name);
    if (table == Tables().end()) return;
    // The formatted text is a temporary, but it lives until ForEachRow returns, which is as long
    // as the view of it is needed.
    ForEachRow(rows, fmt::format("Problem filling {}: ", table->what),
               [&](const std::string&, const engine::Json& row) {
                 // Cells arrive as a list of texts, numbers included, and are converted only when
                 // read.
                 const Cells cells(engine::ReadJson<std::vector<std::string>>(row));
                 // Must come before `fill`: Attempt doesn't undo writes, so a bad cell found
                 // halfway through would leave the row partly applied. Rows are applied in the
                 // order of the document, and a later one for the same target overwrites an
                 // earlier one.
                 table->Check(cells);
                 table->fill(target, cells);
               });
  });
}

}  // namespace game
