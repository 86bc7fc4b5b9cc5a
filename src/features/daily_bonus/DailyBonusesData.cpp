/*
 * Builds the table of daily bonuses from the game's assets and then lays the remote configuration
 * over it. A remote row changes the bonus with the same id or adds a new one, and is checked
 * before it enters the table. Rows from the assets are checked as well, but a bad one is only
 * logged. Find and the daily bank work on the merged result.
 */
#include "features/daily_bonus/DailyBonusesData.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/Collections.h"
#include "core/EnumText.h"
#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/Records.h"

namespace game::daily_bonus {

namespace {

constexpr const char* kProblem = "A daily bonus is refused: ";
// The last range is a minute of the day: 24 hours have 1440 minutes, so 1439 is 23:59.
constexpr Limits kMinutes = {1, 240}, kAmount = {0, 10000}, kAdverts = {0, 100}, kDays = {0, 30}, kDay = {0, 1439};

/// A field that a row leaves out keeps its value.
struct RemoteDailyBonus {
  std::string BonusId;
  std::optional<std::string> BonusRewardType;
  std::optional<float> BonusRewardValue;
  std::optional<int> IsFree, AdsCount, ActiveDay, ResetTime, DoubleTime;

  static void Describe(engine::Fields<RemoteDailyBonus>& fields) {
    using T = RemoteDailyBonus;
    fields.Add<&T::BonusId>("BonusId").Add<&T::BonusRewardType>("BonusRewardType");
    fields.Add<&T::BonusRewardValue>("BonusRewardValue").Add<&T::IsFree>("IsFree").Add<&T::AdsCount>("AdsCount");
    fields.Add<&T::ActiveDay>("ActiveDay").Add<&T::ResetTime>("ResetTime").Add<&T::DoubleTime>("DoubleTime");
  }

  // The type text is either IncomeBooster, in exactly this spelling, or the name of a currency in
  // upper or lower case. So "gem" makes a gift of gems in the daily bank. A text that is neither
  // leaves type and currency as they were.
  void ApplyTo(DailyBonus& bonus) const {
    if (BonusRewardType == "IncomeBooster") {
      bonus.BonusRewardType = DailyBonusType::IncomeBooster;
      bonus.RewardCurrency = Currency::None;
    } else if (const auto currency = ParseEnum<Currency>(BonusRewardType.value_or(""), LetterCase::Ignored)) {
      bonus.BonusRewardType = DailyBonusType::DailyBankReward;
      bonus.RewardCurrency = *currency;
    }
    bonus.RewardValue = BonusRewardValue.value_or(bonus.RewardValue);
    // The old flag counts as 0 or 1 here, so a missing field keeps it. A number other than 1 means
    // no.
    bonus.IsFree = IsFree.value_or(bonus.IsFree) == 1;
    bonus.RewardCost = AdsCount.value_or(bonus.RewardCost);
    bonus.ActiveDay = ActiveDay.value_or(bonus.ActiveDay);
    bonus.ResetTime = ResetTime.value_or(bonus.ResetTime);
    bonus.DoubleTime = DoubleTime.value_or(bonus.DoubleTime) == 1;
  }
};

}  // namespace

void DailyBonus::Describe(engine::Fields<DailyBonus>& fields) {
  using T = DailyBonus;
  fields.Add<&T::Id>("id").Required().Add<&T::BonusRewardType>("type").Required().Add<&T::RewardCurrency>("currency");
  fields.Add<&T::RewardValue>("value").Required().Add<&T::IsFree>("isFree").Add<&T::RewardCost>("adverts");
  fields.Add<&T::ActiveDay>("activeDay").Add<&T::ResetTime>("resetTime").Add<&T::DoubleTime>("canDouble");
}

// What the value means depends on the type: minutes for an income booster, an amount otherwise. A
// booster of 0 is refused, while a gift of 0 passes and is later left out by GetRewards.
void DailyBonus::Check() const {
  (BonusRewardType == DailyBonusType::IncomeBooster ? kMinutes : kAmount).Check(RewardValue);
  kAdverts.Check(RewardCost);
  kDays.Check(ActiveDay);
  kDay.Check(ResetTime);
}

void DailyBonusesData::Describe(engine::Fields<DailyBonusesData>& fields) {
  fields.Add<&DailyBonusesData::dailyBonuses>("dailyBonuses").Required();
}

void DailyBonusesData::Check(engine::ReadLog& log) const {
  for (const DailyBonus& bonus : dailyBonuses) {
    // Caught for each bonus, so that one bad row doesn't hide the errors of those after it.
    try {
      bonus.Check();
    } catch (const std::exception& error) {
      log.Error(fmt::format("{}: {}", bonus.Id, error.what()));
    }
  }
}

DailyBonusesData DailyBonusesData::Read() {
  DailyBonusesData data;
  engine::App::Get().assets.Read("DailyBonuses", data);
  // Comes after the assets, because remote rows build on the values read there.
  data.FillRemote(Remote().DailyBonusesConfig);
  return data;
}

void DailyBonusesData::FillRemote(const std::string& document) {
  Attempt(kProblem, [&] {
    // A document without Bonuses fails before the first row, and the table stays as the assets
    // left it.
    const engine::Json remote = engine::ParseJsonText(document);
    ForEachRow(remote.at("Bonuses"), kProblem, [&](const std::string&, const engine::Json& json) {
      const auto row = engine::ReadJson<RemoteDailyBonus>(json);
      const DailyBonus* known = FindRow<&DailyBonus::Id>(dailyBonuses, row.BonusId);
      // Changes are made to a copy, and it is written back only after Check. A refused row
      // therefore leaves the known bonus whole, and a refused new one is not added.
      DailyBonus bonus = known ? *known : DailyBonus{.Id = row.BonusId};
      row.ApplyTo(bonus);
      bonus.Check();
      FindOrAddRow<&DailyBonus::Id>(dailyBonuses, row.BonusId) = bonus;
    });
  });
}

// Gives the first match in table order. The pointer leads into the vector and may dangle once a
// row is added.
const DailyBonus* DailyBonusesData::Find(DailyBonusType type) const {
  const auto found = std::ranges::find(dailyBonuses, type, &DailyBonus::BonusRewardType);
  return found == dailyBonuses.end() ? nullptr : &*found;
}

// Only a setting of 1 requires the server to be online; with other values the time counts as
// known.
bool IsTimeKnown() { return Remote().UseServerTimeForDailyBonuses != 1 || The<ServerTimeService>().IsOnline().Value(); }

}  // namespace game::daily_bonus
