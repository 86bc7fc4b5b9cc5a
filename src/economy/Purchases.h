#pragma once

#include <string>

#include "engine/assets/Assets.h"

namespace game {

/// The catalogue of the store, from content/config/Purchases.json. So far what rewards and price buttons need of it;
/// products and purchases come with the shop.
struct Purchases {
  engine::SpriteRef boosterIcon, noAdsUniversalIcon, premiumCharactersIcon, premiumCharactersBigIcon;

  static void Describe(engine::Fields<Purchases>& fields);

  /// "1.99 USD"; empty as long as the store doesn't know the product.
  std::string GetPrice(const std::string& productId) const;
  void RestoreApplePurchases() const;
};

}  // namespace game
