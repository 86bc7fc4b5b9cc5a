#pragma once

#include <string>

namespace game {

/// The daily offers of the shop have been opened to the player.
struct BankBonusRewardsUnlocked {};

/// He has taken one of them.
struct BankRewardAcquiredEvent {
  int RewardValue = 0;
  int PreRewardValue = 0;  // the balance before it
  int number = 0;          // of those taken today
  std::string how;         // "Free" or "Reward"
  std::string type;        // the currency
};

}  // namespace game
