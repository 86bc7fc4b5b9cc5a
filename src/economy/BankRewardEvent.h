#pragma once

#include <string>

namespace game {

/// The daily offers of the shop have been opened to the player.
struct BankBonusRewardsUnlocked {};

/// The player has taken one of the daily offers.
struct BankRewardAcquiredEvent {
  int RewardValue = 0;
  int PreRewardValue = 0;  // the balance before the reward
  int number = 0;          // how many were taken today, including this one
  std::string how;         // "Free", or "Reward" for watching an advert
  std::string type;        // the currency
};

}  // namespace game
