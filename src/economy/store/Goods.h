#pragma once

#include <functional>
#include <string>

#include "economy/Rewards.h"

namespace game {
struct Product;

/// What products contain and a feature delivers by itself: a track of the pass, a piggy bank. All else in a product is
/// simply a reward. `what` is the text that stands in the product's line:
///   {"id": "quenvale_piggybank_3", "goods": {"PiggyBank": "piggy_bank_3"}}
struct Goods {
  /// For cards and for the popup that presents a purchase: asked before the grant.
  std::function<Rewards(const std::string& what)> show;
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

/// All that the player gets for a product if he buys it now.
Rewards RewardsOf(const Product& product);

}  // namespace game
