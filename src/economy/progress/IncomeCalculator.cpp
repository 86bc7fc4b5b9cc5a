#include "economy/progress/IncomeCalculator.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/Collections.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/PlayerData.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/PlayerProgress.h"
#include "economy/progress/RoomSupply.h"
#include "economy/progress/SaveTimes.h"
#include "economy/progress/StoredMoney.h"
#include "engine/base/Math.h"

namespace game {

namespace {

using enum UpgradeEventType;

constexpr int kHighestRoomLevel = 3;
constexpr const char* kReception = "Lobby.Reception";  // all rooms pay into the reception's stack of money

/// The kinds of objects that have a stack of money, in the order of the stacks. A hotel has one object of each kind,
/// except for machines.
constexpr UpgradeEventType kStackKinds[] = {Parking,  Bar,           Restaurant,  Toilet,       Vending,
                                            Pool,     FireZone,      StoneGarden, Cinema,       Graveyard,
                                            Lunapark, FestivalScene, FishingRoom, Amphitheater, SPA};

/// Coffee machines count as vending machines.
UpgradeEventType StackKindOf(const RemoteData& balance, const std::string& id) {
  const UpgradeEventType kind = balance.KindOf(id);
  return kind == Coffee ? Vending : kind;
}
bool IsMachine(UpgradeEventType kind) { return kind == Toilet || kind == Vending || kind == Coffee; }
bool HasStack(UpgradeEventType kind) { return std::ranges::find(kStackKinds, kind) != std::end(kStackKinds); }

struct Earner {
  std::string id;
  UpgradeEventType kind;  // the kind by which its income is looked up
};

/// The objects of a hotel that have a stack of money, always in the same order.
std::vector<Earner> EarnersOf(const RemoteData& balance, const std::vector<std::string>& ids) {
  std::vector<Earner> objects, earners = {{kReception, Room}};
  for (const std::string& id : ids) objects.push_back({id, StackKindOf(balance, id)});
  for (const UpgradeEventType kind : kStackKinds) {
    for (const Earner& object : objects) {
      if (object.kind != kind) continue;
      earners.push_back(object);
      if (!IsMachine(kind)) break;
    }
  }
  return earners;
}

/// The income in the first row of this kind, and of this level if one is given.
float IncomeOf(const RemoteData& balance, UpgradeEventType kind, int level = 0) {
  for (const PassiveIncomeInfo& row : balance.passiveIncomeInfo) {
    if (row.upgradeType == kind && (!level || row.level == level)) return row.income;
  }
  return 0;
}

/// How many objects earn the income in a row. Toilets, vending and coffee machines are counted together, in the rows of
/// all three kinds; a hotel has at most one object of any other kind.
float CountEarners(UpgradeEventType kind, const std::vector<UpgradeEventType>& kinds) {
  if (IsMachine(kind)) return static_cast<float>(std::ranges::count_if(kinds, IsMachine));
  return HasStack(kind) && Contains(kinds, kind);
}

float PlayerFactor() { return GetStatScaler(PlayerStatsType::Income, The<PlayerData>()); }

float Sum(const IncomeCalculator::Money& money) {
  float sum = 0;
  for (const auto& [id, amount] : money) sum += amount;
  return sum;
}

}  // namespace

/// The records of one hotel that a calculation needs.
struct IncomeCalculator::Hotel {
  HotelId id;
  std::shared_ptr<HotelData> saved;
  const RemoteData* balance;
  std::vector<std::string> roomsWithoutSupply;

  bool IsKnown() const { return saved && balance; }
  float SupplyFactor(const std::string& room) const {
    return Contains(roomsWithoutSupply, room) ? balance->resourcesDecreaseRoomIncomeCoeff : 1;
  }

  /// The number of guest rooms at a level; with `fullyUnlocked`, all are at the highest. A room that lacks water or
  /// electricity counts as less than one.
  float CountRooms(int level, bool fullyUnlocked) const {
    float count = 0;
    if (fullyUnlocked) {
      for (const ObjectInfo& object : balance->objects) {
        if (level == kHighestRoomLevel && object.kind == Room) count += SupplyFactor(object.id);
      }
    } else {
      for (const auto& room : saved->unlockedRooms) {
        if (room->roomLevel == level && balance->KindOf(room->roomId) == Room) count += SupplyFactor(room->roomId);
      }
    }
    return count;
  }

  /// The kinds of all objects that are bought; with `fullyUnlocked`, of all that the hotel can have.
  std::vector<UpgradeEventType> Kinds(bool fullyUnlocked) const {
    std::vector<UpgradeEventType> kinds;
    if (fullyUnlocked) {
      for (const ObjectInfo& object : balance->objects) kinds.push_back(StackKindOf(*balance, object.id));
    } else {
      for (const std::string& id : saved->unlockItems) kinds.push_back(StackKindOf(*balance, id));
    }
    return kinds;
  }
};

IncomeCalculator::Hotel IncomeCalculator::Find(HotelId hotel) const {
  Hotel found{hotel, _data.FindHotel(hotel), The<HotelBalances>().Find(hotel), {}};
  if (found.IsKnown() && Remote().IsBuilderOn == 1) {
    found.roomsWithoutSupply = SortRoomsBySupply(*found.saved, *found.balance).insufficient;
  }
  return found;
}

float IncomeCalculator::GetIncomePerSecond(HotelId hotelId, bool useAdditional, bool fullyUnlocked) const {
  const Hotel hotel = Find(hotelId);
  float sum = 0;
  if (hotel.IsKnown()) {
    const std::vector<UpgradeEventType> kinds = hotel.Kinds(fullyUnlocked);
    for (const PassiveIncomeInfo& row : hotel.balance->passiveIncomeInfo) {
      const bool isRoom = row.upgradeType == Room;
      sum += row.income * (isRoom ? hotel.CountRooms(row.level, fullyUnlocked) : CountEarners(row.upgradeType, kinds));
    }
  }
  return sum * PlayerFactor() + (useAdditional ? GetAdditionalPassiveIncome(hotelId) : 0);
}

float IncomeCalculator::GetAdditionalPassiveIncome(HotelId hotel) const {
  float sum = 0;
  if (const int prestige = _data.GetHotelPrestige(hotel)) {
    sum = GetIncomePerSecond(hotel, false, true) * static_cast<float>(prestige);
  }
  for (const auto& upgrade : The<HotelsData>().GetUsedPassiveUpgrades(hotel)) sum += upgrade.incomeReward;
  return sum;
}

IncomeCalculator::Money IncomeCalculator::CalculateSavedIncome(HotelId hotelId) const {
  const Hotel hotel = Find(hotelId);
  Money money;
  if (!hotel.IsKnown()) return money;
  for (const Earner& earner : EarnersOf(*hotel.balance, hotel.saved->unlockItems)) {
    money[earner.id] = GetStoredMoney(earner.id, engine::ToName(hotelId));
  }
  return money;
}

/// The time from leaving the hotel to `absenceEnd`, or to the last save when that is unset. A clock that was set back
/// earns nothing.
float IncomeCalculator::SecondsAway(HotelId hotel) const {
  HotelData& saved = *_data.FindHotel(hotel);
  if (saved.timeHotelWasLeftTicks < 1) return 0;
  const double seconds = (absenceEnd.value_or(GameSavedTime()) - GameData::GetDateTime(saved)).TotalSeconds();
  return static_cast<float>(std::clamp<double>(seconds, 0, std::numeric_limits<float>::max()));
}

IncomeCalculator::Money IncomeCalculator::CalculateEarnings(const Hotel& hotel, float seconds) const {
  Money earnings;
  for (const Earner& earner : EarnersOf(*hotel.balance, hotel.saved->unlockItems)) {
    if (earner.kind != Room) {
      earnings[earner.id] = static_cast<float>(engine::RoundHalfEven(seconds * IncomeOf(*hotel.balance, earner.kind)));
      continue;
    }
    double rooms = 0;
    for (const auto& room : hotel.saved->unlockedRooms) {
      if (room->roomLevel < 1 || hotel.balance->KindOf(room->roomId) != Room) continue;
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
  const auto limit = static_cast<float>(The<HotelsData>().GetHotelLimitByPrestige(_data.GetHotelPrestige(hotelId)));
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
  const RemoteData* balance = The<HotelBalances>().Find(hotel);
  for (const std::string& id : saved->unlockItems) {
    if (balance && HasStack(StackKindOf(*balance, id))) SetStoredMoney(id, engine::ToName(hotel), 0);
  }
  return true;
}

}  // namespace game
