/*
 * Compares the texts of money counters on the HUD and in a popup while amounts change at once,
 * count or fly in as icons. Earn plays the part of the wallet: it announces a change, sets the
 * balance and starts the flight, if there is one. ShowPanel adds a second set of counters over
 * those of the HUD. Texts are read right after an event and again when enough steps have passed
 * for the icons to land.
 */
#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "hotel/hud/CounterMoneyFlightHandler.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/TopPanel.h"
#include "tests/hotel/hud/TestHud.h"
#include "ui/UIController.h"

using namespace game;
using tests::TestHud;

namespace {

/// Sends the events of a gain in the same order as the wallet.
void Earn(TestHud& game, Currency currency, float amount, std::shared_ptr<MoneyFlightInfo> flight = {}) {
  // Has to be read before Set, since both events carry the balance from before the gain.
  const float before = game.Balance(currency);
  const bool isAnimated = flight != nullptr;
  // An animated change tells the counter that will receive the icons to wait for them.
  The<GameEventSystem>().Emit(CurrencyChangeEvent{
      .currency = currency, .amount = amount, .amountBefore = before, .shouldUseAnimation = isAnimated});
  game.Set(currency, before + amount);
  if (flight) The<GameEventSystem>().Emit(MoneyFlightEvent{currency, amount, before, flight});
}

/// The balances of a popup.
TopPanel& ShowPanel(TestHud& game) {
  auto& panel = game.run.app.assets
                    .Clone(*game.run.app.assets.ReadPrefab("Ui/PopupBalances"),
                           *The<UIController>().GetNode().Find("Popups/Root"))
                    .Need<TopPanel>();
  panel.Initialize(game.session);
  panel.EnableCurrencyCounters(false);
  return panel;
}

std::string Shown(const TopPanel& panel, Currency currency) { return panel.CounterOf(currency)->amount->text; }

}  // namespace

TEST_CASE("icons fly into the counter that was shown last, the other counters change at once") {
  TestHud game;
  game.Set(Currency::Gem, 10);
  const TopPanel& panel = ShowPanel(game);
  const auto flight = std::make_shared<MoneyFlightInfo>();
  flight->flightStartPoint = game.hud->GetNode();
  Earn(game, Currency::Gem, 50, flight);
  // The HUD goes from 10 to 60 at once, while the popup keeps its 10 until the icons land.
  CHECK(Shown(game.hud->TopPanel(), Currency::Gem) == "60");
  CHECK(Shown(panel, Currency::Gem) == "10");
  game.Step(120);
  CHECK(Shown(panel, Currency::Gem) == "60");

  SUBCASE("spending more than there is shows zero, not less") {
    // 60 - 80 would be -20. Only the event is sent; the balance itself stays as it is.
    The<GameEventSystem>().Emit(CurrencyChangeEvent{.currency = Currency::Gem, .amount = -80, .amountBefore = 60});
    CHECK(Shown(panel, Currency::Gem) == "0");
  }
  SUBCASE("money that comes or goes during a flight is counted at once, what flies when it lands") {
    const auto next = std::make_shared<MoneyFlightInfo>(*flight);
    Earn(game, Currency::Gem, 40, next);
    game.Step(10);
    Earn(game, Currency::Gem, -30);
    // The 40 are still in the air, so 60 - 30 = 30 is shown. When they land it becomes 70.
    CHECK(Shown(panel, Currency::Gem) == "30");
    game.Step(120);
    CHECK(Shown(panel, Currency::Gem) == "70");
  }
}

TEST_CASE("a balance of whole thousands shows tenths only while it is counting, and not when it first appears") {
  TestHud game;
  game.Set(Currency::Gem, 5500);
  game.Set(Currency::Token, 4000);
  const TopPanel& panel = ShowPanel(game);
  MoneyCounter& counter = *panel.CounterOf(Currency::Gem);
  // The counter comes from 5500 gems, a number with tenths, and must not keep them for the 4000
  // tokens.
  counter.ForceSetCurrency(Currency::Token);
  CHECK(counter.amount->text == "4K");
  counter.ForceSetValue(3000);
  CHECK(counter.amount->text == "3K");
  game.Step(60);
  Earn(game, Currency::Token, -900);
  game.Step();
  // Arrives while the first change is still counting. The goal is now 4000 - 900 - 100 = 3000, a
  // whole number, but the tenth stays until the counting is over.
  Earn(game, Currency::Token, -100);
  CHECK(counter.amount->text == "3.0K");
  game.Step(60);
  CHECK(counter.amount->text == "3K");
}

TEST_CASE("a gain that waits for a popup to let it fly is counted on the HUD, too") {
  TestHud game;
  The<Wallet>().Accrue({Currency::Gem, 190}, {});
  // The wallet has 195 from here on, but the last 5 are held back from the HUD until their flight
  // is sent.
  The<Wallet>().Accrue({Currency::Gem, 5}, {.fliesLater = true});
  CHECK(Shown(game.hud->TopPanel(), Currency::Gem) == "190");
  const TopPanel& panel = ShowPanel(game);
  const auto flight = std::make_shared<MoneyFlightInfo>();
  flight->flightStartPoint = panel.GetNode();
  // Sent alone and not through Earn, because the wallet has already booked the 5. The 190 is the
  // balance before them.
  The<GameEventSystem>().Emit(MoneyFlightEvent{Currency::Gem, 5, 190, flight});
  game.Step(120);
  CHECK(Shown(panel, Currency::Gem) == "195");
  CHECK(Shown(game.hud->TopPanel(), Currency::Gem) == "195");
}

TEST_CASE("a flight ends exactly once, whatever comes between") {
  TestHud game;
  game.Set(Currency::Gem, 10);
  MoneyCounter& counter = *game.hud->TopPanel().CounterOf(Currency::Gem);
  int ends = 0;
  // doctest runs the whole test once for each subcase, so every variant starts with a new flight
  // and a count of 0.
  const auto flight = std::make_shared<MoneyFlightInfo>();
  flight->flightStartPoint = game.hud->GetNode();
  flight->flightEndAction = [&] { ++ends; };
  Currency currency = Currency::Gem;
  bool isCut = false;
  SUBCASE("it lands") {}
  SUBCASE("it lands in a popup that waits for it") { flight->useCurrentWindow = true; }
  SUBCASE("there is no counter for it") { currency = Currency::Heart; }
  SUBCASE("its start has gone") { flight->flightStartPoint = nullptr; }
  SUBCASE("the counter is taken down") {
    flight->useCurrentWindow = true;
    isCut = true;
  }
  SUBCASE("the screen goes") {
    flight->useCurrentWindow = true;
    // Closed before the gain, so the flight has to end although its screen has gone.
    The<UIController>().ScreenManager().CloseScreen(ScreenType::Hud);
  }
  Earn(game, currency, 5, flight);
  game.Step(20);
  if (isCut) {
    // Taking the handler down in mid-flight must end the flight within the call and leave the
    // final number, 10 + 5 = 15.
    counter.GetNode().Need<CounterMoneyFlightHandler>().Deinitialize();
    CHECK(ends == 1);
    CHECK(counter.amount->text == "15");
  }
  // Long enough for any icon to land; one that was cut short must not report its end a second
  // time.
  game.Step(150);
  CHECK(ends == 1);
  CHECK(game.run.log.CountErrors() == 0);
  CHECK(The<UIController>().GetNode().Find("Screens/Flight") == nullptr);
}

TEST_CASE("a flight without an icon only shows the new number") {
  TestHud game;
  auto& counter = *game.hud->TopPanel().CounterOf(Currency::Gem);
  auto& handler = counter.GetNode().Need<CounterMoneyFlightHandler>();
  int ends = 0;
  MoneyFlightInfo flight;
  flight.flightStartPoint = game.hud->GetNode();
  flight.flightEndAction = [&] { ++ends; };
  // The handler passes numbers on through this function, so the counter shows just what the flight
  // reports.
  handler.Initialize([&](float value) { counter.ForceSetValue(value); });
  handler.OnAllLanded.Clear();
  // The currency has no icon prefab. The flight then ends within the call, shows the final 8 and
  // logs the problem once.
  handler.CreateFlight(Currency::EventPointsHalloween, 5, 8, flight);
  CHECK(ends == 1);
  CHECK(counter.amount->text == "8");
  CHECK(game.run.log.Count("Missing prefab for currency EventPointsHalloween") == 1);
}

TEST_CASE("a counter stays hidden until its currency is first earned") {
  TestHud game;
  MoneyCounter& counter = *game.hud->TopPanel().CounterOf(Currency::Gem);
  // Has to be set before the currency is chosen, because that is when a counter with nothing to
  // show hides.
  counter.disableBeforeUse = true;
  counter.ForceSetCurrency(Currency::Heart);
  CHECK(!counter.GetNode().IsActive());
  Earn(game, Currency::Heart, 3);
  CHECK(counter.GetNode().IsActive());
  CHECK(counter.amount->text == "3");
  // Back to zero, but a currency that has been earned once stays visible.
  Earn(game, Currency::Heart, -3);
  CHECK(counter.GetNode().IsActive());
}
