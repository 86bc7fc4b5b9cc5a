#pragma once

#include <memory>
#include <string>
#include <vector>

#include "economy/Cost.h"
#include "economy/InAppShopItemType.h"
#include "economy/Rewards.h"
#include "engine/assets/Assets.h"
#include "kit/Store.h"
#include "ui/LocalizationKeys.h"

namespace engine {
class ReadLog;
}

namespace game {
struct TessomGameConfig;

/// Something that the store sells for real money: one line of content/config/Purchases.json.
struct Product {
  std::string id;
  kit::ProductKind type = kit::ProductKind::Consumable;
  InAppShopItemType inAppType = InAppShopItemType::None;  // the shop card that shows it
  Rewards rewards;
  engine::OrderedMap<std::string, std::string> goods;  // what features deliver, by kind: see economy/store/Goods.h
  engine::SpriteRef icon;

  static void Describe(engine::Fields<Product>& fields);
  /// The money first, in the order in which currencies are listed.
  Rewards SortedRewards() const;
};

/// The catalogue of the store. Whoever wants to buy asks the `Cashier`.
struct Purchases {
  struct SpecialId {
    InAppShopItemType type = InAppShopItemType::None;
    std::string id;
    static void Describe(engine::Fields<SpecialId>& fields) {
      fields.Add<&SpecialId::type>("type").Add<&SpecialId::id>("id");
    }
  };

  std::vector<Product> products;
  std::vector<std::string> shopProducts;                                 // what the shop shows, in order
  std::vector<SpecialId> specialIdForType;                               // the products sold as Premium and as NoAds
  std::vector<InAppShopItemType> inAppsOrderInShop;                      // the shop's cards, from the top
  engine::OrderedMap<InAppShopItemType, LocalizationKeys> bundlesNames;  // the titles of the shop's cards
  engine::OrderedMap<std::string, std::string> currencySigns;            // "USD": "$"
  engine::SpriteRef boosterIcon, noAdsUniversalIcon, premiumCharactersIcon, premiumCharactersBigIcon;

  static void Describe(engine::Fields<Purchases>& fields);
  void Check(engine::ReadLog& log) const;
  /// Products that the tables don't name keep their contents; an invalid line is logged and left out.
  void FillRemote(const TessomGameConfig& remote);

  /// Null for an unknown id.
  const Product* Find(const std::string& id) const;
  /// The product whose goods contain this: `FindWith("BattlePass", "Hotel_1/Pro")`.
  const Product* FindWith(const std::string& kind, const std::string& what) const;
  /// The id of the product that the shop now sells as Premium or NoAds; empty for other types.
  std::string GetSpecialIdForInappType(InAppShopItemType type) const;
  /// Rounded, halves to even; 0 when the product contains none.
  int GetProductCurrencyReward(const std::string& id, Currency currency) const;

  /// The price as the player's language writes it: "$1.99", "1,99 €". Empty as long as the store doesn't know the
  /// product.
  std::string GetPrice(const std::string& id) const;
  void RestoreApplePurchases() const;

 private:
  void SetMoney(const std::string& id, const engine::Json& row);
  void SetPassExtras(const engine::Json& row);
  void SetSpecialId(const std::string& offer, const engine::Json& row);
};

}  // namespace game
