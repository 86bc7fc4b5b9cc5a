/*
 * Takes the daily gifts over a simulated calendar, through the service itself and through the
 * popup. A Player is a new start of the game on a given day, and those that share a save folder
 * share the record of gifts taken. Tests that need a certain place in the week or month take a
 * gift first, then change the saved record, and begin the next game a day later. Balances, the
 * record and the popups that are open tell whether a gift was paid, doubled, offered again or held
 * back.
 */
#include <doctest/doctest.h>

#include "core/CloudPlayerPrefs.h"
#include "core/Saved.h"
#include "economy/Wallet.h"
#include "features/gift_a_day/MarathonPopup.h"
#include "hotel/Moments.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/tutorial/TutorialUIHelper.h"
#include "hotel/worlds/WorldAbove.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestRun.h"

using namespace game;
using namespace game::gift_a_day;

namespace {

constexpr const char* kOpen =
    R"({"featuresOpenConditions": "{\"RewardsMarathon\": \"Hotel_1.0\"}", "RewardsMarathonActive": 1})";

struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save, double daysLater = 0, bool knowsGame = true)
      : StartedGame(save.path, kOpen) {
    // The clock is moved before the game begins, so the service finds this day from the start.
    // Days count from the same origin for each Player, not from the one before, and may be
    // negative.
    Skip(engine::TimeSpan::FromDays(daysLater));
    REQUIRE(Until([this] { return IsPlaying(); }));
    if (knowsGame) The<TutorialService>().CompleteAllTutorials();
    Step(10);
  }
  RewardsMarathon& Marathon() const { return The<RewardsMarathon>(); }
  const RewardsMarathonSaveData& Record() const { return Marathon().Record(); }
  // Claims without the popup, so the callback that should name a node gives an empty reference.
  // What is returned comes on top of the gift of the day, and it is empty when nothing is due.
  Rewards Take(bool isDoubled = false) {
    return Marathon().Claim(isDoubled, [](const std::string&) { return engine::Ref<engine::Node>(); });
  }
  RewardsMarathonPopup* Popup() const { return The<UIController>().PopupManager().FindOpen<RewardsMarathonPopup>(); }
};

float Balance(Currency currency) { return The<Wallet>().GetValue(currency); }

}  // namespace

TEST_CASE("a gift a day for a month pays what the calendar says, and a missed day begins the week anew") {
  const tests::TemporaryFolder save;
  Rewards expected, got;
  for (int day = 0; day < 30; ++day) {
    CAPTURE(day);
    Player player(save, day);
    REQUIRE(player.Marathon().IsDue());
    // The week has seven gifts numbered from 1: day 6 gives 7, day 7 gives 1 again, and day 29
    // gives 2.
    CHECK(player.Record().CurrentRewardDay == day % 7 + 1);
    const float gems = Balance(Currency::Gem), tokens = Balance(Currency::Token);
    Rewards today = player.Marathon().GiftOf(day % 7 + 1);
    // The gift is read before it is claimed, and the prize of the month, if there is one today, is
    // added to it. The balances must then have grown by that sum.
    AddRange(today, player.Take());
    CHECK(Balance(Currency::Gem) == gems + (today.Contains("Gem") ? today["Gem"] : 0));
    CHECK(Balance(Currency::Token) == tokens + (today.Contains("Token") ? today["Token"] : 0));
    // A second claim on the same day pays nothing.
    CHECK(player.Take().IsEmpty());
    CHECK(!player.Marathon().IsDue());
    if (day == 29) CHECK(today.Contains("PlayerSkinAlien"));
  }
  Player player(save, 31);
  // The last gift was taken on day 29, so day 30 was missed. On day 31 the month, the week and the
  // row of claims all begin anew.
  CHECK(player.Record().MarathonProgressValue == 0);
  CHECK(player.Record().CurrentRewardDay == 1);
  CHECK(player.Record().ClaimedRewardsInRow == 0);
  CHECK(player.Marathon().PrizeOf(30) == FindReward("PlayerSkinAlien")->instead());  // the outfit is there already
}

TEST_CASE("a server's calendar gives the time of vehicles in seconds, and a costume whatever its number") {
  const tests::TestRun run;
  GiftsData data = GiftsData::Read();
  std::string week;
  // Day 7 gets "420" seconds, which has to be read as 7 minutes. The doubling flag is 1 on odd
  // days, so day 7 may be doubled.
  for (int day = 1; day <= 7; ++day) {
    week += fmt::format(R"({}{{"cycle": "1", "canDouble": "{}", "rewardsList": [{{"id": "Segway", "value": "{}"}}]}})",
                        day > 1 ? "," : "", day % 2, day * 60);
  }
  data.FillRemote(R"({"dayRewardsList": [)" + week + R"(], "progressRewardsList": [
      {"day": "5", "rewardsList": [{"id": "PlayerSkinElf", "value": "0"}, {"id": "Soft", "value": "0.5"}]}]})");
  CHECK(data.DayOf(0, 7).rewards == Rewards{{"Segway", 7}});
  CHECK(data.DayOf(0, 7).canDouble);
  REQUIRE(data.FindStep(5));
  // A costume is owned or not, so its value of 0 still counts as one. An amount of money keeps its
  // fraction.
  CHECK(data.FindStep(5)->rewards == Rewards{{"PlayerSkinElf", 1}, {"Soft", 0.5f}});
}

TEST_CASE("days are compared by their date, and a wrong one gives nothing twice and freezes nothing") {
  const tests::TemporaryFolder save;
  { Player(save).Take(); }
  { CHECK(!Player(save, 0.3).Marathon().IsDue()); }
  { CHECK(Player(save, 365).Marathon().IsDue()); }  // the same day of another year
  { Player(save, 4000).Take(); }
  { CHECK(!Player(save, 1).Marathon().IsDue()); }
  // A gift was taken on day 4000 and the clock then went back. Day 1 gives nothing, but by day 4 a
  // gift is due again, so the player doesn't have to wait until day 4000.
  CHECK(Player(save, 4).Marathon().IsDue());
}

TEST_CASE(
    "a gift that wasn't taken comes again in the next hotel, and after one was taken none comes until the next start") {
  const tests::TemporaryFolder save;
  { Player(save).Take(); }
  Player player(save, 1);
  const auto isOffered = [&] { return player.Popup() != nullptr; };
  REQUIRE(player.Until(isOffered));
  player.Popup()->Close();
  // Travelling to the same hotel opens it again, which is enough for a gift that was closed but
  // not taken to be offered once more.
  REQUIRE(player.Travel(HotelId::Hotel_1));
  REQUIRE(player.Until(isOffered));
  player.Take();
  // Another gift would be due by the date now, but one was already taken in this run, so the popup
  // must stay away until the wait runs out.
  player.Skip(engine::TimeSpan::FromDays(1));
  REQUIRE(player.Travel(HotelId::Hotel_1));
  CHECK_FALSE(player.Until(isOffered));
}

TEST_CASE("a gift that comes as the player leaves for another world is there when he is back") {
  const tests::TemporaryFolder save;
  { Player(save).Take(); }
  Player player(save, 1);
  REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
  // Opening the world is left to run while the game steps. The popup is already open at that
  // moment, so it has to give way and come back when the world is closed.
  OpenWorld(player.Session(), "GlobalMap").Detach();
  const auto world = [&] { return player.app.scenes.FindAnywhere<WorldAbove>(); };
  REQUIRE(player.Until([&] { return world() != nullptr; }));
  player.Step(120);
  CHECK(!player.Popup());
  world()->Close();
  CHECK(player.Until([&] { return player.Popup() != nullptr; }));
}

TEST_CASE("a prize of the month has its own popup, and isn't counted before that") {
  for (const bool isImpatient : {false, true}) {
    CAPTURE(isImpatient);
    const tests::TemporaryFolder save;
    {
      Player player(save, -1);
      player.Take();
      // The record is changed after the claim, which would otherwise alter it again. Nine gifts
      // counted and one due today make the next claim the tenth, which brings a prize of the
      // month.
      const Saved<RewardsMarathonSaveData> saved{"RewardsMarathonSaveData"};
      RewardsMarathonSaveData record = saved.Get();
      record.MarathonProgressValue = 9;
      record.CurrentRewardDay = 3;  // tokens, as the tenth gift's prize
      saved.Set(record);
    }
    Player player(save);
    REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
    player.Step(60);
    const float before = Balance(Currency::Token), gift = player.Marathon().GiftOf(3)["Token"];
    player.Popup()->ClaimButton().Need<engine::Button>().onClick.Raise();
    const auto* counter = player.Popup()->GetNode().GetBelow<TopPanel>()->CounterOf(Currency::Token);
    // Keeps the highest number that the counter in the popup ever showed. A patient player sees it
    // rise by the gift of the day alone, and one who closes the popup at once sees no rise.
    float most = 0;
    while (player.Popup()) {
      most = std::max(most, std::stof(counter->amount->text));
      // Closing is asked for on each step, until the popup is really gone.
      if (isImpatient) player.Popup()->Close();
      player.Step();
    }
    CHECK(most == before + (isImpatient ? 0 : gift));
    // The wallet already holds the prize as well, so it has more than the counter showed. The
    // prize is then presented in its own popup.
    CHECK(Balance(Currency::Token) > before + gift);
    CHECK(player.Until([] { return The<UIController>().PopupManager().FindOpen<RewardClaimPopup>() != nullptr; }));
  }
}

TEST_CASE("an advert doubles the gift of the day") {
  const tests::TemporaryFolder save;
  {
    Player player(save, -1);
    player.Take();
    const Saved<RewardsMarathonSaveData> saved{"RewardsMarathonSaveData"};
    RewardsMarathonSaveData record = saved.Get();
    // Only the place in the week is changed, so the claim brings no prize of the month and the
    // balance grows by twice the gift alone.
    record.CurrentRewardDay = 3;  // tokens
    saved.Set(record);
  }
  Player player(save);
  REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
  player.Step(60);
  const float before = Balance(Currency::Token), gift = player.Marathon().GiftOf(3)["Token"];
  player.Popup()->GetNode().GetBelow<RewardedButton>()->GetNode().Need<engine::Button>().onClick.Raise();
  REQUIRE(player.Until([&] { return !player.Popup(); }));
  CHECK(Balance(Currency::Token) == before + 2 * gift);
}

TEST_CASE("the first gift comes with its lesson, or without it when all lessons are completed") {
  const tests::TemporaryFolder taught, untaught;
  {
    const Player player(taught, -1);  // all lessons but this one are completed
    // The list has all numbers from 1 to 25 except 2 and 20. The next start passes false for
    // knowsGame, since completing all lessons there would leave nothing to teach.
    CloudPlayerPrefs::SetString("TutorialCompletedStates",
                                "[1,3,4,5,6,7,8,9,10,11,12,13,14,15,16,17,18,19,21,22,23,24,25]");
  }
  {
    Player player(taught, 0, false);
    The<Moments>().pace = {0, 0, 0, 0, 0};
    const auto lesson = [] { return The<TutorialService>().CurrentTutorialState(); };
    REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
    CHECK(lesson() == TutorialStateNew::MarathonPopup);
    player.Step(120);
    player.Popup()->ClaimButton().Need<engine::Button>().onClick.Raise();
    player.Step(30);
    // Claiming ends the lesson, though the popup stays open until the player taps the screen.
    CHECK(lesson() != TutorialStateNew::MarathonPopup);
    CHECK(The<TutorialService>().WasTutorialCompleted(TutorialStateNew::MarathonPopup));
    CHECK(!player.Marathon().IsDue());
    player.Step(600);
    CHECK(player.Popup());  // says that the next gift comes tomorrow
    player.TapScreen({0.5, 0.5});
    CHECK(player.Until([&] { return !player.Popup(); }));
  }
  Player player(untaught);
  REQUIRE(player.Travel(HotelId::Hotel_1));  // reopens the hotel without the tutorial that had begun
  // The pace isn't set to zero in this game, so the usual waits apply and the popup gets 37200
  // steps to appear.
  player.Step(60 * 620);
  CHECK(player.Popup());
}
