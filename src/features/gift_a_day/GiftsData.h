#pragma once

#include <vector>

#include "economy/Rewards.h"
#include "engine/data/Fields.h"

namespace game::gift_a_day {

/// content/config/GiftADay.json, which a server may replace.
struct GiftsData {
  struct DayReward {
    Rewards rewards;
    bool canDouble = false;  // an advert makes it twice as much
    static void Describe(engine::Fields<DayReward>& fields);
  };
  struct DayRewardsCycle {
    std::vector<DayReward> days;  // seven
    static void Describe(engine::Fields<DayRewardsCycle>& fields);
  };
  struct ProgressReward {
    int day = 0;  // which gift of a round of thirty brings this prize, from 1
    Rewards rewards;
    static void Describe(engine::Fields<ProgressReward>& fields);
  };

  std::vector<DayRewardsCycle> weeks;  // one after another, then from the beginning
  std::vector<ProgressReward> steps;

  static void Describe(engine::Fields<GiftsData>& fields);
  void Check(engine::ReadLog& log) const;
  static GiftsData Read();
  /// An invalid document changes nothing.
  void FillRemote(const std::string& document);

  const DayReward& DayOf(int week, int day) const;
  const ProgressReward* FindStep(int day) const;

 private:
  void CheckAll() const;
};

constexpr int kDaysOfWeek = 7, kSteps = 30;

}  // namespace game::gift_a_day
