/*
 * Builds the shop's cards and runs the purchases made from them. ProductsOf picks what is worth
 * selling in a section, the cards show it, and each price is a BuyButton that sends its product to
 * the Cashier and raises the answer in onAnswer. LastingCard can swap its usual product for a
 * discounted one while an offer runs, and reports on that offer until it ends. RegisterCards makes
 * the components known and gives each section a condition for being shown.
 */
#include "features/shop/Cards.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "economy/store/ShopCards.h"
#include "kit/Kit.h"
#include "ui/PopIn.h"

namespace game::shop {

namespace {

/// Buying what the player owns already would only restore it.
bool IsOfUse(const Product& product) {
  // Goods can't be judged here, so a product that has them never counts as owned; whether it still
  // has rewards to show decides. Without goods, each reward must be owned: one owned outfit plus
  // gems is still of use if the gems aren't owned.
  const bool isOwned = product.goods.IsEmpty() &&
                       std::ranges::all_of(product.rewards, [](const auto& reward) { return IsOwned(reward.first); });
  return !isOwned && !RewardsOf(product).IsEmpty();
}

engine::SpriteRef PictureOf(const std::string& reward) {
  const RewardKind* kind = FindReward(reward);
  return kind ? kind->picture(CurrencyPlacementType::InappPopups) : engine::SpriteRef();
}

/// Shows as many rewards as there are cells, with exact amounts: the player pays real money for them.
void ShowIn(const std::vector<engine::Ref<RewardCell>>& cells, const Rewards& rewards) {
  auto next = rewards.begin();
  for (const auto& cell : cells) {
    cell->GetNode().SetActive(next != rewards.end());
    // Goes on instead of stopping, so that the spare cells get hidden: 2 rewards in 5 cells hide
    // the last 3. With 5 rewards in 3 cells, the last 2 rewards aren't shown.
    if (next == rewards.end()) continue;
    cell->Initialize(next->first, next->second, CurrencyPlacementType::InappPopups);
    // Replaces the text for currencies only, after Initialize has filled the cell: 12500 reads
    // "12500".
    if (cell->Currency() != Currency::None) cell->amount->text = fmt::format("{:.0f}", next->second);
    ++next;
  }
}

}  // namespace

std::vector<const Product*> ProductsOf(InAppShopItemType type) {
  const Purchases& catalogue = The<Purchases>();
  std::vector<std::string> ids = catalogue.shopProducts;
  for (const auto& special : catalogue.specialIdForType) ids.push_back(special.id);
  std::vector<const Product*> products;
  for (const std::string& id : ids) {
    const Product* product = catalogue.Find(id);
    // Ids that the catalogue doesn't know are skipped. The order stays: shop products first, then
    // the special ones.
    if (product && product->inAppType == type && IsOfUse(*product)) products.push_back(product);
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
  // Blocked before the first wait, so that a second press can't start another sale. It is released
  // before the answer is raised, so listeners find a button that works.
  SetInteractable(false);
  const Sale sale = co_await The<Cashier>().Buy(_productId);
  SetInteractable(true);
  onAnswer.Raise(sale);
}

// --- Packs ---

void PackCell::Describe(engine::Fields<PackCell>& fields) {
  using T = PackCell;
  fields.Add<&T::picture>("picture").Add<&T::name>("name").Add<&T::amounts>("amounts").Add<&T::popular>("popular");
  fields.Add<&T::best>("best").Add<&T::price>("price");
}

void PackCell::Initialize(const Product& product) {
  const Rewards rewards = RewardsOf(product);
  // Needs at least one reward. Products from ProductsOf have one, since IsOfUse drops those
  // without; another caller must check first.
  const auto& [first, count] = *rewards.begin();
  const bool isOneThing = rewards.Size() == 1 && FindReward(first) && FindReward(first)->isOwned;
  picture->Show(product.icon.Key().empty() ? PictureOf(first) : product.icon);
  name->GetNode().SetActive(isOneThing);
  if (isOneThing) name->SetValue(FindReward(first)->description(count));
  // For a single lasting thing the name says it all, and the empty list hides the amount cells.
  ShowIn(amounts, isOneThing ? Rewards() : rewards);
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
  // Nothing left to sell: the card stays as the prefab has it.
  if (products.empty()) return;
  ShowIn(rewards, RewardsOf(*products.front()));
  price->Sell(products.front()->id);
  ShowDiscount(products.front()->id);
}

void LastingCard::ShowDiscount(const std::string& usualId) {
  // The offer source is optional; without it there is no discount, and the usual product set by
  // OnCreated stays on sale.
  const auto offer = findShopDiscount ? findShopDiscount(type) : std::nullopt;
  for (engine::Node* node : {discount.Get(), &oldPrice->GetNode(), &timer->GetNode()})
    node->SetActive(offer.has_value());
  if (!offer) return;
  discountText->SetValue(ToDiscount(offer->discount));
  oldPrice->SetValue(The<Purchases>().GetPrice(usualId));
  timer->Initialize(offer->timeLeft);
  // Replaces the usual product on the button, while the old price above still shows what the usual
  // one costs.
  price->Sell(offer->productId);
  _report = offer->report;
  _report("offer_shown");
  price->onClick.Add({*this, [this](SimpleButton&) {
                        // The handler stays connected after the offer, so an empty _report keeps
                        // later purchases at the usual price out of the offer's reports.
                        if (_report) _report("offer_purchase_attempt");
                      }});
  price->onAnswer.Add(this, &LastingCard::Answered);
  // The id is captured by value because the timer runs out long after this method has returned.
  timer->SetTimerCompleteAction([this, usualId] {
    EndReports("offer_closed");
    for (engine::Node* node : {discount.Get(), &oldPrice->GetNode(), &timer->GetNode()}) node->SetActive(false);
    price->Sell(usualId);
  });
}

void LastingCard::Answered(Sale sale) {
  if (sale == Sale::Bought || sale == Sale::Restored) return EndReports("offer_purchase_success");
  // A failed try leaves the offer open, so the player can try again and each try is reported.
  if (_report) _report("offer_purchase_fail");
}

void LastingCard::EndReports(const char* last) {
  // Emptied before the call, so only the first ending is told: after "offer_purchase_success",
  // disabling the card doesn't add "offer_closed".
  if (const auto report = std::exchange(_report, nullptr)) report(last);
}

void RegisterCards() {
  engine::RegisterComponent<BuyButton>("BuyButton");
  engine::RegisterComponent<LastingCard>("ShopLastingCard");
  engine::RegisterComponent<PackCell>("ShopPackCell");
  engine::RegisterComponent<PacksCard>("ShopPacksCard");
  using enum InAppShopItemType;
  // The first two sections depend on what the player has, the others on whether any product is
  // left to sell. The conditions read the state when they are called, not at registration.
  RegisterShopCard({Premium, "Shop/Premium", [] { return !The<GameData>().IsPremiumEnabled(); }});
  RegisterShopCard({NoAds, "Shop/NoAdverts", [] { return !kit::Kit::Get().publisher.IsPremium(); }});
  RegisterShopCard({GemPack, "Shop/Gems", [] { return !ProductsOf(GemPack).empty(); }});
  RegisterShopCard({Bundle, "Shop/Kits", [] { return !ProductsOf(Bundle).empty(); }});
  RegisterShopCard({TicketsPack, "Shop/Tokens", [] { return !ProductsOf(TicketsPack).empty(); }});
  RegisterShopCard({Skins, "Shop/Outfits", [] { return !ProductsOf(Skins).empty(); }});
}

}  // namespace game::shop
