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

RewardList RewardsOf(const Product& product) {
  RewardList rewards;
  for (const Price& price : product.SortedMoney()) {
    rewards.push_back(std::make_shared<RewardCurrency>(price.currency, price.value));
  }
  for (const auto& [kind, what] : product.goods) {
    const Goods* goods = FindGoods(kind);
    if (!goods || !goods->show) continue;
    for (auto& reward : goods->show(what)) rewards.push_back(std::move(reward));
  }
  return rewards;
}

}  // namespace game
