#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "economy/RewardBase.h"

namespace game {
struct Product;

using RewardList = std::vector<std::shared_ptr<RewardBase>>;

/// A kind of thing that products contain beside money. `what` is the text that stands in the product's line:
///   {"id": "quenvale_unicorn_skin", ..., "goods": {"Skin": "PlayerSkinUnicorn"}}
struct Goods {
  /// For cards and for the popup that presents a purchase: asked before the grant, so leave out what the player has.
  std::function<RewardList(const std::string& what)> show;
  /// Hands it over, exactly once for each purchase: the game is saved with it. One that throws is tried again at the
  /// next start, so throw before anything has changed.
  std::function<void(const std::string& what, const std::string& productId)> grant;
  /// For what lasts: the player asks for what he bought earlier, maybe on another device. Any number of times.
  std::function<void(const std::string& what)> restore = {};
  /// The player has taken it from the popup that presents it.
  std::function<void(const std::string& what)> claimed = {};
};

/// In the `Register` of the feature whose goods they are.
void RegisterGoods(const std::string& kind, Goods goods);
/// None when no feature has registered it.
const Goods* FindGoods(const std::string& kind);

/// All that the player gets for a product if he buys it now: the money in the order of currencies, then the goods.
RewardList RewardsOf(const Product& product);

}  // namespace game
