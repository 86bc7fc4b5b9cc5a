/*
 * Plays the battle pass through its service, its popups and its save: claiming, buying a track,
 * reading remote documents and the lesson for the first reward. Full games run as `Player`, which
 * can climb a hotel level and claim whatever is ready, while the cases about documents and the
 * save text need no more than a test HUD and build the config or the service directly. Where it
 * matters what survives the end of a game, a `Player` is destroyed and another one started on the
 * same folder.
 */
#include "features/battle_pass/BattlePassService.h"

#include <doctest/doctest.h>

#include <filesystem>

#include "core/CloudPlayerPrefs.h"
#include "core/GameStateService.h"
#include "economy/Wallet.h"
#include "economy/balance/DefaultDocuments.h"
#include "economy/progress/GameData.h"
#include "economy/progress/ObtainedSkins.h"
#include "features/battle_pass/PassLesson.h"
#include "features/battle_pass/PassPopup.h"
#include "features/battle_pass/TrackOffer.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "hotel/worlds/BuilderEvents.h"
#include "tests/hotel/hud/TestHud.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/SoundService.h"

using namespace game;
using namespace game::battle_pass;
using game::Currency;
using game::PopupType;

namespace {

constexpr HotelId kHotel = HotelId::Hotel_1;

// Lives as long as one run of the game: leaving its scope ends the run, and a new one on the same
// folder carries on from the save.
struct Player : tests::StartedGame {
  explicit Player(const std::filesystem::path& save) : StartedGame(save) {
    // The case stops here unless a hotel is being played, so the other members may use the session
    // at once.
    REQUIRE(Until([this] { return IsPlaying(); }));
  }
  /// Reaches the next hotel level, by way of a new prestige when the hotel is finished.
  void Climb() {
    // A finished hotel has no further level, so it gets a new prestige and is entered again before
    // the session is asked for.
    if (The<GameData>().IsHotelFullyUpgraded(kHotel)) {
      The<GameData>().UpHotelPrestige(kHotel);
      REQUIRE(Travel(kHotel));
    }
    Session().UpHotelLevel();
    The<GameEventSystem>().Emit(UpgradeHotelEvent{});
  }
  // Returns how many rewards were ready. `Claim` is called for the others as well, so a service
  // that paid them too early would be caught by the balances at the end of the first case.
  int Claim() {
    int taken = 0;
    for (const Track track : kTracks) {
      for (RewardItem* reward : The<BattlePassService>().RewardsOf(track)) {
        // Asked before the claim, which ends the readiness; the answer adds 0 or 1.
        taken += The<BattlePassService>().IsReady(*reward);
        The<BattlePassService>().Claim(*reward);
      }
    }
    return taken;
  }
};

float Balance(Currency currency) { return The<Wallet>().GetValue(currency); }

/// "100 Gem, 12950 Dollar"
std::string Describe(const Rewards& rewards) {
  std::string text;
  for (const auto& [name, count] : rewards) text += fmt::format("{}{} {}", text.empty() ? "" : ", ", count, name);
  return text;
}

}  // namespace

TEST_CASE("the whole pass pays each reward once, however the game ends after a claim") {
  // The game runs on `save`; `disk` keeps the state from before a claim, to be put back later.
  const tests::TemporaryFolder save, disk;
  float dollars = 0, gems = 0;
  {
    Player player(save.path);
    // A new game may start with some money, so the final comparison is made against these
    // balances.
    dollars = Balance(Currency::Dollar), gems = Balance(Currency::Gem);
    CHECK(Describe(SumOf(kHotel, Track::Pro)) == "100 Gem, 12950 Dollar");
    CHECK(Describe(SumOf(kHotel, Track::Elite)) == "315 Gem, 22800 Dollar");
    CHECK(!The<BattlePassService>().CanOpen());
    CHECK(player.Claim() == 0);
    // Both paid tracks are unlocked before the first climb, so the claims below cover them along
    // with the free one.
    The<BattlePassService>().UnlockTrack(kHotel, Track::Pro);
    The<BattlePassService>().UnlockTrack(kHotel, Track::Elite);
    player.Climb();
  }
  for (int level = 1; level <= 21; ++level) {
    CAPTURE(level);
    // The first level makes 6 rewards ready and the later ones 3 each: 6 + 20 * 3 = 66 in all, or
    // 22 for each of three tracks, the size that a later case finds for the free one.
    const int reached = level == 1 ? 6 : 3;
    const auto copy = [](const auto& from, const auto& to) {
      constexpr auto kAll =
          std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing;
      // From the second copy on, the target already holds these files, and without
      // `overwrite_existing` the copy would throw.
      std::filesystem::copy(from.path, to.path, kAll);
    };
    copy(save, disk);
    // Levels 1, 6, 11, 16 and 21 go through a claim that is lost again by the copy below. On the
    // other levels that copy puts back what is there already.
    if (level % 5 == 1) {
      Player player(save.path);
      CHECK(player.Claim() == reached);
    }
    copy(disk, save);  // the power failed before the claim was on the disk
    {
      // The run ends straight after the claim, with no explicit save, yet the next run must find
      // nothing left to claim.
      Player player(save.path);
      CHECK(player.Claim() == reached);
      CHECK(player.Claim() == 0);
    }
    Player player(save.path);
    CHECK(player.Claim() == 0);
    // The climb ends the round, so the next one starts from a save whose new rewards are ready but
    // not yet claimed. The last round leaves it out, or some rewards would still be open when the
    // balances are compared.
    if (level < 21) player.Climb();
  }
  const Player player(save.path);
  // Adds up what the three tracks promise in one currency; a track that doesn't pay in it counts
  // as zero. For gems that is 100 from Pro and 315 from Elite, plus the share of the free track.
  const auto owed = [](Currency currency) {
    float sum = 0;
    for (const Track track : {Track::Free, Track::Pro, Track::Elite}) {
      const Rewards all = SumOf(kHotel, track);
      const float* part = all.Find(std::string(engine::ToName(currency)));
      sum += part ? *part : 0;
    }
    return sum;
  };
  // Equality catches a reward that was lost as well as one that was paid twice. It also requires
  // that climbing and prestige leave both balances alone.
  CHECK(Balance(Currency::Dollar) - dollars == owed(Currency::Dollar));
  CHECK(Balance(Currency::Gem) - gems == owed(Currency::Gem));
  CHECK(!The<BattlePassService>().CanOpen());
}

TEST_CASE("a touch claims one prize of the pass, and the button below claims all the others") {
  const tests::TemporaryFolder save;
  Player player(save.path);
  The<TutorialService>().CompleteAllTutorials();
  player.Climb();
  Ask(ShowPass());
  const auto find = [] { return The<UIController>().PopupManager().FindOpen<PassPopup>(); };
  REQUIRE(player.Until([&] { return find() != nullptr; }));
  player.Step(60);
  const auto isReady = [](const PassCell* cell) { return The<BattlePassService>().IsReady(cell->Reward()); };
  const auto cells = find()->GetNode().GetAllBelow<PassCell>();
  const auto ready = std::ranges::count_if(cells, isReady);
  // With a single ready reward the touch would take it, and the button would have nothing left to
  // prove.
  REQUIRE(ready > 1);
  (*std::ranges::find_if(cells, isReady))->GetNode().Need<engine::Button>().onClick.Raise();
  // The pointers collected before the touch are used again, so this relies on the popup keeping
  // its cells when one of them is claimed.
  CHECK(std::ranges::count_if(cells, isReady) == ready - 1);
  find()->ClaimButton().Need<engine::Button>().onClick.Raise();
  CHECK(!The<BattlePassService>().HasReady());
}

TEST_CASE("the valid rewards of a remote document replace the built-in ones") {
  const tests::TestHud hud;
  // The number is passed as text, so that a row can also hold one that isn't a number, such as
  // "two". Doubled braces come out of the formatting as single ones.
  const auto stage = [](const std::string& number, const std::string& prizes) {
    return fmt::format(R"({{"hotelId": "Hotel_2", "stage": "{}", "rewards": [{}]}})", number, prizes);
  };
  // In Hotel_2 this prize reads as "1500 Dollar2": the comma only separates the thousands.
  const std::string good = R"({"track": "Free", "currency": "Soft", "value": "1,500"})";
  struct Case {
    std::string document, result;  // the rewards of Hotel_2; "built-in" when nothing has changed
  };
  // The rows show how far a fault spreads. A broken or empty document changes nothing. In a usable
  // list, a stage numbered "two" or "0", a repeated stage, an entry without the needed fields, an
  // unknown track or a negative amount is dropped without harming its neighbours. An amount that
  // can't be read, "many", counts as 1.
  for (const auto& [document, result] : std::initializer_list<Case>{
           {"", "built-in"},
           {"null", "built-in"},
           {"{\"rewardItemsList\"", "built-in"},
           {"{}", "built-in"},
           {R"({"rewardItemsList": []})", "built-in"},
           {stage("1", good), "1500 Dollar2"},
           {stage("1", good) + "," + stage("two", good) + "," + stage("0", good) + "," + stage("2", good),
            "1500 Dollar2, 1500 Dollar2"},
           {stage("1", good) + "," + stage("1", good), "1500 Dollar2"},
           {stage("1", good) + ", {}, 7, " + stage("2", R"({"track": "Gold"})"), "1500 Dollar2"},
           {stage("1", good) + "," + stage("2", R"({"track": "Pro", "currency": "Hard", "value": "-50"})"),
            "1500 Dollar2"},
           {stage("1", R"({"track": "Pro", "currency": "Hard", "value": "many"})"), "1 Gem"},
           {stage("1", R"({"track": "Pro", "currency": "income_booster", "value": "15"})"), "15 income_booster"},
       }) {
    CAPTURE(document);
    BattlePassConfig config;
    config.LoadStages(DefaultDocument("battlePassBalance"));
    REQUIRE(config.rewards.size() == 1050);
    const bool isWhole = result == "built-in";
    config.LoadStages(isWhole ? document : fmt::format(R"({{"rewardItemsList": [{}]}})", document));
    std::string all;
    // All remaining stages are joined, whatever their hotel, so a usable document must have
    // replaced the whole list. A stage kept without prizes would still add a separator and spoil
    // the match.
    for (const StageReward& reward : config.rewards) all += (all.empty() ? "" : ", ") + Describe(reward.rewards);
    CHECK((isWhole ? config.rewards.size() == 1050 : all == result));
  }
}

TEST_CASE("bought tracks and reached rewards stay in the save, even when the game no longer knows them") {
  const tests::TestHud hud;
  CloudPlayerPrefs::SetString("BattlePassSave",
                              R"({"RewardsItems":["1/0/0/2","1/0/99/1","what?"],)"
                              R"("HotelTracks":[{"HotelId":1,"Track":0,"Unlocked":true}],"FeatureUnlocked":true})");
  BattlePassService pass;
  // Unlocking makes the service write its save again, so entries that it dropped while reading
  // would be missing from the text below.
  pass.UnlockTrack(static_cast<HotelId>(77), Track::Elite);
  const std::string saved = CloudPlayerPrefs::GetString("BattlePassSave");
  for (const char* part :
       {R"("1/0/0/2")", R"("1/0/99/1")", R"({"HotelId":77,"Track":2,"Unlocked":true})", R"("FeatureUnlocked":true)"}) {
    CAPTURE(part);
    // Looks for parts instead of comparing the whole text, so the order of the entries is free to
    // change.
    CHECK(saved.find(part) != std::string::npos);
  }
  // The entry with 99 stays in the save, but adds nothing to the rewards on offer.
  CHECK(pass.RewardsOf(Track::Free).size() == 22);
  // A second service reads what the first one wrote, as the next start of the game would.
  BattlePassService next;
  CHECK(next.IsTrackUnlocked(static_cast<HotelId>(77), Track::Elite));
}

TEST_CASE("a bought track is unlocked, and no other, even when its popups were closed meanwhile") {
  const tests::TemporaryFolder save;
  {
    Player player(save.path);
    The<TutorialService>().CompleteAllTutorials();
    player.Climb();
    auto& popups = The<UIController>().PopupManager();
    const auto isOpen = [&popups](PopupType type) {
      return std::ranges::any_of(popups.ActivePopups(), [type](const auto& open) { return open->PopupType() == type; });
    };
    // Looks in the first active popup alone, so the caller has to know which one that is.
    const auto press = [&popups](const char* widget) {
      popups.ActivePopups().front()->GetNode().Find(widget)->Need<engine::Button>().onClick.Raise();
    };
    Ask(ShowPass());
    REQUIRE(player.Until([&] { return isOpen(PopupType::BattlePassPopup); }));
    OfferTrack(Track::Pro);
    REQUIRE(player.Until([&] { return isOpen(PopupType::BattlePassPurchaseProPopup); }));
    player.Step(60);
    player.kit.store.asker = {};
    // A late answer from the store leaves time for the subcases to close popups while the purchase
    // is under way.
    player.kit.store.trouble.delay = 2;
    press("Card/Content/Buy");
    player.Step(10);
    // doctest runs the whole case again for each subcase; this one leaves the popups open.
    SUBCASE("while he waits") {}
    SUBCASE("after he closed the offer") { press("Card/CloseButton"); }
    SUBCASE("after all is closed") { popups.CloseAll(); }
    // Proves that the store hadn't answered yet when the subcase acted.
    CHECK(!The<BattlePassService>().IsTrackUnlocked(kHotel, Track::Pro));
    REQUIRE(player.Until([&] { return isOpen(PopupType::RewardClaimPopup); }));
    player.Step(120);
    CHECK(The<BattlePassService>().IsTrackUnlocked(kHotel, Track::Pro));
    press("Card/Content/Claim");
    // Claiming leads to the pass even in the run where it had been closed.
    REQUIRE(player.Until([&] { return isOpen(PopupType::BattlePassPopup); }));
    player.Step(60);
    press("Card/CloseButton");
    player.Step(120);
    CHECK(!popups.IsBusy());
    kObtainedSkins.Set({});  // a damaged save has lost them
  }
  const Player player(save.path);
  CHECK(The<BattlePassService>().IsTrackUnlocked(kHotel, Track::Pro));
  // The set of skins was emptied before the last run ended, so this one must have been given again
  // on account of the unlocked track.
  CHECK(IsSkinObtained(PlayerSkinType::PlayerSkinBlueManager));
  CHECK(!The<BattlePassService>().IsTrackUnlocked(kHotel, Track::Elite));
  CHECK(!The<BattlePassService>().IsTrackUnlocked(HotelId::Hotel_2, Track::Pro));
}

TEST_CASE("only a new track is celebrated, not those that the store names again on another device") {
  const tests::TemporaryFolder save;
  Player player(save.path);
  // Unlocks the track and looks for the sound at once, without a step between.
  const auto isCelebrated = [&player] {
    The<BattlePassService>().UnlockTrack(kHotel, Track::Pro);
    const auto sounds = player.Hotels().GetNode().GetAllBelow<SoundWrapper>();
    return std::ranges::any_of(sounds, [](const auto* sound) { return sound->Type() == SoundType::perk_get; });
  };
  CHECK(isCelebrated());
  // A first sound that still played would be taken for a second celebration.
  The<SoundService>().Stop(SoundType::perk_get);
  player.Step(2);
  CHECK(!isCelebrated());
}

TEST_CASE("a pass that opens while the player leaves for another world doesn't bring him back") {
  tests::StartedGame game({}, R"({"IsBuilderOn": 1})");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<GameEventSystem>().Emit(BuilderVisit{});
  // Asked for before the next step, when the departure has been requested but has had no time to
  // finish.
  Ask(ShowPass());  // a track was bought just before
  game.Step(180);
  CHECK(The<UIController>().PopupManager().ActivePopups().empty());
  CHECK(The<GameStateService>().CurrentState() == GameStateType::Map);  // else price tags below would take his money
}

TEST_CASE("the first reward has a lesson") {
  const tests::TemporaryFolder save;
  Player player(save.path);
  // One const object gives different answers below, so it has to read the state of the pass at
  // each call.
  const PassLesson lesson;
  CHECK(!lesson.CanLaunch());
  player.Climb();
  CHECK(lesson.CanLaunch());
  CHECK(!lesson.IsFinished());
  // The reward is taken past the lesson, which counts as finished all the same.
  CHECK(player.Claim() > 0);
  CHECK(lesson.IsFinished());
  CHECK(!lesson.CanLaunch());
}
