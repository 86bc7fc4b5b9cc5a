/*
 * Loads the table of daily gifts and extra prizes, and lets a server document replace it as a
 * whole. Read takes the bundled config first and then hands any remote document to FillRemote,
 * which builds a separate table and moves it in only after CheckAll has passed. Check applies the
 * same rules to a table being read, but turns the exception into a log entry. DayOf and FindStep
 * answer from whichever table won.
 */
#include "features/gift_a_day/GiftsData.h"

#include <nlohmann/json.hpp>

#include "core/Collections.h"
#include "economy/balance/RemoteRows.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/Records.h"

namespace game::gift_a_day {

namespace {

struct RemoteReward {
  std::string id;
  float value = 0;
  static void Describe(engine::Fields<RemoteReward>& fields) {
    fields.Add<&RemoteReward::id>("id").Add<&RemoteReward::value>("value");
  }
};
struct RemoteEntry {
  int cycle = 0, day = 0;
  std::string canDouble;
  std::vector<RemoteReward> rewardsList;
  static void Describe(engine::Fields<RemoteEntry>& fields) {
    using T = RemoteEntry;
    fields.Add<&T::cycle>("cycle").Add<&T::day>("day").Add<&T::canDouble>("canDouble");
    fields.Add<&T::rewardsList>("rewardsList");
  }
  Rewards ToRewards() const {
    Rewards rewards;
    // Adds up repeated ids: two "Gem" entries of 5 and 10 become 15.
    for (const auto& [id, value] : rewardsList) rewards[id] += value;
    return FromServer(rewards);
  }
};
struct MarathonSettingsRemoteData {
  std::vector<RemoteEntry> days, steps;
  static void Describe(engine::Fields<MarathonSettingsRemoteData>& fields) {
    using T = MarathonSettingsRemoteData;
    fields.Add<&T::days>("dayRewardsList").Add<&T::steps>("progressRewardsList");
  }
};

}  // namespace

void GiftsData::DayReward::Describe(engine::Fields<DayReward>& fields) {
  fields.Add<&DayReward::rewards>("rewards").Required().Add<&DayReward::canDouble>("canDouble");
}
void GiftsData::DayRewardsCycle::Describe(engine::Fields<DayRewardsCycle>& fields) {
  fields.Add<&DayRewardsCycle::days>("days").Required();
}
void GiftsData::ProgressReward::Describe(engine::Fields<ProgressReward>& fields) {
  fields.Add<&ProgressReward::day>("day").Required().Add<&ProgressReward::rewards>("rewards").Required();
}
void GiftsData::Describe(engine::Fields<GiftsData>& fields) {
  fields.Add<&GiftsData::weeks>("weeks").Required().Add<&GiftsData::steps>("steps").Required();
}

void GiftsData::CheckAll() const {
  if (weeks.empty()) throw std::runtime_error("there is no week");
  for (const DayRewardsCycle& week : weeks) {
    // DayOf works with any number of days, but the popup shows a week of seven, so a shorter or
    // longer one is refused.
    if (week.days.size() != kDaysOfWeek) throw std::runtime_error("a week needs seven days");
    for (const DayReward& day : week.days) CheckRewards(day.rewards);
  }
  for (const ProgressReward& step : steps) {
    Limits{1, kSteps}.Check(step.day);
    CheckRewards(step.rewards);
  }
}

void GiftsData::Check(engine::ReadLog& log) const {
  try {
    CheckAll();
  } catch (const std::exception& error) {
    log.Error(error.what());
  }
}

GiftsData GiftsData::Read() {
  GiftsData data;
  engine::App::Get().assets.Read("GiftADay", data);
  if (const auto& remote = Remote().RewardsMarathonBalance) data.FillRemote(*remote);
  return data;
}

void GiftsData::FillRemote(const std::string& document) {
  Attempt("The daily gifts are refused: ", [&] {
    const auto remote = engine::ParseJson<MarathonSettingsRemoteData>(document);
    GiftsData filled;
    for (const RemoteEntry& entry : remote.days) {
      // Entries must be sorted by week, because each goes to the newest one. Seven entries of
      // cycle 1 and seven of cycle 2 make two weeks; a stray entry of cycle 1 after them would be
      // an eighth day of the second week, and CheckAll would refuse the document. The entry's own
      // day number is not read here: its place in the list counts.
      if (entry.cycle > std::ssize(filled.weeks)) filled.weeks.emplace_back();
      if (filled.weeks.empty()) throw std::runtime_error("the first day belongs to no week");
      filled.weeks.back().days.push_back({entry.ToRewards(), entry.canDouble == "1"});
    }
    for (const RemoteEntry& entry : remote.steps) filled.steps.push_back({entry.day, entry.ToRewards()});
    filled.CheckAll();
    *this = std::move(filled);
  });
}

const GiftsData::DayReward& GiftsData::DayOf(int week, int day) const {
  // Weeks count from 0 and days from 1, and both wrap around: with two weeks, week 5 is the second
  // one, and day 8 is day 1. Neither list may be empty, or the remainder would divide by zero.
  const auto& days = weeks[static_cast<std::size_t>(week) % weeks.size()].days;
  return days[static_cast<std::size_t>(day - 1) % days.size()];
}

const GiftsData::ProgressReward* GiftsData::FindStep(int day) const {
  return FindRow<&ProgressReward::day>(steps, day);
}

}  // namespace game::gift_a_day
