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
  int MarathonProgressValue = 0;  // gifts taken in the present round of thirty
  int CurrentRewardDay = 1;       // which gift of the week comes next, from 1
  engine::Date LastClaimDateTime;
  int DayRewardsCycle = 0;  // index of the current week
  int ClaimedRewardsInRow = 0;
  static void Describe(engine::Fields<RewardsMarathonSaveData>& fields);
};

/// A gift each day, in weeks of seven gifts that end with the largest; after a missed day the week begins anew. After
/// certain numbers of gifts there are extra prizes, too; that count starts over after thirty gifts.
class RewardsMarathon : public engine::Mortal {
 public:
  RewardsMarathon();

  engine::Event<> OnFirstIsDue;
  bool wasTold = false;  // it was reported that a gift is waiting

  bool IsActive() const;
  void Unlock();
  /// Today's gift waits to be taken.
  bool IsDue() const;
  /// A gift was taken since the start of the game.
  bool HasTaken() const { return _hasTaken; }
  /// The player has never taken a gift.
  bool IsFirst() const { return _record.LastClaimDateTime == engine::Date(); }
  /// Call it before a gift is shown: after a missed day the week begins anew.
  void CheckRow();

  /// Announces the news on the hotel's event bus.
  void Tell(GiftNews news) const;

  const RewardsMarathonSaveData& Record() const { return _record; }
  const GiftsData& Data() const { return _data; }
  /// What this player would get in the open hotel.
  Rewards GiftOf(int day) const;
  Rewards PrizeOf(int step) const;
  bool CanDouble() const { return _data.DayOf(_record.DayRewardsCycle, _record.CurrentRewardDay).canDouble; }

  /// Grants today's gift, and the extra prize if this gift brings one, which is returned to be shown. `from` tells
  /// where the icon of a reward flies from.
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
