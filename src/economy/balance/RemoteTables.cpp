#include "economy/balance/RemoteTables.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "core/EnumText.h"
#include "economy/balance/IngameOfferData.h"
#include "engine/base/Log.h"

namespace game {

namespace {

template <class Number>
Number ParseNumber(std::string_view text) {
  Number number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) {
    throw std::runtime_error(fmt::format("\"{}\" is no such number", text));
  }
  return number;
}

/// The row of a kind and level; none when the hotel has no such thing.
template <class Row>
Row* FindRow(std::vector<Row>& rows, std::string_view kind, int level) {
  const auto found = std::ranges::find_if(
      rows, [&](const Row& row) { return engine::ToName(row.upgradeType) == kind && row.level == level; });
  return found == rows.end() ? nullptr : &*found;
}

}  // namespace

// --- Cells ---

Cells Cells::Split(std::string_view text, char mark) {
  std::vector<std::string> parts;
  for (std::size_t start = 0; start != std::string_view::npos;) {
    const std::size_t end = text.find(mark, start);
    parts.emplace_back(text.substr(start, end == std::string_view::npos ? end : end - start));
    start = end == std::string_view::npos ? end : end + 1;
  }
  return Cells(std::move(parts));
}

const std::string& Cells::Text(std::size_t index) const {
  if (index >= _texts.size()) throw std::runtime_error(fmt::format("a row has no cell {}", index + 1));
  return _texts[index];
}
int Cells::Whole(std::size_t index) const { return ParseNumber<int>(Text(index)); }
float Cells::Decimal(std::size_t index) const { return ParseNumber<float>(Text(index)); }

// --- Tables ---

struct RemoteTables::Table {
  std::string_view name;
  std::string_view problem;
  void (RemoteTables::*fill)(const Cells&);
};

// The letters before "oefficient" and "aler" are Cyrillic ones.
const RemoteTables::Table RemoteTables::kTables[] = {
    {"RoomSettings", "Problem filling room settings: ", &RemoteTables::FillRoom},
    {"PassiveIncome", "Problem filling passive income: ", &RemoteTables::FillPassiveIncome},
    {"StarsIncome", "Problem filling stars income: ", &RemoteTables::FillStars},
    {"ToiletSettings", "Problem filling toilet settings: ",
     &RemoteTables::FillService<&RemoteData::toiletUseReward, &RemoteData::customerWantToiletPossibility>},
    {"VendingSettings", "Problem filling vending settings: ",
     &RemoteTables::FillService<&RemoteData::vendingUseReward, &RemoteData::customerWantVendingPossibility>},
    {"RestaurantSettings", "Problem filling restaurant settings: ",
     &RemoteTables::FillService<&RemoteData::restaurantServeReward, &RemoteData::customerWantRestaurantPossibility>},
    {"BarSettings", "Problem filling bar settings: ",
     &RemoteTables::FillService<&RemoteData::barServeReward, &RemoteData::barClientArrivalCooldown>},
    {"PoolSettings", "Problem filling pool settings: ",
     &RemoteTables::FillService<&RemoteData::poolUseReward, &RemoteData::customerWantPoolPossibility>},
    {"FireZoneSettings", "Problem filling fire zone settings: ",
     &RemoteTables::FillService<&RemoteData::fireplaceUseReward, &RemoteData::customerWantFireplacePossibility>},
    {"StoneGardenSettings", "Problem filling stone garden settings: ",
     &RemoteTables::FillService<&RemoteData::gardeneUseReward, &RemoteData::customerWantGardenPossibility>},
    {"ParkingSettings", "Problem filling parking settings: ",
     &RemoteTables::FillService<&RemoteData::parkingCarServeReward, &RemoteData::parkingCarArrivalCooldown>},
    {"MoneyInStack", "Problem filling soft in stack settings: ", &RemoteTables::FillBillValue},
    {"SpecialRequestsSettings", "Problem filling guest wish settings: ", &RemoteTables::FillWishes},
    {"PrestigeСoefficient", "Problem filling prestige coefficients settings: ", &RemoteTables::FillPrestigeScaler},
    {"PrestigeUpgradeSettings", "Problem filling prestige upgrade settings: ", &RemoteTables::FillPrestigeReward},
    {"LevelRewardSettings", "Problem filling level reward settings: ", &RemoteTables::FillLevel},
    {"PassiveIncomeUpgradeSettings", "Problem filling passive income upgrades: ", &RemoteTables::CollectIncomeUpgrade},
    {"VipTipsValue", "Problem filling soft in vip tips: ", &RemoteTables::CollectVipTips},
    {"InstantOffersSettings", "Problem filling instant offer settings: ", &RemoteTables::FillInstantOffers},
    {"InstantOffersSсaler", "Problem filling instant offer settings: ", &RemoteTables::FillInstantOfferScalers},
    {"WorkerBoostSetting",
     "Problem filling worker boost settings: ", &RemoteTables::FillBoost<TimeLimitedOfferType::WorkersBoost>},
    {"IncomeBoostSetting",
     "Problem filling income boost settings: ", &RemoteTables::FillBoost<TimeLimitedOfferType::IncomeBoost>},
    {"HalloweenQuestSettings", "Problem filling halloween reward settings: ", &RemoteTables::CheckQuestReward},
};

void RemoteTables::Apply(const engine::OrderedMap<std::string, Rows>& tables) {
  for (const auto& [name, rows] : tables) {
    const auto table = std::ranges::find(kTables, name, &Table::name);
    if (table == std::end(kTables)) continue;
    try {
      for (const auto& row : rows) (this->*table->fill)(Cells(row));
    } catch (const std::exception& error) {
      engine::LogInfo("{}{}", table->problem, error.what());
    }
  }
}

RemoteData& RemoteTables::HotelOf(const Cells& cells) {
  const auto isNamed = [&cells](const RemoteData& hotel) { return engine::ToName(hotel.id) == cells.Text(0); };
  const auto found = std::ranges::find_if(_hotels, isNamed);
  if (found == _hotels.end()) throw std::runtime_error(fmt::format("there is no hotel {}", cells.Text(0)));
  return *found;
}

Price RemoteTables::MoneyOf(const RemoteData& hotel, int amount) const {
  return {_hotelsData.GetCurrencyByHotel(hotel.id), static_cast<float>(amount)};
}

void RemoteTables::FillRoom(const Cells& cells) {
  RemoteData& hotel = HotelOf(cells);
  const int level = cells.Whole(1), rent = cells.Whole(2), tips = cells.Whole(3);
  const bool isPremium = cells.Text(4) == "RoomRW";
  hotel.GetRoomIncomeData(level, isPremium) = {level, MoneyOf(hotel, rent), MoneyOf(hotel, tips), isPremium};
}

void RemoteTables::FillPassiveIncome(const Cells& cells) {
  const float income = cells.Decimal(2);
  if (auto* row = FindRow(HotelOf(cells).passiveIncomeInfo, cells.Text(3), cells.Whole(1))) row->income = income;
}

void RemoteTables::FillStars(const Cells& cells) {
  const int stars = cells.Whole(3);
  if (auto* row = FindRow(HotelOf(cells).upgradeEventsRewardInfo, cells.Text(2), cells.Whole(1))) {
    row->starsReward = stars;
  }
}

/// What a service pays, and how many guests want it or how often they come.
template <auto reward, auto rate>
void RemoteTables::FillService(const Cells& cells) {
  RemoteData& hotel = HotelOf(cells);
  const int pays = cells.Whole(1);
  if constexpr (std::is_same_v<decltype(rate), int RemoteData::*>) {
    hotel.*rate = cells.Whole(2);
  } else {
    hotel.*rate = cells.Decimal(2);
  }
  hotel.*reward = pays;
}

void RemoteTables::FillBillValue(const Cells& cells) { HotelOf(cells).moneyCountInStack = cells.Whole(1); }

void RemoteTables::FillWishes(const Cells& cells) {
  RemoteData& hotel = HotelOf(cells);
  const int tips = cells.Whole(1), tokens = cells.Whole(2), stars = cells.Whole(3), countdown = cells.Whole(4);
  hotel.wishTips = MoneyOf(hotel, tips);
  hotel.wishFullfillTokensReward = tokens;
  hotel.wishFullfillStarsReward = stars;
  hotel.nextWishCountdown = countdown;
}

/// Rows of one hotel come in order of prestige, from the second on.
void RemoteTables::FillPrestigeScaler(const Cells& cells) {
  std::vector<float>& scalers = HotelOf(cells).prestigeScalers;
  const int index = cells.Whole(1) - 2;
  const float scaler = cells.Decimal(2);
  if (index < 0 || index > static_cast<int>(scalers.size())) throw std::runtime_error("a prestige is left out");
  if (index == static_cast<int>(scalers.size())) scalers.push_back(0);
  scalers[index] = scaler;
}

void RemoteTables::FillPrestigeReward(const Cells& cells) {
  RemoteData& hotel = HotelOf(cells);
  const Price soft = MoneyOf(hotel, cells.Whole(2));
  std::vector<Price> tokens = {{game::Currency::Token, static_cast<float>(cells.Whole(3))}};
  for (std::size_t i = 4; i < cells.Count(); ++i) {
    tokens.push_back({game::Currency::Token, static_cast<float>(cells.Whole(i))});
  }
  hotel.prestigeUpgradeReward = std::move(tokens);
  hotel.prestigeUpgradeRewardSoft = soft;
}

void RemoteTables::FillLevel(const Cells& cells) {
  RemoteData& hotel = HotelOf(cells);
  const int index = cells.Whole(1) - 2;
  HotelLevelInfoNew level{cells.Whole(8), {}};
  for (int prestige = 0; prestige < 3; ++prestige) {
    const auto tokens = static_cast<float>(cells.Whole(5 + prestige));
    level.reachReward.push_back({{MoneyOf(hotel, cells.Whole(2 + prestige)), {game::Currency::Token, tokens}}, {}});
  }
  if (index < 0) throw std::runtime_error("levels are counted from 2");
  if (index < static_cast<int>(hotel.hotelStarsInfoByPrestige.size())) {
    hotel.hotelStarsInfoByPrestige[index] = std::move(level);
  }
}

void RemoteTables::CollectIncomeUpgrade(const Cells& cells) {
  const auto type = engine::FromName<PassiveIncomeUpgradeType>(cells.Text(2)).value_or(PassiveIncomeUpgradeType::None);
  _incomeUpgrades[cells.Text(0)].push_back({type, cells.Decimal(1), cells.Decimal(3)});
}

void RemoteTables::CollectVipTips(const Cells& cells) {
  const int tips = cells.Whole(1);
  if (_vipTips.Contains(cells.Text(0))) throw std::runtime_error(fmt::format("{} stands twice", cells.Text(0)));
  _vipTips[cells.Text(0)] = tips;
}

void RemoteTables::FillInstantOffers(const Cells& cells) {
  const int cooldown = cells.Whole(0), forcedCooldown = cells.Whole(1);
  const float scaler = cells.Decimal(2);
  for (auto& offer : _offers.ingameOfferInfoByHotel) {
    offer.moneyRwOfferCooldown = static_cast<float>(cooldown);
    offer.moneyRwOfferForceShowCooldown = static_cast<float>(forcedCooldown);
  }
  _offers.instantOfferGlobalScaler = scaler;
}

void RemoteTables::FillInstantOfferScalers(const Cells& cells) {
  const auto hotel = ParseEnum<HotelId>(cells.Text(0), LetterCase::Ignored);
  const int index = cells.Whole(1) - 1;
  std::vector<float> scalers = {cells.Decimal(2)};
  for (std::size_t i = 3; i < cells.Count(); ++i) scalers.push_back(cells.Decimal(i));
  if (index < 0 || index > 100) throw std::runtime_error("no such level");

  const auto offer = std::ranges::find(_offers.ingameOfferInfoByHotel, hotel.value_or(HotelId::None),
                                       &IngameOfferData::IngameOfferInfo::id);
  if (offer == _offers.ingameOfferInfoByHotel.end()) return;
  auto& lists = offer->moneyRwScalers;
  if (lists.size() < scalers.size()) lists.resize(scalers.size());
  for (std::size_t i = 0; i < scalers.size(); ++i) {
    auto& list = lists[i].scalers;
    if (static_cast<int>(list.size()) <= index) list.resize(index + 1, 1);
    list[index] = scalers[i];
  }
}

/// Stage, money, tokens. No quest pays them, yet a broken table is worth a line.
void RemoteTables::CheckQuestReward(const Cells& cells) {
  cells.Text(0);
  cells.Decimal(1);
  cells.Decimal(2);
}

template <auto offerType>
void RemoteTables::FillBoost(const Cells& cells) {
  const int duration = cells.Whole(0);
  const float scaler = cells.Decimal(1);
  for (auto& hotel : _offers.ingameOfferInfoByHotel) {
    for (auto& offer : hotel.timeOfferInfo) {
      if (offer.offerType != offerType) continue;
      offer.activeDuration = static_cast<float>(duration);
      offer.scaler = scaler;
    }
  }
}

}  // namespace game
