/*
 * Turns prize names and counts into reward objects, swaps owned costumes for their worth, and
 * grants prizes to the player.
 */
#include "features/live_events/Prizes.h"

#include "core/ServiceLocator.h"
#include "economy/RewardParserUtil.h"
#include "economy/Wallet.h"

namespace game::live_events {

std::shared_ptr<RewardBase> ToReward(const std::string& name, float count) {
  const auto reward = RewardParserUtil::GetRewardByStringID(name);
  if (!reward) return nullptr;
  reward->Count = count;
  reward->UpdateFallbacks();
  return reward;
}

Prizes WithoutOwned(const Prizes& prizes) {
  Prizes wanted;
  for (const auto& [name, count] : prizes) {
    const auto reward = ToReward(name, count);
    const auto instead = reward ? reward->GetActualizedReward() : nullptr;
    // Added, not assigned, as a replacement may share its name with another prize: 5 gems and an
    // owned costume worth 10 give 15.
    wanted[instead ? instead->GetBaseRewardID() : name] += instead ? instead->Count : count;
  }
  return wanted;
}

RewardList Grant(const Prizes& prizes, const std::string& place) {
  RewardList granted;
  for (const auto& [name, count] : prizes) {
    const auto reward = ToReward(name, count);
    // An unknown name pays nothing and is left out of the result.
    if (!reward) continue;
    reward->ClaimReward(The<Wallet>(), nullptr, nullptr, place);
    granted[name] = reward;
  }
  return granted;
}

}  // namespace game::live_events
