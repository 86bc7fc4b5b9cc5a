/*
 * Plays the chain of gifts through its popup, its service and its stored record, on games started
 * from a temporary save folder. Most of the traffic goes one way: a test presses the button that
 * is ready, the service pays the wallet and moves the current step, and the popup shows the gifts
 * from that step on. Purchases can be delayed or made to fail through the store in the kit, and a
 * second Player on the same folder stands for a restart. The last tests check the folding of
 * stored steps, unreadable dates and chains sent by a server.
 */
#include <doctest/doctest.h>

#include "core/CloudPlayerPrefs.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "features/endless_offer/EndlessOfferPopup.h"
#include "hotel/Moments.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerTransportController.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::endless_offer;

namespace {

constexpr std::size_t kPlaces = 6;
// The dates leave the offer open whenever the tests run. One offer lasts 2880 minutes, which is
// two days, so skipping two days ends it and lets the next one begin.
constexpr const char* kOpen =
    R"({"featuresOpenConditions": "{\"EndlessOffer\": \"Hotel_1.0\"}", "endlessOfferIsActive": 1,
 "endlessOfferStartTime": "01.01.2000 00:00", "endlessOfferFinishTime": "31.12.2099 23:59", "endlessOfferDurationInMinutes": 2880})";

/// A player with all lessons completed, for whom the chain of gifts runs.
struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save, const char* remote = kOpen) : StartedGame(save.path, remote) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    kit.store.asker = {};
    // With no waiting between moments the popup comes soon after the hotel opens. A test that
    // wants to keep it away sets long times here instead.
    The<Moments>().pace = {0, 0, 0, 0, 0};
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without the tutorial that had begun
  }
  EndlessOfferService& Offer() const { return The<EndlessOfferService>(); }
  const Chain& Links() const { return Offer().Data().chain; }
  EndlessOfferPopup* Popup() const { return The<UIController>().PopupManager().FindOpen<EndlessOfferPopup>(); }
  /// The button that can be pressed now; none while the gifts move.
  engine::Button* Ready() const {
    if (!Popup()) return nullptr;
    // A gift is either free or paid, so the button of the other kind is passed over when inactive.
    // A button that is active but can't be pressed yet is passed over as well.
    for (const char* path : {"Card/Content/Take", "Card/Content/Buy"}) {
      engine::Node& button = *Popup()->GetNode().Find(path);
      if (button.IsActive() && button.Need<engine::Button>().isInteractable) return &button.Need<engine::Button>();
    }
    return nullptr;
  }
  // Waits for a button, presses it and returns without waiting for the result. Two calls in a row
  // take two gifts, because the second waits until a button is ready again; after the last one the
  // caller has to step or wait.
  void Take() {
    REQUIRE(Until([this] { return Ready() != nullptr; }));
    Ready()->onClick.Raise();
  }
  // Reads the cells in the popup, which has to be open. Callers test Ready() or wait for the popup
  // first.
  std::vector<std::string> Shown() const {
    std::vector<std::string> ids;
    for (const GiftCell* cell : Popup()->GetNode().GetAllBelow<GiftCell>()) ids.push_back(cell->Gift().productId);
    return ids;
  }
  float Gems() const { return The<Wallet>().GetValue(Currency::Gem); }
};

/// The player's balance of each currency among the rewards.
Rewards Balances(const Rewards& rewards) {
  Rewards balances;
  for (const auto& [name, count] : rewards) {
    // Boosters and vehicles have no currency of that name, so they are left out and have to be
    // checked by their effect.
    if (const auto currency = engine::FromName<Currency>(name)) balances[name] = The<Wallet>().GetValue(*currency);
  }
  return balances;
}

// The count and the first repeated stage are passed apart from the list, so a test can make them
// contradict it. The list is the inside of a JSON array, without its brackets.
TessomGameConfig WithChain(int count, int firstRepeated, std::string list) {
  TessomGameConfig remote;
  remote.endlessOfferFirstRewardsCount = count;
  remote.endlessOfferFirstConsumableRewardStageNumber = firstRepeated;
  remote.endlessOfferSettingsList = R"({"endlessOfferSettingsList": [)" + std::move(list) + "]}";
  return remote;
}

}  // namespace

TEST_CASE("forty gifts in a row come in the order of the chain, free and paid ones, and six are always shown") {
  const tests::TemporaryFolder save;
  Player player(save);
  REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
  // Steps count from 1, while the vector counts from 0. After the last gift the chain goes on at
  // firstRepeated, not at 1.
  const int count = static_cast<int>(player.Links().gifts.size()), first = player.Links().firstRepeated;
  int expected = 1;
  for (int taken = 0; taken < 40; ++taken) {
    CAPTURE(taken);
    REQUIRE(player.Until([&] { return player.Ready() && player.Shown().size() == kPlaces; }));
    const std::vector<std::string> shown = player.Shown();
    // Walks the six places from the current step and wraps as the chain does. With 12 gifts that
    // repeat from 7, step 10 has to show 10, 11, 12, 7, 8 and 9.
    for (std::size_t place = 0, step = static_cast<std::size_t>(expected); place < kPlaces; ++place) {
      CHECK(shown[place] == player.Links().gifts[step - 1].productId);
      step = step == player.Links().gifts.size() ? static_cast<std::size_t>(first) : step + 1;
    }
    CHECK(player.Offer().Record().currentStep == expected);
    // Copied before the button is pressed, since place 0 holds the next gift afterwards. The
    // balances are also read now, to be compared with those after the payment.
    const Gift gift = player.Offer().GiftAt(0);
    const Rewards before = Balances(gift.rewards);
    player.Take();
    expected = expected == count ? first : expected + 1;
    // The step is the sign that the gift was taken, so the balances are compared only after it has
    // moved.
    REQUIRE(player.Until([&] { return player.Offer().Record().currentStep == expected; }));
    // Both lists of balances are made from the same rewards, so a name found here is also in the
    // earlier one.
    for (const auto& [name, balance] : Balances(gift.rewards)) {
      CHECK(balance == *before.Find(name) + *gift.rewards.Find(name));
    }
    // A booster changes no balance; what shows that it was paid is that the premium income becomes
    // active.
    if (gift.rewards.Contains("income_booster")) {
      CHECK(player.Until([] { return The<ReactiveData>().PremiumIncomeActive.Value(); }));
    }
    if (gift.rewards.Contains("Cloud")) CHECK(The<PlayerService>().TransportController().IsOverrideInUse());
  }
}

TEST_CASE("the button on the HUD has a dot only while the first gift is free") {
  const tests::TemporaryFolder save;
  Player player(save);
  REQUIRE(player.Until([&] { return player.Ready() != nullptr; }));
  const auto* button = The<UIController>().GetNode().GetBelow<EndlessOfferButton>(true);
  REQUIRE(button);
  const auto hasDot = [&] { return button->GetNode().Find("Alert")->IsActiveSelf(); };
  player.Popup()->Close();
  player.Step(60);
  CHECK(hasDot());
  // Calls the service directly and more often than there are free gifts at the start. The next
  // line makes sure that a paid gift is what is left in front.
  for (int i = 0; i < 10; ++i) player.Offer().TakeFree(player.Offer().GiftAt(0));
  REQUIRE_FALSE(player.Offer().GiftAt(0).IsFree());
  player.Step(2);
  CHECK_FALSE(hasDot());
}

// Each SUBCASE runs the whole body anew, so it starts with an empty save folder and its own gift
// and balance.
TEST_CASE("a paid gift comes once and as it was shown, even when the chain or the game is closed meanwhile") {
  const tests::TemporaryFolder save;
  float before = 0;
  Gift gift;
  // Takes the two free gifts at the start and begins to buy the third. The delay keeps the store
  // from answering, so after 60 steps the gems are unchanged and the purchase is still open. The
  // gift and the balance are kept outside the lambda because the game may end before they are
  // compared.
  const auto pay = [&](Player& player) {
    REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
    player.Take();
    player.Take();
    REQUIRE(player.Until([&] { return player.Ready() != nullptr; }));
    gift = player.Offer().GiftAt(0);
    REQUIRE(gift.rewards.Contains("Gem"));
    before = player.Gems();
    player.kit.store.trouble.delay = 20;
    player.Take();
    player.Step(60);
    CHECK(player.Gems() == before);
  };
  // Waits for the payment, then runs 900 more steps so that a second payment would show. The
  // purchase was of step 3, so the chain has to stand at 4.
  const auto check = [&](Player& player) {
    CHECK(player.Until([&] { return player.Gems() > before; }));
    player.Step(900);
    CHECK(player.Gems() == before + *gift.rewards.Find("Gem"));
    CHECK(player.Offer().Record().currentStep == 4);
  };
  SUBCASE("the chain is closed") {
    Player player(save);
    pay(player);
    The<UIController>().PopupManager().CloseAll();
    check(player);
  }
  SUBCASE("the game ends") {
    {
      Player player(save);
      pay(player);
    }
    Player player(save);
    check(player);
  }
  SUBCASE("the offer ends, and another one has begun") {
    Player player(save);
    pay(player);
    player.Skip(engine::TimeSpan::FromDays(2));
    // The new offer has to begin before the payment is awaited. The old gift is then paid as it
    // was shown, but the new chain stays at its first step, which is why the common check, which
    // expects 4, isn't used.
    REQUIRE(player.Until([&] { return player.Offer().Record().currentStep == 1; }));
    CHECK(player.Until([&] { return player.Gems() > before; }));
    CHECK(player.Gems() == before + *gift.rewards.Find("Gem"));
    CHECK(player.Offer().Record().currentStep == 1);
  }
  SUBCASE("the chain is over at the next start") {
    {
      Player player(save);
      pay(player);
    }
    // The offer is switched off in this start, so the payment has to arrive without an active
    // chain. The balance still has to grow by the gift that was shown before.
    Player player(save, R"({"endlessOfferIsActive": 0})");
    player.Skip(engine::TimeSpan::FromDays(2));
    CHECK(player.Until([&] { return player.Gems() > before; }));
    CHECK_FALSE(player.Offer().IsActive.Value());
    CHECK(player.Gems() == before + *gift.rewards.Find("Gem"));
  }
}

TEST_CASE("gifts that an earlier release promised are still paid as they were shown") {
  const tests::TemporaryFolder save;
  const Player player(save);
  // The older record keeps money by currency number and the rest in separate fields. Here 4
  // becomes Gem, 5 becomes Dollar2 and vehicle 2 becomes Pony with its minutes as the count. Zero
  // minutes and vehicle 0 add no reward, and a missing vehicleMinutes is accepted.
  CloudPlayerPrefs::SetString(
      "EndlessOfferPromised",
      R"([{"productId":"a","money":[{"currency":4,"value":21},{"currency":5,"value":350}],"boosterMinutes":0,"vehicle":0},
          {"productId":"b","money":[],"boosterMinutes":10,"vehicle":0,"vehicleMinutes":0},
          {"productId":"c","money":[],"boosterMinutes":0,"vehicle":2,"vehicleMinutes":5}])");
  CHECK(player.Offer().FindBought("a").rewards == Rewards{{"Gem", 21}, {"Dollar2", 350}});
  CHECK(player.Offer().FindBought("b").rewards == Rewards{{"income_booster", 10}});
  CHECK(player.Offer().FindBought("c").rewards == Rewards{{"Pony", 5}});
  // The purchase is detached, and the next line already expects the new promise, so Buy has to
  // store it before it waits for anything. It replaces the old promise for the same product and
  // leaves the one for "a" alone.
  player.Offer().Buy({"b", {{"Soft", 2}}}).Detach();
  CHECK(player.Offer().FindBought("b").rewards == Rewards{{"Soft", 2}});
  CHECK(player.Offer().FindBought("a").rewards == Rewards{{"Gem", 21}, {"Dollar2", 350}});
}

TEST_CASE("a purchase pays only its own gift, and one that fails leaves the gift to be bought") {
  const tests::TemporaryFolder save;
  Player player(save);
  REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
  player.Take();
  player.Take();
  REQUIRE(player.Until([&] { return player.Ready() != nullptr; }));
  // The next purchase is declined. The step has to stay at 3 and the button has to become ready
  // again, so the player can try once more.
  player.kit.store.trouble.failures = {kit::PurchaseFailure::PaymentDeclined};
  player.Take();
  player.Step(60);
  CHECK(player.Offer().Record().currentStep == 3);
  CHECK(player.Ready());
  // The sixth gift is bought while the third is current. Its purchase may not move the chain past
  // a gift that the player hasn't bought.
  player.Offer().Buy(player.Links().gifts.at(5)).Detach();  // another link of the same chain
  player.Step(120);
  CHECK(player.Offer().Record().currentStep == 3);
}

TEST_CASE("one offer follows another, and after a restart the chain goes on where the player was") {
  const tests::TemporaryFolder save;
  {
    Player player(save);
    REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
    player.Take();
    player.Step(5);
  }
  Player player(save);
  CHECK(player.Offer().Record().currentStep == 2);
  CHECK(player.Until([&] { return player.Popup() != nullptr; }));
  player.Skip(engine::TimeSpan::FromDays(2));
  CHECK(player.Until([&] { return player.Offer().Record().currentStep == 1; }));
  CHECK(player.Offer().IsActive.Value());
  // An offer lasts two days, so more than 1.9 days left shows that a new one has begun and not
  // that the old one was prolonged a little.
  CHECK(player.Offer().TimeLeft().TotalDays() > 1.9);
}

TEST_CASE("each offer is reported once when it comes, even if the player sees it only in the next hotel") {
  const tests::TemporaryFolder save;
  Player player(save);
  REQUIRE(player.Until([&] { return player.Popup() != nullptr; }));
  player.Popup()->Close();
  int reports = 0;
  player.kit.publisher.OnReport.Add([&](const kit::Report& report, const std::string&) {
    // The comparison adds 1 for a matching report and 0 for others.
    reports += report.name == "popup_alert" && report.texts.front() == "endless_offer";
  });
  // Long waits keep the popup from coming, so the new offer stays unseen through the change of
  // hotel. It must be reported all the same, once, and still count as new at the end.
  The<Moments>().pace = {3600, 3600, 3600, 3600, 3600};
  player.Skip(engine::TimeSpan::FromDays(2));
  player.Step(120);
  REQUIRE(player.Travel(HotelId::Hotel_2));
  player.Step(120);
  CHECK(player.Offer().isNew);
  CHECK(reports == 1);
}

TEST_CASE("a stored step beyond the end of the chain goes on in the part that repeats") {
  const Chain chain{.gifts = std::vector<Gift>(12), .firstRepeated = 7};
  // Steps up to 12 stay, and 0 is raised to 1. Beyond that the six gifts from 7 to 12 repeat: 13
  // gives 7, 18 gives 12, 19 gives 7, and 1000 gives 7 + 993 % 6 = 10.
  for (const auto& [step, folded] : {std::pair{0, 1}, {1, 1}, {12, 12}, {13, 7}, {18, 12}, {19, 7}, {1000, 10}}) {
    CAPTURE(step);
    CHECK(chain.Fold(step) == folded);
  }
}

TEST_CASE("dates that can't be read keep the offer closed and are logged once") {
  const tests::TemporaryFolder save;
  Player player(
      save,
      R"({"featuresOpenConditions": "{\"EndlessOffer\": \"Hotel_1.0\"}", "endlessOfferIsActive": 1, "endlessOfferStartTime": "1.13.2000 00:00", "endlessOfferFinishTime": "soon"})");
  // The start names a thirteenth month and the finish is no date at all. Over 600 steps the offer
  // stays closed, and the message may appear in the log once, not on each step.
  player.Step(600);
  CHECK_FALSE(player.Offer().IsActive.Value());
  CHECK(player.log.Count("stays closed") == 1);
  // The cheat opens the offer even though its dates can't be read.
  The<ReactiveData>().StartEndlessOfferWithCheat.Notify();
  CHECK(player.Until([&] { return player.Popup() != nullptr; }));
}

TEST_CASE("a chain from a server replaces the authored one whole, or not at all") {
  tests::TemporaryFolder save;
  Player player(save);
  const std::string gems = R"({"Stage": "1", "UnlockType": "Free", "RewardType": "4", "Count": "10"})";
  // A copy, so filling it leaves the player's own chain as it was, to compare with.
  EndlessOfferData data = player.Offer().Data();
  SUBCASE("a valid chain replaces it") {
    // Entries of one stage are joined: stage 1 gets 10 gems and 2.5 Soft, and is free because its
    // first entry is. Stages are put in order, although 3 comes before 2 here. The second entry of
    // stage 2, with another unlock type, adds nothing. Stage 4 lies beyond the count of 3, so its
    // missing fields do no harm.
    data.FillRemote(WithChain(
        3, 2, gems + R"(, {"Stage": "1", "UnlockType": "quenvale_chain_first", "RewardType": "0", "Count": "2.5"},
      {"Stage": "3", "UnlockType": "Free", "RewardType": "-2", "Count": "2.5", "TransportType": "Pony"},
      {"Stage": "2", "UnlockType": "quenvale_chain_first", "RewardType": "-1", "Count": "30"},
      {"Stage": "2", "UnlockType": "Free", "RewardType": "4", "Count": "7"}, {"Stage": "4"})"));
    REQUIRE(data.chain.gifts.size() == 3);
    CHECK(data.chain.firstRepeated == 2);
    const Gift& first = data.chain.gifts[0];
    CHECK(first.IsFree());
    CHECK(first.rewards == Rewards{{"Gem", 10}, {"Soft", 2.5f}});
    CHECK(data.chain.gifts[1].productId == "quenvale_chain_first");
    CHECK(data.chain.gifts[1].rewards == Rewards{{"income_booster", 30}});
    CHECK(data.chain.gifts[2].rewards == Rewards{{"Pony", 2.5f}});
  }
  SUBCASE("a broken chain changes nothing") {
    // In order: JSON that breaks off, two stages promised but one given, a repeat that begins
    // beyond the end, a chain of no gifts, a count that isn't a number, a negative count, and an
    // unknown product. The copy is filled with one after another, so a trace left by any of them
    // would show in the next checks too.
    for (const TessomGameConfig& remote :
         {WithChain(1, 1, gems + ", {"), WithChain(2, 1, gems), WithChain(1, 2, gems), WithChain(0, 0, gems),
          WithChain(1, 1, R"({"Stage": "1", "UnlockType": "Free", "RewardType": "4", "Count": "many"})"),
          WithChain(1, 1, R"({"Stage": "1", "UnlockType": "Free", "RewardType": "4", "Count": "-5"})"),
          WithChain(1, 1, R"({"Stage": "1", "UnlockType": "quenvale_nothing", "RewardType": "4", "Count": "5"})")}) {
      CAPTURE(remote.endlessOfferSettingsList);
      data.FillRemote(remote);
      CHECK(data.chain.gifts.size() == player.Links().gifts.size());
      CHECK(data.chain.firstRepeated == player.Links().firstRepeated);
    }
  }
  // Runs after either subcase, since the chain has to be consistent whether it was replaced or
  // kept.
  CHECK_NOTHROW(data.chain.Check());
}
