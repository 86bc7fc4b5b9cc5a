/*
 * Checks the arithmetic and the texts of costs, and then how a wallet grants, pays and announces
 * money. A Cost joins prices in several currencies with goods to bring, and Wallet takes such
 * costs in two ways: TryWithdraw refuses a cost that the balance can't meet, while
 * ContinueWithdraw takes what is there and returns the amount taken. The cases create an
 * engine::App first, because the wallet relies on its preferences. Changes are announced through
 * OnChange, and an error in a listener must not disturb the payment.
 */
#include <doctest/doctest.h>

#include "core/CloudPlayerPrefs.h"
#include "core/GameEventSystem.h"
#include "economy/Wallet.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"
#include "engine/scene/Node.h"
#include "kit/Kit.h"
#include "tests/support/Services.h"

using namespace game;
using enum Currency;

namespace {

Cost Of(std::vector<Price> prices, std::vector<TransferableItemSet> items = {}) {
  return {std::move(prices), std::move(items)};
}

constexpr auto kTowel = game::TransferableItemType::Towel;

}  // namespace

TEST_CASE("costs are paid per currency and never fall below zero") {
  engine::App app;
  Cost cost = Of({{Dollar, 100}, {Dollar, 50}});
  // The two dollar prices are merged before 30 is taken off: 100 + 50 - 30 = 120. Gem occurs in
  // the subtracted cost alone and appears with 0, not with -5.
  cost.Decrease(Of({{Dollar, 30}, {Gem, 5}}));
  CHECK(cost == Of({{Dollar, 120}, {Gem, 0}}));
  // A plain number is taken off each currency separately, and each stops at zero.
  CHECK(Of({{Dollar, 150}, {Token, 3}}) - 200 == Of({{Dollar, 0}, {Token, 0}}));
  // Goods come in whole pieces, so 1.5 towels become 2.
  CHECK(TransferableItemSet{kTowel, 3} * 0.5f == TransferableItemSet{kTowel, 2});
  CHECK_THROWS_WITH(Price(Gem, 1).Add({Dollar, 1}), "Different currency");
  CHECK_THROWS(Cost().MaxValue());
}

TEST_CASE("a cost is written as short numbers, and as free when it is zero") {
  engine::App app;
  // "Free" needs a price that is zero. A cost with no prices and no goods gives an empty text
  // instead.
  const struct {
    Cost cost;
    bool useZero;
    const char* text;
  } cases[] = {
      {Of({{Dollar, 1500}}), false, "1.5K "},
      {Of({{Dollar, 0}}), false, "Free "},
      {Of({{Dollar, 0}}), true, "0 "},
      {Of({{Gem, 5}, {Dollar, 20}}, {{kTowel, 7}}), false, "5, 20, 7 "},
      {Of({}), false, ""},
  };
  for (const auto& test : cases) CHECK(test.cost.ToPriceString(test.useZero, true) == test.text);
  CHECK(Of({{Gem, 5}, {Dollar, 100}}).ToString() == "Gem = 5,Dollar = 100");
}

TEST_CASE("goods still to bring keep a cost from being zero, unless zones are paid with money only") {
  engine::App app;
  kit::Kit kit;
  const Cost cost = Of({{Dollar, 0}}, {{kTowel, 5}});
  CHECK(!cost.IsZero());
  CHECK(
      engine::ToJson(cost) ==
      R"({"Price":[{"currency":0,"value":0.0}],"TransferItems":[{"type":5,"value":5}],"IsZero":false,"IsZeroResources":false})");
  // The same cost is asked again: IsZero consults the remote setting at the time of the call, and
  // with goods switched off the zero price alone decides.
  kit.publisher.SetRemoteDocument(R"({"enableResourcesZoneUnlock": 0})");
  CHECK(cost.IsZero());

  Cost read;
  // The two flags are worked out when a cost is written. On reading, the prices count, so a false
  // "IsZero" in the text does no harm.
  CHECK(engine::FromJson(R"({"Price":[{"currency":4,"value":7}],"IsZero":true,"IsZeroResources":true})", read));
  CHECK(read == Of({{Gem, 7}}));
}

TEST_CASE("the wallet grants the first money once") {
  engine::App app;
  // A stored 0 counts as money already granted. Gem stays at 0, while Dollar, which has no stored
  // value, gets its 50 on the first pass and nothing more on the second.
  app.preferences.SetFloat("Gem", 0);
  Wallet wallet({{Gem, 5}, {Dollar, 50}});
  for (int start = 0; start < 2; ++start) {
    wallet.GrantInitialMoney();
    CHECK(wallet.GetValue(Dollar) == 50);
  }
  CHECK(wallet.GetValue(Gem) == 0);
  CHECK_THROWS(Wallet({{Gem, 1}, {Gem, 2}}));
}

TEST_CASE("withdrawals take only what the wallet has, and announce the change") {
  engine::App app;
  Wallet wallet({});
  std::vector<Price> changes;
  // The listener receives the new balance and not the difference, so paying 4 of 4 gems is heard
  // as 0.
  wallet.OnChange.Add([&](Currency currency, float value) { changes.push_back({currency, value}); });
  wallet.SetValue(Gem, 4);
  CHECK(wallet.TryWithdraw({Gem, 4}, {}));
  CHECK(changes == std::vector<Price>{{Gem, 4}, {Gem, 0}});

  // Whether the money suffices is decided on the rounded balance, with halves going to the even
  // number. 99.5 counts as 100 and covers a cost of 100; 100.5 also counts as 100 and doesn't
  // cover 101.
  wallet.SetValue(Dollar, 99.5f);
  CHECK(wallet.HasResouces(Of({{Dollar, 100}})));
  wallet.SetValue(Dollar, 100.5f);
  CHECK(!wallet.TryWithdraw(Of({{Dollar, 101}}), {}));
  CHECK(wallet.GetValue(Dollar) == 100.5f);

  wallet.SetValue(Dollar, 120);
  // The result lists just the money taken, 120 of the 500 asked for. The towel isn't the wallet's
  // to take and is left out.
  CHECK(wallet.ContinueWithdraw(Of({{Dollar, 500}}, {{kTowel, 1}}), {}) == Of({{Dollar, 120}}));
  wallet.SetValue(Dollar, 0.3f);
  CHECK(wallet.ContinueWithdraw(Of({{Dollar, 0.1f}}), {}) == Of({{Dollar, 0.1f}}));
  CHECK(wallet.GetValue(Dollar) == 0.2f);
  // A negative price takes nothing; subtracting it would add money to the balance.
  CHECK(wallet.ContinueWithdraw(Of({{Dollar, -5}}), {}) == Of({{Dollar, 0}}));
  // Together the two prices ask for 80, and the balance stops at 0 instead of going to -20.
  wallet.SetValue(Dollar, 60);
  CHECK(wallet.TryWithdraw(Of({{Dollar, 50}, {Dollar, 30}}), {}));
  CHECK(wallet.GetValue(Dollar) == 0);
}

TEST_CASE("small prices are taken even from a balance of many millions") {
  engine::App app;
  Wallet wallet({});
  // Neighbouring floats are 1 apart at 12 million, 4 apart at 40 million and 128 apart at 2e9.
  // Subtracting 3 from the largest would be rounded away, and the purchase would cost nothing.
  for (const float balance : {12'345'678.0f, 40'000'000.0f, 2e9f}) {
    wallet.SetValue(Dollar, balance);
    // The amount taken can exceed the price, since the balance can go down by whole float steps
    // only. The result is what the balance really lost.
    const float taken = wallet.ContinueWithdraw(Of({{Dollar, 3}}), {}).prices[0].value;
    CHECK(taken >= 3);
    CHECK(wallet.GetValue(Dollar) == balance - taken);
    CHECK(wallet.TryWithdraw({Dollar, 1}, {}));
    CHECK(wallet.GetValue(Dollar) < balance - taken);
  }
}

TEST_CASE("whatever a listener does, money arrives once and a price is paid in full") {
  engine::App app;
  const engine::LogCapture log;
  const auto events = std::make_shared<GameEventSystem>();
  tests::Provide<GameEventSystem>(events);
  Wallet wallet({});
  engine::Node cell("Cell");
  const auto fail = [] { throw std::runtime_error("no counter"); };
  events->Listener.Add([&](const IEvent&) { fail(); });
  // Both ways of announcing a change throw each time. If that reached the wallet's loop over the
  // prices, the gems would be paid and the dollars not; 5 - 2 = 3 and 50 - 30 = 20 show that both
  // were paid once.
  wallet.OnChange.Add([&](Currency, float) { fail(); });

  CHECK(wallet.Accrue(Price{Gem, 5}, {.from = cell}).IsSet());  // no icon flies, so there is nothing to wait for
  wallet.Accrue(Price{Dollar, 50}, {});
  CHECK(wallet.TryWithdraw(Of({{Gem, 2}, {Dollar, 30}}), {}));
  CHECK(wallet.GetValue(Gem) == 3);
  CHECK(wallet.GetValue(Dollar) == 20);
  // The listener refers to locals of this case, so the event system must not stay reachable after
  // they are gone.
  ServiceLocator<GameEventSystem>::Unregister(events.get());
}
