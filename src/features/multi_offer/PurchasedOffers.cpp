/*
 * Keeps two saved lists, the ids of products bought for good and what was in them. Each change
 * reads a whole list, alters the copy and writes it back with Set. Without that last step nothing
 * is kept.
 */
#include "features/multi_offer/PurchasedOffers.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/store/Purchases.h"
#include "engine/base/Log.h"

namespace game::multi_offer {

namespace {

// A product that the store doesn't find counts as not for good: nothing is saved for it, and
// IsPurchased says false even if its id is listed.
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

void PurchasedOffers::SaveRewards(const std::string& productId, const Rewards& rewards) {
  if (!IsForGood(productId)) return;
  SavedRewards saved{productId, {}};
  for (const auto& [name, count] : rewards) saved.rewards.push_back({name, count});
  auto all = _rewards.Get();
  // Drops the former entry, so a product has one at most and SavedRewardsOf finds the latest.
  std::erase_if(all, [&](const SavedRewards& entry) { return entry.productId == productId; });
  all.push_back(std::move(saved));
  _rewards.Set(all);
}

bool PurchasedOffers::IsPurchased(const std::string& productId) const {
  return IsForGood(productId) && std::ranges::count(_purchased.Get(), productId);
}

Rewards PurchasedOffers::SavedRewardsOf(const std::string& productId) const {
  Rewards rewards;
  const auto all = _rewards.Get();
  const auto entry = std::ranges::find(all, productId, &SavedRewards::productId);
  if (entry == all.end()) return rewards;
  for (const SavedReward& saved : entry->rewards) {
    // A name that is no longer known is left out, and the other rewards of the pack still count.
    if (!FindReward(saved.id)) {
      engine::LogError("Can't parse Reward with key: {}", saved.id);
    } else {
      rewards[saved.id] = std::max(saved.count, 1.0f);  // earlier releases saved skins without a count
    }
  }
  return rewards;
}

}  // namespace game::multi_offer
