/*
 * Connects the shop to the hotel: the HUD button that opens it, and the handing over of purchases.
 * Register sets up the popup, the button and the cards, and starts HandOver whenever a hotel
 * opens. HandOver waits for news from the Cashier and gives each purchase to Present, which shows
 * the rewards and then tells the goods that they were claimed.
 */
#include "economy/CurrencyData.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "economy/store/ShopCards.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "features/shop/Cards.h"
#include "features/shop/ShopPopup.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/tutorial/TutorialService.h"

/// Where real money is spent, and what was bought is handed over.
namespace game::shop {

namespace {

/// The button on the HUD, as soon as gems are of use to the player or the shop has a gift for him.
struct ShopButton : engine::Component {
  InAppShopItemType target = InAppShopItemType::None;
  engine::Ref<engine::Node> alert;  // shown while there is something to take

  static void Describe(engine::Fields<ShopButton>& fields) {
    fields.Add<&ShopButton::target>("target").Add<&ShopButton::alert>("alert");
  }
  void OnCreated() override {
    GetNode().Need<engine::Button>().onClick.Add({*this, [this] { Open(); }});
    // Without a cashier nothing can be sold, so the button gets no alert and doesn't wait to
    // appear.
    if (!ServiceLocator<Cashier>::IsRegistered()) return;
    if (alert) engine::CallEvery(*this, 1, [this] { alert->SetActive(HasShopGift()); });
    // A button that is of use already stays visible; only one that is unlocked later is hidden
    // first and pops in.
    if (IsOpen()) return;
    GetNode().SetActive(false);
    Appear(*this).Detach();
  }
  static bool IsOpen() { return CurrencyData::WasHardButtonUnlocked() || HasShopGift(); }
  static engine::Task<> Appear(ShopButton& button) {
    co_await engine::Until(IsOpen);
    button.GetNode().SetActive(true);
    engine::ScaleTo(button.GetNode(), 0, 0.4f).With(engine::Ease::OutBack).From();
  }
  void Open() const {
    using enum InappPopupOpenEvent::OpenSource;
    // The target also decides the reported source: gems and cash have their own, any other section
    // counts as Shop.
    const bool isGems = target == InAppShopItemType::GemPack, isCash = target == InAppShopItemType::CashPack;
    VisitShop visit{isGems ? Ingame_Screen_Gems : isCash ? Ingame_Screen_Soft : Shop, target};
    const bool isLesson = The<TutorialService>().CurrentTutorialState() == TutorialStateNew::DailyBankBonus;
    // During this tutorial step the daily bonus replaces the button's own target.
    if (isLesson) visit = {Tutorial, InAppShopItemType::BankDailyBonus};
    Ask(visit, Opening::Once);
  }
};

engine::Task<> Present(Cashier::HandedOver bought) {
  // The goods hear of the claim only after this window has been answered.
  co_await Ask(GrantedRewards{.rewards = std::move(bought.rewards),
                              .overrideStartValues = std::move(bought.balancesBefore),
                              .titleTextKey = "ui_title_reward_window_buy"_text},
               Opening::InsteadOf);
  const Product* product = The<Purchases>().Find(bought.productId);
  // The rewards were shown already; without the product there are no goods to tell.
  if (!product) co_return;
  for (const auto& [kind, what] : product->goods) {
    // Kinds that aren't registered or have no claimed handler are passed over, such as those made
    // by Lasting.
    if (const Goods* goods = FindGoods(kind); goods && goods->claimed) goods->claimed(what);
  }
}

engine::Task<> HandOver(GameSession&) {
  Cashier* cashier = ServiceLocator<Cashier>::Get();
  // Ends at once without a cashier, otherwise it keeps waiting for the next purchase.
  while (cashier) {
    co_await engine::Until([cashier] { return cashier->HasNews(); });
    // Awaited one by one, so that two purchases give two windows in turn.
    for (auto& bought : cashier->HandOver()) co_await Present(std::move(bought));
  }
}

}  // namespace

void Register(Feature& feature) {
  RegisterPopup<ShopPopup>("ShopPopup", "Popups/Shop", PopupType::InAppPopup);
  engine::RegisterComponent<ShopButton>("ShopButton");
  RegisterCards();
  feature.WhenHotelOpens(HandOver);
}

}  // namespace game::shop
