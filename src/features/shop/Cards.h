#pragma once

#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/ui/Image.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/RewardCell.h"
#include "ui/UIEventTimer.h"

namespace game::shop {

/// What the shop sells in one of its sections, without what the player has already.
std::vector<const Product*> ProductsOf(InAppShopItemType type);
/// Shows the price of a product, and sells it. Can't be pressed again until the sale has ended.
class BuyButton : public ButtonWithPrice {
 public:
  engine::Event<Sale> onAnswer;

  static void Describe(engine::Fields<BuyButton>& fields) { fields.Inherit<ButtonWithPrice>(); }
  void Sell(const std::string& productId);

 protected:
  void OnClick() override;

 private:
  engine::Task<> Buy();
  std::string _productId;
};

/// A product among others of its kind.
class PackCell : public engine::Component {
 public:
  engine::Ref<engine::Image> picture;
  engine::Ref<LocalizedText> name;  // shown only when the product is a single reward that lasts
  std::vector<engine::Ref<RewardCell>> amounts;
  engine::Ref<engine::Node> popular, best;
  engine::Ref<BuyButton> price;

  static void Describe(engine::Fields<PackCell>& fields);
  void Initialize(const Product& product);
};

/// Several products of a kind under their title.
class PacksCard : public engine::Component {
 public:
  InAppShopItemType type = InAppShopItemType::None;
  engine::Ref<LocalizedText> title;
  engine::Ref<engine::Node> cells;
  engine::PrefabRef cell;

  static void Describe(engine::Fields<PacksCard>& fields);
  void OnCreated() override;
};

/// The card of a product that is bought once and kept, such as "no adverts". Shows the discount while an offer runs.
class LastingCard : public engine::Component {
 public:
  InAppShopItemType type = InAppShopItemType::None;
  std::vector<engine::Ref<RewardCell>> rewards;
  engine::Ref<BuyButton> price;
  engine::Ref<engine::Node> discount;
  engine::Ref<LocalizedText> discountText, oldPrice;
  engine::Ref<UIEventTimer> timer;

  static void Describe(engine::Fields<LastingCard>& fields);
  void OnCreated() override;
  void OnDisabled() override { EndReports("offer_closed"); }

 private:
  void ShowDiscount(const std::string& usualId);
  void Answered(Sale sale);
  void EndReports(const char* last);

  std::function<void(const char* what)> _report;  // reports on the offer; empty once it has ended or was bought
};

void RegisterCards();

}  // namespace game::shop
