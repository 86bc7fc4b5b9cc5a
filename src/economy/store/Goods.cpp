/*
 * Keeps the goods that features register by kind, for the cashier to find, and works out which
 * rewards a product would bring the player now.
 */
#include "economy/store/Goods.h"

#include "economy/store/Purchases.h"

namespace game {

namespace {

engine::OrderedMap<std::string, Goods>& Kinds() {
  // Created at the first call, so a feature can register at any point of the start.
  static engine::OrderedMap<std::string, Goods> kinds;
  return kinds;
}

constexpr const char* kNoAdverts = "NoAds";

}  // namespace

void RegisterGoods(const std::string& kind, Goods goods) { Kinds()[kind] = std::move(goods); }
const Goods* FindGoods(const std::string& kind) { return Kinds().Find(kind); }

Rewards RewardsOf(const Product& product) {
  const Rewards given = WithoutOwned(product.SortedRewards());
  Rewards rewards;
  if (given.Contains(kNoAdverts)) rewards[kNoAdverts] = 1;  // shown first, as the main reason to buy
  // Sets NoAds to its real count, while it keeps its first place.
  for (const auto& [name, count] : given) rewards[name] = count;
  for (const auto& [kind, what] : product.goods) {
    const Goods* goods = FindGoods(kind);
    if (goods && goods->show) AddRange(rewards, goods->show(what));
  }
  return rewards;
}

}  // namespace game
