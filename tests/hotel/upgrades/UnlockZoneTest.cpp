/*
 * Checks how an unlock zone takes its price from a player who stands on it, and how gems and
 * adverts replace that payment. Shop builds one zone and a player who starts far away; Enter and
 * Leave move him, and the zone lowers the values in the shared Cost as he pays, so Left shows what
 * is still due. When nothing is due OnUnlock fires once, and a test then sets a new price and
 * calls Initialize for the next level. Payment by standing needs a fresh step onto the tag after
 * each stop.
 */
#include "hotel/upgrades/UnlockZone.h"

#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/Wallet.h"
#include "economy/balance/GamePrices.h"
#include "hotel/upgrades/UnlockZonePricesCalculator.h"
#include "tests/hotel/player/Storage.h"
#include "tests/support/Services.h"

using namespace game;
using enum game::TransferableItemType;
using game::Currency;

namespace {

using Gems = game::GamePrices::HardValueBySpendPlacement;

/// An unlock zone of its own, and a player with money.
struct Shop : tests::Storage {
  // Shared with the zone, which counts these values down in place. The tests read the progress
  // here and raise the values for a next level.
  std::shared_ptr<game::Cost> cost = std::make_shared<game::Cost>();
  UnlockZone* zone = nullptr;
  engine::Node* player = nullptr;
  int unlocked = 0;
  // Logs how payments stopped: "empty " when the money ran out, "end " otherwise.
  std::string stops;

  Shop(float price, float money) {
    The<GamePrices>().hardPlacementsValues = {Gems{3, game::HardPricePointType::price_unlock_zone_offer},
                                              Gems{3, game::HardPricePointType::general_rw_price}};
    The<CurrencyData>().transferItemsExchangeRates = {{{Towel, 1}, {Currency::Gem, 2}}};
    tests::Provide<GameStateService>(std::make_shared<GameStateService>());
    The<GameStateService>().SetState(game::GameStateType::Ingame);
    The<GameEventSystem>().Listener.Add([this](const game::IEvent& evt) {
      if (const auto* stop = evt.As<OnCharacterStoppedAddingMoneyEvent>())
        stops += stop->moneyEnded ? "empty " : "end ";
    });
    The<Wallet>().SetValue(Currency::Dollar, money);
    The<Wallet>().SetValue(Currency::Gem, 10);
    cost->prices = {{Currency::Dollar, price}};
    // Far from the zone, so that nothing is paid before a test calls Enter.
    player = AddPlayer(tests::kFarAway).GetNode().Parent();
    engine::Node& node = session->GetNode().CreateChild("zone");
    AddTrigger(node);
    zone = &node.Add<UnlockZone>();
    zone->isForPlayerOnly = true;
    zone->OnUnlock.Add([this](std::string) { ++unlocked; });
    Initialize();
    zone->Show(true);
    run.Step(3);
  }
  ~Shop() { CloseHotel(); }  // while the events that this causes can still be recorded
  static void AddTrigger(engine::Node& node) {
    auto& trigger = node.Add<engine::Collider>();
    trigger.layer = "Zone";
    trigger.size = {2, 1, 2};
  }
  // Also called again after a price was raised, to make the zone ready for its next level.
  void Initialize() { zone->Initialize(cost, nullptr, {}, {}); }
  void Enter() { player->SetPosition({0.2f, 0, 0}); }
  // The two steps let the zone notice that he has gone. Without them a following Enter would look
  // as if he had stayed, and payment would not start again.
  void Leave() {
    player->SetPosition(tests::kFarAway);
    run.Step(2);
  }
  // Counts from the frame with the first payment, which is number 1, so the delay before paying is
  // left out. It gives up at 600 frames.
  int FramesUntilPaid() {
    const float before = Left();
    run.Until("it pays", 60, [&] { return Left() < before; });
    int frames = 1;
    for (; Left() > 0 && frames < 600; ++frames) run.Step();
    return frames;
  }
  // Looks at the first price alone; a second currency has to be checked through the wallet.
  float Left() const { return cost->prices[0].value; }
  float Money(Currency currency = Currency::Dollar) const { return The<Wallet>().GetValue(currency); }
};

}  // namespace

TEST_CASE("money flows out faster and faster, in whole units") {
  // Ten times the price takes about twice as long, 60 frames against 29, which a constant speed
  // could not do.
  for (const auto& [price, frames] : {std::pair{100.0f, 60}, {10.0f, 29}}) {
    CAPTURE(price);
    Shop shop(price, 1000);
    shop.Enter();
    CHECK(std::abs(shop.FramesUntilPaid() - frames) <= 5);  // the first unit needs some frames
    shop.run.Step(2);
    CHECK(shop.unlocked == 1);
    CHECK(shop.Money() == 1000 - price);
    CHECK(shop.zone->LastUpgradeType == UpgradePaymentType::soft);
  }
}

TEST_CASE("a player who stops on a price tag for a moment pays nothing") {
  Shop shop(100, 1000);
  // Five stops of 0.4 add up to 2 seconds, far more than the 0.8 that suffice below. So the delay
  // has to start anew at each visit.
  for (int stop = 0; stop < 5; ++stop) {
    shop.Enter();
    shop.Wait(0.4);
    shop.Leave();
  }
  CHECK(shop.Left() == 100);
  shop.Enter();
  shop.Wait(0.8);
  CHECK(shop.Left() < 100);
}

TEST_CASE("a player who stands on two tags pays for the nearer one") {
  Shop shop(100, 1000);
  engine::Node& node = shop.session->GetNode().CreateChild("neighbour");
  node.SetPosition({0.9f, 0, 0});
  Shop::AddTrigger(node);
  auto& neighbour = node.Add<UnlockZone>();
  neighbour.isForPlayerOnly = true;
  const auto other = std::make_shared<game::Cost>();
  other->prices = {{Currency::Dollar, 100}};
  neighbour.Initialize(other, nullptr, {}, {});
  neighbour.Show(true);
  // Both triggers are 2 wide and overlap here. The player is 0.4 from the first tag and 0.5 from
  // the neighbour at 0.9.
  shop.player->SetPosition({0.4f, 0, 0});
  shop.Wait(0.8);
  CHECK(shop.Left() < 100);
  CHECK(other->prices[0].value == 100);
  SUBCASE("and the other one after a step") {
    const float left = shop.Left();
    // One step turns the distances round: 0.5 to the first tag, 0.4 to the neighbour.
    shop.player->SetPosition({0.5f, 0, 0});
    shop.Wait(0.5);
    CHECK(shop.Left() == left);
    CHECK(other->prices[0].value < 100);
  }
  SUBCASE("and a large one beside it, once the first has all his money and he has gone on") {
    The<Wallet>().SetValue(Currency::Dollar, 0);
    shop.Wait(0.2);
    // The large tag now reaches from 1 to 5, so the player at 1.2 stands inside it, though its
    // centre is 1.8 away and that of the first only 1.2. Standing on a tag has to count for more
    // than a near centre.
    node.SetPosition({3, 0, 0});
    node.Need<engine::Collider>().size = {4, 1, 2};
    The<Wallet>().SetValue(Currency::Dollar, 1000);
    shop.player->SetPosition({1.2f, 0, 0});
    shop.Wait(1);
    REQUIRE(shop.zone->Character());  // his ring still touches it
    CHECK(other->prices[0].value < 100);
  }
  SUBCASE("and nothing else when that is bought") {
    // The bought tag vanishes under the player, who still stands within the neighbour's trigger.
    // He must not start to pay there without having moved.
    shop.zone->OnUnlock.Add([&](std::string) { shop.zone->Hide(); });
    shop.Wait(3);
    CHECK(shop.unlocked == 1);
    CHECK(other->prices[0].value == 100);
  }
}

TEST_CASE("a player beside a small tag pays nothing, though his ring touches it") {
  Shop shop(100, 1000);
  engine::Node& place = shop.session->GetNode().CreateChild("place");
  place.SetLocalScale(0.62f);  // as in a corridor
  shop.zone->MoveTo(place);
  // The positions 0.88 and 0.8 enclose the limit from which a tag of this scale is paid. The ring
  // touches it at 0.88 too, as the REQUIRE shows, so touching alone is not enough.
  shop.player->SetPosition({0.88f, 0, 0});
  shop.Wait(2);
  REQUIRE(shop.zone->Character());
  CHECK(shop.Left() == 100);
  shop.player->SetPosition({0.8f, 0, 0});
  shop.Wait(1);
  CHECK(shop.Left() < 100);
}

TEST_CASE("a price in two currencies takes each of them, and no more") {
  Shop shop(100, 1000);
  shop.cost->prices.push_back({Currency::Gem, 3});
  shop.Enter();
  shop.Wait(3);
  CHECK(shop.unlocked == 1);
  CHECK(shop.Money() == 900);
  CHECK(shop.Money(Currency::Gem) == 7);
}

TEST_CASE("what is paid stays paid, and paying goes on only after the player has stepped off and on again") {
  Shop shop(100, 40);
  shop.Enter();
  shop.Wait(2);
  // All 40 have gone into the price of 100, and the 60 that remain are kept for the next visit.
  CHECK(shop.Left() == 60);
  CHECK(shop.Money() == 0);
  CHECK(shop.stops == "empty ");
  // New money alone doesn't resume the payment while he stays where he is.
  The<Wallet>().SetValue(Currency::Dollar, 100);
  shop.Wait(1);
  CHECK(shop.Left() == 60);
  shop.Leave();
  shop.Enter();
  shop.Wait(0.8);
  // Blocking breaks off the running payment, and lifting the block right away doesn't restart it.
  // He has to step off and on again.
  shop.zone->SetMoneySpendBlocked(true);
  shop.zone->SetMoneySpendBlocked(false);
  const float left = shop.Left();
  CHECK(left > 0);
  CHECK(left < 60);
  shop.Wait(1);
  CHECK(shop.Left() == left);
  shop.Leave();
  shop.Enter();
  shop.Wait(2);
  CHECK(shop.unlocked == 1);
  // He had 140 in all and paid 100, in three parts.
  CHECK(shop.Money() == 40);
}

TEST_CASE("a paid level can't be paid again while it is on its way, the next one waits for a new step") {
  Shop shop(10, 100);
  shop.Enter();
  shop.Wait(1);
  shop.Leave();
  shop.Enter();
  shop.Wait(1);
  // Neither way of paying with gems may unlock a level that is already paid, or take gems for it.
  shop.zone->UnlockForGems(3);
  shop.zone->UnlockForGemsWithResources();
  CHECK(shop.unlocked == 1);
  CHECK(shop.Money(Currency::Gem) == 10);

  // The next level appears while he stands on the tag. It costs him nothing until he steps on
  // anew; then 100 - 10 - 20 leaves 70.
  shop.cost->prices[0].value = 20;
  shop.Initialize();
  shop.Wait(1);
  CHECK(shop.Left() == 20);
  shop.Leave();
  shop.Enter();
  shop.Wait(2);
  CHECK(shop.unlocked == 2);
  CHECK(shop.Money() == 70);
}

TEST_CASE("a tag that comes back under the feet of its buyer waits for a new step, too") {
  Shop shop(10, 100);
  shop.zone->OnUnlock.Add([&](std::string) { shop.zone->Hide(); });  // as while a room's look is chosen
  shop.Enter();
  shop.Wait(2);
  REQUIRE(shop.unlocked == 1);
  shop.cost->prices[0].value = 20;
  shop.Initialize();
  // Hiding and showing the tag must not count as a new step, so the balance stays at 90 until he
  // really leaves and enters.
  shop.zone->Show(false);
  shop.Wait(3);
  CHECK(shop.Money() == 90);
  shop.Leave();
  shop.Enter();
  shop.Wait(2);
  CHECK(shop.Money() == 70);
}

TEST_CASE("gems and adverts pay, too") {
  Shop shop(150, 0);
  UpgradePaymentType expected{};
  float gems = 10;
  SUBCASE("the money part for gems") {
    shop.zone->OnUnlockZoneOfferClick(3);
    expected = UpgradePaymentType::hard_upgrade_bubble;
    gems = 7;
  }
  SUBCASE("everything, for gems that a button took") {
    shop.cost->transferItems = {{Towel, 3}};
    // This call takes no gems itself, as the button has done so already; the balance stays at 10
    // while money and towels are both cleared.
    shop.zone->UnlockForGemsWithResources();
    CHECK(shop.cost->IsZero());
    expected = UpgradePaymentType::hard_upgrade_bubble;
  }
  SUBCASE("three adverts") {
    shop.cost->transferItems = {{Towel, 3}};
    // An advert pays a third: 50 of the 150 and one of the three towels. The third advert brings
    // the price to zero and unlocks.
    shop.zone->ReducePriceByPercent();
    CHECK(shop.Left() == 100);
    CHECK(shop.cost->transferItems[0].value == 2);
    CHECK(shop.unlocked == 0);
    shop.zone->ReducePriceByPercent();
    shop.zone->ReducePriceByPercent();
    expected = UpgradePaymentType::rv;
  }
  CHECK(shop.unlocked == 1);
  CHECK(shop.zone->LastUpgradeType == expected);
  CHECK(shop.Money(Currency::Gem) == gems);
}

TEST_CASE("the rest of a price can be paid with gems, or in part with adverts") {
  // Needed for the gem prices and exchange rates that it sets up; the zone itself plays no part.
  Shop shop(0, 0);
  struct Case {
    float left;
    int towels;
    int offer, gems, advertPercent, advertMoney, advertTowels;
  };
  // The offer covers the money alone, the gem price the goods as well. With 150 and 3 towels left
  // the offer is 3, and 3 towels at 2 gems each make it 9; with 100 of 150 left it falls to 2.
  for (const Case& test : {Case{150, 0, 3, 3, 100, 150, 0}, Case{100, 0, 2, 2, 100, 225, 0},
                           Case{150, 3, 3, 9, 35, 50, 1}, Case{0, 3, 0, 6, 50, 0, 2}, Case{0, 0, 0, 0, 100, 0, 0}}) {
    CAPTURE(test.left);
    CAPTURE(test.towels);
    const auto cost = std::make_shared<game::Cost>();
    cost->prices = {{Currency::Dollar, test.left}};
    cost->transferItems = {{Towel, test.towels}};
    UnlockZonePricesCalculator prices;
    prices.SetCost(cost, 150);
    CHECK(prices.GenerateUnlockOfferPrice() == test.offer);
    CHECK(prices.GenerateGemsPrice() == test.gems);
    CHECK(prices.GenerateRwDiscount() == test.advertPercent);
    const auto advert = prices.GenerateDiscountedValues();
    const int* money = advert.money.Find(Currency::Dollar);
    const int* towels = advert.items.Find(Towel);
    // A currency or item that is missing from the discount counts as 0.
    CHECK((money ? *money : 0) == test.advertMoney);
    CHECK((towels ? *towels : 0) == test.advertTowels);
  }
}

TEST_CASE("a player who only walks across a tag pays nothing") {
  Shop shop(100, 100);
  auto& legs = shop.player->Need<engine::CharacterController>();
  shop.player->SetPosition({-0.4f, 0, 0});
  // Twenty moves of 0.04 take him from -0.4 to 0.4, so he is above the tag all the way and just
  // the walking keeps him from paying.
  for (int i = 0; i < 20; ++i) {
    legs.Move({0.04f, 0, 0});
    shop.run.Step();
  }
  CHECK(shop.zone->HasPlayer());
  CHECK(shop.Money() == 100);
  // An empty move ends the walk, and from then on he pays like anyone who stands there.
  legs.Move({});
  shop.Wait(1);
  CHECK(shop.Money() < 100);
}

TEST_CASE("each currency of a price is paid by itself, and a price paid off with gems is zero afterwards") {
  Shop shop(30, 100);
  shop.cost->prices.push_back({Currency::Gem, 4});
  shop.Enter();
  shop.Wait(3);
  CHECK(shop.unlocked == 1);
  CHECK(shop.Money() == 70);
  CHECK(shop.Money(Currency::Gem) == 6);

  shop.cost->prices = {{Currency::Dollar, 50}};
  shop.Initialize();
  // Gems for the rest need no new step, unlike payment by standing: he is still on the tag from
  // the first purchase.
  shop.zone->OnUnlockZoneOfferClick(3);
  CHECK(shop.unlocked == 2);
  CHECK(shop.cost->IsZero());
}
