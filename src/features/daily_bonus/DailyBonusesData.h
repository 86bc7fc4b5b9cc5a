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
  float RewardValue = 0;    // minutes of the booster; an amount, of the hotel's money the part of the highest price
  bool IsFree = false;      // one a day is
  int RewardCost = 0;       // so many more a day, each for an advert
  int ActiveDay = 0;        // of the booster: so many days after it opens it comes first
  int ResetTime = 0;        // minutes after midnight: a new day begins
  bool DoubleTime = false;  // the booster can be made twice as long

  static void Describe(engine::Fields<DailyBonus>& fields);
  void Check() const;
};

/// content/config/DailyBonuses.json, with what a server says over it.
struct DailyBonusesData {
  std::vector<DailyBonus> dailyBonuses;

  static void Describe(engine::Fields<DailyBonusesData>& fields);
  void Check(engine::ReadLog& log) const;
  static DailyBonusesData Read();
  /// A row changes what it names and leaves the rest; one that can't be leaves a line in the log.
  void FillRemote(const std::string& document);

  /// None when there is none.
  const DailyBonus* Find(DailyBonusType type) const;
};

/// The service.
struct DailyBonuses : DailyBonusesData {
  DailyBonuses() : DailyBonusesData(Read()) {}
};

/// Whether the daily bonuses may go by the clock: a server can demand one that can't be set by hand.
bool IsTimeKnown();

}  // namespace game::daily_bonus
