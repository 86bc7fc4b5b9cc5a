/*
 * Plays whole live events in a started game, from the invitation over points, goals and ranking to
 * the payment, and checks what the save record, the wallet, the popups and the publisher's reports
 * say afterwards. Calendars come in as remote JSON, and time moves by Step, Skip and Until, so no
 * test waits for a real clock. Player wraps the common beginning: tutorials done, all waits of
 * Moments at zero, first hotel opened. Where a test builds two games in a row on one
 * TemporaryFolder, the second knows the first through its save alone, which is how a restart is
 * played. The later tests also call LiveEventsData and Ranking directly, on copies or fresh
 * records, to check parsing and scoring without playing.
 */
#include <doctest/doctest.h>

#include <nlohmann/json.hpp>

#include "core/GameEventSystem.h"
#include "core/NetworkTimeData.h"
#include "core/Saved.h"
#include "economy/CurrencyEvents.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/HotelData.h"
#include "features/character/CharacterPopup.h"
#include "features/character/NamePlate.h"
#include "features/live_events/EventPopup.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/LiveEvents.h"
#include "features/live_events/goals/Goals.h"
#include "features/live_events/hunt/Hunt.h"
#include "features/live_events/ranking/Ranking.h"
#include "hotel/DeveloperOptions.h"
#include "hotel/Hotel.h"
#include "hotel/GameEventsService.h"
#include "hotel/Moments.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/tutorial/LessonArrow.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::live_events;

namespace {

/// The test clock starts at noon of the fifth.
constexpr const char* kBugs = R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\"}", "EnableEventBug": 1,
  "StartTimeEventBug": "05.01.2026 11:00", "FinishTimeEventBug": "05.01.2026 14:00", "PointsForCatchingMob": 5,
  "InitialPoisonOnStartEvent": 10, "PoisonInScoreBar": 5})";
// Keeps the feature unlocked but plans no event, so whatever a game started with it still shows or
// pays must come from the save.
constexpr const char* kNothing = R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\"}"})";

// The game that most tests play. It fails the test in its constructor if the hotel can't be
// reached, so the test bodies may assume a playing session.
struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save, const char* remote = kBugs) : StartedGame(save.path, remote) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    // With every wait at zero an invitation may come at the first chance. Tests about waiting
    // raise single fields again afterwards.
    The<Moments>().pace = {0, 0, 0, 0, 0};
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without the tutorial that had begun
  }
  LiveEvents& Events() const { return The<LiveEvents>(); }
  const ModularEventsSaveData& Record() const { return Events().Record(); }
  // Gives null while no popup of this type is open, which is why callers poll it with Until before
  // they use the result.
  template <class T>
  T* FindPopup() const {
    return The<UIController>().PopupManager().FindOpen<T>();
  }
  // Answers the invitation by closing it; closing is enough to begin the event. It needs an event
  // that is due and a pace that lets the invitation through, otherwise the first REQUIRE fails.
  void StartEvent() {
    REQUIRE(Until([this] { return FindPopup<InvitationPopup>() != nullptr; }));
    The<UIController>().PopupManager().CloseAll();
    REQUIRE(Until([this] { return Events().IsInProcess(); }));
  }
  /// Nothing is left to buy in the hotel, and there is no further prestige.
  void FinishHotel() {
    // The order matters: furnished is set before the journey, and UnlockAll must act on the hotel
    // that the journey has opened, not on the one before it.
    furnished = {HotelId::Hotel_1};
    REQUIRE(Travel(HotelId::Hotel_1));
    UnlockAll(*Session().Hotel);
    // Waits this long keep offers from opening during the test.
    The<Moments>().pace.afterStart = The<Moments>().pace.betweenOffers = 1e6f;
    The<HotelData>().prestigeLevel = 2;
    The<HotelData>().upgradeLevel = 100;
  }
  float Gems() const { return The<Wallet>().GetValue(Currency::Gem); }
  // Counts only among the reports that the publisher still lists as recent, comparing names
  // through the projection.
  auto CountReports(const char* name) const {
    return std::ranges::count(kit.publisher.RecentReports(), name, &kit::Report::name);
  }
  // Returns the first report of that name in the list, or fails the test if there is none. The
  // reference points into the publisher's own list, so read it at once and don't keep it over
  // further steps.
  const kit::Report& FindReport(const char* name) const {
    const auto found = std::ranges::find(kit.publisher.RecentReports(), name, &kit::Report::name);
    REQUIRE(found != kit.publisher.RecentReports().end());
    return *found;
  }
};

}  // namespace

TEST_CASE("an event begins with its invitation, pays once when it is over, and leaves nothing to the next") {
  const tests::TemporaryFolder save;
  float gems = 0;
  {
    // The scope ends the first game before the second one opens the same folder.
    Player player(save);
    player.StartEvent();
    CHECK(player.Events().Tools() == 10);
    CHECK(player.Record().number == 1);
    // The journey runs the filling-up a second time on a complete record. Nineteen rivals
    // afterwards, twenty participants with the player, show that none were added twice.
    REQUIRE(player.Travel(HotelId::Hotel_1));  // opening a hotel adds what the event may still lack
    REQUIRE(player.Until([&player] { return player.Events().IsInProcess(); }));
    CHECK(player.Record().rivals.size() == 19);
    player.Events().AddVictoryPoints(45);  // two goals: tokens, and 5 gems
    player.Step(5);
    CHECK(player.Events().hasAlert.Value());
    // Read before the end, while both goals are reached but unclaimed. The end then has to add the
    // goal's 5 gems and whatever gems the place brings.
    gems = player.Gems();

    player.Skip(engine::TimeSpan::FromHours(3));
    REQUIRE(player.Until([&] { return player.FindPopup<RewardClaimPopup>() != nullptr; }));
    CHECK(player.Record().place > 0);
    // The band is null for a place without prizes, and Find gives null when the band holds no
    // gems. Both cases count as 0 here.
    const PlaceBand* band = Ranking::FindBand(player.Record(), player.Record().place);
    const float* won = band ? band->prizes.Find("Gem") : nullptr;
    gems += 5 + (won ? *won : 0);
    CHECK(player.Gems() == gems);
    CHECK_FALSE(player.Events().IsInProcess());
  }
  Player player(save, kNothing);  // the game was closed before the result was taken
  REQUIRE(player.Until([&] { return player.FindPopup<RewardClaimPopup>() != nullptr; }));
  // The prizes were booked before the popup was shown, so the restart shows the result again
  // without paying again.
  CHECK(player.Gems() == gems);
  const auto close = [&] {
    const auto* popup = player.FindPopup<RewardClaimPopup>();
    if (popup) popup->GetNode().Find("Card/Content/Claim")->Need<engine::Button>().onClick.Raise();
  };
  // Claim merely acknowledges the result: the record is emptied and its stage returns to None, but
  // the gems stay as they were and the event number is kept.
  close();
  REQUIRE(player.Until([&] { return player.Record().stage == EventStage::None; }));
  CHECK(player.Record().goals.empty());
  CHECK(player.Record().number == 1);
  CHECK(player.Gems() == gems);
}

TEST_CASE("nobody is invited to the last minutes of an event") {
  const tests::TemporaryFolder save;
  std::string remote = kBugs;
  // The event then runs from 11:00 to 12:10 while the clock starts at 12:00, so it is due but has
  // ten minutes left. Both times have five characters, so the JSON around them stays intact.
  remote.replace(remote.find("14:00"), 5, "12:10");
  Player player(save, remote.c_str());
  player.Step(300);
  CHECK(player.Record().stage == EventStage::None);
  CHECK_FALSE(player.FindPopup<InvitationPopup>());
}

TEST_CASE("an invitation keeps its distance from an advert that came first") {
  const tests::TemporaryFolder save;
  Player player(save);
  // The fixture has set all waits to 0, and with those an interruption would hold nothing back.
  // These two make the advert matter.
  The<Moments>().pace.calm = The<Moments>().pace.betweenPopups = 5;
  // Waits until the invitation is already planned, so that the advert comes between the plan and
  // its showing.
  REQUIRE(player.Until(
      [] { return The<GameEventsService>().IsEventSheduled(GameEventType::ModularEventStart, The<GameSession>()); }));
  The<Moments>().NoteInterruption();  // an advert
  player.Step(120);
  CHECK_FALSE(player.FindPopup<InvitationPopup>());
  // The invitation was only put off, so it must still come by itself once the waits are over.
  player.StartEvent();
}

TEST_CASE("adverts don't delay an invitation: unasked ones wait for it, and those that the player chose don't count") {
  const tests::TemporaryFolder save;
  Player player(save);
  Moments& moments = The<Moments>();
  player.kit.adverts.pace.firstInterstitial = player.kit.adverts.pace.betweenInterstitials = 0;
  Ads::SetRewardedWatched();
  moments.pace.stillness = 1e6;  // he never stands still
  REQUIRE(player.Travel(HotelId::Hotel_1));
  player.Step(600);
  // Rules out a missing calm as the reason for the delay: the invitation is now held back by the
  // stillness alone.
  REQUIRE(moments.IsCalm());
  // A task that is done at once has shown nothing, so the unasked advert gave way to the waiting
  // invitation.
  CHECK(Ads::ShowInterstitialAd(Ads::AD_INTERSTITIAL_UP).IsDone());

  const auto chosen = Ads::ShowRewardsAd("ride");
  REQUIRE(player.Until([&] { return chosen.IsDone(); }));
  // Set after the chosen advert has ended. Had that advert counted as an interruption, popups
  // would now have to keep 5 from it and the next check would fail.
  moments.pace.betweenPopups = 5;
  CHECK(moments.ArePopupsApart());

  moments.pace = {0, 0, 0, 0, 0};
  player.StartEvent();
  player.Step(10);
  // With the event begun nothing is waiting any more, so the same call now starts an advert, which
  // is still running when it is asked.
  CHECK_FALSE(Ads::ShowInterstitialAd(Ads::AD_INTERSTITIAL_UP).IsDone());
}

TEST_CASE("the lesson points at the nearest creature, until any one is caught, in whichever hotel") {
  // Built without Player, whose constructor completes every tutorial, including the lesson under
  // test. The hotel is furnished in the callback, before the game starts.
  tests::StartedGame game({}, kBugs, [](tests::StartedGame& game) { game.furnished = {HotelId::Hotel_1}; });
  game.CompleteAllLessonsBut(TutorialStateNew::MobCatchEvent);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<Moments>().pace = {0, 0, 0, 0, 0};
  REQUIRE(game.Until([] { return The<UIController>().PopupManager().FindOpen<InvitationPopup>() != nullptr; }));
  The<UIController>().PopupManager().CloseAll();
  // A reference to the live list, so the Until below sees creatures that appear later.
  const auto& creatures = The<GameSession>().GetNode().Need<Hunt>().Creatures();
  REQUIRE(game.Until([&] { return creatures.size() > 1; }));
  const engine::Node& last = creatures.back()->GetNode();
  // Standing on the last creature makes it the nearest one. If the arrow simply took the first of
  // the list, this would show it.
  The<GameSession>().Hotel->playerCharacter->GetNode().SetPosition(last.Position());
  The<Wallet>().TryWithdraw({Currency::EventToolCockroach, 10}, {});  // without tools it can't be caught
  const auto isPointedAt = [&] { return last.GetBelow<LessonArrow>() != nullptr; };
  REQUIRE(game.Until(isPointedAt));
  // The test case runs from its beginning once for each subcase, so the final count of reports
  // applies to both ways separately.
  SUBCASE("in this hotel") {
    // Five points are what one catch brings, and they end the lesson without a chase.
    The<LiveEvents>().AddVictoryPoints(5);
    CHECK(game.Until([&] { return !isPointedAt(); }));
  }
  SUBCASE("in the next hotel") {
    game.Step(120);  // until the camera is back
    // The node that isPointedAt looks at belongs to the hotel left here, so this branch relies on
    // the report instead of the arrow.
    REQUIRE(game.Travel(HotelId::Hotel_2));
    The<LiveEvents>().AddVictoryPoints(5);
    game.Step(2);
  }
  const auto isCatch = [](const kit::Report& report) {
    // The letter after "030_" is the Cyrillic Es (U+0421), not a Latin C. Retyping it as C looks
    // the same but would match nothing. The name is tested first, so texts.at(1) isn't reached for
    // reports of other kinds.
    return report.name == "tutorial_step" && report.texts.at(1) == "030_\u0421ockroachCatch";
  };
  CHECK(std::ranges::count_if(game.kit.publisher.RecentReports(), isCatch) == 1);
}

TEST_CASE("adverts come again when an event has passed without its invitation") {
  const tests::TemporaryFolder save;
  std::string later = kBugs;
  later.replace(later.find("11:00"), 5, "13:00");
  Player player(save, later.c_str());
  The<Moments>().pace.stillness = 1e6f;  // he is on his way
  Ads::SetRewardedWatched();
  player.kit.adverts.pace.firstInterstitial = 0;
  // Tries to show an unasked advert and tells whether one is on screen. Detach lets it run on, so
  // that IsShowing can be asked at once.
  const auto comesAdvert = [&player] {
    player.Step(5);
    Ads::ShowInterstitialAd(Ads::AD_INTERSTITIAL_UP).Detach();
    return Ads::IsShowing();
  };
  player.Step(120);
  // The clock passes 13:00, so the event is due, but the player's motion holds its invitation
  // back, and the pending invitation holds back the advert.
  player.Skip(engine::TimeSpan::FromHours(1));
  REQUIRE(player.Events().MustInvite());
  REQUIRE_FALSE(comesAdvert());
  // Now it is past 16:00 and the event ended at 14:00. An invitation still counted as pending
  // would block adverts for good.
  player.Skip(engine::TimeSpan::FromHours(3));  // the event has passed without him
  CHECK(comesAdvert());
}

TEST_CASE("a price tag that the player reaches during a catch takes his money afterwards") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.furnished = {HotelId::Hotel_1};
  REQUIRE(player.Travel(HotelId::Hotel_1));
  player.StartEvent();
  // Offers would otherwise open over the chase.
  The<Moments>().pace.afterStart = The<Moments>().pace.betweenOffers = 1e6f;
  player.Step(120);
  const auto tags = player.Session().Hotel->GetNode().GetAllBelow<UnlockZone>();
  const auto tag = std::ranges::find_if(tags, &UnlockZone::IsShown);
  REQUIRE(tag != tags.end());
  // Few enough dollars to follow exactly: 5 as long as the tag has taken nothing, less as soon as
  // it has.
  The<Wallet>().SetValue(Currency::Dollar, 5);
  const auto money = [] { return The<Wallet>().GetValue(Currency::Dollar); };
  const auto& creatures = player.Session().GetNode().Get<Hunt>()->Creatures();
  // A copy of the list's entry, because the list changes when this creature is caught and another
  // takes its place.
  const auto creature = creatures.at(0);
  const std::size_t atStart = creatures.size();
  player.Events().Edit([](ModularEventsSaveData& record) {
    // Assigning a fresh Rival with name and score also drops the points that were still planned
    // for it. All stay at 1, so the 5 points of a single catch lead to place 1.
    for (Rival& rival : record.rivals) rival = {.name = rival.name, .score = 1};  // a catch passes all
  });
  // Puts player and creature on one spot before every step, so that the creature can't run out of
  // reach. It stops at the catch or after the given number of steps, whichever comes first.
  const auto chaseTo = [&](engine::vec3 place, int steps) {
    for (int i = 0; i < steps && !creature->IsCaught(); ++i) {
      player.Session().Hotel->playerCharacter->GetNode().SetPosition(place);
      creature->GetNode().SetPosition(place);
      player.Step();
    }
  };
  // Begins the catch where the creature is. The next call moves both onto the price tag while the
  // catch is still going on.
  chaseTo(creature->GetNode().Position(), 5);
  chaseTo((*tag)->GetNode().Position(), 120);
  REQUIRE(creature->IsCaught());
  CHECK(creatures.size() == atStart);  // the next one runs already
  CHECK(player.Events().VictoryPoints() == 5);
  // Though he stands on the tag, the money is untouched at the moment of the catch. It must go
  // afterwards without a further move of his.
  CHECK(money() == 5);
  CHECK(player.Until([&] { return money() < 5; }));

  const std::string& report = player.FindReport("weapon_spend").texts.at(0);
  CHECK(report.starts_with(R"({"place_new":1,)"));  // the place that this catch has earned
}

TEST_CASE("the tip that a tool is missing goes with the event") {
  const tests::TemporaryFolder save;
  // Declared before player and so destroyed after it, because the subscription below writes to it.
  bool isShown = false;
  Player player(save);
  player.furnished = {HotelId::Hotel_1};
  REQUIRE(player.Travel(HotelId::Hotel_1));
  player.StartEvent();
  // Has to follow StartEvent, since the start of the event hands out tools and would fill the
  // purse again.
  The<Wallet>().SetValue(Currency::EventToolCockroach, 0);
  The<ReactiveData>().ShowEventNoToolTip.SubscribeWithSkip({[&isShown](bool isNow) { isShown = isNow; }});
  const engine::Node& creature = player.Session().GetNode().Get<Hunt>()->Creatures().at(0)->GetNode();
  // The creature moves, so the player is put back on it at each poll until the tip appears.
  // Without a tool he can't catch it, which keeps the reference to its node usable.
  REQUIRE(player.Until([&] {
    player.Session().Hotel->playerCharacter->GetNode().SetPosition(creature.Position());
    return isShown;
  }));
  player.Skip(engine::TimeSpan::FromHours(3));
  CHECK(player.Until([&] { return !isShown; }));
}

TEST_CASE("without a connection the ranking is explained after a later catch") {
  // Built without Player, as the ranking lesson must still be open.
  tests::StartedGame game({}, kBugs);
  game.CompleteAllLessonsBut(TutorialStateNew::EventLeaderboard);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<Moments>().pace = {0, 0, 0, 0, 0};
  LiveEvents& events = The<LiveEvents>();
  REQUIRE(game.Until([] { return The<UIController>().PopupManager().FindOpen<InvitationPopup>() != nullptr; }));
  The<UIController>().PopupManager().CloseAll();
  REQUIRE(game.Until([&] { return events.IsInProcess(); }));
  // Closes popups at each poll, since an offer left open would stand in the lesson's way. Asking
  // it therefore changes the game.
  const auto isTaught = [] {
    The<UIController>().PopupManager().CloseAll();  // offers
    return The<TutorialService>().CurrentTutorialState() == TutorialStateNew::EventLeaderboard;
  };
  const auto goCatch = [&] {
    events.AddVictoryPoints(5);
    events.OnCaught.Raise({});
  };
  // Assigns the whole struct, so its other fields fall back to their defaults too.
  The<NetworkTimeData>() = {.enabled = true};  // the time must come from a server, and there is none
  goCatch();
  // Until gives false when its time runs out, so this waits the full limit to show that the lesson
  // doesn't come.
  CHECK_FALSE(game.Until(isTaught));
  // Restoring the time alone isn't what the test expects to teach: a second catch follows, as the
  // title says.
  The<NetworkTimeData>().enabled = false;
  goCatch();
  CHECK(game.Until(isTaught));
}

TEST_CASE("an event that a server switches off is hidden, and still paid when its time is over") {
  const tests::TemporaryFolder save;
  float gems = 0;
  {
    Player player(save);
    player.StartEvent();
    player.Events().AddVictoryPoints(45);
    // Read while the goals are still unclaimed, so the later payment shows as a difference.
    gems = player.Gems();
  }
  {
    Player player(save, kNothing);  // switched off: hidden, and still owed
    player.Step(60);
    CHECK_FALSE(player.Events().IsInProcess());
    // Hidden and ended are two things: IsInProcess is false, yet the stage stays Running, because
    // the reached goals still have to be paid at the end.
    CHECK(player.Record().stage == EventStage::Running);
    CHECK(player.Gems() == gems);
    player.Skip(engine::TimeSpan::FromHours(3));
    CHECK(player.Until([&] { return player.Record().stage == EventStage::Paid; }));
    // At least 5 from the second goal; the place may add gems of its own, hence no exact amount.
    CHECK(player.Gems() >= gems + 5);
  }
}

TEST_CASE("an event saved by another release goes on, gets what its record lacks, and pays nothing twice") {
  const std::string running = R"("EventIsActive": true, "ModularEventType": 1, "EventsUnlocked": true,
    "EventStartDateTime": "2026-01-05T12:00:00+00:00", "EventEndDateTime": "2026-01-05T14:00:00+00:00")";
  const std::string goal = R"({"GoalsReward": {"RewardType": 1, "Reward": {"currency": 2, "value": 3.0},
    "SkinReward": 0, "eventsVictoryPercentToGet": 15}, "RewardState": 1, "IsFirstTimeReached": true})";
  // The tokens that the goals are still expected to pay. A record without goals gets them anew
  // with the first one unclaimed, which is worth 3.
  float tokens = 3;
  std::string record;
  SUBCASE("its record tells only that it runs") { record = running; }
  SUBCASE("its record writes goals, places and rivals in another way") {
    tokens = 0;  // they were taken
    record = running + R"(, "BugBotsInfo": {"InfosType1": [], "InfosType2": [], "InfosType3": []}, "GoalsInfo": [)" +
             goal + R"(], "CompetitionRewards": [{"To": 20, "From": 1, "PlaceType": 3, "Reward": []}])";
  }
  const tests::TemporaryFolder save;
  {
    Player player(save);
    player.StartEvent();
    player.Events().AddVictoryPoints(45);
    // Replaces the whole record after the event was played. The fragments above lack the outer
    // braces so that they can be joined.
    Saved<std::string>("ModularEventsSaveData").Set("{" + record + "}");
  }
  Player player(save);
  REQUIRE(player.Until([&] { return player.Events().IsInProcess(); }));
  // None of the replaced records holds points, so the 45 must be kept outside this record.
  CHECK(player.Events().VictoryPoints() == 45);
  CHECK(player.Record().goals.size() == 7);
  CHECK(std::ssize(player.Record().rivals) + 1 >= player.Events().Data().participants);
  // The second record brings a single band for places 1 to 20, and the five of the game's own
  // table have to take its place.
  CHECK(player.Record().places.size() == 5);
  player.Skip(engine::TimeSpan::FromHours(3));
  REQUIRE(player.Until([&] { return player.Record().stage == EventStage::Paid; }));
  const PlaceBand* band = Ranking::FindBand(player.Record(), player.Record().place);
  REQUIRE(band);
  const float* ofPlace = band->prizes.Find("Token");
  const float* won = player.Record().won.Find("Token");
  // Exact on purpose: a goal paid twice would give 3 tokens too many in the second case, where the
  // expected amount is that of the place alone.
  CHECK((won ? *won : 0) == tokens + (ofPlace ? *ofPlace : 0));
}

TEST_CASE("an event that began while the device had a wrong date is over as soon as that is right") {
  const tests::TemporaryFolder save;
  {
    std::string nextYear = kBugs;
    // Turns each 2026 into 2027 by its last digit. The loop ends because a changed year no longer
    // matches the search.
    for (auto at = nextYear.find("2026"); at != std::string::npos; at = nextYear.find("2026")) nextYear[at + 3] = '7';
    Player player(save, nextYear.c_str());
    // From noon of 5 January 2026 to noon of 5 January 2027, which lies within the shifted hours
    // from 11:00 to 14:00.
    player.Skip(engine::TimeSpan::FromDays(365));
    player.StartEvent();
  }
  // The clock of a new game starts in 2026 again, so the saved event now lies a year ahead. It
  // must be closed at once instead of waiting for an end in 2027.
  Player player(save, kNothing);
  CHECK(player.Until([&] { return player.Record().stage == EventStage::Paid; }));
}

TEST_CASE("the publisher hears which page the player looks at, and which goals the end has paid") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  player.Events().AddVictoryPoints(40);
  player.Step(5);
  Ask(ShowEvent{});
  REQUIRE(player.Until([&] { return player.FindPopup<EventPopup>() != nullptr; }));
  CHECK(player.FindReport("hunt_start").texts.at(1).find(R"("hunt":{"active":"cockroach")") != std::string::npos);
  CHECK(player.CountReports("hunt_open") == 1);
  // The steps after each press give the page time to change and its report time to go out.
  const auto press = [&player](const engine::Node& button) {
    button.Need<engine::Button>().onClick.Raise();
    player.Step(60);
  };
  EventPopup& popup = *player.FindPopup<EventPopup>();
  press(popup.InfoButton());
  press(popup.InfoButton());
  CHECK(player.CountReports("hunt_open") == 1);  // the explanation lay over it
  press(popup.InfoButton());
  press(popup.GoalsButton());
  CHECK(player.CountReports("goals_open") == 0);  // his points stand exactly on a goal: he hasn't begun the next one
  press(popup.RankingButton());
  CHECK(player.CountReports("hunt_open") == 2);
  // 45 points lie beyond the goal at 40, so the next goal has begun and its page is reported.
  player.Events().AddVictoryPoints(5);
  press(popup.GoalsButton());
  CHECK(player.CountReports("goals_open") == 1);
  Rewards ofGoals;
  // Adds up by currency name, so that the sums can be compared with Rewards. A goal paid twice
  // would appear as 6 tokens instead of 3.
  The<GameEventSystem>().Listener.Add([&ofGoals](const IEvent& evt) {
    const auto* change = evt.As<CurrencyChangeEvent>();
    if (change && change->place == "goal_reward")
      ofGoals[std::string(engine::ToName(change->currency))] += change->amount;
  });
  player.Skip(engine::TimeSpan::FromHours(3));
  REQUIRE(player.Until([&] { return player.Record().stage == EventStage::Paid; }));
  CHECK(ofGoals == Rewards{{"Token", 3}, {"Gem", 5}});
  CHECK(player.CountReports("goals_reward_get") == 2);

  const PlaceBand* band = Ranking::FindBand(player.Record(), player.Record().place);
  const float* gems = band ? band->prizes.Find("Gem") : nullptr;
  const auto told = engine::Json::parse(player.FindReport("hunt_end").texts[0]);
  // The 5 gems of the goal came into the wallet too, but the report names the place's gems alone.
  CHECK(told["hard"] == (gems ? *gems : 0));  // without those of the goals
}

TEST_CASE("an event that has begun goes on when the calendar plans another one") {
  const tests::TemporaryFolder save;
  {
    Player player(save);
    player.StartEvent();
    player.Events().AddVictoryPoints(45);
  }
  // The bat event covers the present hour, while the bug event is enabled without any times. The
  // saved event must keep its type and end from its own record.
  Player player(save, R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\"}", "EnableEventBug": 1,
    "EnableEventBat": 1, "StartTimeEventBat": "05.01.2026 11:00", "FinishTimeEventBat": "05.01.2026 14:00"})");
  CHECK(player.Until([&] { return player.Events().IsInProcess(); }));
  CHECK(player.Record().type == ModularEventType::CockroachCatch);
  // Still the 10 of the start: going on is not a new start, so no second gift of tools.
  CHECK(player.Events().Tools() == 10);
  CHECK(player.Events().VictoryPoints() == 45);
}

TEST_CASE("a developer begins an event at once, and ends it within a minute") {
  const tests::TemporaryFolder save;
  // The event is planned for February and the clock stands in January, so without the developer's
  // button nothing would begin.
  Player player(save, R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\"}", "EnableEventBug": 1,
    "StartTimeEventBug": "05.02.2026 11:00", "FinishTimeEventBug": "05.02.2026 14:00"})");
  The<Moments>().pace.calm = 1000;
  player.Step(60);
  CHECK(player.Record().stage == EventStage::None);
  FindDeveloperOption("StartHuntEvent").Press(0);
  player.StartEvent();
  // The length is the button's own; the calendar's hours from 11:00 to 14:00 would leave at most
  // three.
  CHECK(player.Events().TimeLeft().TotalHours() > 9);
  FindDeveloperOption("FinishHuntEvent").Press(0);
  player.Skip(engine::TimeSpan::FromSeconds(61));
  CHECK(player.Until([&] { return player.Record().stage == EventStage::Paid; }));
}

TEST_CASE("a goal is paid once, and a costume that the player owns is paid out in gems") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  // Enough points to reach the last goal, the one with the costume.
  player.Events().AddVictoryPoints(360);
  const std::size_t last = player.Record().goals.size() - 1;
  const PlayerSkinType costume = player.Events().Kind()->goalCostume;
  // The costume is owned before the claim and the gems are read after that, so the difference of
  // 40 comes from the claim alone.
  The<PlayerService>().SkinController().UnlockSkin(costume, "test");
  const float gems = player.Gems();
  ClaimGoal(last);
  // Claiming again must change nothing, so exactly 40 gems are added by the two calls.
  ClaimGoal(last);
  CHECK(player.Gems() == gems + 40);
  CHECK(player.Record().goals[last].isClaimed);

  The<UIController>().PopupManager().DropAll();
  Ask(ShowEvent{});
  REQUIRE(player.Until([&] { return player.FindPopup<EventPopup>() != nullptr; }));
  player.FindPopup<EventPopup>()->GoalsButton().Need<engine::Button>().onClick.Raise();
  player.Step(60);
  // The rows run from the highest goal down, so the last row found belongs to goals[0]. The checks
  // around the press confirm it.
  const GoalRow& lowest = *player.FindPopup<EventPopup>()->GetNode().GetAllBelow<GoalRow>().back();
  CHECK(!player.Record().goals[0].isClaimed);
  lowest.GetNode().Find("Card/Collect")->Need<engine::Button>().onClick.Raise();
  CHECK(player.Record().goals[0].isClaimed);
  player.FindPopup<EventPopup>()->ShowRanking();  // resets the remembered page
}

TEST_CASE("a costume that the player owns is also paid out in gems when the end of the event pays it") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  player.Events().AddVictoryPoints(360);
  const PlayerSkinType costume = player.Events().Kind()->goalCostume;
  The<PlayerService>().SkinController().UnlockSkin(costume, "test");
  // Claims all goals but the last, leaving the costume to the end of the event. Comparing i + 1
  // avoids subtracting from an unsigned size, which would wrap if it were 0.
  for (std::size_t i = 0; i + 1 < player.Record().goals.size(); ++i) ClaimGoal(i);
  const float gems = player.Gems();
  player.Skip(engine::TimeSpan::FromHours(3));
  REQUIRE(player.Until([&] { return player.Record().stage == EventStage::Paid; }));
  const PlaceBand* band = Ranking::FindBand(player.Record(), player.Record().place);
  const float* ofPlace = band ? band->prizes.Find("Gem") : nullptr;
  CHECK(player.Gems() == gems + 40 + (ofPlace ? *ofPlace : 0));
  // The list of winnings must not promise a costume when gems were paid in its stead.
  CHECK_FALSE(player.Record().won.Contains(std::string(engine::ToName(costume))));
}

TEST_CASE("points fill the bar, and each full bar pays once") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  const auto gain = [](int points) { The<ReactiveData>().AddEventPoints.Notify({points, {}, "test"}); };
  gain(12);  // the first bar takes 10
  gain(20);  // enough for the second bar, too, which takes 15
  // Points are only gathered at this moment. Bars are taken off one after another as the game
  // steps.
  CHECK(player.Record().points == 32);
  player.Step(60 * 6);
  // 32 points less 10 for the first bar and 15 for the second leave 7. Two bars at 5 tools each
  // raise the 10 tools of the start to 20, and the stage goes from 1 to 3.
  CHECK(player.Record().points == 7);
  CHECK(player.Record().barStage == 3);
  CHECK(player.Events().Tools() == 20);
  gain(200);  // the next bars take 20 and 25, all later ones 30
  player.Step(60 * 12);
  // 7 + 200 = 207; less 20 and 25 leaves 162, and five bars of 30 take 150 of that, so 12 remain.
  // The stage stops at 5, the last size, however many bars follow.
  CHECK(player.Record().points == 12);
  CHECK(player.Record().barStage == 5);
}

TEST_CASE("a bar that was full when the game was closed is paid at the next start") {
  const tests::TemporaryFolder save;
  {
    Player player(save);
    player.StartEvent();
    // Exactly the size of the first bar. No step follows, so the game closes before the bar is
    // paid.
    The<ReactiveData>().AddEventPoints.Notify({10, {}, "test"});
  }
  // The bare game instead of Player, whose constructor would reopen the hotel before the check. 15
  // tools are the 10 of the start and 5 for the bar.
  tests::StartedGame game(save.path, kBugs);
  REQUIRE(game.Until([&game] { return game.IsPlaying(); }));
  CHECK(game.Until([] { return The<LiveEvents>().Tools() == 15; }));
}

TEST_CASE("a partial payment for an event's zone outlives the visit to the hotel, and comes back after the event") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.FinishHotel();
  player.StartEvent();
  // Looks the zones up anew each time, because a journey or the end of the event replaces or
  // removes them and older pointers would not do.
  const auto findZones = [&] {
    auto zones = player.Session().GetNode().GetAllBelow<UnlockZone>();
    std::erase_if(zones, [](UnlockZone* zone) { return !zone->GetPlacement().starts_with("hunteventendgame_"); });
    return zones;
  };
  // Cost() goes down with each payment, so this sum is what is still to pay for both zones.
  const auto left = [&] {
    float sum = 0;
    for (const UnlockZone* zone : findZones()) sum += zone->Cost()->prices[0].value;
    return sum;
  };
  REQUIRE(findZones().size() == 2);
  CHECK(findZones()[0]->GetNode().Find("Tag/EventPoints/Sign")->IsActiveSelf());
  const float price = left();
  player.Step(60);  // until they have grown
  // All the money the player has goes into the first zone and still doesn't finish it, so the
  // payment stays partial.
  The<Wallet>().SetValue(Currency::Dollar, 1000);
  player.Session().Hotel->playerCharacter->GetNode().SetPosition(findZones()[0]->GetNode().Position());
  CHECK(player.Until([&] { return left() == price - 1000; }));
  REQUIRE(player.Travel(HotelId::Hotel_1));
  // The zones may appear some time after the hotel has opened, hence the wait before they are
  // summed up.
  REQUIRE(player.Until([&] { return findZones().size() == 2; }));
  CHECK(left() == price - 1000);

  // Listening begins after the payment was made, so only the money that comes back is counted.
  float returned = 0;
  The<GameEventSystem>().Listener.Add(engine::Handler<const IEvent&>([&returned](const IEvent& evt) {
    const auto* change = evt.As<CurrencyChangeEvent>();
    if (change && change->place == "EventZones") returned += change->amount;
  }));
  player.Skip(engine::TimeSpan::FromHours(3));
  CHECK(player.Until([&] { return returned > 0; }));
  CHECK(returned == 1000);
  CHECK(findZones().empty());
}

TEST_CASE("an event without price tags for finished hotels ends like any other") {
  const tests::TemporaryFolder save;
  std::string remote = kBugs;
  // Inserted right behind the opening brace; the comma at its end keeps the document valid.
  remote.insert(1, R"("HundEventEndGameZoneCostList": "[]", )");
  Player player(save, remote.c_str());
  player.FinishHotel();
  player.StartEvent();
  player.Skip(engine::TimeSpan::FromHours(3));
  CHECK(player.Until([&] { return player.Record().stage == EventStage::Paid; }));
}

TEST_CASE("a player who leaves the hotel without answering the invitation is asked again, but not after the end") {
  const tests::TemporaryFolder save;
  Player player(save);
  const auto isInvited = [&] { return player.FindPopup<InvitationPopup>() != nullptr; };
  REQUIRE(player.Until(isInvited));
  // Leaving with the popup open is not an answer, unlike closing it, so the event must not have
  // begun.
  REQUIRE(player.Travel(HotelId::Hotel_1));
  CHECK_FALSE(player.Events().IsInProcess());
  CHECK(player.Until(isInvited));
  // The second invitation belongs to the same event, so the number doesn't go up.
  CHECK(player.Record().number == 1);
  player.Skip(engine::TimeSpan::FromHours(3));
  REQUIRE(player.Until([&] { return player.FindPopup<RewardClaimPopup>() != nullptr; }));
  CHECK_FALSE(isInvited());
}

TEST_CASE("invalid values from a server leave the game's own in place, and skip one event only") {
  const tests::TemporaryFolder save;
  Player player(save, kNothing);
  TessomGameConfig remote;
  remote.EnableEventBug = remote.EnableEventBat = 1;
  remote.StartTimeEventBug = "yesterday";
  // Days, hours and minutes without a leading zero are accepted: this means 9:07. The bug event
  // above has no readable start and is the one to be skipped.
  remote.StartTimeEventBat = "5.1.2026 9:7";
  remote.FinishTimeEventBat = "6.1.2026 9:7";
  // One value is refused and the next one taken, to show that a bad number doesn't spoil its
  // neighbours.
  remote.InitialPoisonOnStartEvent = 1001;
  remote.PoisonInScoreBar = 7;
  remote.SettingScoreBar = R"({"pointsSettungsList": [{"stage": "1", "count": "0"}]})";
  remote.EventGoalsSettinsBat =
      R"({"goalsSettungsList": [{"stage": "1", "score": "7", "rewardType": "gem", "rewardCount": "3"}]})";
  remote.EventGoalsSettinsBug = "no document";
  remote.EventGoalsSettinsTurkey =
      R"({"goalsSettungsList": [{"stage": "1", "score": "7", "rewardType": "skin", "rewardCount": "12"}]})";
  remote.EventCompetiotionSettinsTurkey = R"({"competiotionSettungsList": [
      {"flom": "1", "to": "1", "skin": "12", "gem": "9", "tokens": "0", "showPrize": "1"}]})";
  remote.EventCompetiotionSettinsBat = R"({"competiotionSettungsList": [
      {"flom": "1", "to": "1", "skin": "0", "gem": "9", "tokens": "0"},
      {"flom": "2", "to": "2", "skin": "0", "gem": "8", "tokens": "0"},
      {"flom": "3", "to": "3", "skin": "0", "gem": "7", "tokens": "0"},
      {"flom": "4", "to": "10", "skin": "0", "gem": "6", "tokens": "0"},
      {"flom": "11", "to": "1000000", "skin": "0", "gem": "0", "tokens": "5"}, {"flom": "later"}]})";
  // Works on a copy, so the game's own values remain for comparison.
  LiveEventsData data = player.Events().Data();
  data.FillRemote(remote);
  CHECK(data.toolsAtStart == player.Events().Data().toolsAtStart);
  CHECK(data.toolsInBar == 7);
  CHECK(data.barSizes == player.Events().Data().barSizes);
  CHECK(data.Find(ModularEventType::CockroachCatch)->goals.size() == 7);
  CHECK(data.Find(ModularEventType::CockroachCatchHelloween)->goals.at(0).points == 7);
  const std::string costume(engine::ToName(static_cast<PlayerSkinType>(12)));
  CHECK(data.Find(ModularEventType::Thanksgiving)->goals.at(0).prizes == Rewards{{costume, 1}});
  CHECK(data.Find(ModularEventType::Thanksgiving)->places.at(0).prizes == Rewards{{costume, 1}, {"Gem", 9}});
  const auto& places = data.Find(ModularEventType::CockroachCatchHelloween)->places;
  // The sixth row starts at a word instead of a number and is dropped, while the five before it
  // are kept.
  REQUIRE(places.size() == 5);
  CHECK(places[4].to == 1000000);
  // Amounts of 0 leave no entry behind, so this band holds tokens and nothing else.
  CHECK(places[4].prizes == Rewards{{"Token", 5}});
  const auto due = data.FindDue(engine::Date::From(2026, 1, 5, 12));
  REQUIRE(due);
  CHECK(due->type == ModularEventType::CockroachCatchHelloween);
  // The end itself no longer belongs to the event: at 9:07 on the sixth nothing is due.
  CHECK_FALSE(data.FindDue(engine::Date::From(2026, 1, 6, 9, 7)));
}

TEST_CASE("a rival with as many points as the player ranks behind him, and rivals get all points due until the end") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  player.Events().AddVictoryPoints(50);
  // A copy, so the rivals can be replaced without touching the running event.
  LiveEventRecord event = player.Record();
  event.rivals.clear();
  const auto steps = [&](int first, int later) {
    return std::vector<ScoreAdding>{
        {event.start, first}, {event.end, later}, {event.end + engine::TimeSpan::FromHours(1), 500}};
  };
  // Up to the end A has 50 + 0, B has 20 + 40 = 60 and C has 10 + 10 = 20. With the player's 50
  // the order is B, player, A, C.
  event.rivals = {{999, "A", {}, 0, steps(50, 0)}, {999, "B", {}, 0, steps(20, 40)}, {999, "C", {}, 0, steps(10, 10)}};
  // Advancing nine days beyond the end must still leave out the 500 points planned for an hour
  // after it, while those due exactly at the end count.
  The<Ranking>().Advance(event, event.end + engine::TimeSpan::FromDays(9), player.app.random);
  const auto all = The<Ranking>().Participants(event);
  REQUIRE(all.size() == 4);
  CHECK(all[0].name == "B");
  CHECK(all[1].isPlayer);
  CHECK(all[2].name == "A");
  CHECK(all[3].points == 20);
}

TEST_CASE("a server's rivals keep their kinds, though it counts the rows of each from 1") {
  const tests::TemporaryFolder save;
  // ID 1 occurs in all three lists, so an ID alone doesn't identify a row. The different amounts
  // 2, 3 and 4 would reveal a mixed-up kind.
  Player player(save, R"({"EventBotSettings": "{\"BotConfigsType1\": [{\"ID\": 1, \"BotsAmount\": 2}], )"
                      R"(\"BotConfigsType2\": [{\"ID\": 1, \"BotsAmount\": 3}], )"
                      R"(\"BotConfigsType3\": [{\"ID\": 1, \"BotsAmount\": 4}]}"})");
  LiveEventRecord event;
  The<Ranking>().AddRivals(event, player.app.random);
  CHECK(The<Ranking>().CountRivals(event, RivalKind::Follows) == 2);
  CHECK(The<Ranking>().CountRivals(event, RivalKind::Answers) == 3);
  CHECK(The<Ranking>().CountRivals(event, RivalKind::Plans) == 4);
}

TEST_CASE("the ranking calls the player by the name that he gives himself, which he may empty and fill again") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  const auto close = [&player] {
    The<UIController>().PopupManager().CloseAll();
    player.Step(60);
  };
  // Names are cut after 10 characters and marked with two dots. The Ö takes two bytes in UTF-8, so
  // a cut by bytes would come one letter too early. "Pepper Fox" has exactly 10 and stays whole.
  for (const auto& [name, shown] :
       {std::pair("Ötzi the Iceman", "Ötzi the I.."), {"", "You"}, {"Pepper Fox", "Pepper Fox"}}) {
    Ask(character::ShowCharacter{});
    REQUIRE(player.Until([&] { return player.FindPopup<character::CharacterPopup>() != nullptr; }));
    // Found again in every round, since the popup of the round before has been closed.
    const auto* plate = player.FindPopup<character::CharacterPopup>()->GetNode().GetBelow<character::NamePlate>();
    REQUIRE(plate);
    plate->input->Focus();
    plate->input->SetValue(name);
    close();
    Ask(ShowEvent{});
    REQUIRE(player.Until([&] { return player.FindPopup<EventPopup>() != nullptr; }));
    const auto texts = player.FindPopup<EventPopup>()->GetNode().GetAllBelow<engine::Text>();
    CHECK(std::ranges::count(texts, shown, &engine::Text::text) > 0);
    close();
  }
}

TEST_CASE("the ranking shows the points that the player has when he turns to it") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  player.Events().AddVictoryPoints(45);
  Ask(ShowEvent{});
  REQUIRE(player.Until([&] { return player.FindPopup<EventPopup>() != nullptr; }));
  EventPopup& popup = *player.FindPopup<EventPopup>();
  const auto shows = [&popup](const char* points) {
    const auto texts = popup.GetNode().GetAllBelow<engine::Text>();
    return std::ranges::count(texts, points, &engine::Text::text) > 0;
  };
  CHECK(shows("45"));
  popup.ShowGoals();
  // Added while the goals page is in front, so the ranking has to pick up 45 + 1002 = 1047 when it
  // is shown again.
  player.Events().AddVictoryPoints(1002);
  popup.ShowRanking();
  player.Step(5);
  CHECK(shows("1047"));
  CHECK_FALSE(shows("45"));
}

TEST_CASE("places are earned by catches, even by players who join late, and a clear lead holds") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  const struct {
    int hoursLeft, catches, best, worst;
  } cases[] = {{1, 10, 6, 12},  {14, 10, 6, 12}, {14, 32, 1, 4}, {86, 33, 6, 10},
               {86, 50, 6, 10}, {86, 75, 1, 4},  {86, 120, 1, 1}};
  for (const auto& each : cases) {
    // Adds the difference to the wanted total: 10 catches are 50 points, the second case adds 0,
    // and 32 catches add 110 to reach 160.
    player.Events().AddVictoryPoints(each.catches * 5 - player.Events().VictoryPoints());
    std::vector<int> places;
    for (int i = 0; i < 21; ++i) {
      // A fresh record for each round brings newly drawn rivals. A late entry is played by an
      // event that lasts just the hours left. The record carries no points of the player; those
      // set above count.
      LiveEventRecord event{.start = player.Record().start};
      event.end = event.start + engine::TimeSpan::FromHours(each.hoursLeft);
      The<Ranking>().AddRivals(event, player.app.random);
      The<Ranking>().Advance(event, event.end, player.app.random);
      places.push_back(The<Ranking>().PlaceOfPlayer(event));
    }
    std::ranges::sort(places);
    CAPTURE(each.hoursLeft);
    CAPTURE(each.catches);
    // Of the 21 sorted places, indices 2 and 18 leave out the two best and the two worst, so rare
    // draws can't fail the test.
    CHECK(places[2] >= each.best);  // but for the luckiest and the unluckiest
    CHECK(places[18] <= each.worst);
  }
}
