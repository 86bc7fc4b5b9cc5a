#pragma once

#include <string>
#include <vector>

#include "economy/Currency.h"
#include "engine/data/Fields.h"

namespace game::daily_bonus {

#define DAILY_BONUS_TYPES(X) X(None, 0) X(IncomeBooster, 1) X(DailyBankReward, 2)
ENGINE_ENUM(DailyBonusType, DAILY_BONUS_TYPES)

struct DailyBonus {
  std::string Id;
  DailyBonusType BonusRewardType = DailyBonusType::None;
  Currency RewardCurrency = Currency::None;  // Dollar: the hotel's own money
  float RewardValue = 0;                     // booster: minutes; hotel money: share of the highest price; else: amount
  bool IsFree = false;                       // one a day is free
  int RewardCost = 0;                        // how many more a day, each for an advert
  int ActiveDay = 0;                         // booster only: days to its first offer, if unlocked after `ResetTime`
  int ResetTime = 0;                         // minutes after midnight at which the bonus is renewed
  bool DoubleTime = false;                   // the booster can be made twice as long

  static void Describe(engine::Fields<DailyBonus>& fields);
  void Check() const;
};

/// content/config/DailyBonuses.json, with the server's values laid over it.
struct DailyBonusesData {
  std::vector<DailyBonus> dailyBonuses;

  static void Describe(engine::Fields<DailyBonusesData>& fields);
  void Check(engine::ReadLog& log) const;
  static DailyBonusesData Read();
  /// A row changes only the fields that it names. An invalid row is logged and skipped.
  void FillRemote(const std::string& document);

  /// Null when no bonus is of this type.
  const DailyBonus* Find(DailyBonusType type) const;
};

/// The same data as a service, read when the service is created.
struct DailyBonuses : DailyBonusesData {
  DailyBonuses() : DailyBonusesData(Read()) {}
};

/// Whether the time can be trusted for daily bonuses. A remote value can demand the server's time, which the player
/// can't change.
bool IsTimeKnown();

}  // namespace game::daily_bonus
