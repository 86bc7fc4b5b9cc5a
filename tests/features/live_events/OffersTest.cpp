/*
 * Plays a live event from its invitation to its end and checks what the player can buy or pick up
 * on the way: a chain of offers, packs of tools and a box. A Player starts a whole game on a save
 * folder with the event switched on by kBugs, and StartEvent has to run before anything is caught.
 * AddVictoryPoints then counts as the first catch, which sets the offers and the box going. The
 * tests move the clock with Skip, let the game react with Step or Until, and read the results from
 * the services behind The<>.
 */
#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "economy/store/Cashier.h"
#include "engine/ui/Text.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/offers/EventOffers.h"
#include "features/live_events/offers/ToolBox.h"
#include "features/live_events/offers/ToolPacks.h"
#include "features/offers/special/UniversalOfferPopup.h"
#include "hotel/Moments.h"
#include "hotel/OfferPopup.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::live_events;

namespace {

/// The test clock starts at noon of the fifth.
constexpr const char* kBugs = R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\"}", "EnableEventBug": 1,
  "StartTimeEventBug": "05.01.2026 11:00", "FinishTimeEventBug": "06.01.2026 11:00", "InitialPoisonOnStartEvent": 10,
  "EnablePoisonBox": 1, "CountInPoisonBox": 5, "ReastartTimePoisonBox": 2, "UpdateTimePoisonBox": 20})";

using Offer = EventOfferStep;

struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save) : StartedGame(save.path, kBugs) {
    kit.store.asker = {};
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    The<Moments>().pace = {0, 0, 0, 0, 0};
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without the tutorial that had begun
  }
  void StartEvent() {
    // The invitation comes first and is closed by hand; tests can act on the event once
    // IsInProcess holds.
    REQUIRE(Until([this] { return FindPopup<InvitationPopup>() != nullptr; }));
    ClosePopups();
    REQUIRE(Until([] { return The<LiveEvents>().IsInProcess(); }));
  }
  template <class T>
  T* FindPopup() const {
    return The<UIController>().PopupManager().FindOpen<T>();
  }
  void ClosePopups() {
    The<UIController>().PopupManager().CloseAll();
    Step(60);
  }
  static Offer Offered() {
    // Running() gives null during a pause or before the first catch, which is read as None. The
    // service belongs to whichever game is alive.
    const EventOffer* running = The<EventOffers>().Running();
    return running ? running->step : Offer::None;
  }
  static float Has(Currency currency) { return The<Wallet>().GetValue(currency); }
};

}  // namespace

TEST_CASE("offers follow the first catch one after another, depending on what was bought, even after a restart") {
  const tests::TemporaryFolder save;
  const auto minutes = engine::TimeSpan::FromMinutes;
  {
    // The inner block ends this game before the next one starts on the same folder, so the second
    // Player finds what this one saved.
    Player player(save);
    player.StartEvent();
    player.Step(120);
    CHECK(player.Offered() == Offer::None);
    The<Moments>().pace.afterStart = 900;  // delays only the other offers
    The<LiveEvents>().AddVictoryPoints(5);
    REQUIRE(player.Until([&] { return player.FindPopup<offers::UniversalOfferPopup>() != nullptr; }));
    CHECK(player.Offered() == Offer::modular_event_2);
    CHECK(player.FindPopup<offers::UniversalOfferPopup>()->Offered() == "modular_event_2");

    const float gems = player.Has(Currency::Gem), tools = player.Has(Currency::EventToolCockroach);
    The<Cashier>().Buy("quenvale_bugs_mkit");
    REQUIRE(player.Until([&] { return player.Has(Currency::EventToolCockroach) > tools; }));
    CHECK(player.Has(Currency::EventToolCockroach) == tools + 60);
    CHECK(player.Has(Currency::Gem) == gems + 40);
    player.ClosePopups();
    CHECK(player.Offered() == Offer::None);  // a pause
    player.Skip(minutes(20));
    player.Step(120);
    CHECK(player.Offered() == Offer::modular_event_3);
  }
  // StartEvent isn't called again: the event is already under way in the save, and the same offer
  // has to be running still.
  Player player(save);
  REQUIRE(player.Until([&] { return player.Offered() == Offer::modular_event_3; }));
  player.Step(600);
  CHECK(player.FindPopup<offers::UniversalOfferPopup>() == nullptr);  // it is shown only once
  // Nobody buys this time. After 480 minutes the offer has run out and a pause follows, and 20
  // minutes later the chain has gone down from 3 to 2; the next unbought offer brings it down to
  // 1.
  player.Skip(minutes(480));
  player.Step(120);
  CHECK(player.Offered() == Offer::None);
  player.Skip(minutes(20));
  player.Step(120);
  CHECK(player.Offered() == Offer::modular_event_2);
  player.Skip(minutes(480));
  player.Step(120);
  player.Skip(minutes(30));
  player.Step(120);
  CHECK(player.Offered() == Offer::modular_event_1);
  // The skips since the restart add up to 480 + 20 + 480 + 30 = 1010 minutes, almost 17 hours.
  // Counted from noon, that leaves little more than six hours until the finish at 11:00, less than
  // the 480 minutes skipped for an earlier offer, so the event's end is the limit that matters
  // here.
  CHECK(The<EventOffers>().TimeLeft() <= The<LiveEvents>().TimeLeft());
}

TEST_CASE("tools that were paid for and come after the end of the event are worth gems") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  player.kit.store.trouble.delay = 2;
  const float gems = player.Has(Currency::Gem);
  The<Cashier>().Buy("quenvale_bugs_skit");
  player.Step(30);
  // From noon, 24 hours lead past the finish at 11:00 the next day.
  player.Skip(engine::TimeSpan::FromHours(24));
  REQUIRE(player.Until([&] { return player.Has(Currency::Gem) >= gems + 15; }));
  // The wait above is content with the first 15 gems, but the second 15 must be there at the same
  // moment: 20 gems before mean 50 now.
  CHECK(player.Has(Currency::Gem) == gems + 15 + 15);
}

TEST_CASE("a box with tools waits from the first catch on, until it was taken, and then there is a pause") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  // Searches again on each call, because the box vanishes and comes back during the test and a
  // kept pointer could dangle.
  const auto find = [&player] { return player.Session().GetNode().GetBelow<ToolBox>(); };
  player.Step(240);
  CHECK_FALSE(find());
  The<LiveEvents>().AddVictoryPoints(5);
  REQUIRE(player.Until([&] { return find() != nullptr; }));
  player.ClosePopups();

  const auto stopThere = [&] {
    find()->GetNode().Need<OfferPoint>().zone->OnActivated.Raise();
    REQUIRE(player.Until([&] { return player.FindPopup<OfferPopup>() != nullptr; }));
  };
  stopThere();
  player.ClosePopups();
  REQUIRE(find());
  stopThere();
  const float tools = player.Has(Currency::EventToolCockroach);
  player.FindPopup<OfferPopup>()->GetNode().GetBelow<RewardedButtonWithCurrency>()->onClick.Raise(
      *player.FindPopup<OfferPopup>()->GetNode().GetBelow<RewardedButtonWithCurrency>(), true);
  // Five is CountInPoisonBox from kBugs.
  CHECK(player.Has(Currency::EventToolCockroach) == tools + 5);
  player.Step(60 * 10);
  CHECK_FALSE(find());
  REQUIRE(player.Until([&] { return find() != nullptr; }));
}

TEST_CASE("a player who pays for tools just as the event ends loses nothing") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  The<LiveEvents>().AddVictoryPoints(5);
  The<Wallet>().SetValue(Currency::Gem, 100);
  REQUIRE(player.Until([&] { return player.FindPopup<offers::UniversalOfferPopup>() != nullptr; }));
  player.ClosePopups();
  const auto endEvent = [&player] {
    player.Skip(engine::TimeSpan::FromHours(24));
    REQUIRE(player.Until([] { return !The<LiveEvents>().IsInProcess(); }));
    player.Step(60);
  };
  SUBCASE("at the box") {
    const auto find = [&player] { return player.Session().GetNode().GetBelow<ToolBox>(); };
    REQUIRE(player.Until([&] { return find() != nullptr; }));
    find()->GetNode().Need<OfferPoint>().zone->OnActivated.Raise();
    REQUIRE(player.Until([&] { return player.FindPopup<OfferPopup>() != nullptr; }));
    endEvent();
    const float gems = player.Has(Currency::Gem);
    player.Tap(player.FindPopup<OfferPopup>()->GetNode().GetBelow<GemsButton>()->GetNode());
    player.Step(120);
    CHECK(player.Has(Currency::Gem) == gems);  // the tools come as gems, as many as they cost
    CHECK_FALSE(find());
  }
  SUBCASE("in the shop") {
    Ask(VisitShop{.targetSection = InAppShopItemType::ModularEvent});
    const auto find = [] { return The<UIController>().GetNode().GetBelow<ToolPackCell>(); };
    REQUIRE(player.Until([&] { return find() != nullptr; }));
    player.Step(90);
    // Kept for the second tap, so the cell must outlive the end of the event.
    const engine::Node& buy = find()->GetNode().GetBelow<GemsButton>()->GetNode();
    const float gems = player.Has(Currency::Gem), tools = player.Has(Currency::EventToolCockroach);
    player.Tap(buy);
    CHECK(player.Has(Currency::Gem) == gems - 10);
    // The expected amount is read from the label: of x10, substr(1) leaves 10, which stof turns
    // into a number.
    const std::string shown = find()->GetNode().Find("Amount")->Need<engine::Text>().text;  // "x10"
    CHECK(player.Has(Currency::EventToolCockroach) == tools + std::stof(shown.substr(1)));
    endEvent();
    player.Tap(buy);
    // Once the event is over the button takes nothing more: 100 gems became 90 and stay 90.
    CHECK(player.Has(Currency::Gem) == gems - 10);
  }
}
