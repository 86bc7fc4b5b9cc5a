#include "features/shop/Cards.h"

#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "economy/store/Cashier.h"
#include "economy/store/ShopCards.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"

namespace game::shop {

std::vector<const Product*> ProductsOf(InAppShopItemType type) {
  const Purchases& catalogue = The<Purchases>();
  std::vector<std::string> ids = catalogue.shopProducts;
  for (const auto& special : catalogue.specialIdForType) ids.push_back(special.id);
  std::vector<const Product*> products;
  for (const std::string& id : ids) {
    const Product* product = catalogue.Find(id);
    if (product && product->inAppType == type && !RewardsOf(*product).empty()) products.push_back(product);
  }
  return products;
}

// --- The price ---

void BuyButton::Sell(const std::string& productId) {
  _productId = productId;
  Initialized(productId);
}

void BuyButton::OnClick() {
  ButtonWithPrice::OnClick();
  Buy().Detach();
}

engine::Task<> BuyButton::Buy() {
  SetInteractable(false);
  co_await The<Cashier>().Buy(_productId);
  SetInteractable(true);
}

// --- Packs ---

void PackCell::Describe(engine::Fields<PackCell>& fields) {
  using T = PackCell;
  fields.Add<&T::picture>("picture").Add<&T::name>("name").Add<&T::amounts>("amounts").Add<&T::popular>("popular");
  fields.Add<&T::best>("best").Add<&T::price>("price");
}

void PackCell::Initialize(const Product& product) {
  const RewardList rewards = RewardsOf(product);
  const bool isMoney = !product.money.IsEmpty();
  picture->Show(product.icon.Key().empty() ? rewards.at(0)->GetRewardSprite(CurrencyPlacementType::InappPopups)
                                           : product.icon);
  name->GetNode().SetActive(!isMoney);
  if (!isMoney) name->SetValue(rewards.at(0)->GetRewardDescription());
  for (std::size_t i = 0; i < amounts.size(); ++i) {
    const bool isUsed = isMoney && i < rewards.size();
    amounts[i]->GetNode().SetActive(isUsed);
    if (isUsed) amounts[i]->Initialize(*rewards[i], CurrencyPlacementType::InappPopups);
  }
  const MarkerType marker = The<HotelsData>().GetProductMarker(product.id);
  popular->SetActive(marker == MarkerType::shop_popular);
  best->SetActive(marker == MarkerType::shop_best_value);
  price->Sell(product.id);
}

void PacksCard::Describe(engine::Fields<PacksCard>& fields) {
  using T = PacksCard;
  fields.Add<&T::type>("type").Add<&T::title>("title").Add<&T::cells>("cells").Add<&T::cell>("cell");
}

void PacksCard::OnCreated() {
  const auto* name = The<Purchases>().bundlesNames.Find(type);
  if (name) title->SetValue(*name);
  for (const Product* product : ProductsOf(type)) Create<PackCell>(cell, *cells).Initialize(*product);
}

// --- What lasts ---

void LastingCard::Describe(engine::Fields<LastingCard>& fields) {
  using T = LastingCard;
  fields.Add<&T::type>("type").Add<&T::rewards>("rewards").Add<&T::price>("price").Add<&T::discount>("discount");
  fields.Add<&T::discountText>("discountText").Add<&T::oldPrice>("oldPrice").Add<&T::timer>("timer");
}

void LastingCard::OnCreated() {
  const auto products = ProductsOf(type);
  if (products.empty()) return;
  const RewardList contents = RewardsOf(*products.front());
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    rewards[i]->GetNode().SetActive(i < contents.size());
    if (i >= contents.size()) continue;
    rewards[i]->Initialize(*contents[i], CurrencyPlacementType::InappPopups);
    if (rewards[i]->amount->text.empty()) rewards[i]->amount->text = contents[i]->GetRewardDescription();
  }
  price->Sell(products.front()->id);
  ShowDiscount(products.front()->id);
}

void LastingCard::ShowDiscount(const std::string& usualId) {
  const auto offer = findShopDiscount ? findShopDiscount(type) : std::nullopt;
  for (engine::Node* node : {discount.Get(), &oldPrice->GetNode(), &timer->GetNode()})
    node->SetActive(offer.has_value());
  if (!offer) return;
  discountText->SetValue(fmt::format("-{}%", engine::RoundHalfEven(offer->discount * 100)));
  oldPrice->SetValue(The<Purchases>().GetPrice(usualId));
  timer->Initialize(offer->timeLeft);
  price->Sell(offer->productId);
  timer->SetTimerCompleteAction([this, usualId] {
    for (engine::Node* node : {discount.Get(), &oldPrice->GetNode(), &timer->GetNode()}) node->SetActive(false);
    price->Sell(usualId);
  });
}

void RegisterCards() {
  engine::RegisterComponent<BuyButton>("BuyButton");
  engine::RegisterComponent<LastingCard>("ShopLastingCard");
  engine::RegisterComponent<PackCell>("ShopPackCell");
  engine::RegisterComponent<PacksCard>("ShopPacksCard");
  using enum InAppShopItemType;
  RegisterShopCard({Premium, "Shop/Premium", [] { return !The<GameData>().IsPremiumEnabled(); }});
  RegisterShopCard({NoAds, "Shop/NoAdverts", [] { return !kit::Kit::Get().publisher.IsPremium(); }});
  RegisterShopCard({GemPack, "Shop/Gems", [] { return !ProductsOf(GemPack).empty(); }});
  RegisterShopCard({Bundle, "Shop/Kits", [] { return !ProductsOf(Bundle).empty(); }});
  RegisterShopCard({TicketsPack, "Shop/Tokens", [] { return !ProductsOf(TicketsPack).empty(); }});
  RegisterShopCard({Skins, "Shop/Outfits", [] { return !ProductsOf(Skins).empty(); }});
}

}  // namespace game::shop
