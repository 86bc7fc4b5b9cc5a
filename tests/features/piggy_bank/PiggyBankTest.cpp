/*
 * Runs the piggy bank inside a started game: dollars earned in the wallet become gems in the bank,
 * and a purchase, the clock or a restart moves the bank on from there. Player prepares the game
 * with the tutorials done and no waiting before popups, so that what is due comes quickly. Step
 * lets the game run, while Skip moves the clock, and some steps have to follow a skip before its
 * effect is checked. Two games in turn on one temporary folder stand for a restart; the first must
 * be destroyed before the second begins.
 */
#include <doctest/doctest.h>

#include "economy/Wallet.h"
#include "engine/prefs/Preferences.h"
#include "features/piggy_bank/PiggyBankPopup.h"
#include "hotel/Moments.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::piggy_bank;

namespace {

/// A player with all lessons completed, whose piggy bank is open.
struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save, int daysLater = 0)
      : StartedGame(save.path, "{}", [=](StartedGame& game) { game.Skip(engine::TimeSpan::FromDays(daysLater)); }) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    kit.store.asker = {};
    // With zero pace a popup that is due needs no quiet moment first. Tests that must hold a popup
    // back raise stillness to 1000 later.
    The<Moments>().pace = {0, 0, 0, 0, 0};
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without the tutorial that had begun
    // A bank restored from the save already has a state and keeps it; just a player without one
    // needs the check that opens the bank.
    if (Service().State() == PiggyBankState::None) Service().CheckState();
    CloseAll();
  }
  PiggyBankService& Service() const { return The<PiggyBankService>(); }
  piggy_bank::Bank& Bank() const { return Service().Bank(); }
  // Closing one popup can make room for the next, so this takes six rounds, each stepping before
  // it closes. The last steps let the final closing take effect before the caller checks the
  // state.
  void CloseAll() {
    for (int i = 0; i < 6; ++i) {
      Step(60);
      The<UIController>().PopupManager().CloseAll();
    }
    Step(60);
  }
  void Earn(float amount, bool triggersPiggyBank = true) {
    The<Wallet>().Accrue({Currency::Dollar, amount}, {.place = "test", .triggersPiggyBank = triggersPiggyBank});
  }
  /// Fills the bank up to so many gems, at a pace that it can follow.
  void Fill(int gems) {
    // Each payment is worth one gem at most, since the bank drops what exceeds its target. The
    // steps are essential: without them the bank stops taking gems after five and this loop would
    // never end. Nor would it end for a number above maxBorder, because a full bank refuses.
    while (Bank().Gems() < gems) {
      Earn(Bank().Target());
      Step(30);
    }
  }
  template <class T>
  T* Popup() const {
    // Null while no such popup is open, which the tests use as their condition. Press doesn't
    // check for it, so its caller must have waited for the popup.
    return The<UIController>().PopupManager().FindOpen<T>();
  }
  template <class T = PiggyBankPopup>
  void Press(const char* path) {
    engine::Node& popup = Popup<T>()->GetNode();
    auto& button = popup.Find(path)->Need<engine::Button>();
    // The click is raised directly on the event, so this keeps a test from pressing a button that
    // the player couldn't use.
    REQUIRE(button.isInteractable);
    button.onClick.Raise();
  }
  float Gems() const { return The<Wallet>().GetValue(Currency::Gem); }
};

constexpr const char* kBuy = "Card/Content/Bank/Buy";

}  // namespace

TEST_CASE("the bank fills with what is earned in the hotel, a step at a time") {
  const tests::TemporaryFolder save;
  Player player(save);
  Bank& bank = player.Bank();
  const float target = bank.Target();
  // 600 * 0.23 = 138 dollars for the first gem.
  CHECK(target == doctest::Approx(600 * 0.23));
  // 1380 dollars would be plenty for a gem, but income that doesn't trigger the piggy bank leaves
  // it untouched.
  player.Earn(target * 10, false);
  CHECK(bank.Gems() == 0);
  // Half a target is remembered without giving a gem. The next payment brings the sum to 3.5
  // targets and still yields a single gem.
  player.Earn(target / 2);
  CHECK(bank.Gems() == 0);
  player.Earn(target * 3);  // the rest is lost
  CHECK(bank.Gems() == 1);
  // No step lies between these payments, so no game time passes and the gem from before counts
  // towards the five.
  for (int i = 0; i < 20; ++i) player.Earn(target);
  CHECK(bank.Gems() == 5);  // at most five a second
  player.Fill(bank.Kind().maxBorder);
  CHECK(bank.FillState() == PiggyBankFillState::FullyFilled);
  int refused = 0;
  // Added after the bank is full, so that the count covers just the one payment below.
  bank.OnRefused.Add([&refused] { ++refused; });
  player.Earn(bank.Target());
  CHECK(refused == 1);
  CHECK(bank.Gems() == bank.Kind().maxBorder);
}

TEST_CASE("the gems in the bank are there at the next start") {
  const tests::TemporaryFolder save;
  {
    // The inner scope ends this game before the next one opens the same folder. Nothing asks for a
    // save here, so the gems must be kept without SaveNow.
    Player player(save);
    player.Fill(7);
  }
  CHECK(Player(save).Bank().Gems() == 7);
}

// Doctest runs the test case anew for each subcase, so each has its own folder and its own before
// and gems.
TEST_CASE("buying the bank pays what is in it once, and brings a larger, empty one") {
  const tests::TemporaryFolder save;
  float before = 0;
  int gems = 0;
  SUBCASE("at once") {
    Player player(save);
    player.Fill(player.Bank().Kind().minBorder + 3);
    REQUIRE(player.Until([&] { return player.Popup<PiggyBankPopup>() != nullptr; }));  // it tells that it can be bought
    player.Step(60);
    // Read before the purchase, because buying empties the bank and the amount would be gone.
    gems = player.Bank().Gems();
    before = player.Gems();
    player.Press(kBuy);
    CHECK(player.Until([&] { return player.Gems() > before; }));
    // An exact comparison: a lost gem and a second payout would both fail it.
    CHECK(player.Gems() == before + static_cast<float>(gems));
    CHECK(player.Bank().Gems() == 0);
    CHECK(player.Bank().Kind().id == PiggyBankId::piggy_bank_7);
    CHECK(player.kit.publisher.IsPremium());
    The<Moments>().pace = {};
    REQUIRE(player.Until([&] { return player.Popup<RewardClaimPopup>() != nullptr; }));
    player.Press<RewardClaimPopup>("Card/Content/Claim");
    CHECK(player.Until([&] { return player.Popup<PiggyBankPopup>() != nullptr; }));  // shows the next bank
  }
  SUBCASE("the game ends before the store has delivered, and the bank's time is over when it comes back") {
    {
      Player player(save);
      player.Fill(player.Bank().Kind().minBorder + 3);
      gems = player.Bank().Gems();
      before = player.Gems();
      // The delay is in seconds. An hour is far longer than the steps below, so the game ends with
      // the purchase still open.
      player.kit.store.trouble.delay = 3600;
      player.Service().Buy().Detach();
      player.Step(60);
      player.Hotels().SaveNow();
    }
    Player player(save, 7);
    CHECK(player.Until([&] { return player.Gems() > before; }));
    // The first delivery has arrived by now; these further steps give a second one the time to
    // show up before the sum is compared again.
    player.Step(600);
    CHECK(player.Gems() == before + static_cast<float>(gems));
  }
  SUBCASE("the store takes so long that the bank has begun anew") {
    Player player(save);
    player.Fill(player.Bank().Kind().minBorder + 3);
    gems = player.Bank().Gems();
    before = player.Gems();
    // Two rounds of 7 days make 14, still short of the 20, so the wallet must be unchanged after
    // the loop. The third week makes 21 and lets the delivery through.
    player.kit.store.trouble.delay = engine::TimeSpan::FromDays(20).TotalSeconds();
    player.Service().Buy().Detach();
    for (int week = 0; week < 2; ++week) {
      player.Step(60);
      player.Skip(engine::TimeSpan::FromDays(7));
      player.CloseAll();
    }
    // The bank has started again from zero, yet the delivery must still pay the gems that were in
    // it when it was bought.
    CHECK(player.Bank().Gems() == 0);
    CHECK(player.Gems() == before);
    player.Skip(engine::TimeSpan::FromDays(7));
    CHECK(player.Until([&] { return player.Gems() > before; }));
    CHECK(player.Gems() == before + static_cast<float>(gems));
  }
}

TEST_CASE("a purchase that fails changes nothing, and the button works again") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.Fill(player.Bank().Kind().minBorder);
  REQUIRE(player.Until([&] { return player.Popup<PiggyBankPopup>() != nullptr; }));
  player.Step(60);
  const float before = player.Gems();
  // One entry fails one purchase; a later attempt would go through.
  player.kit.store.trouble.failures = {kit::PurchaseFailure::PaymentDeclined};
  player.Press(kBuy);
  auto& button = player.Popup<PiggyBankPopup>()->GetNode().Find(kBuy)->Need<engine::Button>();
  // Checked without a step after the press, while the purchase is still under way.
  CHECK_FALSE(button.isInteractable);
  CHECK(player.Until([&] { return button.isInteractable; }));
  CHECK(player.Gems() == before);
  CHECK(player.Bank().Gems() == player.Bank().Kind().minBorder);
}

TEST_CASE("the bank fills, gives a last chance, rests, and comes back smaller when nobody buys it") {
  const tests::TemporaryFolder save;
  Player player(save);
  // Skipping moves the clock, and the two steps let the service notice that a period has ended.
  const auto pass = [&](int minutes) {
    player.Skip(engine::TimeSpan::FromMinutes(minutes));
    player.Step(2);
  };
  const PiggyBankData& data = player.Bank().Data();
  // minBorder is enough for a last chance. An emptier bank goes straight to its rest, as the
  // second round below shows.
  player.Fill(player.Bank().Kind().minBorder);
  player.CloseAll();
  pass(data.activeMinutes);
  CHECK(player.Service().State() == PiggyBankState::LastChance);
  CHECK(player.Until([&] { return player.Popup<PiggyBankPopup>() != nullptr; }));
  player.CloseAll();
  CHECK(player.Service().State() == PiggyBankState::Cooldown);
  pass(data.cooldownMinutes);
  CHECK(player.Service().State() == PiggyBankState::Active);
  CHECK(player.Bank().Gems() == 0);
  CHECK(player.Bank().Kind().id == PiggyBankId::piggy_bank_5);
  pass(data.activeMinutes);  // too little in it for a last chance
  CHECK(player.Service().State() == PiggyBankState::Cooldown);
  pass(data.cooldownMinutes);
  CHECK(player.Bank().Kind().id == PiggyBankId::piggy_bank_3);
}

TEST_CASE("the last chance lasts until its popup closes, however often the popup was asked for") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.Fill(player.Bank().Kind().minBorder);
  player.CloseAll();
  // Keeps the popup from coming by itself, so that the requests below are what opens it.
  The<Moments>().pace.stillness = 1000;
  player.Skip(engine::TimeSpan::FromMinutes(player.Bank().Data().activeMinutes));
  player.Step(2);
  const auto ask = [&] { player.Service().Open(PiggyBankService::Source::Popup_Alert).Detach(); };
  ask();
  ask();
  player.Step(60);
  ask();
  player.Step(60);
  CHECK(player.Popup<PiggyBankPopup>() != nullptr);
  CHECK(player.Service().State() == PiggyBankState::LastChance);
  // Requests left over from the repeated asking must neither keep the last chance alive nor bring
  // it back.
  player.CloseAll();
  CHECK(player.Service().State() == PiggyBankState::Cooldown);
}

TEST_CASE("a bank that rests because of a wrong date comes back when the date is right again") {
  const tests::TemporaryFolder save;
  {
    Player player(save);
    player.Skip(engine::TimeSpan::FromDays(365));
    player.Step(2);
    CHECK(player.Service().State() == PiggyBankState::Cooldown);
  }
  // This game starts without skipped days, so its clock is about a year behind the moment when the
  // rest began. Waiting for that date would keep the bank away for a year.
  const Player player(save);
  CHECK(player.Service().State() == PiggyBankState::Active);
  CHECK(player.Service().TimeLeft().TotalMinutes() <= player.Bank().Data().activeMinutes);
}

TEST_CASE("a new bank whose pause ended while the game was closed is announced, unless the player has seen it") {
  const tests::TemporaryFolder save;
  {
    Player player(save);
    player.Skip(engine::TimeSpan::FromMinutes(player.Bank().Data().activeMinutes));
    player.Step(2);
    REQUIRE(player.Service().State() == PiggyBankState::Cooldown);
    player.Hotels().SaveNow();
  }
  // Not a Player, whose constructor closes popups and would take the announcement away before it
  // could be checked.
  tests::StartedGame game(save.path, "{}", [](auto& game) { game.Skip(engine::TimeSpan::FromDays(7)); });
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const auto isOpen = [] { return The<UIController>().PopupManager().FindOpen<PiggyBankPopup>() != nullptr; };
  bool isExpected = true;
  SUBCASE("he waits for it") {}
  SUBCASE("he opens it himself") {
    isExpected = false;
    The<PiggyBankService>().Open(PiggyBankService::Source::Popup_Alert).Detach();
    REQUIRE(game.Until(isOpen));
    The<UIController>().PopupManager().CloseAll();
    // Waits until the popup is really gone, or the last check would find this one instead of an
    // announcement.
    REQUIRE(game.Until([&] { return !isOpen(); }));
  }
  The<Moments>().pace = {0, 0, 0, 0, 0};
  // Until gives false when the popup hasn't come within its limit, which is the expected result
  // once the player has seen the bank.
  CHECK(game.Until(isOpen) == isExpected);
}

TEST_CASE("a bank that waits for its moment comes in the next hotel, and not while the player travels") {
  const tests::TemporaryFolder save;
  Player player(save);
  The<Moments>().pace.stillness = 1000;
  player.Fill(player.Bank().Kind().minBorder);
  player.Step(60);
  // Started without waiting, so that the popup can be looked for during the journey and not just
  // after it.
  player.Hotels().LoadHotel(HotelId::Hotel_2).Detach();
  bool hasCome = false;
  REQUIRE(player.Until([&] {
    // Collected before the condition is returned, so a popup that opens and closes on the way is
    // remembered.
    hasCome |= player.Popup<PiggyBankPopup>() != nullptr;
    return player.IsPlaying() && player.Session().hotel == HotelId::Hotel_2;
  }));
  player.Step(120);
  hasCome |= player.Popup<PiggyBankPopup>() != nullptr;
  CHECK_FALSE(hasCome);
  The<Moments>().pace.stillness = 0;
  CHECK(player.Until([&] { return player.Popup<PiggyBankPopup>() != nullptr; }));
}

TEST_CASE("remote banks that can't work are refused, and a document that can't be read changes nothing") {
  const tests::TemporaryFolder save;
  Player player(save);
  // A copy, so the documents below don't change the bank of the running game.
  PiggyBankData data = player.Bank().Data();
  for (const char* document : {"", "{]", R"({"activeTime": -1})", R"({"infos": [{"id": "piggy_bank_3"}]})"}) {
    CAPTURE(document);
    data.FillRemote(document);
    CHECK(data.banks.size() == 7);
    CHECK(data.activeMinutes == 4320);
  }
  // " +60" is read as 60 despite the space and the sign. The second bank has a maxBorder of 2
  // below its minBorder of 5, and of the two banks one is left, in place of the seven from before.
  data.FillRemote(R"({"activeTime": " +60", "cooldown": 0, "infos": [
    {"id": "piggy_bank_3", "inapp": "a", "minBorder": 5, "maxBorder": 9, "kCoeff": "0.5", "minPrice": 0},
    {"id": "piggy_bank_5", "inapp": "b", "minBorder": 5, "maxBorder": 2, "kCoeff": "0.5", "minPrice": 10}]})");
  CHECK(data.banks.size() == 1);
  CHECK(data.activeMinutes == 60);
}

TEST_CASE("the first bank comes with an explanation, which waits until the player confirms it") {
  const tests::TemporaryFolder save;
  // Not a Player, because that completes all tutorials, including the one tested here.
  tests::StartedGame game(save.path, R"({"featuresOpenConditions": "{\"PiggyBank\": \"Hotel_1.0\"}"})");
  std::string others = "[1";
  for (const auto& [name, state] : TableOf(TutorialStateNew()).Entries()) {
    // Lists the other tutorials as completed. The text already begins with 1, so just higher
    // states are appended, and PiggyBankShow is left out to remain due.
    if (state > 1 && state != static_cast<int>(TutorialStateNew::PiggyBankShow)) others += fmt::format(",{}", state);
  }
  game.app.preferences.SetText("TutorialCompletedStates", others + "]");
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<Moments>().pace = {0, 0, 0, 0, 0};
  PiggyBankPopup* popup = nullptr;
  REQUIRE(game.Until([&] {
    for (const auto& open : The<UIController>().PopupManager().ActivePopups()) {
      if (auto* piggy = dynamic_cast<PiggyBankPopup*>(open.Get())) popup = piggy;
    }
    return popup != nullptr;
  }));
  game.Step(60);
  CHECK(The<PiggyBankService>().State() == PiggyBankState::Active);
  CHECK(popup->Tooltip().IsActive());
  // The close button is hidden during the explanation, which leaves the tooltip's OK button as the
  // way on.
  CHECK_FALSE(popup->CloseButton().IsActive());
  game.Step(60 * 20);
  CHECK(popup->Tooltip().IsActive());  // it waits for the player
  popup->Tooltip().OkButton().Need<engine::Button>().onClick.Raise();
  game.Step(120);
  CHECK_FALSE(popup->Tooltip().IsActive());
  CHECK(popup->CloseButton().IsActive());
  CHECK(The<TutorialService>().WasTutorialCompleted(TutorialStateNew::PiggyBankShow));
  CHECK(The<TutorialService>().CurrentTutorialState() == TutorialStateNew::None);
}
