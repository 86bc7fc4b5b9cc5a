#pragma once

#include <functional>

#include "economy/GiftEvent.h"
#include "engine/base/Date.h"
#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "features/gift_a_day/GiftsData.h"

namespace game::gift_a_day {

struct RewardsMarathonSaveData {
  bool FeatureUnlocked = false;
  int MarathonProgressValue = 0;  // gifts taken, of thirty
  int CurrentRewardDay = 1;       // of the week
  engine::Date LastClaimDateTime;
  int DayRewardsCycle = 0;  // the week
  int ClaimedRewardsInRow = 0;
  static void Describe(engine::Fields<RewardsMarathonSaveData>& fields);
};

/// A gift each day, larger from day to day of the week; who misses one begins the week anew. Every gift is also a step
/// towards the prizes of a month.
class RewardsMarathon : public engine::Mortal {
 public:
  RewardsMarathon();

  engine::Event<> OnFirstIsDue;
  bool wasTold = false;  // to the reports, that a gift waits

  bool IsActive() const;
  void Unlock();
  /// Today's gift waits to be taken.
  bool IsDue() const;
  /// Since the start of the game.
  bool HasTaken() const { return _hasTaken; }
  /// Nobody has ever taken one.
  bool IsFirst() const { return _record.LastClaimDateTime == engine::Date(); }
  /// Before it is shown: a missed day begins the week anew.
  void CheckRow();

  /// On the hotel's bus.
  void Tell(GiftNews news) const;

  const RewardsMarathonSaveData& Record() const { return _record; }
  const GiftsData& Data() const { return _data; }
  /// As it is paid in the open hotel, to this player.
  Rewards GiftOf(int day) const;
  Rewards PrizeOf(int step) const;
  bool CanDouble() const { return _data.DayOf(_record.DayRewardsCycle, _record.CurrentRewardDay).canDouble; }

  /// Grants today's gift, and with it the prize of the step that it reaches, which is handed back to be shown. `from`
  /// tells where the icon of a reward flies from.
  using IconOf = std::function<engine::Ref<engine::Node>(const std::string& reward)>;
  Rewards Claim(bool isDoubled, const IconOf& from);

 private:
  GiftEvent News(GiftNews news) const;
  void Advance();
  void Save() const;

  GiftsData _data;
  RewardsMarathonSaveData _record;
  bool _hasTaken = false;
};

}  // namespace game::gift_a_day
