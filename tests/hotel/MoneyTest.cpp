/*
 * Follows money from the moment it is earned until it is in the wallet, and checks that the sum
 * stays right on the way. Bills are put on a stack or thrown on the floor, a collector whose reach
 * touches them sends them off, and the wallet reports each payment as an event. Till is the small
 * bench for this, with one stack, one collector and a record of the events. The later tests use a
 * whole hotel or a started game, where amounts are split into bills, saved, and paid when a hotel
 * closes or a game starts again.
 */
#include <doctest/doctest.h>

#include <numeric>

#include "core/GameEventSystem.h"
#include "core/Layers.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/GameData.h"
#include "engine/assets/Assets.h"
#include "engine/prefs/Preferences.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/Reception.h"
#include "hotel/money/Bills.h"
#include "hotel/money/Money.h"
#include "hotel/money/MoneyCollector.h"
#include "hotel/money/MoneyEvents.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/PlayerCharacter.h"
#include "tests/hotel/Inn.h"
#include "tests/support/Services.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TestGame.h"

using namespace game;
using engine::vec3;
using game::MoneySourceTarget;

namespace {

/// A stack of money at the origin, and a collector ten metres away.
struct Till {
  tests::TestGame game;
  game::GameSession& session;
  // Parent of the stack and of the bills that Make clones.
  engine::Node& floor;
  // A case that destroys the stack must set this to null, since the checks that follow look here
  // to see whether there is still a stack to ask.
  StackOfMoney* stack = nullptr;
  MoneyCollector* collector = nullptr;
  // Payments in the order in which they were reported. One test reads that order, and another uses
  // the number to stop its own chain of new bills.
  std::vector<game::CurrencyChangeEvent> payments;
  int emptied = 0;

  // The layers are declared before a collider names one, and the listener is in place before there
  // is money to report. The listener keeps this, so a Till has to stay where it was built.
  Till() : session(game.OpenHotel(game::HotelId::Hotel_1)), floor(game.run.scene.CreateNode("Hotel")) {
    game::DeclareLayers();
    tests::Provide<game::ReactiveData>(std::make_shared<game::ReactiveData>());
    The<GameEventSystem>().Listener.Add([this](const game::IEvent& evt) {
      if (const auto* payment = evt.As<game::CurrencyChangeEvent>()) {
        // The event comes before the wallet changes: a payment of 7 onto 63 has to report 63 while
        // the wallet still reads 63.
        CHECK(payment->amountBefore == Balance());
        payments.push_back(*payment);
      }
      if (evt.As<StackOfMoneyEmptyEvent>()) ++emptied;
    });
    stack = &Make("Money/Tray", {0, 0, 0}).Need<StackOfMoney>();
    stack->Placement = MoneySourceTarget::Reception;
    stack->Initialize(session);
    collector = &AddCollector({10, 0, 0});
    game.run.Step();
  }

  engine::Node& Make(const char* prefab, vec3 place) {
    engine::Assets& assets = game.run.app.assets;
    engine::Node& made = assets.Clone(*assets.ReadPrefab(prefab), floor);
    made.SetPosition(place);
    return made;
  }
  // The reach is a sphere of 1.2 around the collector's node, so moving the node is enough to
  // bring money into reach or out of it.
  MoneyCollector& AddCollector(vec3 place) {
    MoneyCollector& made = game.run.Place<MoneyCollector>("Collector", place, [](MoneyCollector& collector) {
      collector.useSpecialAnimation = true;
      engine::Collider& reach = collector.GetNode().Add<engine::Collider>();
      reach.shape = engine::Shape::Sphere;
      reach.radius = 1.2f;
      reach.layer = "MoneyReach";
      collector.trigger = reach;
    });
    made.Initialize(true);
    return made;
  }
  // The default place is 4 away from the origin, outside the 1.2 of a collector standing at the
  // stack. Such a bill has to reach the stack before that collector can touch it.
  Money& Bill(float value, MoneySourceTarget source = MoneySourceTarget::Tips, vec3 place = {0, 0, 4}) {
    Money& bill = Make("Dollar", place).Need<Money>();
    bill.Init(source, true);
    bill.SetValue(value);
    return bill;
  }
  // The value counts as soon as Add returns, while the bills themselves still have to fly over
  // from where they were made.
  void Stack(int bills, float value) {
    for (int i = 0; i < bills; ++i) stack->Add(Bill(value));
  }
  void WalkTo(vec3 place) { collector->GetNode().SetPosition(place); }
  // Sixty steps make a second. The added half rounds to the nearest step, so 0.3 seconds are 18
  // steps even if the product falls a hair short.
  void Wait(double seconds) { game.run.Step(static_cast<int>(seconds * 60 + 0.5)); }
  void SetBooster(bool isOn) { The<ReactiveData>().PremiumIncomeActive.SetValue(isOn); }
  float Balance() const { return The<Wallet>().GetValue(game::Currency::Dollar); }
  // The search starts at the roots of the scene and not at floor, so a bill that hangs under
  // another parent by now is counted too.
  int BillsInScene() const {
    std::size_t count = 0;
    for (const auto& root : game.run.scene.Roots()) count += root->GetAllBelow<Money>(true).size();
    return static_cast<int>(count);
  }
};

}  // namespace

TEST_CASE("a stack is filled level by level or pile by pile") {
  using Places = std::vector<vec3>;
  // Places are counted in bill sizes from the slots node. By level, x runs first, then z, then y;
  // by pile, the height runs first, then x, then z. So the fifth bill starts the second level at
  // (0, 1, 0) in the first case, and the third pile at (0, 0, 1) in the second.
  const std::pair<bool, Places> cases[] = {
      {true, {{0, 0, 0}, {1, 0, 0}, {0, 0, 1}, {1, 0, 1}, {0, 1, 0}, {1, 1, 0}, {0, 1, 1}, {1, 1, 1}}},
      {false, {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}, {1, 1, 0}, {0, 0, 1}, {0, 1, 1}, {1, 0, 1}, {1, 1, 1}}},
  };
  for (const auto& [levelFill, places] : cases) {
    CAPTURE(levelFill);
    Till till;
    till.stack->maxCols = till.stack->maxRows = till.stack->maxHeight = 2;
    till.stack->levelFill = levelFill;
    // The constructor of Till has already initialized the stack with the measures of the prefab,
    // so it has to be done again for the new ones.
    till.stack->Initialize(till.session);
    std::vector<Money*> bills;
    for (int i = 0; i < 8; ++i) till.stack->Add(*bills.emplace_back(&till.Bill(1)));
    till.Wait(1);
    for (int i = 0; i < 8; ++i) {
      const vec3 place = till.stack->slots->Position() + places[i] * bills[i]->col->size;
      CHECK(glm::distance(bills[i]->GetNode().Position(), place) < 0.001f);
    }
    // Eight bills take all 2 * 2 * 2 places, yet the stack calls itself full only after a ninth
    // was added. That one leaves no bill in the scene but its value stays: 8 * 1 + 5 = 13.
    CHECK(!till.stack->IsFull());
    till.Stack(1, 5);
    CHECK(till.stack->IsFull());
    till.Wait(1);
    CHECK(till.BillsInScene() == 8);
    CHECK(till.stack->CurrentValue() == 13);
  }
}

TEST_CASE("all that was earned arrives, to the last bill, whatever happens on the way") {
  struct Case {
    std::string name;
    int bills;  // worth 7 each; the stack has room for 48
    // Added as a plain sum after the bills; 0 adds nothing.
    float amount;
    // Runs once the stack has been filled and its value checked. Three more seconds pass after it
    // before the result is read.
    std::function<void(Till&)> happens;
    // The balance expected at the end. Zero also marks the case in which the whole stack must
    // still be lying there.
    float paid;
  };
  const auto walkOver = [](Till& till) { till.WalkTo({0, 0, 0}); };
  const Case cases[] = {
      {"nobody comes", 10, 0, [](Till&) {}, 0},
      {"walked over", 10, 0, walkOver, 70},
      {"more than it holds", 60, 100, walkOver, 520},
      {"caught while the bills still fly to the stack", 10, 0,
       [](Till& till) {
         // One step is too short for the new bills to land. They count all the same: 70 + 5 * 7 =
         // 105.
         till.Stack(5, 7);
         till.game.run.Step();
         till.WalkTo({0, 0, 0});
       },
       105},
      {"earned while somebody stands there", 10, 0,
       [](Till& till) {
         // The collector is already in reach when more comes in, so new money has to be noticed
         // without a new arrival: 70 + 3 * 7 + 9 = 100.
         till.WalkTo({0, 0, 0});
         till.Wait(0.5);
         till.Stack(3, 7);
         till.stack->Add({game::Currency::Dollar, 9});
       },
       100},
      {"a booster for all of it", 60, 100,
       [](Till& till) {
         // Switched on after the money was earned, the booster still doubles the whole stack: 2 *
         // (60 * 7 + 100) = 1040.
         till.SetBooster(true);
         till.WalkTo({0, 0, 0});
       },
       1040},
      {"a booster that ended before", 60, 100,
       [](Till& till) {
         // What counts is the booster at the time of collecting. The bill added while it was on
         // brings its plain 7, so 520 + 7 = 527.
         till.SetBooster(true);
         till.Stack(1, 7);
         till.SetBooster(false);
         till.WalkTo({0, 0, 0});
       },
       527},
      {"the hotel closes when some bills fly and some still lie there", 48, 0,
       [](Till& till) {
         // After 18 steps a part of the 48 bills is in the air. Paying must reach both parts at
         // once, and the balance must still be 48 * 7 = 336 three seconds later, so no flying bill
         // may pay a second time when it lands.
         till.WalkTo({0, 0, 0});
         till.Wait(0.3);
         PayAllLooseMoney(till.session);
         CHECK(till.Balance() == 336);
       },
       336},
      {"saved when some bills fly and some still lie there", 48, 0,
       [](Till& till) {
         till.WalkTo({0, 0, 0});
         till.Wait(0.3);
         // Directly after saving, a bill must be counted either in the wallet or on the stack. If
         // one in flight were in neither, a game loaded from this state would lack it.
         till.game.data->Save();
         CHECK(till.Balance() + till.stack->CurrentValue() == 336);
       },
       336},
      {"the collector goes in the middle of the flight", 10, 0,
       [](Till& till) {
         till.WalkTo({0, 0, 0});
         till.Wait(0.3);
         // The bills lose the node they fly to, and their value has to arrive nevertheless.
         Destroy(till.collector->GetNode());
       },
       70},
      {"the stack goes in the middle of the flight", 10, 0,
       [](Till& till) {
         till.WalkTo({0, 0, 0});
         till.Wait(0.3);
         Destroy(till.stack->GetNode());
         till.stack = nullptr;
       },
       70},
      {"somebody else comes by, too", 10, 0,
       [](Till& till) {
         // Both collectors reach the same bills, and a bill may go to one of them only: 70, not
         // 140.
         till.AddCollector({0.5f, 0, 0});
         till.WalkTo({0, 0, 0});
       },
       70},
      {"a listener fails", 10, 0,
       [](Till& till) {
         // An exception from a listener must neither stop the payment under way nor those that
         // follow.
         The<GameEventSystem>().Listener.Add([](const game::IEvent&) { throw std::runtime_error("no counter"); });
         till.WalkTo({0, 0, 0});
       },
       70},
      {"each payment sends another bill", 10, 0,
       [](Till& till) {
         // The listener of Till was added first and has already recorded the payment when this one
         // runs. So payments 1 to 10 send three bills of 1 each, and 70 + 10 * 3 = 100. The stack
         // gets new bills in the middle of being paid out.
         The<GameEventSystem>().Listener.Add([&till](const game::IEvent& evt) {
           if (evt.As<game::CurrencyChangeEvent>() && till.payments.size() <= 10) till.Stack(3, 1);
         });
         till.WalkTo({0, 0, 0});
       },
       100},
      {"the collector runs on", 10, 0,
       [](Till& till) {
         // Runs from -4 to 15.9 in steps of 0.1, so the stack is within reach for a short stretch
         // only and the bills have to follow a moving target.
         for (int i = 0; i < 200; ++i) {
           till.WalkTo({-4 + i * 0.1f, 0, 0});
           till.game.run.Step();
         }
       },
       70},
  };
  for (const Case& test : cases) {
    CAPTURE(test.name);
    Till till;
    till.Stack(test.bills, 7);
    if (test.amount > 0) till.stack->Add({game::Currency::Dollar, test.amount});
    // Read before a single step has run, so the value may not depend on bills having landed, nor
    // on there being room for them.
    CHECK(till.stack->CurrentValue() == test.bills * 7 + test.amount);
    test.happens(till);
    till.Wait(3);
    CHECK(till.Balance() == test.paid);
    if (!till.stack) continue;
    CHECK(till.stack->CurrentValue() == (test.paid > 0 ? 0 : 70));
    CHECK(till.BillsInScene() == (test.paid > 0 ? 0 : 10));
    // The stack reports that it is empty once, however many bills it took and even if more came in
    // meanwhile.
    CHECK(till.emptied == (test.paid > 0 ? 1 : 0));
  }
}

TEST_CASE("the bills of a pile leave one after the other, and soon") {
  Till till;
  std::vector<std::pair<engine::Ref<Money>, vec3>> lying;
  // The place is a stand-by value until the bills have landed; the real one is written after the
  // wait.
  for (int i = 0; i < 48; ++i) till.stack->Add(*lying.emplace_back(till.Bill(1), vec3(0)).first);
  till.Wait(1);
  for (auto& [bill, place] : lying) place = bill->GetNode().Position();
  till.WalkTo({0, 0, 0});
  std::size_t most = 0;
  for (int step = 0; step < 50; ++step) {
    till.game.run.Step();
    // A bill is struck off in the first step that finds it moved or destroyed, so the number
    // erased is how many left in that step. At most three may go together, and the 48 must all be
    // gone within 50 steps.
    most = std::max(most, std::erase_if(lying, [](const auto& each) {
                      return !each.first || each.first->GetNode().Position() != each.second;
                    }));
  }
  CHECK(most <= 3);
  CHECK(lying.empty());
}

TEST_CASE("a stack is stored in base values, and reports every change") {
  Till till;
  float stored = 0;
  till.stack->OnMoneyAmountChanged.Add([&](float amount) { stored = amount; });
  till.SetBooster(true);
  // The booster is on, but the 50 bills are stored as 500 and not as 1000. Doubling belongs to the
  // payment; a stored double would be doubled again when it is collected.
  till.Stack(50, 10);
  till.Wait(1);
  CHECK(stored == 500);
  till.SetBooster(false);
  till.WalkTo({-1.7f, 0, 0});  // reaches the left piles only
  till.Wait(2);
  CHECK(stored > 0);
  CHECK(stored == till.stack->CurrentValue());
  // With the booster off, a dollar is either paid or still stored, so the two add up to 500 again.
  // A stack that was emptied in part must not report that it is empty.
  CHECK(till.Balance() + stored == 500);
  CHECK(till.emptied == 0);

  till.WalkTo({10, 0, 0});
  till.Wait(0.1);
  // The collector is far away, so the money is discarded, not paid. The listeners must hear of
  // this as well, or the old amount would stay stored.
  till.stack->ForceSetEmpty();
  till.game.run.Step();
  CHECK(stored == 0);
  CHECK(till.BillsInScene() == 0);
}

TEST_CASE("a thrown bill lies about before it can be collected") {
  // Three bills under one booster: the tip and the offer lie in reach of the collector at x = 10,
  // the third one 10 further on.
  Till till;
  Money& tip = till.Bill(5, MoneySourceTarget::Tips, {10, 0, 0.2f});
  tip.Drop(1, 0.5f);
  Money& offer = till.Bill(20, MoneySourceTarget::Instant_Offer, {10, 0, 0});
  offer.Drop(0, 0.5f);
  Money& outOfReach = till.Bill(3, MoneySourceTarget::Guest_Wish, {20, 0, 0});
  outOfReach.Drop(0, -1);
  till.SetBooster(true);
  CHECK(tip.premiumSkin->IsActive());
  CHECK(!offer.premiumSkin->IsActive());
  // After 0.9 seconds the offer, dropped with 0, has been paid, and the tip, dropped with 1, has
  // not.
  till.Wait(0.9);
  CHECK(till.payments.empty() == false);
  CHECK(till.Balance() == 20);  // never doubled
  till.Wait(1.5);
  // The tip of 5 counts twice and the offer does not: 20 + 2 * 5 = 30.
  CHECK(till.Balance() == 30);
  REQUIRE(till.payments.size() == 2);
  CHECK(till.payments[0].place == "instant_offer");
  CHECK(till.payments[1].place == "tips");
  CHECK(till.payments[1].triggerPiggyBank);
  CHECK(outOfReach.GetNode().Position().y < 0.1f);

  // Pays what nobody reached, with the booster still on: 30 + 2 * 3 = 36.
  PayAllLooseMoney(till.session);
  till.game.run.Step();
  CHECK(till.Balance() == 36);
  CHECK(till.BillsInScene() == 0);
}

TEST_CASE("a collector that may not collect leaves everything alone") {
  Till till;
  till.Stack(3, 10);
  till.collector->SetIsCanCollect(false);
  till.WalkTo({0, 0, 0});
  till.Wait(2);
  CHECK(till.Balance() == 0);
  // The collector has been standing in the money all along, so the permission alone must start the
  // collecting.
  till.collector->SetIsCanCollect(true);
  till.Wait(2);
  CHECK(till.Balance() == 30);
}

TEST_CASE("a hotel pays every amount in whole bills") {
  tests::Inn inn;
  const auto balance = [&](game::Currency currency) { return The<Wallet>().GetValue(currency); };
  struct Split {
    float amount;
    int bills;
    std::vector<float> values;
  };
  // The amount is rounded to whole dollars and the last bill takes what the division leaves: 10 in
  // 4 gives 2, 2, 2 and 4. No bill is worth less than 1, so 3 in 5 makes three bills, and 0 makes
  // none.
  const Split splits[] = {{10, 4, {2, 2, 2, 4}}, {10, 3, {3, 3, 4}}, {3, 5, {1, 1, 1}}, {2.5f, 1, {2}}, {0, 3, {}}};
  for (const Split& split : splits) {
    CAPTURE(split.amount);
    const float before = balance(game::Currency::Dollar);
    inn.hotel->bills->DropFixedMoney(
        {{game::Currency::Dollar, split.amount}, {60, 1, 0}, MoneySourceTarget::Guest_Wish}, split.bills);
    std::vector<float> values;
    for (Money* bill : inn.hotel->GetNode().GetAllBelow<Money>()) values.push_back(bill->Value());
    CHECK(values == split.values);
    // Closing pays the bills that lie about, which also clears the floor for the next split.
    inn.hotels.OnHotelClosed.Raise(*inn.session);
    inn.run.Step();
    CHECK(balance(game::Currency::Dollar) == before + std::accumulate(values.begin(), values.end(), 0.0f));
  }

  StackOfMoney& stack = *inn.hotel->reseption->stack;
  for (const float amount : {2.5f, 250.0f, 100000.0f}) {
    stack.ForceSetEmpty();
    inn.hotel->bills->StackMoney(stack, {0, 2, 0}, {game::Currency::Dollar, amount}, false);
    // A half goes to the even neighbour, so 2.5 is stacked as 2.
    CHECK(stack.CurrentValue() == engine::RoundHalfEven(amount));
  }
  CHECK(stack.GetNode().GetAllBelow<Money>().size() <= 49);

  inn.hotel->bills->DropMoneyTips({{game::Currency::Token, 3}, {0, 1, 0}, MoneySourceTarget::Tips_Vip, 0, -1});
  CHECK(balance(game::Currency::Token) == 3);  // tokens have no bills, so they are paid directly
}

TEST_CASE("whoever quits finds all money again") {
  const tests::TemporaryFolder save;
  float before = 0;
  {
    // The end of this block is the quitting under test, and it has to come before the second game
    // opens the same folder.
    tests::StartedGame game(save.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    game::Hotel& hotel = *game.Session().Hotel;
    const vec3 man = hotel.playerCharacter->GetNode().Position();
    before = The<Wallet>().GetValue(game::Currency::Dollar);
    hotel.bills->DropMoneyTips({{game::Currency::Dollar, 7}, man, MoneySourceTarget::Tips, 0, 0.5f});
    hotel.bills->DropMoneyTips({{game::Currency::Dollar, 20}, man + vec3(30, 0, 0), MoneySourceTarget::Tips, 0, 0.5f});
    // A third of a second is too short for the near bill to be paid, so both sums, 7 and 20, are
    // still open when the game ends.
    game.Step(20);
    CHECK(The<Wallet>().GetValue(game::Currency::Dollar) == before);  // one bill flies, one lies far away
  }
  tests::StartedGame game(save.path);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  CHECK(The<Wallet>().GetValue(game::Currency::Dollar) == before + 27);
}

TEST_CASE("money on the floor when the game is killed is paid at the next start, once") {
  const tests::TemporaryFolder save, killed;
  float before = 0;
  {
    tests::StartedGame game(save.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    before = The<Wallet>().GetValue(game::Currency::Dollar);
    const vec3 farAway = game.Session().Hotel->playerCharacter->GetNode().Position() + vec3(30, 0, 0);
    game.Session().Hotel->bills->DropMoneyTips(
        {{game::Currency::Dollar, 20}, farAway, MoneySourceTarget::Tips, 0, 0.5f});
    game.Step(200);
    game.app.preferences.Flush();
    // The copy is taken while the game runs. The orderly end of the block can then change save
    // only, and killed keeps the state of a game that never got to quit.
    killed.Write("preferences.json", save.Read("preferences.json"));
  }
  // The first start pays the 20 and has to forget them; the second would show 40 if it did not.
  for (int start = 0; start < 2; ++start) {
    tests::StartedGame game(killed.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    CHECK(The<Wallet>().GetValue(game::Currency::Dollar) == before + 20);
  }
}

TEST_CASE("however much is paid, and however long nobody collects it, the bills stay few") {
  tests::Inn inn;
  const auto bills = [](const engine::Node& node) { return node.GetAllBelow<Money>().size(); };
  StackOfMoney& stack = *inn.hotel->reseption->stack;
  inn.hotel->bills->StackMoney(stack, {0, 2, 0}, {game::Currency::Dollar, 1e6f}, true);
  CHECK(bills(stack.GetNode()) <= 50);
  CHECK(stack.CurrentValue() == 1e6f);

  // Counted after the stack was filled, so the difference below is made up of loose bills alone.
  const std::size_t before = bills(inn.hotel->GetNode());
  for (int i = 0; i < 300; ++i) {
    const vec3 place(60.0f + static_cast<float>(i), 1, 0);
    inn.hotel->bills->DropMoneyTips({{game::Currency::Dollar, 2}, place, MoneySourceTarget::Tips, 0, -1});
  }
  // Of 300 bills 100 remain, but the value of the others is not lost: the loose money still sums
  // up to 300 * 2 = 600.
  CHECK(bills(inn.hotel->GetNode()) == before + 100);
  CHECK(inn.hotel->bills->Loose().Sum().Find(game::Currency::Dollar)[0] == 600);
}

TEST_CASE("an object that only new prices make free gives its stars, one that is free from the start doesn't") {
  const auto starsWith = [](bool isFree) {
    tests::Inn inn([isFree] {
      for (game::CostData& price :
           The<game::HotelBalances>().Find(game::HotelId::Hotel_1)->pricesByPrestige[0].prices) {
        // Makes one room free and leaves the other prices alone. Without isFree nothing changes,
        // which shows what the hotel gives by itself.
        if (!isFree || price.id != "Zone_1.Room_02") continue;
        for (game::Cost& cost : price.costs) cost.SetAllPrice(0);
      }
    });
    return The<game::HotelData>().startsCount;
  };
  CHECK(starsWith(false) == 0);
  CHECK(starsWith(true) == 4 + 5 + 6);
}
