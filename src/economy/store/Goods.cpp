#include "economy/store/Goods.h"

#include "economy/store/Purchases.h"

namespace game {

namespace {

engine::OrderedMap<std::string, Goods>& Kinds() {
  static engine::OrderedMap<std::string, Goods> kinds;
  return kinds;
}

}  // namespace

void RegisterGoods(const std::string& kind, Goods goods) { Kinds()[kind] = std::move(goods); }
const Goods* FindGoods(const std::string& kind) { return Kinds().Find(kind); }

Rewards RewardsOf(const Product& product) {
  Rewards rewards = WithoutOwned(product.SortedRewards());
  for (const auto& [kind, what] : product.goods) {
    const Goods* goods = FindGoods(kind);
    if (goods && goods->show) AddRange(rewards, goods->show(what));
  }
  return rewards;
}

}  // namespace game
