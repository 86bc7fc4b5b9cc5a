#pragma once

#include <functional>
#include <string>

#include "economy/Rewards.h"

namespace game {
struct Product;

/// Contents of products that only a feature can deliver: a track of the pass, a piggy bank. Everything else in a
/// product is an ordinary reward. `what` is the text from the product's line:
///   {"id": "quenvale_piggybank_3", "goods": {"PiggyBank": "piggy_bank_3"}}
struct Goods {
  /// The rewards shown on cards, and in the popup that presents a purchase. Called before `grant`.
  std::function<Rewards(const std::string& what)> show;
  /// Gives the goods to the player. Called exactly once for each purchase, and saved together with it. If it throws, it
  /// is called again at the next start, so throw before anything has changed.
  std::function<void(const std::string& what, const std::string& productId)> grant;
  /// For permanent goods: called when the player restores earlier purchases, perhaps from another device. It may be
  /// called any number of times.
  std::function<void(const std::string& what)> restore = {};
  /// Called when the player takes the goods from the popup that presents the purchase.
  std::function<void(const std::string& what)> claimed = {};
};

/// Call it in the `Register` of the feature that delivers these goods.
void RegisterGoods(const std::string& kind, Goods goods);
/// Null when no feature has registered this kind.
const Goods* FindGoods(const std::string& kind);

/// All that the player gets for a product if he buys it now.
Rewards RewardsOf(const Product& product);

}  // namespace game
