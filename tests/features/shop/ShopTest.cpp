/*
 * Plays purchases through a whole started game and compares the wallet, popups and buttons before
 * and after. The helper at the top starts the game on a temporary save folder, buys through the
 * `Cashier`, and steps the game until the answer is there. The store answers by script: `asker`
 * decides whether the player agrees, `trouble.failures` makes a purchase fail, and `trouble.delay`
 * holds the answer back. Starting a second game on the same folder plays a restart, so whatever
 * has to survive must come from the save.
 */
#include <doctest/doctest.h>

#include "core/Collections.h"
#include "economy/Wallet.h"
#include "economy/progress/SaveCheck.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "economy/store/ShopCards.h"
#include "engine/prefs/Preferences.h"
#include "features/battle_pass/BattlePassService.h"
#include "features/daily_bonus/HappyHour.h"
#include "features/shop/Cards.h"
#include "features/shop/ShopPopup.h"
#include "hotel/OfferPopup.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/StorePanel.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/tutorial/TutorialService.h"
#include "kit/Kit.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::shop;

namespace {

struct Customer : tests::StartedGame {
  kit::Store& store = kit::Kit::Get().store;

  /// `prepare` may change the catalogue before the hotel opens.
  explicit Customer(
      const tests::TemporaryFolder& save, const std::function<void()>& prepare = [] {})
      : StartedGame(save.path) {
    // Set before the first wait, because the waits below already run the game on into the hotel.
    furnished.insert(HotelId::Hotel_1);
    // `prepare` needs registered services, but must run before play begins. So the start is split
    // into two waits, with the change of the catalogue between them.
    REQUIRE(Until([] { return ServiceLocator<Cashier>::IsRegistered(); }));
    prepare();
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    // Without an asker a purchase goes through with no question. Tests that need a refusal set
    // their own.
    store.asker = {};
    Step(30);
  }
  PopupManager& Popups() const { return The<UIController>().PopupManager(); }
  template <class T>
  T* Popup() const {
    // Gives the first active popup of this type, or null if there is none. The popup belongs to
    // the manager, so ask again after stepping the game instead of keeping the pointer.
    for (const auto& popup : Popups().ActivePopups()) {
      if (auto* found = dynamic_cast<T*>(popup.Get())) return found;
    }
    return nullptr;
  }
  // Runs the game until the cashier has answered; a purchase that never gets an answer ends the
  // test here. Popups that follow the purchase are left open, so call `Claim` before you count on
  // a quiet screen.
  Sale Buy(const std::string& id) {
    const auto answer = The<Cashier>().Buy(id);
    REQUIRE(Until([&] { return answer.IsSet(); }));
    Step(2);
    return answer.Value();
  }
  /// Takes what was bought, and closes everything.
  void Claim() {
    // The steps come first because a popup may need some frames to appear, and the loop would
    // otherwise end before it. The loop repeats because closing one popup can make room for the
    // next.
    Step(5);
    while (Popups().IsBusy()) {
      Popups().CloseAll();
      Step(60);
    }
  }
  static float Gems() { return The<Wallet>().GetValue(Currency::Gem); }
};

// `track` must be the name of a `BattlePassTrack`, since the result of `FromName` is used
// unchecked. Each hotel may sell its track as another product, so one hotel that sells the track
// as this product and has it unlocked is enough.
bool IsTrackOwned(const Product& product, const std::string& track) {
  const auto& pass = The<battle_pass::BattlePassService>();
  const auto type = *engine::FromName<BattlePassTrack>(track);
  return std::ranges::any_of(pass.Config().hotels, [&](const auto& each) {
    return pass.Config().ProductOf(each.hotel, type) == product.id && pass.IsTrackUnlocked(each.hotel, type);
  });
}

/// Whether the game can grant everything in the product.
bool IsWhole(const Product& product) {
  // A product without goods counts as whole too, as `all_of` holds for an empty list.
  return std::ranges::all_of(product.goods, [](const auto& part) { return FindGoods(part.first) != nullptr; });
}

}  // namespace

// One customer buys the catalogue in a row on one save, so the expected amounts are read anew from
// the wallet before each purchase.
TEST_CASE("every product brings exactly what its card promised") {
  const tests::TemporaryFolder save;
  Customer customer(save);
  int bought = 0;
  for (const Product& product : The<Purchases>().products) {
    CAPTURE(product.id);
    // Stands before the skip below, so that products which can't be granted need a price as well.
    CHECK(!The<Purchases>().GetPrice(product.id).empty());
    if (!IsWhole(product)) continue;
    const Rewards promised = RewardsOf(product);
    engine::OrderedMap<Currency, float> expected;
    for (const Currency currency : {Currency::Gem, Currency::Token, Currency::Dollar, Currency::Ticket}) {
      expected[currency] = The<Wallet>().GetValue(currency);
    }
    // Currencies that the card doesn't name keep their old amount, so an unannounced gift fails
    // the test too. With 100 gems and a promise of 20, 120 gems and unchanged tokens, dollars and
    // tickets are expected.
    for (auto& [currency, amount] : expected) {
      if (const float* more = promised.Find(std::string(engine::ToName(currency)))) amount += *more;
    }
    CHECK(customer.Buy(product.id) == Sale::Bought);
    customer.Claim();
    for (const auto& [currency, amount] : expected) CHECK(The<Wallet>().GetValue(currency) == amount);
    for (const auto& [name, count] : promised) {
      // Currencies were compared above. What remains is either a battle pass track, which is owned
      // per hotel, or goods that `IsOwned` knows by name.
      if (engine::FromName<Currency>(name)) continue;
      CHECK((engine::FromName<BattlePassTrack>(name) ? IsTrackOwned(product, name) : IsOwned(name)));
    }
    ++bought;
  }
  // Keeps the test from passing with nearly everything skipped as not whole.
  CHECK(bought >= 30);
  CHECK(customer.log.CountErrors() == 0);
}

TEST_CASE("whatever the store does, the buyer gets an answer and pays for nothing twice") {
  const tests::TemporaryFolder save;
  Customer customer(save);
  const float before = customer.Gems();
  // One entry spoils one purchase, after which the store works again.
  customer.store.trouble.failures = {kit::PurchaseFailure::PaymentDeclined};
  CHECK(customer.Buy("quenvale_shard") == Sale::Failed);
  // The list of failures is used up by now, so this failure comes from the id itself.
  CHECK(customer.Buy("quenvale_nothing") == Sale::Failed);
  customer.store.asker = [](kit::Product) -> engine::Task<bool> { co_return false; };
  CHECK(customer.Buy("quenvale_shard") == Sale::Cancelled);
  customer.store.asker = {};
  // Neither of the failures nor the refusal may have touched the balance.
  CHECK(customer.Gems() == before);

  // The listener throws after each purchase from here on. Both the answer and the gems must arrive
  // all the same.
  The<Cashier>().onPurchaseComplete.Add([](std::string, bool) { throw std::runtime_error("a listener that fails"); });
  // The delay keeps the first purchase open while the second begins. Both callers get an answer,
  // but the gems rise by 20 and not by 40.
  customer.store.trouble.delay = 1;
  const auto first = The<Cashier>().Buy("quenvale_shard"), second = The<Cashier>().Buy("quenvale_shard");  // two taps
  CHECK(customer.Until([&] { return first.IsSet() && second.IsSet(); }));
  customer.Claim();
  CHECK(customer.Gems() == before + 20);

  customer.store.trouble.delay = 0;
  CHECK(customer.Buy("quenvale_noads") == Sale::Bought);
  customer.Claim();
  const float after = customer.Gems();
  // A lasting product is bought once. The second attempt is answered with `Restored` and brings no
  // gems again.
  CHECK(customer.Buy("quenvale_noads") == Sale::Restored);
  customer.Claim();
  CHECK(customer.Gems() == after);
}

TEST_CASE("a part that can't be granted comes at the next start, without the others again, and unknown products wait") {
  const tests::TemporaryFolder save;
  // Static, because the grant function below captures nothing. The values are assigned separately,
  // so that each run of the test begins with a cold oven and no cakes.
  static bool isOvenHot;
  static int cakes;
  isOvenHot = false;
  cakes = 0;
  RegisterGoods("Cake", {.grant = [](const std::string&, const std::string&) {
                  // Throws before counting, so `cakes` holds only the grants that went through.
                  if (!isOvenHot) throw std::runtime_error("the oven is cold");
                  ++cakes;
                }});
  // Each start that should know the cake gets this as its `prepare`. The product must be in the
  // catalogue, as the row is used unchecked.
  const auto addCake = [] { FindRow<&Product::id>(The<Purchases>().products, "quenvale_shard")->goods["Cake"] = ""; };
  float gems = 0;
  {
    // First start: the 20 gems arrive although the cake fails, and the failure leaves exactly one
    // error in the log.
    Customer customer(save, addCake);
    gems = customer.Gems() + 20;
    CHECK(customer.Buy("quenvale_shard") == Sale::Bought);
    customer.Claim();
    CHECK(customer.Gems() == gems);
    CHECK(customer.log.CountErrors() == 1);
  }
  isOvenHot = true;
  {
    // Second start: the oven is hot, but the catalogue is empty, so the cake that is owed belongs
    // to an unknown product. That is logged, and the debt has to stay in the save for the starts
    // below.
    Customer customer(save, [] { The<Purchases>().products.clear(); });
    CHECK(customer.log.CountErrors() == 1);
  }
  // The first round grants the cake that is owed. The second shows that the debt is settled: still
  // one cake, and the gems of the first start.
  for (int start = 0; start < 2; ++start) {
    Customer customer(save, addCake);
    customer.Claim();
    CHECK(cakes == 1);
    CHECK(customer.Gems() == gems);
  }
}

TEST_CASE("purchases that a save may lack are requested at each start, until the store's answer is saved") {
  const tests::TemporaryFolder save;
  // The customer is a temporary, so his game ends with this statement and leaves the purchase
  // behind.
  CHECK(Customer(save).Buy("quenvale_noads") == Sale::Bought);
  {
    // Plays a save without the purchase: premium is taken away, and the loss is noted.
    tests::StartedGame game(save.path, "{}", [](tests::StartedGame& each) {
      each.kit.publisher.SetPremium(false);
      NoteLossOfPurchases();
    });
    // Stops as soon as the store is ready. The flush writes the note to the save, so the next
    // start has to ask again.
    REQUIRE(game.Until([&game] { return game.kit.store.IsInitialised(); }));
    CHECK(game.app.preferences.Flush());  // the game ends before the answer
  }
  Customer customer(save);
  // Premium is back while the note still stands. The note may go only later, once the answer
  // itself is saved; otherwise a game that ends in between would lose the purchase.
  CHECK(customer.kit.publisher.IsPremium());
  CHECK(MayLackPurchases());
  customer.Step(600);
  CHECK(!MayLackPurchases());
}

TEST_CASE("the shop opens at the wanted section, enables its buttons again after a failure, and never opens twice") {
  const tests::TemporaryFolder save;
  // An amount above a thousand, so that a shortened number on the card would show.
  Customer customer(save, [] {
    FindRow<&Product::id>(The<Purchases>().products, "quenvale_shard")->rewards = {{"Gem", 1234}};
  });
  const auto isOpen = [&] { return customer.Popup<ShopPopup>() != nullptr; };
  // There is no step between the two calls, so the second comes before the first shop can be seen.
  // If it were queued, it would open during the 120 steps after closing.
  for (int tap = 0; tap < 2; ++tap) OpenShop(Currency::Gem, InappPopupOpenEvent::OpenSource::Shop);
  REQUIRE(customer.Until(isOpen));
  customer.Popup<ShopPopup>()->Close();
  customer.Step(120);
  CHECK(!isOpen());  // the second tap opened no second shop

  Ask(VisitShop{.targetSection = InAppShopItemType::TicketsPack});
  REQUIRE(customer.Until(isOpen));
  customer.Step(120);
  // Stays valid as long as this shop is open. The next `OpenShop` must scroll the same popup
  // instead of making another.
  const engine::Node& popup = customer.Popup<ShopPopup>()->GetNode();
  const float tokens = popup.GetBelow<engine::ScrollView>()->Offset();
  CHECK(tokens > 500);
  const auto packs = popup.GetAllBelow<PackCell>();
  CHECK(packs.size() == 15);
  CHECK(packs.front()->amounts.front()->amount->text == "1234");  // the exact amount, not "1.2K"

  OpenShop(Currency::Gem, InappPopupOpenEvent::OpenSource::Shop);  // a player who lacks gems is led to them
  customer.Step(90);
  CHECK(popup.IsActive());
  CHECK(popup.GetBelow<engine::ScrollView>()->Offset() < tokens);

  BuyButton& button = *packs.front()->price;
  const auto press = [&] { button.GetNode().Need<engine::Button>().onClick.Raise(); };
  customer.store.trouble.failures = {kit::PurchaseFailure::PaymentDeclined};
  press();
  // Checked without a step in between: the button has to be locked by the press itself, or a quick
  // second tap would buy again.
  CHECK(!button.IsInteractable());
  customer.Step(5);
  CHECK(button.IsInteractable());
  const float gems = Customer::Gems();
  // The reference turns empty when the counter goes away with the shop. The wait below ends on
  // either event, and the check after it tells which one came first.
  const engine::Ref<MoneyCounter> counter = popup.GetBelow<TopPanel>()->CounterOf(Currency::Gem);
  const std::string balance = counter->amount->text;
  press();
  REQUIRE(customer.Until([&] { return !counter || counter->amount->text != balance; }));
  CHECK(!counter);  // the next popup counts what was bought
  // The shop makes way for the rewards and returns after them. The gems are in the wallet before
  // the player claims anything.
  REQUIRE(customer.Until([&] { return customer.Popup<RewardClaimPopup>() != nullptr; }));
  CHECK(Customer::Gems() == gems + 1234);
  customer.Popup<RewardClaimPopup>()->Close();
  REQUIRE(customer.Until([&] { return customer.Popup<ShopPopup>() != nullptr; }));
  customer.Step(60);
  CHECK(customer.Popups().ActivePopups().size() == 1);
  customer.Popup<ShopPopup>()->Close();
  customer.Step(120);
  CHECK(!customer.Popups().IsBusy());
  CHECK(customer.log.CountErrors() == 0);
}

TEST_CASE("a purchase is presented also when it comes together with another, or while that flies to its counter") {
  const tests::TemporaryFolder save;
  Customer customer(save);
  // Waits for the popup that shows this very amount, because the popup of an earlier purchase may
  // still be there. The button is tapped as a player would, not closed by code as in `Claim`.
  const auto claim = [&customer](const char* gems) {
    REQUIRE(customer.Until([&] {
      const auto* popup = customer.Popup<RewardClaimPopup>();
      return popup && popup->GetNode().GetBelow<RewardCell>()->amount->text == gems;
    }));
    customer.Step(60);
    customer.Tap(*customer.Popup<RewardClaimPopup>()->GetNode().Find("Card/Content/Claim"));
  };
  (void)The<Cashier>().Buy("quenvale_shard");
  (void)The<Cashier>().Buy("quenvale_mhard");
  // Both purchases were started without waiting, yet each gets its own popup, in the order of
  // buying.
  claim("20");
  claim("60");
  REQUIRE(customer.Until([&] { return !customer.Popups().IsBusy(); }));
  // Rewards without a purchase. The next purchase starts right after their claim is tapped, with
  // no wait between.
  Ask(GrantedRewards{.rewards = {{"Gem", 5}}});
  claim("5");
  (void)The<Cashier>().Buy("quenvale_lhard");
  claim("95");
}

TEST_CASE("a product with a discount is sold at the lower price") {
  const tests::TemporaryFolder save;
  Customer customer(save);
  // `std::exchange` keeps the usual function, which is put back at the end so that other tests
  // don't see this offer.
  const auto usual = std::exchange(findShopDiscount, [](InAppShopItemType type) {
    const ShopDiscount offer{"quenvale_noads30", 0.3f, [] { return engine::TimeSpan::FromHours(1); }, [](auto) {}};
    return type == InAppShopItemType::NoAds ? std::optional(offer) : std::nullopt;
  });
  std::string sold;
  // Writes down which product the store was asked for, then refuses. The test needs only the id,
  // so nothing is bought.
  customer.store.asker = [&sold](const kit::Product& product) -> engine::Task<bool> {
    sold = product.id;
    co_return false;
  };
  Ask(VisitShop{});
  REQUIRE(customer.Until([&] { return customer.Popup<ShopPopup>() != nullptr; }));
  customer.Step(60);
  // The card keeps its usual type; only the product behind its button changes.
  for (const LastingCard* card : customer.Popup<ShopPopup>()->GetNode().GetAllBelow<LastingCard>()) {
    if (card->type == InAppShopItemType::NoAds) card->price->GetNode().Need<engine::Button>().onClick.Raise();
  }
  customer.Step(5);
  CHECK(sold == "quenvale_noads30");
  findShopDiscount = usual;
}

TEST_CASE("an offer waits while the player looks for gems in the shop") {
  const tests::TemporaryFolder save;
  Customer customer(save);
  CurrencyData::SetWasHardButtonUnlocked(true);
  // With no gems left, a press on a price in gems leads to the shop instead of paying.
  The<Wallet>().SetValue(Currency::Gem, 0);
  // `T` can't be deduced from the arguments, so callers name the popup through `operator()<T>`.
  // `gems` is the path of the button below that popup.
  const auto lookForGems = [&]<class T>(const char* gems, const auto& answer) {
    REQUIRE(customer.Until([&] { return customer.Popup<T>() != nullptr; }));
    customer.Popup<T>()->GetNode().Find(gems)->template Need<engine::Button>().onClick.Raise();
    REQUIRE(customer.Until([&] { return customer.Popup<ShopPopup>() != nullptr; }));
    // The offer leaves the screen while the shop is open and returns after it. Its answer must
    // stay open all that time, as only closing the offer itself decides it.
    CHECK(!customer.Popup<T>());
    customer.Step(60);
    customer.Popup<ShopPopup>()->Close();
    REQUIRE(customer.Until([&] { return customer.Popup<T>() != nullptr; }));
    CHECK(!answer.IsSet());
    customer.Popup<T>()->Close();
    // Waits for an empty screen too, so that the next offer doesn't meet this one.
    REQUIRE(customer.Until([&] { return answer.IsSet() && !customer.Popups().IsBusy(); }));
  };
  lookForGems.operator()<OfferPopup>("Card/Content/Take/Gems", Ask(HotelOffer{.kind = OfferKind::Vip}));
  lookForGems.operator()<daily_bonus::DailyBonusPopup>("Card/Content/Double/Gems",
                                                       Ask(daily_bonus::OfferHappyHour{5, true}));
}

TEST_CASE("the player is asked for a rating, and plays on") {
  const tests::TemporaryFolder save;
  Customer customer(save);
  kit::Kit::Get().publisher.ShowRateApp();
  // Searched anew at each call, since the panel is gone after the press.
  const auto panel = [] { return The<UIController>().GetNode().GetBelow<StorePanel>(); };
  REQUIRE(panel());
  CHECK(panel()->GetNode().Find("Card/Question")->Need<engine::Text>().text == "Do you like the game?");
  panel()->GetNode().Find("Card/Buttons/Buy")->Need<engine::Button>().onClick.Raise();
  customer.Step(2);
  CHECK(!panel());
}
