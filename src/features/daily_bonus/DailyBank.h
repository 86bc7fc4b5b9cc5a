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

/// Small gifts that lie in the shop each day: some free, others for an advert. Each begins its day when it is first
/// looked at.
class DailyBankRewardsProvider : public engine::Mortal {
 public:
  engine::Event<> Initialized;  // they have just been opened to the player

  /// False for who doesn't know them yet, or when there are none.
  bool IsAvailable() const { return _isAvailable; }
  void Open();

  std::vector<DailyBonus> GetRewards() const;
  bool FreeRewardAvailable() const;
  /// He knows what they are.
  bool EverAcquired() const;

  BankRewardState StateOf(const DailyBonus& reward) const;
  int AdvertsLeft(const DailyBonus& reward) const;
  engine::TimeSpan TimeLeft(const DailyBonus& reward) const;
  /// As it is paid in the open hotel.
  static Price ValueOf(const DailyBonus& reward);
  /// Pays the free one, or one for an advert that was watched; icons fly from `from`.
  void Claim(const DailyBonus& reward, bool wasWatched, engine::Ref<engine::Node> from);
  /// For developers: nothing was taken today.
  void ForgetClaims();

 private:
  bool _isAvailable = false;
};

/// Opens them once the player has come far enough.
engine::Task<> OpenDailyBank(GameSession& hotel);

}  // namespace game::daily_bonus
