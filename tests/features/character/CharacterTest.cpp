/*
 * Plays the character screens of a started game the way a player would and checks what he sees.
 * The tests get their state through the global services reached by The, so a game has to be
 * running before levels, tokens or popups are touched. Most begin with a fresh save folder and a
 * Player on it, open a CharacterPopup, then act by raising a button's click or by pressing at its
 * place on the screen. Popups come and go over several frames, so results are read after stepping
 * the game or waiting for a condition. Event listeners record the order in which popups and pages
 * announce themselves.
 */
#include <doctest/doctest.h>

#include <map>
#include <set>

#include "economy/Wallet.h"
#include "economy/balance/HotelBalance.h"
#include "economy/store/Purchases.h"
#include "economy/store/ShopCards.h"
#include "engine/assets/Assets.h"
#include "engine/camera/Camera.h"
#include "engine/input/Pointer.h"
#include "engine/prefs/Preferences.h"
#include "engine/render/Renderer.h"
#include "features/character/CharacterButton.h"
#include "features/character/CharacterPopup.h"
#include "features/character/LevelUpBar.h"
#include "features/character/NewAbilities.h"
#include "features/character/RoadPage.h"
#include "features/character/SkinsPage.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/NotEnoughTokens.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/player/CharacterEvents.h"
#include "hotel/player/CharacterNotices.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::character;

namespace {

// A started game with all tutorials completed and 20 tokens in the wallet; tests that need another
// balance set it afterwards. Tests declare the save folder before the Player, so the game is
// destroyed first and the folder outlives it.
struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save) : StartedGame(save.path) {
    app.scenes.build = [this](const std::string& name) { return app.assets.BuildScene(name); };
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    The<Wallet>().SetValue(Currency::Token, 20);
    Step(30);
  }
  template <class T>
  T* Popup() const {
    // Null while no T is open, which the tests also use to wait for a popup or to check that it is
    // gone.
    return The<UIController>().PopupManager().FindOpen<T>();
  }
  CharacterPopup& Open(Page page) {
    // The popup isn't there as soon as it is asked for, hence the wait. REQUIRE ends the test if
    // it never comes, so the dereference below isn't reached with null.
    Ask(ShowCharacter{page}, Opening::InsteadOf);
    REQUIRE(Until([this] { return Popup<CharacterPopup>() != nullptr; }));
    return *Popup<CharacterPopup>();
  }
  // Raises the click directly instead of sending a touch, so neither the button's place on the
  // screen nor a touch blocker matters. A CharacterPopup must be open.
  void BuyLevel() {
    LevelUpBar& bar = *Popup<CharacterPopup>()->GetNode().GetBelow<LevelUpBar>();
    bar.button->onClick.Raise(*bar.button);
  }
  /// With a finger, where the player sees it.
  void Press(const engine::Node& widget) {
    const engine::vec3 point = The<UIController>().UiCamera().WorldToViewport(widget.Position());
    // The viewport counts in fractions of the screen, so a widget at (0.5, 0.5) on a 1000 by 2000
    // screen is pressed at pixel (500, 1000). The position is read at this moment: a widget that
    // is still moving may be missed. Down and up are only queued here, and callers let the game
    // run afterwards.
    const engine::vec2 pixel = engine::vec2(point) * engine::vec2(app.renderer.Width(), app.renderer.Height());
    app.pointer.Push({engine::Pointer::Event::Kind::Down, pixel});
    app.pointer.Push({engine::Pointer::Event::Kind::Up, pixel});
  }
  bool CanTouch() const { return !The<UIController>().GetNode().Find("TouchBlocker")->IsActiveSelf(); }
};

}  // namespace

TEST_CASE("whoever taps the highlighted buttons has his first ability within half a minute of his first tokens") {
  const tests::TemporaryFolder save;
  Player player(save);
  // Takes away the Player's 20 tokens, so that the wallet later holds just the first amount from
  // the hotel's balance.
  The<Wallet>().SetValue(Currency::Token, 0);
  Stats().LevelUp(1);  // the level that the lesson gives
  const HotelBalance balance = ReadHotelBalance(HotelId::Hotel_1);
  The<Wallet>().SetValue(Currency::Token, static_cast<float>(balance.levels.at(0).tokens.at(0)));
  auto& button = *The<UIController>().ScreenManager().ActiveScreen()->GetNode().GetBelow<CharacterButton>(true);
  button.Show();
  // Picks what to tap by what is open: the gift's claim button goes before the level button of the
  // character popup, and the button on the screen counts only while its alert is active. Null
  // means that there is nothing to tap in this round.
  const auto findShining = [&]() -> const engine::Node* {
    if (auto* gift = player.Popup<RewardClaimPopup>()) return gift->GetNode().Find("Card/Content/Claim");
    if (auto* popup = player.Popup<CharacterPopup>())
      return &popup->GetNode().GetBelow<LevelUpBar>()->button->GetNode();
    return button.alert->IsActive() ? &button.GetNode() : nullptr;
  };
  // The ability counts as learnt only once touches work again, since they are blocked while it is
  // presented.
  const auto hasLearnt = [&] {
    return Stats().GetAbilityLevel(PlayerAbilityType::TipsIncome) == 1 && player.CanTouch();
  };
  int seconds = 0;
  // Each round makes at most one press and runs 120 frames, counted as two seconds. A round in
  // which touches are blocked still costs its time. Fourteen rounds give 28 and pass the check
  // below, fifteen give 30 and fail it; the limit of 60 only ends a run that gets nowhere.
  for (; seconds < 60 && !(hasLearnt() && player.Popup<CharacterPopup>()); seconds += 2) {
    const engine::Node* shining = findShining();
    if (shining && player.CanTouch()) player.Press(*shining);
    player.Step(120);
  }
  CHECK(seconds < 30);
}

TEST_CASE("the lesson's hand leads a new player to his character, and to its first level") {
  // Uses StartedGame itself, because Player would complete the very lesson that is played here.
  // The conditions are JSON inside a JSON string, hence the escaped quotes.
  tests::StartedGame game({}, R"({"featuresOpenConditions": "{\"PlayerUpgrade\": \"Hotel_1.0\"}"})");
  game.CompleteAllLessonsBut(TutorialStateNew::PlayerUpgrade);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // The level is reached before the lesson need be over, so its completion is waited for
  // separately.
  CHECK(game.FollowHandUntil([] { return Stats().Level() > 0; }));
  CHECK(game.Until([] { return The<TutorialService>().WasTutorialCompleted(TutorialStateNew::PlayerUpgrade); }));
}

TEST_CASE("a new ability is presented, and the player comes back to his character") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.Open(Page::Road);
  player.BuyLevel();  // without an ability
  player.Step(120);
  CHECK(player.Popup<CharacterPopup>());
  player.BuyLevel();
  // The ability is there as soon as the level is bought; only its presentation takes time, with
  // touches blocked until the reward popup is open.
  CHECK(Stats().GetAbilityLevel(PlayerAbilityType::TipsIncome) == 1);
  CHECK(!player.CanTouch());
  REQUIRE(player.Until([&] { return player.Popup<RewardClaimPopup>() != nullptr; }));
  CHECK(player.CanTouch());
  std::vector<bool> cameBack;
  // Added after the first Open, so it hears only the later showings: the return after the reward,
  // which is forced, and the Open by request, which isn't.
  The<GameEventSystem>().Listener.Add([&](const IEvent& evt) {
    if (const auto* shown = evt.As<PlayerUpgradePopupShownEvent>()) cameBack.push_back(shown->force);
  });
  player.Popup<RewardClaimPopup>()->Close();
  CHECK(player.Until([&] { return player.Popup<CharacterPopup>() != nullptr; }));
  CHECK(player.CanTouch());
  player.Popup<CharacterPopup>()->Close();
  player.Step(60);
  player.Open(Page::Abilities);
  CHECK(cameBack == std::vector<bool>{true, false});
  CHECK(player.log.CountErrors() == 0);
}

TEST_CASE("the sign on the road leads from one ability to the next") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.Open(Page::Road);
  player.Step(60);
  const RoadPage& road = *player.Popup<CharacterPopup>()->GetNode().GetBelow<RoadPage>();
  CHECK(!road.pointer->GetNode().IsActive());  // the next one is in sight
  // Scrolls the next ability out of sight, which brings up the sign. The page needs frames to
  // notice, so the sign is read after a step.
  road.scroll->SetOffset(road.scroll->Offset() - 240);
  player.Step(2);
  std::vector<std::string> levels;
  for (int i = 0; i < 4; ++i) {
    CHECK(road.pointer->GetNode().IsActive());
    // The label is read before the click, so it names the level that the click leads to. Each
    // click moves the road on, and the next round reads the following goal: 8, 11, 14, then 17.
    levels.push_back(road.pointerLevel->text);
    road.pointer->onClick.Raise();
    player.Step(60);
  }
  CHECK(levels == std::vector<std::string>{"8", "11", "14", "17"});
  road.scroll->SetOffset(0);
  player.Step(2);
  CHECK(!road.pointer->GetNode().IsActive());  // there is nothing above
}

TEST_CASE("the road says how far each level brings its skill, and its sign shows what comes next") {
  const tests::TemporaryFolder save;
  Player player(save);
  Stats().LevelUp(4);
  const Tabs& tabs = *player.Open(Page::Skins).GetNode().GetBelow<Tabs>();
  player.Step(60);
  // Gets to the road through the second tab, instead of asking for its page.
  player.Press(tabs.Data().at(1).button->GetNode());
  player.Step(60);
  const RoadPage& road = *player.Popup<CharacterPopup>()->GetNode().GetBelow<RoadPage>();
  CHECK(road.pointer->GetNode().IsActive());
  CHECK(road.pointerIcon->sprite);
  // Keyed by the level's label, so the order of the stages doesn't matter. A level without a stage
  // yields an empty name and fails its check.
  std::map<std::string, std::string> names;
  for (const RoadStage* stage : road.stages->GetAllBelow<RoadStage>()) {
    names[stage->level->Text().text] = stage->name->Text().text;
  }
  CHECK(names["2"] == "Income 1");
  CHECK(names["4"] == "Income 3");  // the third level raised the income, too
  CHECK(names["17"] == "Winning smile 2");
}

TEST_CASE("whoever buys the missing tokens has the level that he wanted, and is back at his character") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.Open(Page::Abilities);
  player.BuyLevel();  // the first level is a gift
  // One token is too few for the next level, so the purchase leads to the NotEnoughTokens popup,
  // and the gems are there to pay for the rest.
  The<Wallet>().SetValue(Currency::Token, 1);
  The<Wallet>().SetValue(Currency::Gem, 100);
  player.Step(60);
  const int level = Stats().Level();
  player.BuyLevel();
  REQUIRE(player.Until([&] { return player.Popup<NotEnoughTokens>() != nullptr; }));
  player.Step(60);
  player.Press(*player.Popup<NotEnoughTokens>()->GetNode().Find("Card/Content/Buy"));
  CHECK(player.Until([&] { return Stats().Level() == level + 1; }));
  CHECK(The<Wallet>().GetValue(Currency::Gem) < 100);
  // Nothing is left over: the one token and those bought for gems all went into the level.
  CHECK(The<Wallet>().GetValue(Currency::Token) == 0);
  CHECK(player.Until([&] { return player.Popup<CharacterPopup>() != nullptr; }));
  CHECK(!player.Popup<NotEnoughTokens>());
}

TEST_CASE("an old save that was promised more levels than its tokens pay gets those that they pay") {
  const tests::TemporaryFolder save;
  Player player(save);
  // Has to be stored before the popup opens. The wallet still holds the Player's 20 tokens, so the
  // check at the end asks for more than one level and not for all 12.
  player.app.preferences.SetInt("TargetMigrationPlayerLevel", 12);
  player.Open(Page::Abilities);
  player.Step(60);
  player.Press(player.Popup<CharacterPopup>()->GetNode().GetBelow<LevelUpBar>()->button->GetNode());
  CHECK(player.Until([&] { return Stats().Level() > 1; }));
}

TEST_CASE("touches work again when the hotel closes while a new ability is presented") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.Open(Page::Abilities);
  // Given directly, so that the level bought next is the second one, which brings an ability and
  // starts its presentation.
  Stats().LevelUp(1);
  player.BuyLevel();
  CHECK(!player.CanTouch());
  // Detached, so the hotel starts loading without the test waiting for it, while the presentation
  // is still under way.
  player.Hotels().LoadHotel(HotelId::Hotel_1).Detach();
  CHECK(player.Until([&] { return player.CanTouch(); }));
  CHECK(player.Until([&] { return player.IsPlaying(); }));
  // Runs on well after the hotel is back, to catch a presentation that goes on late and blocks
  // touches or opens its popup.
  player.Step(300);
  CHECK(player.CanTouch());
  CHECK(!player.Popup<RewardClaimPopup>());
}

TEST_CASE("two characters on show stand on stages of their own") {
  const tests::TemporaryFolder save;
  Player player(save);
  // Collects the x position of each camera that draws into a target of its own; cameras without
  // one aren't counted.
  const auto stages = [&] {
    std::vector<float> places;
    for (const engine::Camera* camera : player.app.renderer.cameras) {
      if (camera->target) places.push_back(camera->GetNode().Position().x);
    }
    return places;
  };
  engine::Node& first = player.Open(Page::Abilities).Preview().GetNode();
  engine::Node& second = player.app.assets.Clone(first, *first.Parent());
  REQUIRE(stages().size() == 2);
  CHECK(stages()[0] != stages()[1]);
  // The first character leaves its stage while the second stays on its own. The third must then
  // find a place that differs from the second's, although it is cloned from it.
  first.SetActive(false);
  player.Step();
  engine::Node& third = player.app.assets.Clone(second, *second.Parent());
  REQUIRE(stages().size() == 2);
  CHECK(stages()[0] != stages()[1]);
  Destroy(second);
  Destroy(third);
  player.Step(2);
  // The first character still exists but is inactive, so it has no camera in the list either.
  CHECK(stages().empty());
}

TEST_CASE("the tabs tell what waits on their pages until the player has seen it") {
  const tests::TemporaryFolder save;
  Player player(save);
  // Makes the upgrade count as unseen before the popup opens, so that the Abilities tab has
  // something to tell.
  notices::kWasUpgradeSeen.Set(0);
  // Looks the tab up anew on each call, because the popup is closed and opened again in between.
  const auto find = [&](const char* tab) {
    return player.Popup<CharacterPopup>()->GetNode().Find("Card/Content/Tabs")->Find(tab);
  };
  const auto hasDot = [&](const char* tab) { return find(tab)->Find("Alert")->IsActiveSelf(); };
  const auto press = [&](const char* tab) {
    player.Press(*find(tab));
    player.Step(30);
  };
  player.Open(Page::Skins);
  player.Step(60);
  CHECK(hasDot("Abilities"));
  press("Abilities");
  CHECK(!hasDot("Abilities"));
  CHECK(!hasDot("Outfits"));
  player.Popup<CharacterPopup>()->Close();
  player.Step(60);

  for (const CharacterSkinData& skin : The<SkinsConfig>().skins) Skins().UnlockSkin(skin.skinType, "Tower");
  // Opens on another page, since being on the Outfits page would hide the dot that is checked
  // next.
  player.Open(Page::Road);
  player.Step(60);
  CHECK(hasDot("Outfits"));
  press("Outfits");
  CHECK(!hasDot("Outfits"));
  press("Road");
  CHECK(hasDot("Outfits"));  // for outfits that he hasn't scrolled to yet
}

TEST_CASE("the dot on the button tells of a level once, until there is more to tell") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.app.preferences.SetInt("CharacterButton_PreviousUpgradesCount", 0);
  const auto& screen = The<UIController>().ScreenManager().ActiveScreen();
  REQUIRE(screen);
  CharacterButton& button = *screen->GetNode().GetBelow<CharacterButton>(true);
  const auto hasDot = [&] { return button.alert->IsActiveSelf(); };
  const auto setTokens = [](float amount) { The<Wallet>().SetValue(Currency::Token, amount); };
  // Drops the Player's 20 tokens first, so that the change to 5 is a rise.
  setTokens(1);
  setTokens(5);
  CHECK(hasDot());
  player.Open(Page::Abilities).Close();
  player.Step(60);
  CHECK(!hasDot());
  setTokens(6);
  CHECK(!hasDot());  // still not enough for another level
  // Opening the popup settled the dot for the level that 5 tokens pay. With 6 there is no further
  // level to tell of, with 13 there is.
  setTokens(13);
  CHECK(hasDot());

  // Something new to wear.
  player.Open(Page::Road).Close();
  player.Step(60);
  CHECK(!hasDot());
  std::vector<std::string> told;
  The<GameEventSystem>().Listener.Add([&](const IEvent& evt) {
    if (const auto* skin = evt.As<SkinUnlockedEvent>()) told.push_back(skin->unlockInfo.skin + skin->unlockInfo.source);
  });
  Skins().UnlockSkin(PlayerSkinType::PlayerSkinKnight, "Tower");
  // The dot shows at once, before a frame has run, while the event is checked two frames later and
  // must have come exactly once.
  CHECK(hasDot());
  player.Step(2);
  CHECK(told == std::vector<std::string>{"PlayerSkinKnightTower"});
}

TEST_CASE("a bought outfit is shown on the character, worn at once, and no longer marked as new") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.kit.store.asker = {};  // sells without asking
  std::vector<std::string> told;
  The<GameEventSystem>().Listener.Add([&](const IEvent& evt) {
    if (evt.As<PlayerUpgradePopupShownEvent>()) told.emplace_back("character");
    const auto* page = evt.As<SkinsPanelOpenedEvent>();
    if (page) told.push_back(fmt::format("outfits {:d} {:d}", page->forcedOpen, page->hasBought));
  });
  player.Open(Page::Skins);
  // Just the 30 gems that the outfit sold for gems costs; the other one is sold at a store price.
  The<Wallet>().SetValue(Currency::Gem, 30);
  for (const PlayerSkinType outfit : {PlayerSkinType::PlayerSkinGold, PlayerSkinType::PlayerSkinUnicorn}) {
    player.Step(60);
    // Fetched again for each outfit, because the reward popup comes in between and the character
    // popup is opened anew after it.
    const auto cards = player.Popup<CharacterPopup>()->GetNode().GetAllBelow<SkinCard>();
    const auto card = std::ranges::find(cards, outfit, [](auto* each) { return each->Skin().skinType; });
    REQUIRE(card != cards.end());
    const bool isForGems = (*card)->gems->GetNode().IsActive();
    // Exactly one of the two buy buttons is active on a card, and it decides which label is
    // expected.
    CHECK(isForGems != (*card)->price->GetNode().IsActive());
    const SimpleButton& button = isForGems ? static_cast<SimpleButton&>(*(*card)->gems) : *(*card)->price;
    CHECK(button.label->Text().text == (isForGems ? "30" : The<Purchases>().GetPrice("quenvale_unicorn_skin")));
    // Raised directly, so the card needn't be scrolled into sight.
    button.GetNode().Need<engine::Button>().onClick.Raise();
    REQUIRE(player.Until([&] { return player.Popup<RewardClaimPopup>() != nullptr; }));
    player.Step(60);
    CHECK(player.Popup<RewardClaimPopup>()->GetNode().GetBelow<CharacterPreview>()->Figure());
    player.Press(*player.Popup<RewardClaimPopup>()->GetNode().Find("Card/Content/Claim"));
    REQUIRE(player.Until([&] { return player.Popup<CharacterPopup>() != nullptr; }));
    player.Step(60);
    CHECK(Skins().ActiveSkin() == outfit);
    CHECK(Skins().UnviewedSkinsCount() == 0);
  }
  const Tabs& tabs = *player.Popup<CharacterPopup>()->GetNode().GetBelow<Tabs>();
  // Leaves the outfits and comes back by hand, which must count as neither forced nor bought.
  for (const std::size_t page : {0, 2}) player.Press(tabs.Data().at(page).button->GetNode());
  player.Step(2);
  // The flags are printed as 1 or 0, forcedOpen before hasBought. The first pair comes from Open,
  // the next two from the returns after each purchase, and the last entry from the tabs, which
  // show no new popup.
  CHECK(told == std::vector<std::string>{"character", "outfits 1 0", "character", "outfits 1 0", "character",
                                         "outfits 1 1", "outfits 0 0"});
}

TEST_CASE("outfits that come with Premium show its temporary discount") {
  const tests::TemporaryFolder save;
  Player player(save);
  // The function is shared beyond this test, so the usual one is kept and put back at the end;
  // otherwise later tests would see the discount too.
  const auto usual = std::exchange(findShopDiscount, [](InAppShopItemType type) {
    return type == InAppShopItemType::Premium ? std::optional(ShopDiscount{.discount = 0.4f}) : std::nullopt;
  });
  SkinsConfig& outfits = The<SkinsConfig>();
  for (CharacterSkinData& skin : outfits.skins) {
    // Gives one outfit a speed bonus before the cards are built, so that both kinds of bonus
    // picture turn up.
    if (skin.skinType == PlayerSkinType::PlayerSkinPremiumMale) skin.speedBoost = 10;
  }
  player.Open(Page::Skins);
  player.Step(60);
  std::set<const engine::Sprite*> bonuses;  // one picture for speed, one for money
  int told = 0;
  for (const SkinCard* card : player.Popup<CharacterPopup>()->GetNode().GetAllBelow<SkinCard>()) {
    const bool isTold = card->discount->GetNode().IsActive();
    // Holds both ways: a VIP outfit must show the discount and no other may. The 0.4 from above
    // reads as "-40%".
    CHECK(isTold == (card->Skin().unlockType == SkinUnlockType::VIP));
    if (isTold) CHECK(card->discount->Text().text == "-40%");
    told += isTold;
    if (card->bonus->IsActiveSelf()) bonuses.insert(card->bonusIcon->sprite.get());
  }
  // Without this, the loop would pass even if there were no card with a discount at all.
  CHECK(told > 0);
  CHECK(bonuses.size() == 2);
  findShopDiscount = usual;
}
