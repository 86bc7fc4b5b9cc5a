/*
 * Tests the Valentine event from the invitation to the final exchange: the wheel, the heart shop,
 * the popups around them and the lesson. Points from catching become lottery tickets, spins turn
 * tickets into prizes, hearts buy goods, and at the end the leftovers become tokens. Most tests
 * build a Player on a temporary save, start the event and jump over its end with Skip. Won prizes
 * can rest in the record's suitcase before they reach the wallet, so several tests look at both.
 * Global services hold the state, and each test works on the game it has started itself.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <nlohmann/json.hpp>
#include <numeric>

#include "core/GameEventSystem.h"
#include "core/NumberFormat.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Random.h"
#include "features/live_events/HeartPopup.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/shop/HeartShop.h"
#include "features/live_events/shop/HeartShopPage.h"
#include "features/live_events/shop/HeartsOver.h"
#include "features/live_events/wheel/PrizePlate.h"
#include "features/live_events/wheel/Wheel.h"
#include "features/live_events/wheel/WheelPopups.h"
#include "hotel/Moments.h"
#include "hotel/hud/CurrencyButton.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardedButton.h"
#include "hotel/hud/TopPanel.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestRun.h"

using namespace game;
using namespace game::live_events;

namespace {

/// The test clock starts at noon of the fifth.
constexpr const char* kHearts = R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\"}",
  "EnableEventValentine": 1, "StartTimeEventValentine": "05.01.2026 11:00",
  "FinishTimeEventValentine": "05.01.2026 14:00", "PointsForCatchingMob": 5, "LotterySpinPrice": 8})";

// A started game with the event on offer and tutorials out of the way. The save folder is passed
// in, so that a second Player on the same folder continues where the first one stopped.
struct Player : tests::StartedGame {
  explicit Player(const tests::TemporaryFolder& save, const char* remote = kHearts) : StartedGame(save.path, remote) {
    REQUIRE(Until([this] { return IsPlaying(); }));
    The<TutorialService>().CompleteAllTutorials();
    // Sets the pauses between moments to zero, so that popups such as the invitation come without
    // a long wait.
    The<Moments>().pace = {0, 0, 0, 0, 0};
    REQUIRE(Travel(HotelId::Hotel_1));  // reopens the hotel without the tutorial that had begun
  }
  LiveEvents& Events() const { return The<LiveEvents>(); }
  // Waits for the invitation, dismisses it and returns once the event runs. Call it once per game:
  // the invitation is expected to appear, and a second listener would count each gain twice.
  void StartEvent() {
    REQUIRE(Until([] { return The<UIController>().PopupManager().FindOpen<InvitationPopup>() != nullptr; }));
    The<UIController>().PopupManager().CloseAll();
    REQUIRE(Until([this] { return Events().IsInProcess(); }));
    The<GameEventSystem>().Listener.Add([this](const IEvent& evt) {
      // Spending arrives as a negative change and is left out, so From reports gross income and
      // isn't lowered by purchases.
      const auto* change = evt.As<CurrencyChangeEvent>();
      if (change && change->amount > 0) _gains[{change->place, change->currency}] += change->amount;
    });
  }
  /// How much of a currency a place has paid since the event began; places are named as in the reports.
  float From(const std::string& place, Currency currency) { return _gains[{place, currency}]; }
  static float Has(Currency currency) { return The<Wallet>().GetValue(currency); }
  /// In the wallet, plus what was won and is still in the suitcase.
  float Owns(Currency currency) const {
    // The suitcase is keyed by the currency's name rather than its enum value. Find gives null for
    // a currency that isn't in it, which counts as 0.
    const float* won = Events().Record().suitcase.Find(std::string(engine::ToName(currency)));
    return Has(currency) + (won ? *won : 0);
  }

 private:
  std::map<std::pair<std::string, Currency>, float> _gains;
};

template <class T>
T* FindPopup() {
  // Gives null while no popup of type T is open, which the tests use to wait for one to appear or
  // go.
  return The<UIController>().PopupManager().FindOpen<T>();
}

// Adds up what a series of spins brought of one reward, counting both the prize of the slot and
// the prize of the progress bar. A reward that a spin doesn't contain adds 0.
float CountOf(const std::vector<Spin>& spins, const std::string& name) {
  float sum = 0;
  for (const Spin& spin : spins) {
    for (const Rewards* prize : {&spin.prize, &spin.barPrize}) sum += prize->Find(name) ? *prize->Find(name) : 0;
  }
  return sum;
}

/// The costume's slot on the wheel.
std::size_t FindCostume() {
  const auto& slots = The<Wheel>().Data().slots;
  const auto isCostume = [](const auto& slot) { return SkinIn(slot.prize) != PlayerSkinType::None; };
  const auto found = std::ranges::find_if(slots, isCostume);
  // Fails the test if the wheel has no costume, so callers can use the returned index without
  // checking it.
  REQUIRE(found != slots.end());
  return found - slots.begin();
}

}  // namespace

TEST_CASE("each prize of the wheel comes as often as its chance says, and there always is one") {
  const tests::TemporaryFolder save;
  Player player(save);
  WheelData data = The<Wheel>().Data();
  REQUIRE(data.slots.size() == WheelData::kSlots);
  constexpr int kDraws = 100000;
  std::vector<int> won(data.slots.size());
  // The fixed seed gives the same draws in each run, so the check below can't fail by chance now
  // and then.
  engine::Random random(7);
  for (int i = 0; i < kDraws; ++i) ++won[data.FindSlot(random.Unit())];
  for (std::size_t i = 0; i < won.size(); ++i) {
    // This is the standard deviation of the number of hits in kDraws independent draws. For a
    // chance of 0.1 about 10000 hits are expected with a noise of about 95, so a count may be off
    // by almost 380.
    const double chance = data.slots[i].chance, noise = std::sqrt(kDraws * chance * (1 - chance));
    CHECK(std::abs(won[i] - kDraws * chance) < 4 * noise);
  }

  // Without the unknown prize, the server's chances add up to 40 %. Slots with a chance of 0 are never won.
  TessomGameConfig remote;
  // A price of 0 from the server is ignored, and the check after FillRemote expects the former
  // price to stay.
  remote.LotterySpinPrice = 0;
  remote.LotteryRewardsSettings = R"({"lotteryRewardsList": [
      {"id": "Gem", "count": "1,000", "chance": "10", "rare": 2}, {"id": "Elephant", "count": "1", "chance": "20"},
      {"id": "XBuster2", "count": "5", "chance": "30"}, {"id": "Token", "count": "5", "chance": "0"},
      {"id": "UFO", "count": "600", "chance": "0"}, {"id": "PlayerSkinElf", "count": "0", "chance": "0"}],
    "progressRewardsList": [{"spin": "5", "id": "Gem", "count": "2"}, {"spin": "25", "id": "Token", "count": "2"}]})";
  data.FillRemote(remote);
  CHECK(data.spinPrice == The<Wheel>().Data().spinPrice);
  // The bar prizes lie at spins 5 and 25, and the distance between them is 20.
  CHECK(data.spinsForPrize == 20);
  CHECK(data.slots[0].prize == Rewards{{"Gem", 1000}});
  // The unknown Elephant drops out, which leaves 10 + 30 = 40. The gems then get 10 / 40 = 0.25
  // and the booster 0.75.
  CHECK(data.slots[0].chance == doctest::Approx(0.25));
  CHECK(data.slots[1].prize.IsEmpty());
  CHECK(data.slots[2].prize == Rewards{{"income_booster", 5}});
  // Counts are converted on the way in: 600 for the UFO becomes 10, and a costume with a count of
  // 0 still comes once.
  CHECK(data.slots[4].prize == Rewards{{"UFO", 10}});
  CHECK(data.slots[5].prize == Rewards{{"PlayerSkinElf", 1}});
  CHECK(data.FindSlot(0) == 0);
  // 0.26 lies just beyond the 0.25 of the gems. Slot 1 is empty and has to be skipped, so the
  // booster in slot 2 wins.
  CHECK(data.FindSlot(0.26f) == 2);
  // A draw above the sum of all chances, as rounding might produce, falls to the last slot that
  // can be won and not to the ones with a chance of 0 behind it.
  CHECK(data.FindSlot(1.1f) == 2);
}

TEST_CASE("the light of the wheel slows down towards the prize, however far that is") {
  const tests::TestRun run;
  WheelData wheel;
  run.app.assets.Read("WheelOfLuck", wheel);
  engine::Random random(7);
  const int slots = static_cast<int>(WheelData::kSlots);
  for (int steps = slots + 2; steps <= wheel.motion.turnsMax * slots + slots; ++steps) {
    CAPTURE(steps);
    std::vector<float> each = wheel.motion.StepTimes(steps, true, random);
    // StepTimes gives moments counted from the start, and this turns them in place into the length
    // of each step: 0.1, 0.3, 0.7 become 0.1, 0.2, 0.4.
    std::adjacent_difference(each.begin(), each.end(), each.begin());
    // Within the braking steps no step may be shorter than the one before it. Earlier steps aren't
    // checked.
    CHECK(std::is_sorted(each.end() - wheel.motion.brakingStepsMin, each.end()));
    CHECK(each.back() > 0.4f);
    CHECK(each.back() < 0.7f);
  }
}

TEST_CASE("spins are paid for and won at once, wherever the game ends afterwards") {
  const tests::TemporaryFolder save;
  float tickets = 400, hearts = 0, gems = 0;
  int spins = 0;
  // Each pass starts the game anew on the same save and first compares it with what the earlier
  // passes won and paid. Ten spins and one spin take turns, 32 in all, which costs 256 of the 400
  // tickets.
  for (int run = 0; run < 5; ++run) {
    Player player(save);
    if (run == 0) {
      player.StartEvent();
      player.Events().AddVictoryPoints(static_cast<int>(tickets));
      // The wallet isn't empty of gems at the start, so the sum begins with what is there. Hearts
      // and tickets begin at known amounts.
      gems = Player::Has(Currency::Gem);
    }
    REQUIRE(player.Until([&] { return player.Events().IsInProcess(); }));
    player.Step(5);
    CHECK(Player::Has(Currency::LotteryTicket) == tickets);
    CHECK(Player::Has(Currency::Heart) == hearts);
    CHECK(Player::Has(Currency::Gem) == gems);
    CHECK(player.Events().Record().lotteryProgress == spins);
    The<Wheel>().isWatched = true;  // the prizes are still shown when the game ends
    const auto won = The<Wheel>().Turn(run % 2 ? 1 : 10);
    REQUIRE(!won.empty());
    hearts += CountOf(won, "Heart");
    gems += CountOf(won, "Gem");
    tickets -= 8 * static_cast<float>(won.size());
    spins += static_cast<int>(won.size());
    // Lets the game end after 0, 7, 14, 21 or 28 steps, so that it stops at various points while
    // the prizes are being shown.
    player.Step(run * 7);
    // Part of the hearts may still be in the suitcase now. The next pass expects them in the
    // wallet, as a new start has to hand them over.
    CHECK(player.Owns(Currency::Heart) == hearts);
  }
}

TEST_CASE("a costume won twice is paid out in gems, even within ten spins, and nobody spins on credit") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  const std::size_t costume = FindCostume();
  // Ten spins at 8 tickets cost 80 and leave 7, one short of another spin. That is why the next
  // Turn comes back empty.
  player.Events().AddVictoryPoints(87);
  // The second argument fixes the slot, so all ten spins land on the costume. The first one gives
  // it, and the other nine have to notice that within the same call and pay 30 gems each.
  const auto won = The<Wheel>().Turn(10, costume);
  REQUIRE(won.size() == 10);
  CHECK(won[0].prize == The<Wheel>().Data().slots[costume].prize);
  CHECK(CountOf(won, "Gem") == 9 * 30);
  CHECK(won[9].barPrize == Rewards{{"Heart", 15}});
  CHECK(Player::Has(Currency::LotteryTicket) == 7);
  CHECK(The<Wheel>().Turn(1).empty());
  // Here nobody watches the wheel, so a few steps are enough to move the prizes from the suitcase
  // to the player.
  player.Step(3);
  CHECK(The<PlayerService>().SkinController().HaveSkin(SkinIn(The<Wheel>().Data().slots[costume].prize)));
  CHECK(player.Events().Record().suitcase.IsEmpty());
  CHECK(player.From("valentine_lottery", Currency::Gem) == 9 * 30);
  CHECK(player.From("valentine_progress", Currency::Heart) == 15);

  // A costume the player owns keeps its chance as long as its replacement is worth something. The
  // loop below takes that replacement away.
  CHECK(The<Wheel>().UsefulSlots().slots[costume].chance > 0);
  for (CharacterSkinData& skin : The<SkinsConfig>().skins) skin.rewardCurrency = Currency::None;
  CHECK(The<Wheel>().UsefulSlots().slots[costume].chance == 0);  // worth nothing, so it isn't won
}

TEST_CASE("a good is paid, given and counted in one step, and what is left at the end becomes tokens") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  const auto& goods = player.Events().Record().goods;
  // Gives the index of the good with this prize, or goods.size() if there is none. Buy answers
  // SoldOut for that index, so a missing good shows up as a failed check.
  const auto find = [&](const char* name) {
    return static_cast<std::size_t>(
        std::ranges::find_if(goods, [&](const Good& good) { return good.prize.Contains(name); }) - goods.begin());
  };
  const std::size_t gems = find("Gem"), costume = find("PlayerSkinUnicorn");
  The<Wallet>().SetValue(Currency::Heart, 1000);
  const float before = Player::Has(Currency::Gem);
  CHECK(Buy(gems) == Purchase::Bought);
  CHECK(Buy(gems) == Purchase::Bought);  // two taps together
  CHECK(Buy(gems) == Purchase::SoldOut);
  CHECK(Player::Has(Currency::Gem) == before + 20);
  // Two purchases at 120 hearts each leave 760 of 1000. The refused third one must not take
  // anything.
  CHECK(Player::Has(Currency::Heart) == 760);
  CHECK(Buy(costume) == Purchase::Bought);
  CHECK(Buy(costume) == Purchase::SoldOut);
  // An index just past the end is refused like a good that has sold out.
  CHECK(Buy(goods.size()) == Purchase::SoldOut);
  The<Wallet>().SetValue(Currency::Heart, 19);
  CHECK(Buy(find("Soft")) == Purchase::TooDear);

  The<Wheel>().isWatched = true;
  player.Events().AddVictoryPoints(21);
  const auto& slots = The<Wheel>().Data().slots;
  const auto five = std::ranges::find_if(slots, [](const auto& slot) { return slot.prize == Rewards{{"Heart", 5}}; });
  // Paying 8 of the 21 tickets leaves 13. As the wheel is being watched, the 5 hearts stay in the
  // suitcase while the wallet holds 19.
  REQUIRE(The<Wheel>().Turn(1, five - slots.begin()).size() == 1);
  const float tokens = Player::Has(Currency::Token);
  player.Skip(engine::TimeSpan::FromHours(3));
  REQUIRE(player.Until([&] { return player.Events().Record().stage == EventStage::Paid; }));
  // The hearts in the suitcase are exchanged along with those in the wallet: 19 + 5 = 24. At 0.05
  // tokens each, 24 hearts and 13 tickets make 1.2 + 0.65 = 1.85.
  CHECK(player.Events().Record().exchanged == Rewards{{"Heart", 24}, {"LotteryTicket", 13}});
  CHECK(Player::Has(Currency::Token) == tokens + 2);  // 1.85, rounded
  CHECK(player.From("lottery_event_end", Currency::Token) == 2);
  CHECK(Player::Has(Currency::Heart) == 0);
  CHECK(Player::Has(Currency::LotteryTicket) == 0);
}

TEST_CASE("the publisher hears where tickets come from, what hearts buy, and how late the event ended") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  // Copies the first recent report of that name and fails the test if none was sent.
  const auto find = [&player](const char* name) {
    const auto& reports = player.kit.publisher.RecentReports();
    const auto found = std::ranges::find(reports, name, &kit::Report::name);
    REQUIRE(found != reports.end());
    return *found;
  };
  player.Events().AddVictoryPoints(5);
  CHECK(engine::Json::parse(find("valentine_tickets_income").texts[0])["source"] == "mob");
  const auto& goods = player.Events().Record().goods;
  const auto costume =
      std::ranges::find_if(goods, [](const Good& good) { return SkinIn(good.prize) != PlayerSkinType::None; });
  The<Wallet>().SetValue(Currency::Heart, 1000);
  Ask(ShowHearts{});
  REQUIRE(player.Until([] { return FindPopup<HeartPopup>() != nullptr; }));
  FindPopup<HeartPopup>()->ShopTab().Need<engine::Button>().onClick.Raise();
  player.Step(60);
  for (const GoodCard* card : FindPopup<HeartPopup>()->Shop().GetNode().GetAllBelow<GoodCard>()) {
    // Both sides refer to the same list, so comparing addresses finds the card of exactly this
    // good, whatever order the shop shows its cards in.
    if (&goods[card->Index()] == &*costume) card->GetNode().Find("Buy")->Need<engine::Button>().onClick.Raise();
  }
  FindPopup<HeartPopup>()->GoalsButton().Need<engine::Button>().onClick.Raise();  // resets the remembered page
  const auto bought = engine::Json::parse(find("valentine_heart_outcome").texts[0]);
  CHECK(bought["reward"] == "Skin");
  CHECK(bought["amount"] == 1);
  player.Skip(engine::TimeSpan::FromHours(5));  // three hours after its end
  REQUIRE(player.Until([&] { return player.Events().Record().stage == EventStage::Paid; }));
  // The number is the time left until the end, in hours. The clock stands at 17:00 and the event
  // ended at 14:00, so it is negative.
  CHECK(find("valentine_end").numbers[0] == -3);
}

TEST_CASE("a player who has nothing to exchange at the end isn't reported") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  player.Skip(engine::TimeSpan::FromHours(3));
  // The event still reaches the Paid stage, so a missing report can't just mean that the end
  // hasn't been handled yet.
  REQUIRE(player.Until([&] { return player.Events().Record().stage == EventStage::Paid; }));
  CHECK(std::ranges::count(player.kit.publisher.RecentReports(), "valentine_end", &kit::Report::name) == 0);
}

TEST_CASE("hearts that can't be exchanged stay until the next event, which begins with a full shop") {
  constexpr const char* kWithoutRate = R"({"featuresOpenConditions": "{\"ModularEvent\": \"Hotel_1.0\"}",
    "EnableEventValentine": 1, "StartTimeEventValentine": "05.01.2026 11:00",
    "FinishTimeEventValentine": "05.01.2026 14:00",
    "eventLotteryShop": "{\"shopSettingsList\": [)"
                                       R"({\"itemID\": \"elephant\", \"count\": \"1\", \"shopCurrency\": \"9\", )"
                                       R"(\"itemViewType\": \"4\", \"limit\": \"1\"}, )"
                                       R"({\"itemID\": \"hard\", \"count\": \"3\", \"shopCurrency\": \"20\", )"
                                       R"(\"itemViewType\": \"4\", \"limit\": \"1\"}]}"})";
  const tests::TemporaryFolder save;
  Player player(save, kWithoutRate);
  player.StartEvent();
  REQUIRE(player.Events().Record().goods.size() == 1);  // without the elephant
  The<Wallet>().SetValue(Currency::Heart, 50);
  player.Events().AddVictoryPoints(30);
  // The good costs 20 hearts, so 30 of the 50 remain for the end of the event.
  CHECK(Buy(0) == Purchase::Bought);
  REQUIRE(player.Travel(HotelId::Hotel_1));
  REQUIRE(player.Until([&player] { return player.Events().IsInProcess(); }));
  CHECK(IsSoldOut(player.Events().Record().goods[0]));  // in the next hotel, too
  const float tokens = Player::Has(Currency::Token);
  // Without a rate for hearts, the exchange has to leave them in the wallet instead of taking them
  // for nothing. Tickets keep their rate.
  std::erase_if(The<CurrencyData>().exchangeRates,
                [](const auto& rate) { return rate.exchangePrice.currency == Currency::Heart; });
  player.Skip(engine::TimeSpan::FromHours(3));
  REQUIRE(player.Until([&] { return player.Events().Record().stage == EventStage::Paid; }));
  CHECK(Player::Has(Currency::Heart) == 30);
  // The 30 tickets make 1.5 tokens at 0.05 each, which is rounded to 2. The hearts add nothing.
  CHECK(Player::Has(Currency::Token) == tokens + 2);
  // Starting the event over fills the shop again and clears the hearts that were left from last
  // time.
  player.Events().Begin(*player.Events().Data().Find(ModularEventType::Valentine));
  CHECK_FALSE(IsSoldOut(player.Events().Record().goods[0]));
  CHECK(Player::Has(Currency::Heart) == 0);
}

TEST_CASE("a player who looks for gems in the shop returns to the wheel afterwards, unless the event has ended") {
  bool hasEnded = false;
  SUBCASE("in time") {}
  SUBCASE("too late") { hasEnded = true; }
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  // With no gems and no tickets, the spin button leads to the popup for missing tickets, and its
  // gems button leads on to the shop.
  The<Wallet>().SetValue(Currency::Gem, 0);
  Ask(ShowHearts{});
  REQUIRE(player.Until([] { return FindPopup<HeartPopup>() != nullptr; }));
  player.Step(60);
  player.Tap(FindPopup<HeartPopup>()->Wheel().SpinButton());
  REQUIRE(player.Until([] { return FindPopup<MissingTicketsPopup>() != nullptr; }));
  player.Step(60);
  player.Tap(FindPopup<MissingTicketsPopup>()->GetNode().GetBelow<GemsButton>()->GetNode());
  // Waits until the shop has taken the place of the heart popup. Without the second condition, the
  // moment between the two popups would pass as well.
  REQUIRE(player.Until([] { return !FindPopup<HeartPopup>() && The<UIController>().PopupManager().IsAnyOpen(); }));
  player.Step(60);
  if (hasEnded) player.Skip(engine::TimeSpan::FromHours(3));
  player.Step(30);
  StopAsking<VisitShop>();
  REQUIRE(player.Until([] { return FindPopup<HeartPopup>() || FindPopup<HeartsOverPopup>(); }));
  // In time, the heart popup has to come back; too late, the one about the end has to come
  // instead.
  CHECK((FindPopup<HeartPopup>() == nullptr) == hasEnded);
}

TEST_CASE("gems bring all tickets that are missing, and an advert those of one spin") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  The<Wallet>().SetValue(Currency::Gem, 1000);
  // Asks for 70 tickets, takes the way at the given path and returns how many tickets that
  // brought. It waits for the popup to close, so that the payment is complete before the wallet is
  // read.
  const auto take = [&player](const char* way) {
    const float before = Player::Has(Currency::LotteryTicket);
    Ask(MissingTickets{70});
    REQUIRE(player.Until([] { return FindPopup<MissingTicketsPopup>() != nullptr; }));
    player.Step(60);
    player.Tap(*FindPopup<MissingTicketsPopup>()->GetNode().Find(way));
    REQUIRE(player.Until([] { return !FindPopup<MissingTicketsPopup>(); }));
    return Player::Has(Currency::LotteryTicket) - before;
  };
  CHECK(take("Card/Content/Ways/All/Buy") == 70);
  const float gems = Player::Has(Currency::Gem);
  CHECK(gems < 1000);
  // The advert pays for one spin, 8 tickets, although 70 are missing, and it leaves the gems
  // alone.
  CHECK(take("Card/Content/Ways/Free/Watch") == 8);
  CHECK(Player::Has(Currency::Gem) == gems);
}

TEST_CASE("tickets for an advert that outlasts the event become tokens like all others") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  bool isAdvertOver = false;
  // Replaces the advert by one that runs until the flag is set, so that the test decides when it
  // ends. It then reports that the advert was watched to its end.
  player.kit.adverts.presenter = [&isAdvertOver](kit::Advert) -> engine::Task<bool> {
    co_await engine::Until([&isAdvertOver] { return isAdvertOver; });
    co_return true;
  };
  Ask(MissingTickets{8});
  REQUIRE(player.Until([] { return FindPopup<MissingTicketsPopup>() != nullptr; }));
  player.Step(60);
  player.Tap(FindPopup<MissingTicketsPopup>()->GetNode().GetBelow<RewardedButton>()->GetNode());
  player.Skip(engine::TimeSpan::FromHours(3));
  player.Step(30);
  isAdvertOver = true;
  REQUIRE(player.Until([&] { return player.Events().Record().stage == EventStage::Paid; }));
  // The event's time ran out while the advert was still on. Its 8 tickets must nevertheless be
  // part of the exchange instead of staying behind in the wallet.
  CHECK(player.Events().Record().exchanged == Rewards{{"LotteryTicket", 8}});
}

TEST_CASE("once a costume has been won, its slot on the wheel shows the replacement, as large as any other amount") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  const auto& slots = The<Wheel>().Data().slots;
  const std::size_t won = FindCostume();
  Ask(ShowHearts{});
  REQUIRE(player.Until([] { return FindPopup<HeartPopup>() != nullptr; }));
  // Reads the size and position of a slot's icon. The plates are looked up anew on each call, and
  // their order is that of the slots.
  const auto iconOf = [](std::size_t slot) {
    const auto plates = FindPopup<HeartPopup>()->GetNode().GetAllBelow<PrizePlate>();
    const auto& frame = plates.at(slot)->GetNode().Find("Icon")->Need<engine::Rectangle>();
    return std::pair(frame.size, frame.Position());
  };
  const auto money = std::ranges::find_if(slots, [](const auto& slot) { return slot.prize.Contains("Heart"); });
  const std::size_t other = money - slots.begin();
  const auto large = iconOf(won);
  CHECK(large != iconOf(other));
  FindPopup<HeartPopup>()->GetNode().GetAllBelow<PrizePlate>().at(other)->Show({{"income_booster", 1}},
                                                                               Rarity::Regular);
  CHECK(iconOf(other) == large);
  // Unlocks the costume directly rather than by a spin, so the open popup has to be told to look
  // at the state again.
  The<PlayerService>().SkinController().UnlockSkin(SkinIn(slots[won].prize), "test");
  FindPopup<HeartPopup>()->Wheel().UpdateState();
  CHECK(iconOf(won) == iconOf(other));
}

TEST_CASE("the popup at the end of the Valentine event has room for all that the wheel can still owe") {
  const tests::TemporaryFolder save;
  Player player(save);
  Ask(HeartsOver{.exchanged = {{"Heart", 65}, {"LotteryTicket", 5}},
                 .won = {{"Gem", 10}, {"Token", 4}, {"Dollar", 4700}, {"income_booster", 20}}});
  REQUIRE(player.Until([] { return FindPopup<HeartsOverPopup>() != nullptr; }));
  player.Step(60);
  const auto cells = FindPopup<HeartsOverPopup>()->GetNode().GetAllBelow<RewardCell>();
  // Two kinds of leftovers and four kinds of prizes make six cells, and none may be dropped for
  // lack of space.
  CHECK(cells.size() == 6);
  for (const RewardCell* cell : cells) {
    const float room = cell->GetNode().Parent()->Need<engine::Rectangle>().Size().x / 2;
    // The offset from the middle plus half the cell's width must not exceed half the parent's
    // width. In a row 600 wide, a cell of 100 at -240 reaches 290 of 300 and fits; taking the
    // absolute value covers both sides.
    CHECK(std::abs(cell->GetNode().LocalPosition().x) + cell->GetNode().Need<engine::Rectangle>().Size().x / 2 <= room);
  }
}

TEST_CASE("the HUD shows what an event has paid only when its result hands it over") {
  const tests::TemporaryFolder save;
  Player player(save);
  player.StartEvent();
  The<Wallet>().Accrue({Currency::Token, 10}, {.place = "test"});
  The<Wallet>().SetValue(Currency::Heart, 100);
  const float before = Player::Has(Currency::Token);
  const auto* counter = The<UIController>().GetNode().GetBelow<HudScreen>()->TopPanel().CounterOf(Currency::Token);
  player.Skip(engine::TimeSpan::FromHours(3));
  REQUIRE(player.Until([] { return FindPopup<HeartsOverPopup>() != nullptr; }));
  player.Step(60);
  // The wallet has the 5 tokens for 100 hearts as soon as the event is settled, but the counter
  // has to keep the old amount until the player taps the exchange button.
  CHECK(Player::Has(Currency::Token) == before + 5);
  CHECK(counter->amount->text == ToFormatBalance(before));
  player.Tap(FindPopup<HeartsOverPopup>()->GetNode().Find("Card/Content/Exchange")->Need<engine::Button>().GetNode());
  player.Step(120);
  CHECK(counter->amount->text == ToFormatBalance(before + 5));
}

TEST_CASE("the lesson of the wheel can be followed to its end, whatever a server asks for") {
  // goods starts as a JSON null, which push_back turns into an array. If a subcase adds nothing it
  // stays empty, and the server's document keeps no shop of its own.
  engine::Json remote = engine::Json::parse(kHearts), goods;
  bool wasInShop = false, doMoreArrive = false;
  const auto add = [&goods](const char* name, const char* price) {
    goods.push_back({{"itemID", name}, {"count", "1"}, {"shopCurrency", price}, {"itemViewType", "4"}, {"limit", "1"}});
  };
  SUBCASE("a spin costs more than the lesson gives") { remote["InitialLotteryTicketOnStartEvent"] = 1; }
  SUBCASE("the good costs more than a spin brings") { add("soft", "40"); }
  SUBCASE("the good lies far below others") {
    // Twelve other goods come first, so the lesson has to bring the one it points to into view.
    for (int i = 0; i < 12; ++i) add("hard", "20");
    add("soft", "20");
  }
  SUBCASE("the item never sells out") {
    add("soft", "20");
    // A limit of -1 means that the good can be bought again and again, so the lesson can't wait
    // for it to sell out.
    goods[0]["limit"] = "-1";
  }
  SUBCASE("everything is free") { add("soft", "0"); }
  SUBCASE("the cheapest good is free") {
    add("soft", "0");
    add("hard", "20");
  }
  SUBCASE("the player has turned to the shop before") { wasInShop = true; }
  SUBCASE("more hearts arrive when he is about to buy") {
    add("soft", "20");
    doMoreArrive = true;
  }
  // The shop is a JSON text inside the JSON document, so it is dumped to a string here and escaped
  // once more with the whole document below.
  if (!goods.empty()) remote["eventLotteryShop"] = engine::Json{{"shopSettingsList", goods}}.dump();
  tests::StartedGame game({}, remote.dump());
  game.CompleteAllLessonsBut(TutorialStateNew::EventLottery);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  The<Moments>().pace = {0, 0, 0, 0, 0};
  REQUIRE(game.Until([] { return FindPopup<InvitationPopup>() != nullptr; }));
  The<UIController>().PopupManager().CloseAll();
  REQUIRE(game.Until([] { return The<LiveEvents>().IsInProcess(); }));
  The<LiveEvents>().AddVictoryPoints(5);
  // Stands in for a catch in the hotel. The points were added just before, so the tickets are
  // there when the lesson reacts.
  The<LiveEvents>().OnCaught.Raise(engine::vec3(0));
  REQUIRE(game.FollowHandUntil([] { return FindPopup<HeartPopup>() != nullptr; }));
  if (wasInShop) game.Tap(FindPopup<HeartPopup>()->ShopTab());
  if (doMoreArrive) {
    // Stops following the hand once the shop is showing, so that the extra 100 hearts arrive
    // between the lesson's step into the shop and the purchase.
    REQUIRE(game.FollowHandUntil([] { return FindPopup<HeartPopup>()->IsShowingShop(); }));
    game.Step(30);
    The<Wallet>().Accrue(Price{Currency::Heart, 100}, {});
  }
  const auto isOver = [] { return The<TutorialService>().WasTutorialCompleted(TutorialStateNew::EventLottery); };
  // CHECK goes on after a failure where REQUIRE would end the test case, so the last line still
  // gets to reset the page.
  CHECK(game.FollowHandUntil(isOver));
  CHECK(FindPopup<HeartPopup>()->CloseButton().IsActive());
  FindPopup<HeartPopup>()->ShowWheel();  // resets the remembered page
}
