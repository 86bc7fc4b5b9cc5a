#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "economy/Cost.h"
#include "features/daily_bonus/DailyBonusesData.h"

namespace game {
class GameSession;
}

namespace game::daily_bonus {

enum class BankRewardState { Free, Advert, Waiting };

/// Small gifts that lie in the shop each day: some free, others for an advert. Each is renewed at its own time of day.
class DailyBankRewardsProvider : public engine::Mortal {
 public:
  engine::Event<> Initialized;  // raised in each run of the game, once the gifts are available

  /// False until the player has unlocked the gifts, and when there are none.
  bool IsAvailable() const { return _isAvailable; }
  void Open();

  std::vector<DailyBonus> GetRewards() const;
  bool FreeRewardAvailable() const;
  bool EverAcquired() const;

  BankRewardState StateOf(const DailyBonus& reward) const;
  int AdvertsLeft(const DailyBonus& reward) const;
  engine::TimeSpan TimeLeft(const DailyBonus& reward) const;
  /// What the gift is worth in the open hotel.
  static Price ValueOf(const DailyBonus& reward);
  /// Pays the free gift, or one for an advert that was watched; icons fly from `from`.
  void Claim(const DailyBonus& reward, bool wasWatched, engine::Ref<engine::Node> from);
  /// For developers: all of today's gifts can be claimed again.
  void ForgetClaims();

 private:
  bool _isAvailable = false;
};

/// Makes the gifts available once the player has unlocked them.
engine::Task<> OpenDailyBank(GameSession& hotel);

}  // namespace game::daily_bonus
