/*
 * Checks a level-up from the last star to the payment. Collecting enough stars marks a level as
 * pending; by the time the popup is open the level has risen, and the reward and the announcement
 * follow when the popup is done with. The common rule is that the reward arrives once, whichever
 * way the popup ends, even if it doesn't open or the game is cut off. Most tests use the HUD
 * fixture below, while those about real hotels or saves run a StartedGame.
 */
#include "features/level_up/LevelUp.h"

#include <doctest/doctest.h>

#include "core/CloudPlayerPrefs.h"
#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/InappPopupOpenEvent.h"
#include "economy/LevelUpRewardsCollected.h"
#include "economy/ModularEventConfig.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/SkinsConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "hotel/GameEventsService.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "tests/hotel/hud/TestHud.h"
#include "tests/support/Services.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/SoundService.h"

using namespace game;
using game::Currency;
using game::PopupType;
using tests::TestHud;

namespace {

constexpr auto kHotel = game::HotelId::Hotel_1;

/// A hotel whose first level pays 100 dollars and 5 tokens.
struct Game : TestHud {
  explicit Game(std::vector<game::Price> reward = {{Currency::Dollar, 100}, {Currency::Token, 5}}) {
    // The reward must be in place before a level-up reads it. Entry 0 is the one for the first
    // level, so later levels pay what the balance data says.
    The<RemoteData>().hotelStarsInfoByPrestige[0].reachReward = {{.prices = std::move(reward)}};
    Set(Currency::Dollar, 50);
    Set(Currency::Token, 0);
    // Adds one for each UpgradeHotelEvent and nothing for other events. The listener holds a
    // pointer to this fixture, which therefore must not be moved.
    The<GameEventSystem>().Listener.Add(
        [this](const game::IEvent& evt) { levels += evt.As<UpgradeHotelEvent>() != nullptr; });
  }
  // Collects the full target in one go, which is enough for a bar that starts empty. Stars the
  // hotel already has aren't subtracted, unlike in the tests that aim at one exact level.
  void Earn() { session.CollectStars(The<GameData>().GetTargetStarsCount(kHotel, false), {}, "room", 0.5f); }
  level_up::StarsPopup* Popup() const {
    const auto& open = Popups().ActivePopups();
    // Looks at the front popup alone and gives null if it is of another type, so a stars popup
    // that waits behind another counts as absent.
    return open.empty() ? nullptr : dynamic_cast<level_up::StarsPopup*>(open.front().Get());
  }
  // Joins level, money and announcements in one string, so that a single comparison catches a
  // payment that is missing, doubled or out of step with the level.
  std::string Result() const {
    return fmt::format("level {}, {} dollars, {} tokens, told {}", The<GameData>().GetHotelLevel(kHotel, false),
                       Balance(Currency::Dollar), Balance(Currency::Token), levels);
  }
  int levels = 0;
};

}  // namespace

TEST_CASE("a new level pays what the player chose, once") {
  Game game;
  game.Earn();
  CHECK(game.session.IsHotelLevelPending());
  REQUIRE(game.run.Until("the popup is open", 600, [&] { return game.Popup() != nullptr; }));
  game.Step(200);
  // The level has already risen, but the money and the announcement still wait for the player's
  // choice. Until then the hotel owes them.
  CHECK(game.Result() == "level 1, 50 dollars, 0 tokens, told 0");
  // doctest runs the test case from the top for each subcase, so every choice below starts with an
  // open popup and an unpaid level.
  std::string expected;
  SUBCASE("the plain reward") {
    game.Popup()->GetNode().Find("Card/Content/Collect")->Need<engine::Button>().onClick.Raise();
    expected = "level 1, 150 dollars, 5 tokens, told 1";
  }
  SUBCASE("the plain reward, with a look into the shop while the money flies") {
    game.Popup()->GetNode().Find("Card/Content/Collect")->Need<engine::Button>().onClick.Raise();
    Ask(VisitShop(), Opening::InsteadOf);
    game.Step(200);
    // The shop has to be the one popup left: the stars popup must neither stay open behind it nor
    // come back after it.
    REQUIRE(game.Popups().ActivePopups().size() == 1);
    CHECK(game.Popups().ActivePopups().front()->PopupType() == PopupType::InAppPopup);
    game.Popups().ActivePopups().front()->Close();
    expected = "level 1, 150 dollars, 5 tokens, told 1";
  }
  SUBCASE("the double reward for an advert") {
    game.Popup()->GetNode().Find("Card/Content/More/Advert")->Need<engine::Button>().onClick.Raise();
    game.Step(30);
    CHECK(game.run.app.time.scale == 0);  // nothing happens behind it
    game.Step(370);
    CHECK(game.run.app.time.scale == 1);
    // The doubling applies to the reward and not to the balance: 50 + 2 * 100 dollars and 0 + 2 *
    // 5 tokens.
    expected = "level 1, 250 dollars, 10 tokens, told 1";
  }
  SUBCASE("the plain reward, after an advert that was closed too early") {
    game.Popup()->GetNode().Find("Card/Content/More/Advert")->Need<engine::Button>().onClick.Raise();
    game.Step(30);
    The<UIController>().GetNode().Find("Adverts/Panel/CloseButton")->Need<engine::Button>().onClick.Raise();
    game.Step(30);
    // An advert that is broken off costs the player nothing. The popup stays, nothing has been
    // paid yet, and he can still choose the plain reward.
    REQUIRE(game.Popup());
    CHECK(game.Result() == "level 1, 50 dollars, 0 tokens, told 0");
    game.Popup()->GetNode().Find("Card/Content/Collect")->Need<engine::Button>().onClick.Raise();
    expected = "level 1, 150 dollars, 5 tokens, told 1";
  }
  SUBCASE("the plain reward, after waiting in vain for an advert") {
    game.kit.adverts.isOnline = false;
    game.Popup()->GetNode().Find("Card/Content/More/Advert")->Need<engine::Button>().onClick.Raise();
    game.Step(30);
    game.Popup()->GetNode().Find("Card/Content/Collect")->Need<engine::Button>().onClick.Raise();
    // Adverts become available just after the plain reward was taken. The request made earlier has
    // to be dropped by then, or an advert would start for a level that is already paid.
    game.kit.adverts.isOnline = true;
    game.Step(2);
    CHECK(game.run.app.time.scale == 1);  // an advert would have stopped the time
    expected = "level 1, 150 dollars, 5 tokens, told 1";
  }
  SUBCASE("nothing, and he closes the popup") {
    // Leaving without a choice counts as taking the plain reward, so a level can't be lost by
    // closing its popup.
    game.Popup()->Close();
    expected = "level 1, 150 dollars, 5 tokens, told 1";
  }
  SUBCASE("nothing, and the hotel closes") {
    game.CloseHotel();
    expected = "level 1, 150 dollars, 5 tokens, told 1";
  }
  game.Step(200);
  CHECK(game.Result() == expected);
  CHECK(game.Popups().ActivePopups().empty());
  // The mark is kept in the saved preferences. If it stayed set after the payment, the next start
  // would take the level as owed and pay it again.
  CHECK(game::CloudPlayerPrefs::GetInt("hotel_level_pending_Hotel_1") == 0);
}

TEST_CASE("stars for two levels bring both, one after the other") {
  Game game;
  // The target of level index 1 lies one level beyond the next one, so this single call reaches
  // two levels at once.
  game.session.CollectStars(The<GameData>().GetTargetStarsCountForLevel(kHotel, 1, false), {}, "room", 0.5f);
  for (int level = 1; level <= 2; ++level) {
    // A popup that is still hiding doesn't count; otherwise the second pass could take the first
    // level's popup for its own.
    REQUIRE(game.run.Until("the popup is open", 600, [&] { return game.Popup() && !game.Popup()->IsHiding(); }));
    CHECK(The<GameData>().GetHotelLevel(kHotel, false) == level);
    game.Step(30);
    game.Popup()->Close();
    game.Step(120);
  }
  CHECK(!game.session.IsHotelLevelPending());
  CHECK(game.levels == 2);
}

TEST_CASE("the star bar on the HUD ends at the hotel's real progress, even when stars come during a level-up") {
  Game game;
  game.Earn();
  // These three stars arrive while the level-up is pending, so they belong to the bar of the next
  // level and must not get lost on the display.
  game.session.CollectStars(3, {}, "customer_wish", 0);
  REQUIRE(game.run.Until("the popup is open", 600, [&] { return game.Popup() != nullptr; }));
  game.Step(200);
  game.Popup()->Close();
  game.Step(200);
  const engine::Node& bar = *game.hud->GetNode().Find("TopPanel/Stars/Progress");
  const int stars = The<HotelData>().startsCount, next = The<GameData>().GetTargetStarsCount(kHotel, false);
  // The HUD counts levels from one while GameData counts from zero, so level index 1 reads as 2.
  CHECK(bar.Find("Star/Level")->Need<engine::Text>().text == "2");
  CHECK(bar.Find("Bar/Amount")->Need<engine::Text>().text == fmt::format("{} / {}", stars, next));
}

TEST_CASE("a new level shows its points for the bar of a live event, but only to players who take part") {
  Game game;
  const auto event = std::make_shared<ModularEventConfig>();
  event->victoryPoints = Currency::CockRoachVictoryPoints;
  event->levelUpEventPointsCountInOffers = 10;
  The<ReactiveData>().ActiveModularEventConfig.SetValue(event);
  float points = 0;
  bool wasAdvert = false;
  game::The<GameEventSystem>().Listener.Add([&](const game::IEvent& evt) {
    const auto* collected = evt.As<LevelUpRewardsCollected>();
    if (!collected) return;
    // Summed rather than stored, so that an event raised twice would show as 40 points instead of
    // 20.
    points += collected->pointsCount;
    wasAdvert = collected->isRw;
  });
  bool isPlayed = false;
  const char* payment = "Advert";
  SUBCASE("the player has caught nothing yet") {}
  SUBCASE("he takes part") { isPlayed = true; }
  SUBCASE("he takes part, and doubles the reward with gems") {
    isPlayed = true;
    payment = "Gems";
    game.Set(Currency::Gem, 1000);
    CurrencyData::SetWasHardButtonUnlocked(true);
  }
  // Owning some of the event's points is what makes a player a participant. With 0 he sees no
  // points cell and gets none, though the event is live.
  game.Set(Currency::CockRoachVictoryPoints, isPlayed ? 5 : 0);
  game.Earn();
  REQUIRE(game.run.Until("the popup is open", 600, [&] { return game.Popup() != nullptr; }));
  game.Step(200);
  // Dollars and tokens make two cells, and the event's points add a third for those who take part.
  CHECK(game.Popup()->GetNode().GetAllBelow<RewardCell>().size() == (isPlayed ? 3 : 2));
  game.Popup()->GetNode().Find("Card/Content/More")->Find(payment)->Need<engine::Button>().onClick.Raise();
  game.Step(600);
  // Both ways to pay double the 10 points to 20; the flag checked next tells them apart.
  CHECK(points == (isPlayed ? 20 : 0));
  CHECK(wasAdvert == (isPlayed && payment == std::string_view("Advert")));
}

TEST_CASE("the level from which the next hotel can be bought shows it") {
  tests::StartedGame game;
  game.furnished = {kHotel};
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  constexpr int kLevelsBefore = 3;  // the elevator opens with the fifth
  // Starting from 3, the first pass reaches level 4, which doesn't show the next hotel yet, and
  // the second reaches 5, which does.
  The<GameData>().UpdateHotelLevel(kHotel, kLevelsBefore);
  const std::string nextHotel = kit::Kit::Get().texts.Get("level_up_popup_hotel");
  REQUIRE(!nextHotel.empty());
  for (const bool isThere : {false, true}) {
    // startsCount holds the stars collected so far. Collecting just the difference reaches one
    // level per pass, where the whole target might overshoot.
    const int stars = The<GameData>().GetTargetStarsCount(kHotel, false) - The<HotelData>().startsCount;
    game.Session().CollectStars(stars, {}, "room", 0);
    engine::Ref<level_up::StarsPopup> popup;
    REQUIRE(game.Until(
        [&] { return (popup = engine::App::Get().scenes.FindAnywhere<level_up::StarsPopup>()) != nullptr; }));
    const auto texts = popup->GetNode().GetAllBelow<engine::Text>(true);
    CHECK(Contains(texts, nextHotel, &engine::Text::text) == isThere);
    popup->Close();
    // The Ref turns empty when the popup is destroyed. Waiting for that keeps the next pass from
    // finding the old popup again.
    REQUIRE(game.Until([&] { return !popup; }));
  }
}

TEST_CASE("a new level shows the outfits that come with it, and no others") {
  Game game;
  The<SkinsConfig>().LoadRemoteConfig(R"({"SkinsConfigs": [
    {"SkinId": "PlayerSkinSleeper", "UnlockType": "Progress", "ProgressHotelIdCondition": "Hotel_1", "ProgressHotelLevelCondition": 2},
    {"SkinId": "PlayerSkinKnight", "UnlockType": "Progress", "ProgressHotelIdCondition": "Hotel_1", "ProgressHotelLevelCondition": 2},
    {"SkinId": "PlayerSkinElf", "UnlockType": "Progress", "ProgressHotelIdCondition": "Hotel_1", "ProgressHotelLevelCondition": 3},
    {"SkinId": "PlayerSkinNinja", "UnlockType": "Progress", "ProgressHotelIdCondition": "Hotel_2", "ProgressHotelLevelCondition": 2},
    {"SkinId": "PlayerSkinAlien", "UnlockType": "Free", "ProgressHotelIdCondition": "Hotel_1", "ProgressHotelLevelCondition": 2}
  ]})");
  const std::string outfit = kit::Kit::Get().texts.Get("new_skin");
  REQUIRE(!outfit.empty());
  // Conditions count levels from one, so the first level-up matches condition 2 and shows Sleeper
  // and Knight. The second matches 3 and shows Elf, the third matches nothing. Ninja belongs to
  // another hotel and Alien isn't unlocked by progress, so neither is ever counted.
  for (const int expected : {2, 1, 0}) {
    game.Earn();
    REQUIRE(game.run.Until("the popup is open", 600, [&] { return game.Popup() && !game.Popup()->IsHiding(); }));
    const auto texts = game.Popup()->GetNode().GetAllBelow<engine::Text>(true);
    CHECK(std::ranges::count(texts, outfit, &engine::Text::text) == expected);
    game.Popup()->Close();
    game.Step(120);
  }
}

TEST_CASE("the last level of a hotel promises no new wing") {
  tests::StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  constexpr auto kSecond = HotelId::Hotel_2;
  The<HotelsController>().LoadHotel(kSecond).Detach();
  // Right after the call the first hotel may still be playing, so IsPlaying alone could be true
  // too early. The hotel is checked as well.
  REQUIRE(game.Until([&] { return game.IsPlaying() && game.Session().hotel == kSecond; }));
  // With 10 entries this adds 8 levels. The first pass then takes the ninth, which still promises
  // a wing, and the second takes the tenth and last, which doesn't.
  The<GameData>().UpdateHotelLevel(kSecond, std::ssize(The<RemoteData>().hotelStarsInfoByPrestige) - 2);
  const std::string wing = kit::Kit::Get().texts.Get("level_up_popup_zone");
  REQUIRE(!wing.empty());
  for (const bool isThere : {true, false}) {
    const int stars = The<GameData>().GetTargetStarsCount(kSecond, false) - The<HotelData>().startsCount;
    game.Session().CollectStars(stars, {}, "room", 0);
    engine::Ref<level_up::StarsPopup> popup;
    REQUIRE(game.Until(
        [&] { return (popup = engine::App::Get().scenes.FindAnywhere<level_up::StarsPopup>()) != nullptr; }));
    CHECK(Contains(popup->GetNode().GetAllBelow<engine::Text>(true), wing, &engine::Text::text) == isThere);
    popup->Close();
    REQUIRE(game.Until([&] { return !popup; }));
  }
}

TEST_CASE("the popup of a level without a reward closes, too, once it is collected") {
  // The empty list replaces the default of 100 dollars and 5 tokens. With no money to fly, the
  // popup still has to close, and the level is still announced.
  Game game({});
  game.Earn();
  REQUIRE(game.run.Until("the popup is open", 600, [&] { return game.Popup() != nullptr; }));
  game.Step(200);
  game.Popup()->GetNode().Find("Card/Content/Collect")->Need<engine::Button>().onClick.Raise();
  game.Step(60);
  CHECK(game.Popups().ActivePopups().empty());
  CHECK(game.Result() == "level 1, 50 dollars, 0 tokens, told 1");
}

TEST_CASE("a level-up whose popup never opens still pays, and touches work again") {
  Game game;
  game.Earn();
  // Stops in the gap between the last star and the popup, when touches are already off. If the
  // level-up ended here without cleaning up, the hotel would stay locked.
  REQUIRE(game.run.Until("the touches are off", 600, [&] { return !game.IsWorldTouchable(); }));
  std::string expected = "level 1, 150 dollars, 5 tokens, told 1";
  SUBCASE("the popup is withdrawn while it waits behind another") {
    game.Popups().Show(PopupType::MessagePopup, [](game::PopupBase&) {});
    game.Step(120);
    // The message has opened first, so the stars popup is the one in the queue. Closing it there
    // means it is withdrawn without having been shown.
    CHECK(game.Popups().PopupsCountInQueue() == 1);
    game.Popups().ClosePopup(PopupType::StarsPopup);
    game.Popups().CloseAll();
    game.Step(120);
    CHECK(!The<GameEventsService>().IsBusy());
  }
  SUBCASE("the hotel closes") {
    game.CloseHotel();
    expected = "level 1, 150 dollars, 5 tokens, told 1";
  }
  game.Step(30);
  CHECK(game.IsWorldTouchable());
  CHECK(game.Result() == expected);
}

TEST_CASE("a level that the last run still owed is paid at the next start, once") {
  Game game;
  game.session.SetHotelLevelPending(true);
  // Follow finds the mark and pays at once, without a popup. It also clears the mark, which is why
  // the second call below changes nothing.
  game.session.GetNode().Need<level_up::LevelUp>().Follow(game.session);
  CHECK(game.Result() == "level 1, 150 dollars, 5 tokens, told 1");
  game.session.GetNode().Need<level_up::LevelUp>().Follow(game.session);
  CHECK(game.Result() == "level 1, 150 dollars, 5 tokens, told 1");
}

TEST_CASE("a level that was reached when the game was cut off comes once at the next start") {
  const tests::TemporaryFolder save, later;
  {
    tests::StartedGame game(save.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    game.Session().CollectStars(The<GameData>().GetTargetStarsCount(kHotel, false), {}, "room", 0.5f);
    REQUIRE(game.Session().IsHotelLevelPending());
    game.Hotels().SaveNow();
    // The copy freezes the save with its level still pending. The first game goes on to shut down
    // in its own folder, and whatever it writes then can't reach the copy that the second game
    // loads.
    std::filesystem::copy(save.path, later.path, std::filesystem::copy_options::recursive);
  }
  tests::StartedGame game(later.path);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  CHECK(The<GameData>().GetHotelLevel(kHotel, false) == 1);
  CHECK(!game.Session().IsHotelLevelPending());
}

TEST_CASE("the music gets quieter for a new level, and returns") {
  Game game;
  tests::Provide<TimeService>(std::make_shared<TimeService>());
  // The sound service takes the time service as an argument, so that one has to be provided first.
  tests::Provide<SoundService>(std::make_shared<SoundService>(The<TimeService>(), ServiceLocator<SoundData>::Shared()));
  const SoundWrapper& music = *The<SoundService>().Play(SoundType::bg_music);
  const float usual = music.Volume();
  game.Earn();
  REQUIRE(game.run.Until("the popup is open", 600, [&] { return game.Popup() != nullptr; }));
  game.Step(60);
  CHECK(music.Volume() < usual / 2);
  game.Popup()->Close();
  game.Step(120);
  // The exact former volume is expected, not one close to it, so the fade has to end on its
  // target.
  CHECK(music.Volume() == usual);
}
