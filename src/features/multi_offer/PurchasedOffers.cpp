#include "features/multi_offer/PurchasedOffers.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/RewardParserUtil.h"
#include "economy/store/Purchases.h"

namespace game::multi_offer {

namespace {

bool IsForGood(const std::string& productId) {
  const Product* product = The<Purchases>().Find(productId);
  return product && product->type != kit::ProductKind::Consumable;
}

}  // namespace

void PurchasedOffers::Add(const std::string& productId) {
  auto all = _purchased.Get();
  if (!IsForGood(productId) || std::ranges::count(all, productId)) return;
  all.push_back(productId);
  _purchased.Set(all);
}

void PurchasedOffers::SaveRewards(const std::string& productId, const RewardList& rewards) {
  if (!IsForGood(productId)) return;
  SavedRewards saved{productId, {}};
  for (const auto& reward : rewards) saved.rewards.push_back({reward->GetBaseRewardID(), reward->Count});
  auto all = _rewards.Get();
  std::erase_if(all, [&](const SavedRewards& entry) { return entry.productId == productId; });
  all.push_back(std::move(saved));
  _rewards.Set(all);
}

bool PurchasedOffers::IsPurchased(const std::string& productId) const {
  return IsForGood(productId) && std::ranges::count(_purchased.Get(), productId);
}

RewardList PurchasedOffers::SavedRewardsOf(const std::string& productId) const {
  RewardList rewards;
  const auto all = _rewards.Get();
  const auto entry = std::ranges::find(all, productId, &SavedRewards::productId);
  if (entry == all.end()) return rewards;
  for (const SavedReward& saved : entry->rewards) {
    const auto reward = RewardParserUtil::GetRewardByStringID(saved.id);
    if (!reward) continue;
    reward->Count = saved.count;
    rewards.push_back(reward);
  }
  return rewards;
}

}  // namespace game::multi_offer
