#include "economy/progress/IncomeCalculator.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <ranges>

#include "core/LowerCase.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/SaveTimes.h"
#include "economy/progress/StoredMoney.h"
#include "engine/base/Math.h"

namespace game {

namespace {

using enum UpgradeEventType;

constexpr const char* kReception = "Lobby.Reception";  // all rooms pay into its stack

struct KindWord {
  UpgradeEventType kind;
  std::string_view word;  // in the ids of its objects
};
constexpr KindWord kSingleKinds[] = {
    {Parking, "parking"},
    {Bar, "bar"},
    {Restaurant, "restaurant"},
    {Pool, "swimmingpool"},
    {FireZone, "firezone"},
    {StoneGarden, "stonegarden"},
    {Cinema, "cinema"},
    {Graveyard, "graveyard"},
    {Lunapark, "lunapark"},
    {FestivalScene, "partyscene"},
    {FishingRoom, "fishingroom"},
    {Amphitheater, "amphitheater"},
    {SPA, "spa"},
};
constexpr std::size_t kSinglesBeforeMachines = 3;
constexpr std::string_view kMachineWords[] = {"toilet", "wending", "coffee"};
constexpr std::string_view kResetWords[] = {
    "toilet",      "parking", "wending",   "pool",     "restaurant", "bar",         "firezone",     "coffee",
    "stonegarden", "cinema",  "graveyard", "lunapark", "partyscene", "fishingroom", "amphitheater", "spa"};

bool HasWord(const std::string& id, std::string_view word) {
  const std::string lower = ToLower(id);
  return lower.find(word) != std::string::npos && !(word == "bar" && lower.find("barman") != std::string::npos);
}

int CountWord(const std::vector<std::string>& ids, std::string_view word) {
  return static_cast<int>(std::ranges::count_if(ids, [word](const auto& id) { return HasWord(id, word); }));
}

struct Earner {
  std::string id;
  UpgradeEventType kind;  // whose row tells what it earns
};

/// The stacks of a hotel, always in this order.
std::vector<Earner> EarnersOf(const std::vector<std::string>& ids) {
  std::vector<Earner> earners = {{kReception, Room}};
  const auto addFirst = [&](const KindWord& kind) {
    const auto found = std::ranges::find_if(ids, [&](const auto& id) { return HasWord(id, kind.word); });
    if (found != ids.end()) earners.push_back({*found, kind.kind});
  };
  std::ranges::for_each(kSingleKinds | std::views::take(kSinglesBeforeMachines), addFirst);
  for (const std::string& id : ids) {
    if (HasWord(id, "toilet")) earners.push_back({id, Toilet});
  }
  for (const std::string& id : ids) {
    if (HasWord(id, "wending") || HasWord(id, "coffee")) earners.push_back({id, Vending});
  }
  std::ranges::for_each(kSingleKinds | std::views::drop(kSinglesBeforeMachines), addFirst);
  return earners;
}

/// Of the first row of this kind, and level if one is given.
float IncomeOf(const RemoteData& balance, UpgradeEventType kind, int level = 0) {
  for (const PassiveIncomeInfo& row : balance.passiveIncomeInfo) {
    if (row.upgradeType == kind && (!level || row.level == level)) return row.income;
  }
  return 0;
}

float Sum(const IncomeCalculator::Money& money) {
  float sum = 0;
  for (const auto& [id, amount] : money) sum += amount;
  return sum;
}

}  // namespace

/// The records of one hotel, as one call needs them.
struct IncomeCalculator::Hotel {
  HotelId id;
  std::shared_ptr<HotelData> saved;
  const RemoteData* balance;
  std::vector<std::string> roomsWithoutSupply;

  bool IsKnown() const { return saved && balance; }
  float SupplyFactor(const std::string& room) const {
    return std::ranges::find(roomsWithoutSupply, room) == roomsWithoutSupply.end()
               ? 1
               : balance->resourcesDecreaseRoomIncomeCoeff;
  }
  float EarnedByRooms(int level) const {
    float sum = 0;
    for (const auto& room : saved->unlockedRooms) {
      if (room->roomLevel == level && HasWord(room->roomId, "room")) sum += SupplyFactor(room->roomId);
    }
    return sum;
  }
};

IncomeCalculator::Hotel IncomeCalculator::Find(HotelId hotel) const {
  return {hotel, _data.FindHotel(hotel), _data.FindBalance(hotel),
          findRoomsWithoutSupply ? findRoomsWithoutSupply(hotel) : std::vector<std::string>()};
}

float IncomeCalculator::GetIncomePerSecond(HotelId hotelId, bool useAdditional, bool fullyUnlocked) const {
  const Hotel hotel = Find(hotelId);
  float sum = 0;
  if (hotel.IsKnown()) {
    std::vector<std::string> ids = hotel.saved->unlockItems;
    if (fullyUnlocked) {
      ids.clear();
      if (!hotel.balance->pricesByPrestige.empty()) {
        for (const CostData& price : hotel.balance->pricesByPrestige[0].prices) ids.push_back(price.id);
      }
    }
    int machines = 0;
    for (const std::string_view word : kMachineWords) machines += CountWord(ids, word);

    for (const PassiveIncomeInfo& row : hotel.balance->passiveIncomeInfo) {
      if (row.upgradeType == Room && !fullyUnlocked) {
        sum += row.income * hotel.EarnedByRooms(row.level);
      } else if (row.upgradeType == Room) {
        if (row.level != 3) continue;
        for (const std::string& id : ids) {
          if (HasWord(id, "room")) sum += row.income * hotel.SupplyFactor(id);
        }
      } else if (row.upgradeType == Toilet || row.upgradeType == Vending || row.upgradeType == Coffee) {
        sum += row.income * static_cast<float>(machines);
      } else {
        const auto kind = std::ranges::find(kSingleKinds, row.upgradeType, &KindWord::kind);
        if (kind != std::end(kSingleKinds) && CountWord(ids, kind->word)) sum += row.income;
      }
    }
  }
  return sum * PlayerFactor() + (useAdditional ? GetAdditionalPassiveIncome(hotelId) : 0);
}

float IncomeCalculator::GetAdditionalPassiveIncome(HotelId hotel) const {
  float sum = 0;
  if (const int prestige = _data.GetHotelPrestige(hotel)) {
    sum = GetIncomePerSecond(hotel, false, true) * static_cast<float>(prestige);
  }
  for (const auto& upgrade : _data.hotelsData->GetUsedPassiveUpgrades(hotel)) sum += upgrade.incomeReward;
  return sum;
}

IncomeCalculator::Money IncomeCalculator::CalculateSavedIncome(HotelId hotelId) const {
  const Hotel hotel = Find(hotelId);
  Money money;
  if (!hotel.IsKnown()) return money;
  for (const Earner& earner : EarnersOf(hotel.saved->unlockItems)) {
    money[earner.id] = GetStoredMoney(earner.id, engine::ToName(hotelId));
  }
  return money;
}

/// Between leaving the hotel and the last save; a clock that was set back earns nothing.
float IncomeCalculator::SecondsAway(HotelId hotel) const {
  HotelData& saved = *_data.FindHotel(hotel);
  if (saved.timeHotelWasLeftTicks < 1) return 0;
  const double seconds = (absenceEnd.value_or(GameSavedTime()) - GameData::GetDateTime(saved)).TotalSeconds();
  return static_cast<float>(std::clamp<double>(seconds, 0, std::numeric_limits<float>::max()));
}

IncomeCalculator::Money IncomeCalculator::CalculateEarnings(const Hotel& hotel, float seconds) const {
  Money earnings;
  for (const Earner& earner : EarnersOf(hotel.saved->unlockItems)) {
    if (earner.kind != Room) {
      earnings[earner.id] = static_cast<float>(engine::RoundHalfEven(seconds * IncomeOf(*hotel.balance, earner.kind)));
      continue;
    }
    double rooms = 0;
    for (const auto& room : hotel.saved->unlockedRooms) {
      if (room->roomLevel < 1 || !HasWord(room->roomId, "room")) continue;
      const float rate = IncomeOf(*hotel.balance, Room, room->roomLevel);
      rooms += engine::RoundHalfEven(seconds * rate * hotel.SupplyFactor(room->roomId));
    }
    earnings[earner.id] = static_cast<float>(rooms);
  }
  return earnings;
}

IncomeCalculator::Money IncomeCalculator::CalculatePassiveIncome(HotelId hotelId) const {
  Money stored = CalculateSavedIncome(hotelId);
  const float storedSum = Sum(stored);
  const auto limit = static_cast<float>(_data.hotelsData->GetHotelLimitByPrestige(_data.GetHotelPrestige(hotelId)));
  const Hotel hotel = Find(hotelId);
  if (storedSum >= limit || !hotel.IsKnown()) return stored;

  const float seconds = SecondsAway(hotelId);
  Money earnings = CalculateEarnings(hotel, seconds);
  const float additional = seconds * GetAdditionalPassiveIncome(hotelId);
  const float earned = Sum(earnings) * PlayerFactor() + additional;

  const float share = std::ceil(additional / static_cast<float>(earnings.Size()));
  float rest = additional;
  for (auto& [id, amount] : earnings) {
    amount += std::min(share, std::max(0.0f, rest));
    rest -= share;
  }

  const float space = limit - storedSum;
  if (earned > space) {
    float given = 0;
    for (auto& [id, amount] : earnings) {
      const bool isLast = &id == &std::prev(earnings.end())->first;
      amount = isLast ? std::max(0.0f, space - given) : std::floor(space / earned * amount);
      given += amount;
    }
  }
  for (const auto& [id, amount] : earnings) stored[id] += amount;
  return stored;
}

float IncomeCalculator::GetAllHotelIncome(HotelId hotel) const { return Sum(CalculatePassiveIncome(hotel)); }

bool IncomeCalculator::TryResetHotelSavedMoney(HotelId hotel) const {
  return TryResetHotelSavedMoney(hotel, *_data.savedGameData);
}

bool IncomeCalculator::TryResetHotelSavedMoney(HotelId hotel, const SavedGameData& game) {
  const auto saved = game.FindHotel(hotel);
  if (!saved) return false;
  SetStoredMoney(kReception, engine::ToName(hotel), 0);
  for (const std::string& id : saved->unlockItems) {
    const std::string lower = ToLower(id);
    const bool earns =
        std::ranges::any_of(kResetWords, [&](std::string_view word) { return lower.find(word) != std::string::npos; });
    if (earns) SetStoredMoney(id, engine::ToName(hotel), 0);
  }
  return true;
}

}  // namespace game
