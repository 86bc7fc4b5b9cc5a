#pragma once

#include <functional>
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

/// What a hotel earns without the player: a second, and while nobody is there. Keeps no state: each call reads the
/// saved game anew.
class IncomeCalculator {
 public:
  using Money = engine::OrderedMap<std::string, float>;  // by object

  /// The data must outlive the calculator.
  explicit IncomeCalculator(GameData& data) : _data(data) {}

  /// The player's ability to earn more; 1 until there is one.
  std::function<float()> getPlayerIncomeFactor;
  /// Until when hotels have earned; the last save unless set.
  std::optional<engine::Date> absenceEnd;

  /// `useAdditional`: with what prestige and bought upgrades add. `fullyUnlocked`: as if all was bought.
  float GetIncomePerSecond(HotelId hotel, bool useAdditional, bool fullyUnlocked) const;
  /// The money that lies on the stacks of a hotel.
  Money CalculateSavedIncome(HotelId hotel) const;
  /// The same with what was earned since the hotel was left, up to the limit of its prestige.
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
  float PlayerFactor() const { return getPlayerIncomeFactor ? getPlayerIncomeFactor() : 1; }

  GameData& _data;
};

}  // namespace game
