/*
 * Tests a timed event in which rosettes open stages of prizes on a free and a paid track, by
 * running whole games on a virtual clock. Most cases go through Player, which keeps the save
 * folder and the date while games are closed and started again, so progress has to pass through
 * the save. Results are read from the wallet, the popup, the HUD and the reports to the publisher.
 * A round goes from InProgress through LastChance, which a bought track leaves out, to InCooldown
 * and back. The last case feeds remote lists to the configuration alone.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "core/CloudPlayerPrefs.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/ui/Image.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "features/grand_opening/RosetteZones.h"
#include "features/grand_opening/Rosettes.h"
#include "features/grand_opening/OpeningButton.h"
#include "features/grand_opening/OpeningPopup.h"
#include "hotel/Hotel.h"
#include "hotel/Moments.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/Upgraders.h"
#include "ui/UIController.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/UIController.h"

using namespace game;
using namespace game::grand_opening;
using engine::TimeSpan;
using enum EventState;

namespace {

// The same values as in kOn, so the waits below end on the event's own limits. A change here needs
// the same change there.
constexpr int kLength = 600, kLastChance = 200, kPause = 300;  // minutes
// featuresOpenConditions is itself JSON inside a string; the raw literal passes the backslashes on
// to the parser.
constexpr const char* kOn = R"({"featuresOpenConditions": "{\"CascadeEvent\": \"Hotel_1.0\"}",
    "IsCascadingAwardsEnabled": 1, "CascadingEventTimeInMinutes": 600, "CascadingAwardLastChanceTime": 200,
    "CascadingEventRestartTimeInMinutes": 300, "CascadingAwardMaxPlayerLevel": 100000})";

float Balance(Currency currency) { return The<Wallet>().GetValue(currency); }

/// Plays one game after another with the same save; the date goes on in between.
struct Player {
  // Declared before game and so destroyed after it: the folder has to outlast the game that was
  // given its path.
  tests::TemporaryFolder save;
  std::unique_ptr<tests::StartedGame> game;
  // The time at which the next game starts. The running game has its own clock, so Restart and
  // Wait copy the time here before they destroy it.
  engine::Date date = engine::Date::From(2026, 3, 1, 12);

  // Read in Start, so a test that changes it has to restart the game before the new values count.
  std::string remote = kOn;

  Player() { Start(); }
  // Expects game to be empty: make_unique builds the new game before the assignment would destroy
  // an old one, and two would be alive at once.
  void Start() {
    game = std::make_unique<tests::StartedGame>(save.path, remote);
    dynamic_cast<engine::VirtualClock&>(game->app.clock).SetDate(date);
    REQUIRE(game->Until([this] { return game->IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    The<Moments>().pace = {100000, 100000, 100000, 100000, 0};
    game->Step(70);
  }
  // Closes and reopens the game at the same moment. References into the old game, such as an
  // Event() or a RewardItem, are dangling afterwards.
  void Restart() {
    date = game->app.clock.UtcNow();
    game.reset();
    Start();
  }
  // Lets minutes go by either without a running game, so that the next start has to catch up from
  // the save, or inside the running one, which is then stepped to let it react to the new time. A
  // closed wait replaces the game just as Restart does.
  void Wait(int minutes, bool isClosed) {
    if (isClosed) {
      // The clock has to be read before reset destroys it. From 12:00, a wait of 600 makes the
      // next game start at 22:00.
      date = game->app.clock.UtcNow() + TimeSpan::FromMinutes(minutes);
      game.reset();
      return Start();
    }
    game->Skip(TimeSpan::FromMinutes(minutes));
    game->Step(130);
  }
  // Looked up on each call, because a restart puts another service in its place.
  CascadingAwardsService& Event() const { return The<CascadingAwardsService>(); }
  void Earn(int rosettes) const { Event().AddTokens(UpgradeEventType::Room, 1, rosettes, {}); }
};

/// How much of a currency the open stages of a track pay in all.
float SumOf(const CascadingAwardsService& event, Track track, Currency currency) {
  float sum = 0;
  // CurrentStage counts from zero and is itself open, hence <=: at stage 2 the slots 0, 1 and 2
  // pay.
  for (int slot = 0; slot <= event.CurrentStage(); ++slot) {
    const float* count = event.Config().stages[slot].On(track).Find(std::string(engine::ToName(currency)));
    // Find gives null where a stage doesn't pay this currency.
    sum += count ? *count : 0;
  }
  return sum;
}

}  // namespace

// Rounds 1 and 3 end through the last chance; round 2 buys the track and goes straight to the
// pause. Each round compares the gain in the wallet with SumOf, which doesn't look at what was
// claimed, so the total must match however the prizes are split between claims and the payment at
// the end.
TEST_CASE("round after round every prize is paid once and none is lost, also when the game is closed at each change") {
  for (const bool isClosed : {false, true}) {
    CAPTURE(isClosed);
    Player player;
    REQUIRE(player.Event().State() == InProgress);
    for (int round = 1; round <= 3; ++round) {
      CAPTURE(round);
      CHECK(player.Event().CurrentStage() == 0);
      const float gems = Balance(Currency::Gem), tokens = Balance(Currency::Token);
      player.Earn(40 * round);
      // At least the slots 0 to 3 must be open, so that prizes are left to pay after the first one
      // is claimed.
      REQUIRE(player.Event().CurrentStage() > 2);
      auto& first = player.Event().Rewards()[0];
      player.Event().Claim(first, player.Event().ContentOf(first));
      // The same prize again, which must not pay twice. The reference isn't used after this, as
      // Restart would leave it dangling.
      player.Event().Claim(first, player.Event().ContentOf(first));
      if (isClosed) player.Restart();
      // Anything but zero will do; the check at the end of the round then proves that a new round
      // resets it.
      kPaidZones.Set(round);
      const bool isBought = round == 2;
      if (isBought) player.Event().UnlockTrack();
      const auto expected = [&](Currency currency) {
        return SumOf(player.Event(), Track::Free, currency) +
               (isBought ? SumOf(player.Event(), Track::Pro, currency) : 0);
      };
      // Taken before the end, while CurrentStage still belongs to this round; after the pause it
      // is back at 0 and the sum would cover a single stage.
      const float expectedGems = expected(Currency::Gem), expectedTokens = expected(Currency::Token);

      player.Wait(kLength, isClosed);
      // In round 3, LastChance also shows that the purchase of round 2 didn't carry over.
      CHECK(player.Event().State() == (isBought ? InCooldown : LastChance));
      if (!isBought) player.Wait(kLastChance, isClosed);
      CHECK(player.Event().State() == InCooldown);
      CHECK(Balance(Currency::Gem) - gems == expectedGems);
      CHECK(Balance(Currency::Token) - tokens == expectedTokens);
      // Rosettes earned during the pause must neither pay nor count for the next round: after it
      // the gems are unchanged and TokenCount is 0.
      player.Earn(100);
      player.Wait(kPause, isClosed);
      CHECK(player.Event().State() == InProgress);
      CHECK(Balance(Currency::Gem) - gems == expectedGems);
      CHECK(player.Event().TokenCount() == 0);
      CHECK(kPaidZones.Get() == 0);
    }
  }
}

TEST_CASE("the lesson of the grand opening leads from its icon on the HUD to the first prize and the explanation") {
  tests::StartedGame game({}, kOn);
  game.CompleteAllLessonsBut(TutorialStateNew::CascadingAwardsStart);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  int rosettes = 0;
  // doctest runs the case once for each subcase, so rosettes is 0 in the first run and 150 in the
  // second.
  SUBCASE("") {}
  SUBCASE("also when many stages are open already") { rosettes = 150; }
  The<CascadingAwardsService>().AddTokens(UpgradeEventType::Room, 1, rosettes, {});
  The<Moments>().pace = {.afterStart = 0, .calm = 0, .stillness = 0};
  // Looked up anew at each use, since the popup isn't open at first and a kept pointer could
  // outlive it.
  const auto popup = [] { return The<UIController>().PopupManager().FindOpen<OpeningPopup>(); };
  REQUIRE(game.FollowHandUntil([&] { return popup() != nullptr; }));
  CHECK(popup()->FirstPrize());
  REQUIRE(game.FollowHandUntil([&] { return popup() && popup()->IsExplaining(); }));
  CHECK(The<CascadingAwardsService>().Rewards()[0].state == RewardState::Claimed);
  popup()->Close();
  CHECK(game.Until([] { return The<TutorialService>().WasTutorialCompleted(TutorialStateNew::CascadingAwardsStart); }));
}

TEST_CASE("closing the popup during its lesson ends the lesson, and the publisher is told") {
  tests::StartedGame game({}, kOn);
  game.CompleteAllLessonsBut(TutorialStateNew::CascadingAwardsStart);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<Moments>().pace = {.afterStart = 0, .calm = 0, .stillness = 0};
  const auto popup = [] { return The<UIController>().PopupManager().FindOpen<OpeningPopup>(); };
  REQUIRE(game.FollowHandUntil([&] { return popup() != nullptr; }));
  popup()->Close();
  REQUIRE(game.Until([] { return The<TutorialService>().CurrentTutorialState() == TutorialStateNew::None; }));
  std::vector<std::string> steps;
  for (const kit::Report& report : game.kit.publisher.RecentReports()) {
    // The texts are compared just for tutorial_step, since && stops early. The list must match
    // whole and in order, so a missing, repeated or extra step fails.
    if (report.name == "tutorial_step" && report.texts[0] == "cascade") steps.push_back(report.texts[1]);
  }
  CHECK(steps == std::vector<std::string>{"010_TutorialStarted", "020_Scroll", "050_Close"});
}

TEST_CASE("a player who opens the event by himself before its lesson is spared the lesson") {
  tests::StartedGame game({}, kOn);
  game.CompleteAllLessonsBut(TutorialStateNew::CascadingAwardsStart);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const auto& lessons = The<TutorialService>();
  // The pace is left as the game sets it, unlike in the two cases before. If the lesson had
  // already started or ended here, the checks after the press would prove nothing.
  REQUIRE(lessons.CurrentTutorialState() != TutorialStateNew::CascadingAwardsStart);
  REQUIRE_FALSE(lessons.WasTutorialCompleted(TutorialStateNew::CascadingAwardsStart));
  The<UIController>().GetNode().GetBelow<OpeningButton>(true)->GetNode().Need<engine::Button>().onClick.Raise();
  REQUIRE(game.Until([] { return The<UIController>().PopupManager().FindOpen<OpeningPopup>() != nullptr; }));
  game.Step(60);
  CHECK(lessons.WasTutorialCompleted(TutorialStateNew::CascadingAwardsStart));
  CHECK(lessons.CurrentTutorialState() != TutorialStateNew::CascadingAwardsStart);
}

TEST_CASE("after weeks away the event is over without a last chance, and its prizes are paid") {
  Player player;
  const float gems = Balance(Currency::Gem);
  player.Earn(60);
  const float owed = SumOf(player.Event(), Track::Free, Currency::Gem);
  bool wasLastChance = false;
  // Catches a last chance that is entered and left within the jump, which the state afterwards
  // wouldn't show.
  player.Event().OnChangeEventState.Add(
      {*player.game->boot, [&](EventState state) { wasLastChance |= state == LastChance; }});
  // 20 days are 28800 minutes, against 800 for the event and its last chance together, so both
  // limits are passed in one jump.
  player.Wait(60 * 24 * 20, false);
  CHECK(!wasLastChance);
  CHECK(player.Event().State() == InCooldown);
  CHECK(Balance(Currency::Gem) - gems == owed);
  const auto& reports = player.game->kit.publisher.RecentReports();
  const auto end = std::ranges::find(reports, "cascade_end", &kit::Report::name);
  REQUIRE(end != reports.end());
  // The event's 600 minutes make 10:00:00; the 20 days away aren't counted in.
  CHECK(engine::Json::parse(end->texts[0])["time"] == "10:00:00_481");
}

// Plays two rounds: in the first the track is bought in the popup during the event, in the second
// after the end, when UnlockTrack itself has to pay. Both unlock it a second time to show that
// this pays nothing more.
TEST_CASE("the golden track pays what wasn't taken, and at once when it is paid for after the end") {
  Player player;
  player.Earn(30);
  const int earned = player.Event().CurrentStage();
  const auto popup = [] { return The<UIController>().PopupManager().FindOpen<OpeningPopup>(); };
  Ask(ShowOpening{});
  REQUIRE(player.game->Until([&] { return popup() != nullptr; }));
  player.game->Step(60);
  The<Wallet>().SetValue(Currency::Gem, 1000);
  popup()->GetNode().GetBelow<GemsButton>()->GetNode().Need<engine::Button>().onClick.Raise();
  // Read after the press, as the loop below needs the stage that the gems have reached.
  const int stage = player.Event().CurrentStage();
  CHECK(stage == earned + 1);  // gems have opened the next one
  player.game->kit.store.asker = {};
  popup()->GetNode().Find("Card/Content/Prizes/Golden/Buy")->Need<engine::Button>().onClick.Raise();
  REQUIRE(player.game->Until([&] { return player.Event().IsTrackBought(); }));
  for (RewardItem& item : player.Event().Rewards()) {
    const bool isOpen = item.slot <= stage;
    // Holds for both tracks, as no free prize has been claimed either. If stage were 3, slots 0 to
    // 3 would be pending and those from 4 on locked.
    CHECK(item.state == (isOpen ? RewardState::Pending : RewardState::Locked));
    if (isOpen && item.track == Track::Pro) player.Event().Claim(item, player.Event().ContentOf(item));
  }
  const float tokens = Balance(Currency::Token);
  player.Event().UnlockTrack();  // the store restores the purchase
  // Tries to claim each golden prize again, the locked ones included. A second unlock that set
  // claimed items back to pending would let them pay once more.
  for (RewardItem& item : player.Event().Rewards()) {
    if (item.track == Track::Pro) player.Event().Claim(item, player.Event().ContentOf(item));
  }
  CHECK(Balance(Currency::Token) == tokens);

  // The bought track goes to the pause right after 600 minutes, so 300 more start the next round.
  // There the track isn't bought, and 600 + 200 = 800 minutes in one wait lead past its last
  // chance.
  player.Wait(kLength, false);
  player.Wait(kPause, false);
  player.Earn(30);
  player.Wait(kLength + kLastChance, false);
  REQUIRE(player.Event().State() == InCooldown);
  const float before = Balance(Currency::Token);
  // Bought in the pause, the track pays its open stages straight into the wallet, without a Claim.
  player.Event().UnlockTrack();
  CHECK(Balance(Currency::Token) - before == SumOf(player.Event(), Track::Pro, Currency::Token));
  player.Event().UnlockTrack();
  CHECK(Balance(Currency::Token) - before == SumOf(player.Event(), Track::Pro, Currency::Token));
}

TEST_CASE("in the last chance the popup says so, in place of the bar for rosettes") {
  Player player;
  Ask(ShowOpening{});
  // A closed popup gives false too, so a negative check alone proves little; the last check needs
  // a visible piece and so shows that the popup is still open.
  const auto shows = [](const char* piece) {
    const auto* popup = The<UIController>().PopupManager().FindOpen<OpeningPopup>();
    return popup && popup->GetNode().Find("Card/Content/Prizes")->Find(piece)->IsActive();
  };
  REQUIRE(player.game->Until([&] { return shows("Bar"); }));
  CHECK(!shows("LastChance"));
  player.Wait(kLength, false);
  CHECK(!shows("Bar"));
  CHECK(shows("LastChance"));
}

TEST_CASE("a skip costs less with each rosette, and always opens its stage, also on the HUD") {
  Player player;
  const TokenBar& shown = *The<UIController>().GetNode().GetBelow<OpeningButton>(true)->bar;
  const int dear = player.Event().SkipPrice();
  // Four rosettes must lower the price without opening a stage, as the first skip below is
  // expected to lead to stage 1.
  player.Earn(4);
  CHECK(player.Event().SkipPrice() < dear);
  player.game->Step(180);  // until they have landed
  for (int stage = 1; stage < player.Event().StageCount(); ++stage) {
    CHECK(player.Event().SkipPrice() > 0);
    player.Event().SkipStage();
    CHECK(player.Event().CurrentStage() == stage);
    // The HUD names the next stage, counted from one: at index 1, the second stage, it shows 3.
    // The last index has no next one, so min holds the number at the stage count; with 20 stages,
    // index 19 gives 20 and not 21.
    CHECK(shown.stage->text == std::to_string(std::min(stage + 2, player.Event().StageCount())));
    // The first skip also has to use up the four rosettes instead of carrying them over.
    CHECK(player.Event().TokenCount() == 0);
  }
  // Nothing is left to open at the last stage. IsIncomeStatus turns false there, which other cases
  // use to end their loops of SkipStage.
  CHECK(player.Event().SkipPrice() == 0);
  CHECK(!player.Event().IsIncomeStatus());
}

TEST_CASE("a stage that became cheaper than what was earned for it opens, and its money is reported as an amount") {
  Player player;
  // One rosette short of the next stage, so the new price alone has to open it after the restart.
  player.Earn(player.Event().NeededTokens() - 1);
  REQUIRE(player.Event().CurrentStage() == 0);
  engine::Json cheaper = engine::Json::parse(kOn);
  // The list is a string inside the JSON, and dump adds the escapes. Its stages count from 1,
  // while CurrentStage and slots count from 0.
  cheaper["CascadingAwardsBalance"] = R"({"rewardItemsList": [
      {"stage": "1", "costInBalloon": "0", "skipCost": "0", "rewards": [
        {"track": 0, "currency": "Gem", "value": "1"}, {"track": 1, "currency": "Gem", "value": "1"}]},
      {"stage": "2", "costInBalloon": "5", "skipCost": "90", "rewards": [
        {"track": 0, "currency": "Soft", "value": "0.7"}, {"track": 1, "currency": "Gem", "value": "1"}]},
      {"stage": "3", "costInBalloon": "5", "skipCost": "90", "rewards": [
        {"track": 0, "currency": "Gem", "value": "1"}, {"track": 1, "currency": "Gem", "value": "1"}]}]})";
  player.remote = cheaper.dump();
  player.Restart();
  CHECK(player.Event().CurrentStage() == 1);
  // The saved rosettes pay the new cost of 5 and the rest stays: 1 left means that 6 had been
  // earned, so the stage needed 7 before.
  CHECK(player.Event().TokenCount() == 1);
  // The rosette left over takes the price of the third stage from the listed 90 down to 73.
  CHECK(player.Event().SkipPrice() == 73);
  // Each stage gives two items, the free one first, so 0 and 1 belong to the first stage and 2 is
  // the free prize of the second.
  const RewardItem& opened = player.Event().Rewards()[2];
  CHECK(opened.state == RewardState::Pending);
  const auto& reports = player.game->kit.publisher.RecentReports();
  const auto report = std::ranges::find(reports, "cascade_reward_available", &kit::Report::name);
  REQUIRE(report != reports.end());
  const auto told = engine::Json::parse(report->texts[0]);
  // The list says 0.7 Soft, but ContentOf gives an amount of Dollar, and the report must carry
  // that amount.
  CHECK(told["reward_type"] == "Dollar");
  CHECK(told["reward_amount"] == *player.Event().ContentOf(opened).Find("Dollar"));
}

// Follows the zones through their life: none before everything in the hotel is unlocked, two after
// it, a dearer one in place of one that was bought, and none when the last stage is open.
TEST_CASE("a finished hotel sells rosettes at two rooms, but only as long as they open something") {
  Player player;
  player.game->furnished = {HotelId::Hotel_1};
  The<GameData>().FindHotel(HotelId::Hotel_1)->prestigeLevel = 2;
  REQUIRE(player.game->Travel(HotelId::Hotel_1));
  const auto& zones = player.game->Session().Hotel->GetNode().Need<RosetteZones>();
  CHECK(zones.Count() == 0);
  UnlockAll(*player.game->Session().Hotel);
  player.game->Step(10);
  REQUIRE(zones.Count() == 2);
  // Takes the zones with a cost but no linked object as those for rosettes. The prices are sorted
  // so that the comparison doesn't depend on the order of the nodes.
  const auto prices = [&] {
    std::vector<float> found;
    for (const auto* zone : player.game->Session().Hotel->GetNode().GetAllBelow<UnlockZone>()) {
      if (!zone->linkedObject && zone->Cost()) found.push_back(zone->Cost()->prices.at(0).value);
    }
    std::ranges::sort(found);
    return found;
  };
  const auto& cost = *player.Event().Config().zones.Find(HotelId::Hotel_1);
  const auto first = static_cast<float>(cost.first);
  CHECK(prices() == std::vector{first, first});
  const int before = player.Event().TokenCount();
  for (const auto* zone : player.game->Session().Hotel->GetNode().GetAllBelow<UnlockZone>()) {
    if (zone->linkedObject || !zone->Cost()) continue;
    CHECK(zone->GetNode().GetBelow<RosetteSign>(true)->sign->IsActiveSelf());
    // True for a room whose upgradeZoneRoot is within 0.2 of the zone; the cast and the null check
    // pass over other upgraders and rooms without such a point.
    const auto isAtDoor = [zone](const engine::Ref<BaseUpgrader>& object) {
      const auto* room = dynamic_cast<const RoomUpgrader*>(object.Get());
      return room && room->upgradeZoneRoot &&
             glm::distance(room->upgradeZoneRoot->Position(), zone->GetNode().Position()) < 0.2f;
    };
    CHECK(std::ranges::any_of(player.game->Session().Hotel->UpgradableObjects, isAtDoor));  // furniture stands inside
    // Unlocks without paying, and just one zone: the break is needed because the prices below
    // expect a single purchase.
    zone->OnUnlock.Raise("");
    break;
  }
  // Opening a stage uses up rosettes, so the count may end no higher than before; then the stage
  // shows the gain. The extra parentheses are needed because doctest can't take apart an
  // expression with ||.
  CHECK((player.Event().TokenCount() > before || player.Event().CurrentStage() > 0));
  player.game->Step(3);
  CHECK(zones.Count() == 2);
  // The zone that was left alone keeps the first price.
  CHECK(prices() == std::vector{first, first + static_cast<float>(cost.step)});

  player.game->Step(60);  // until they have grown
  The<Wallet>().SetValue(Currency::Dollar, 100);
  // Each pass moves the player on, so he ends up on the last matching zone. There he pays in all
  // of the 100 without completing the purchase, which the final check relies on.
  for (const auto* zone : player.game->Session().Hotel->GetNode().GetAllBelow<UnlockZone>()) {
    if (zone->linkedObject || !zone->Cost()) continue;
    player.game->Session().Hotel->playerCharacter->GetNode().SetPosition(zone->GetNode().Position());
  }
  REQUIRE(player.game->Until([] { return Balance(Currency::Dollar) == 0; }));
  while (player.Event().IsIncomeStatus()) player.Event().SkipStage();
  CHECK(zones.Count() == 0);
  CHECK(Balance(Currency::Dollar) == 100);  // a partial payment is returned
}

TEST_CASE("rosettes finish their flight without errors when the HUD is replaced") {
  Player player;
  player.game->Step(60);
  player.Earn(3);
  player.game->Step(20);
  const auto countFlying = [] {
    return std::ranges::count_if(The<UIController>().GetNode().GetAllBelow<engine::Image>(),
                                 [](const engine::Image* image) { return image->GetNode().Name() == "Rosette"; });
  };
  // Makes sure that the HUD is replaced in mid-flight; with rosettes already landed the case would
  // prove nothing.
  REQUIRE(countFlying() == 3);
  const int errors = player.game->log.CountErrors();
  ShowHud(player.game->Session());  // replaces the open one
  player.game->Step(120);
  CHECK(countFlying() == 0);
  CHECK(player.game->log.CountErrors() == errors);
}

TEST_CASE("the next outfit is announced as the grand prize, and reported as what is paid to a player who owns it") {
  engine::Json remote = engine::Json::parse(kOn);
  remote["CascadingAwardsBalance"] = R"({"rewardItemsList": [
      {"stage": "1", "costInBalloon": "0", "skipCost": "0", "rewards": [
        {"track": 0, "currency": "Gem", "value": "1"}, {"track": 1, "currency": "Gem", "value": "1"}]},
      {"stage": "2", "costInBalloon": "5", "skipCost": "5", "rewards": [
        {"track": 0, "currency": "Gem", "value": "1"}, {"track": 1, "currency": "PlayerSkinElf", "value": "1"}]},
      {"stage": "3", "costInBalloon": "5", "skipCost": "5", "rewards": [
        {"track": 0, "currency": "Gem", "value": "1"}, {"track": 1, "currency": "Gem", "value": "9"}]}]})";
  // Declared before game, because c_str points into this string and a temporary would be gone
  // after the next statement.
  const std::string text = remote.dump();
  tests::StartedGame game({}, text.c_str());
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<TutorialService>().CompleteAllTutorials();
  Ask(ShowOpening{});
  const auto popup = [] { return The<UIController>().PopupManager().FindOpen<OpeningPopup>(); };
  REQUIRE(game.Until([&] { return popup() && popup()->IsReady(); }));
  const auto announced = [&] {
    return popup()->GetNode().Find("Card/Content/Prizes/Grand/Text")->Need<engine::Text>().text;
  };
  CHECK(announced() == "Grand prize at stage 2");
  auto& event = The<CascadingAwardsService>();
  event.AddTokens(UpgradeEventType::Room, 1, 5, {});
  // The 5 rosettes open stage 2, so the open popup has to move on to a prize that is still ahead.
  CHECK(announced() == "Grand prize at stage 3");

  const auto hasOutfit = [&](const RewardItem& item) { return event.ContentOf(item).Contains("PlayerSkinElf"); };
  const auto outfit = std::ranges::find_if(event.Rewards(), hasOutfit);
  REQUIRE(outfit != event.Rewards().end());
  Grant("PlayerSkinElf", 1, {});
  const Rewards instead = FindReward("PlayerSkinElf")->instead();
  // Asked again after the grant: the same item now gives its replacement instead of the outfit.
  CHECK(event.ContentOf(*outfit) == instead);

  event.UnlockTrack();
  event.Claim(*outfit, instead);
  const auto& reports = game.kit.publisher.RecentReports();
  // Nothing else is claimed in this case, so the first such report belongs to the outfit.
  const auto report = std::ranges::find(reports, "cascade_reward_get", &kit::Report::name);
  REQUIRE(report != reports.end());
  CHECK(engine::Json::parse(report->texts[0])["reward_type"] == instead.begin()->first);
}

TEST_CASE("after an outfit the player is back at the other prizes, unless it was the last one") {
  for (const bool isLast : {false, true}) {
    CAPTURE(isLast);
    Player player;
    player.Event().UnlockTrack();
    while (player.Event().IsIncomeStatus()) player.Event().SkipStage();
    RewardItem& outfit = player.Event().Rewards().back();
    for (RewardItem& item : player.Event().Rewards()) {
      // In the second pass the other prizes are claimed first, so nothing is left once the outfit
      // is taken.
      if (isLast && &item != &outfit) player.Event().Claim(item, player.Event().ContentOf(item));
    }
    const PopupManager& popups = The<UIController>().PopupManager();
    Ask(ShowOpening{});
    REQUIRE(player.game->Until([&] { return popups.FindOpen<OpeningPopup>() != nullptr; }));
    player.game->Step(60);
    for (AwardCell* cell : popups.FindOpen<OpeningPopup>()->GetNode().GetAllBelow<AwardCell>(true)) {
      // Compares addresses, so a cell matches by showing this very item and not by having equal
      // content.
      if (&cell->Item() == &outfit) cell->onTapped.Raise(*cell);
    }
    REQUIRE(player.game->Until([&] { return popups.FindOpen<RewardClaimPopup>() != nullptr; }));
    popups.FindOpen<RewardClaimPopup>()->Close();
    player.game->Step(120);
    // The popup must be open in the first pass and gone in the second.
    CHECK((popups.FindOpen<OpeningPopup>() == nullptr) == isLast);
  }
}

TEST_CASE("remote lists that can't be right leave the game's own") {
  tests::TestRun run;
  auto config = CascadingAwardsConfig::Read();
  const std::size_t stages = config.stages.size(), zones = config.zones.Size();
  REQUIRE(stages == 20);
  TessomGameConfig remote;
  config.FillRemote(remote);
  CHECK(config.zones.Size() == zones);
  // Doubled braces are how fmt writes single ones. One track is given as a number and the other by
  // name, and both have to be understood.
  const auto stage = [](const char* number, const char* cost, const char* currency, const char* value) {
    return fmt::format(R"({{"stage": "{}", "costInBalloon": "{}", "skipCost": "5", "rewards": [
        {{"track": 0, "currency": "{}", "value": "{}"}}, {{"track": "Pro", "currency": "NoAds", "value": "0"}}]}})",
                       number, cost, currency, value);
  };
  const std::string first = stage("1", "1", "Gem", "1");
  // In turn: number 1 twice, a gap before 3, a negative cost, an unknown currency and a value that
  // is too large. The first stage is fine each time, yet the size stays at 20, so one bad entry
  // turns down the whole list.
  for (const std::string& second :
       {stage("1", "5", "Gem", "1"), stage("3", "5", "Gem", "1"), stage("2", "-5", "Gem", "1"),
        stage("2", "5", "Unicorn", "1"), stage("2", "5", "Gem", "1e12")}) {
    CAPTURE(second);
    remote.CascadingAwardsBalance = "{\"rewardItemsList\": [" + first + "," + second + "]}";
    config.FillRemote(remote);
    CHECK(config.stages.size() == stages);
  }
  // Stage 2 stands before stage 1 here, and the list is still taken, ordered by number: the Pony
  // ends up at index 1.
  remote.CascadingAwardsBalance = "{\"rewardItemsList\": [" + stage("2", "5", "Pony", "300.0") + "," + first + "]}";
  remote.CascadingAwardsTokenCount = R"([{"upgradeName": "Build_Room", "rewardCount": 9}])";
  remote.CascadeEndGameCostList =
      R"([{"hotelID": "Hotel_1", "zoneCost": "1000", "zoneCostStep": "250"}, {"hotelID": "?"}])";
  config.FillRemote(remote);
  CHECK(config.stages.size() == 2);
  CHECK(config.stages[1].free == Rewards{{"Pony", 5}});
  CHECK(config.stages[1].pro == Rewards{{"NoAds", 1}});
  CHECK(config.GetTokenCount(UpgradeEventType::Room, 1) == 9);
  CHECK(config.GetTokenCount(UpgradeEventType::Room, 2) == 0);
  CHECK(config.zones.Find(HotelId::Hotel_1)->step == 250);
  // The entry for the hotel "?" is passed over without spoiling the one for Hotel_1, unlike a bad
  // stage, and it adds no zone.
  CHECK(config.zones.Size() == zones);
}
