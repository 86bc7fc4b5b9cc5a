#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/HotelId.h"
#include "economy/UpgradeEventType.h"
#include "engine/base/Date.h"
#include "engine/base/OrderedMap.h"

namespace game {
class GameData;
struct HotelData;
struct RemoteData;
struct SavedGameData;

/// What a hotel earns without the player: per second, and in total while it is closed. Stores no results: each call
/// reads the saved game anew.
class IncomeCalculator {
 public:
  using Money = engine::OrderedMap<std::string, float>;  // by object

  /// The data must outlive the calculator.
  explicit IncomeCalculator(GameData& data) : _data(data) {}

  /// The time up to which unattended hotels earn; the last save unless set.
  std::optional<engine::Date> absenceEnd;

  /// `useAdditional` includes what prestige and bought upgrades add; `fullyUnlocked` counts as if all was bought.
  float GetIncomePerSecond(HotelId hotel, bool useAdditional, bool fullyUnlocked) const;
  /// The money that lies on the stacks of a hotel.
  Money CalculateSavedIncome(HotelId hotel) const;
  /// The money on the stacks, and what the hotel earned since it was left, up to the limit of its prestige.
  Money CalculatePassiveIncome(HotelId hotel) const;
  float GetAllHotelIncome(HotelId hotel) const;

  /// Clears the stacks. False when the game has no record of the hotel.
  bool TryResetHotelSavedMoney(HotelId hotel) const;
  static bool TryResetHotelSavedMoney(HotelId hotel, const SavedGameData& game);

 private:
  struct Hotel;
  Hotel Find(HotelId hotel) const;
  Money CalculateEarnings(const Hotel& hotel, float seconds) const;
  float GetAdditionalPassiveIncome(HotelId hotel) const;
  float SecondsAway(HotelId hotel) const;

  GameData& _data;
};

}  // namespace game
