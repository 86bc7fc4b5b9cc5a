/*
 * Checks the daily offers of the game: happy hour, the rewards in the shop, their lessons, and
 * values that a server changes. A Player is a started game that skips some days and completes the
 * lessons, and several of them in a row on one save folder stand for visits on different days.
 * What must outlast a visit, such as an offer already seen or a reward taken, therefore has to
 * come from the saved files. Time is passed by skipping the clock between or during visits and by
 * stepping frames for what runs down while playing.
 */
#include <doctest/doctest.h>

#include <nlohmann/json.hpp>

#include "core/GameStateService.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/store/ShopCards.h"
#include "features/daily_bonus/BankCard.h"
#include "features/daily_bonus/HappyHour.h"
#include "hotel/Moments.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/money/IncomeBooster.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/OpensPopup.h"

using namespace game;
using namespace game::daily_bonus;

namespace {

// Opens both features from the first hotel on. The conditions are JSON inside a string, so their
// quotes are escaped.
constexpr const char* kOpen =
    R"({"featuresOpenConditions": "{\"DailyIncomeBooster\": \"Hotel_1.0\", \"DailyBankRewards\": \"Hotel_1.0\"}",
 "IsDailyIncomeBoosterActive": 1, "IsDailyBankRewardsActive": 1})";

/// A player with all lessons completed, who starts the game so many days after noon of the first day.
struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save, double daysLater = 0) : StartedGame(save.path, kOpen) {
    // The time is skipped before the hotel opens, so the offers of that day meet the player as he
    // arrives. With 0.2 days more than a whole number it is 16:48 instead of noon, still the same
    // day.
    Skip(engine::TimeSpan::FromDays(daysLater));
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    Step(120);
  }
  // Null when the offer isn't open, so Press may be called only while it is.
  DailyBonusPopup* HappyHour() const { return The<UIController>().PopupManager().FindOpen<DailyBonusPopup>(); }
  void Press(const char* button) {
    HappyHour()->GetNode().Find(button)->Need<engine::Button>().onClick.Raise();
    Step(60);
  }
  DailyBankRewardsProvider& Bank() const { return The<DailyBankRewardsProvider>(); }
  DailyBonus Reward(const char* id) const {
    for (const DailyBonus& reward : Bank().GetRewards()) {
      if (reward.Id == id) return reward;
    }
    throw std::runtime_error("no such reward");
  }
};

bool IsIncomeDoubled() { return The<ReactiveData>().PremiumIncomeActive.Value(); }
float Tokens() { return The<Wallet>().GetValue(Currency::Token); }

}  // namespace

TEST_CASE("happy hour is offered once a day from the second day on, even when the player only looks at it") {
  const tests::TemporaryFolder save;
  { CHECK(!Player(save).HappyHour()); }
  {
    Player player(save, 1);
    REQUIRE(player.HappyHour());
    const auto* rocket = player.HappyHour()->GetNode().Find("Card/Picture/Rocket");
    // The reference becomes empty when the node is destroyed, so it can tell that the rocket is
    // gone after its flight, when the popup has long been closed.
    const engine::Ref<const engine::Node> flying(rocket);
    const float start = rocket->Position().x;
    player.HappyHour()->GetNode().Find("Card/Content/Start")->Need<engine::Button>().onClick.Raise();
    // Begins a second doubling and ends it at once by dropping what Begin returned. The income
    // must stay doubled by the first.
    PremiumIncome::Begin().reset();  // another doubling that ends meanwhile doesn't end this one
    CHECK(IsIncomeDoubled());
    player.Step(30);
    REQUIRE(!player.HappyHour());
    CHECK(flying->Position().x > start);  // towards its countdown, on the right of the HUD
    player.Step(30);
    CHECK(!flying);
    REQUIRE(player.Travel(HotelId::Hotel_2));
    CHECK(IsIncomeDoubled());
    // 310 seconds at 60 frames each, a little more than happy hour lasts.
    player.Step(60 * 310);  // the time on the way there didn't count
    CHECK(!IsIncomeDoubled());
  }
  { CHECK(!Player(save, 1.2).HappyHour()); }
  { REQUIRE(Player(save, 2).HappyHour()); }  // the game ends before he has decided
  { CHECK(!Player(save, 2.2).HappyHour()); }
  { CHECK(Player(save, 500).HappyHour()); }
  CHECK(Player(save, 3).HappyHour());  // an earlier wrong date doesn't delay the next offer
}

TEST_CASE("an advert makes happy hour twice as long") {
  const tests::TemporaryFolder save;
  { Player player(save); }
  Player player(save, 1);
  REQUIRE(player.HappyHour());
  player.Press("Card/Content/Double/Advert");
  REQUIRE(player.Until([&player] { return !player.HappyHour(); }));
  // Of the four stretches of 310 seconds, the first and the last count. After 310 it still runs,
  // after 620 it is over. The stretches on the map and behind the popup must take nothing away.
  player.Step(60 * 310);
  The<GameStateService>().SetState(GameStateType::Map);  // its time stands still on the map
  player.Step(60 * 310);
  The<GameStateService>().SetState(GameStateType::Ingame);
  CHECK(IsIncomeDoubled());
  OpenPopup(PopupType::PlayerUpgrade);  // and behind the character's popup
  player.Step(60 * 310);
  The<UIController>().PopupManager().CloseAll();
  CHECK(IsIncomeDoubled());
  player.Step(60 * 310);
  CHECK(!IsIncomeDoubled());
}

TEST_CASE("each daily offer pays once a day, or once for each advert, whatever the clock does") {
  const tests::TemporaryFolder save;
  {
    Player player(save);
    REQUIRE(player.Bank().IsAvailable());
    CHECK(HasShopGift());
    const float before = Tokens();
    const DailyBonus token = player.Reward("Token");
    // The second claim on the same day must pay nothing, so the balance rises by one reward.
    for (int i = 0; i < 2; ++i) player.Bank().Claim(token, false, {});
    player.Bank().Claim(token, true, {});  // no advert pays this one
    CHECK(Tokens() == before + token.RewardValue);
    CHECK(player.Bank().StateOf(token) == BankRewardState::Waiting);

    const DailyBonus cash = player.Reward("Cash");
    // The cost of this offer is a number of adverts. Each claim uses up one, and after the last
    // the offer waits for the next day.
    for (int left = cash.RewardCost; left > 0; --left) {
      CHECK(player.Bank().AdvertsLeft(cash) == left);
      player.Bank().Claim(cash, true, {});
    }
    CHECK(player.Bank().StateOf(cash) == BankRewardState::Waiting);
    // With the last free reward taken, the shop has no gift left to point at.
    player.Bank().Claim(player.Reward("SmallCash"), false, {});
    CHECK(!HasShopGift());
    // From noon, 21.5 hours lead to 9:30 the next morning, half an hour past the reset at nine.
    player.Skip(engine::TimeSpan::FromHours(21.5));
    player.Step(120);
    CHECK(HasShopGift());  // by itself, at nine
    CHECK(HudScreen::FindOpen()->GetNode().Find("Shop")->Find("Alert")->IsActiveSelf());
  }
  float before = 0;
  {
    // Claims with the clock far ahead, to see what remains of that date when the clock is right
    // again.
    Player player(save, 400);
    player.Bank().Claim(player.Reward("Token"), false, {});
    before = Tokens();
  }
  {
    Player player(save, 3);  // the clock was set back
    player.Bank().Claim(player.Reward("Token"), false, {});
    CHECK(Tokens() == before);
  }
  // The offer pays again a few days later and doesn't wait until day 400 comes round.
  Player player(save, 6);
  player.Bank().Claim(player.Reward("Token"), false, {});
  CHECK(Tokens() == before + 1);
}

TEST_CASE("an advert in the shop brings what its card shows") {
  const tests::TemporaryFolder save;
  Player player(save);
  Ask(VisitShop{.targetSection = InAppShopItemType::BankDailyBonus});
  // Looks for a card that can be paid with an advert at the moment. It is null until the shop has
  // built its cards, hence the waiting below.
  const auto find = []() -> const DailyRewardBankCell* {
    for (const auto* cell : The<UIController>().GetNode().GetAllBelow<DailyRewardBankCell>()) {
      if (cell->advert->GetNode().IsActive()) return cell;
    }
    return nullptr;
  };
  REQUIRE(player.Until([&] { return find() != nullptr; }));
  player.Step(60);
  const auto gems = [] { return The<Wallet>().GetValue(Currency::Gem); };
  // The expected gain is read from the card itself, so the test holds for whatever amount is
  // shown.
  const float before = gems(), shown = std::stof(find()->amount->text);
  find()->advert->GetNode().Need<engine::Button>().onClick.Raise();
  CHECK(player.Until([&] { return gems() == before + shown; }));
}

TEST_CASE("the lesson of the daily offers is over with the first that is taken, however many are left") {
  const tests::TemporaryFolder save;
  tests::StartedGame game(save.path, kOpen);
  game.CompleteAllLessonsBut(TutorialStateNew::DailyBankBonus);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // Without these pauses the lesson comes up as soon as it can.
  The<Moments>().pace = {0, 0, 0, 0, 0};
  const auto lesson = [] { return The<TutorialService>().CurrentTutorialState(); };
  REQUIRE(game.Until([&] { return lesson() == TutorialStateNew::DailyBankBonus; }));
  CHECK(game.FollowHandUntil([&] { return lesson() == TutorialStateNew::None; }));
  CHECK(The<TutorialService>().WasTutorialCompleted(TutorialStateNew::DailyBankBonus));
  // A free reward is still left, so the lesson did not wait for the player to take them all.
  CHECK(The<DailyBankRewardsProvider>().FreeRewardAvailable());
  const auto& reports = game.kit.publisher.RecentReports();
  const auto opened = std::ranges::find(reports, "shop", &kit::Report::name);
  REQUIRE(opened != reports.end());
  CHECK(opened->texts[0] == "tutorial");
}

TEST_CASE("a server changes only those values of a daily bonus that it names, and can't break it") {
  const tests::TestRun run;
  DailyBonusesData data;
  engine::App::Get().assets.Read("DailyBonuses", data);
  const auto fill = [&](const char* document) { data.FillRemote(document); };
  const auto& happyHour = *data.Find(DailyBonusType::IncomeBooster);
  const float minutes = happyHour.RewardValue;
  // None of these may change anything: documents that are empty or unreadable, a reward of 0, and
  // a reset time of 99999 where a day has 1440 minutes. The 540 that must stay is nine o'clock in
  // minutes.
  for (const char* broken :
       {"", "no document", "{}", R"({"Bonuses": [{"BonusId": "IncomeBooster", "BonusRewardValue": 0}]})",
        R"({"Bonuses": [{"BonusId": "IncomeBooster", "ResetTime": 99999}]})"}) {
    fill(broken);
    CHECK(data.Find(DailyBonusType::IncomeBooster)->RewardValue == minutes);
    CHECK(data.Find(DailyBonusType::IncomeBooster)->ResetTime == 540);
  }
  fill(
      R"({"Bonuses": [{"BonusId": "IncomeBooster", "BonusRewardValue": 8}, {"BonusId": "New", "BonusRewardType": "gem", "BonusRewardValue": 50}]})");
  CHECK(data.Find(DailyBonusType::IncomeBooster)->RewardValue == 8);
  // The document didn't name this value, so it keeps what the game's own data says.
  CHECK(data.Find(DailyBonusType::IncomeBooster)->DoubleTime);
  // An unknown id is added at the end, and its currency is understood in small letters.
  CHECK(data.dailyBonuses.back().RewardCurrency == Currency::Gem);
}

TEST_CASE("the lesson about the shop's gifts ends with the first, however many there are") {
  constexpr auto kLesson = TutorialStateNew::DailyBankBonus;
  tests::StartedGame game({}, kOpen);
  game.CompleteAllLessonsBut(kLesson);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<Moments>().pace = {.afterStart = 0, .calm = 0, .stillness = 0};
  const auto& bank = The<DailyBankRewardsProvider>();
  // Following the hand stops at the first reward taken. The lesson then has to end without a
  // further press.
  REQUIRE(game.FollowHandUntil([&] { return bank.EverAcquired(); }));
  CHECK(bank.FreeRewardAvailable());
  CHECK(game.Until([] { return The<TutorialService>().CurrentTutorialState() != kLesson; }));
}
