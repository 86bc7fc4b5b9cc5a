/*
 * Forks a game that plays the Valentine event at random, kills it at a random moment and starts
 * the next one from the same save. At each start the game works out its surplus: tickets, hearts,
 * gems and tokens, minus what was given and what was bought. Exchanges keep the sum, so the
 * surplus must equal the first one measured; a lost prize lowers it and a double one raises it.
 * The forked game reports through shared memory, and the test decides when to kill it.
 */
#include <doctest/doctest.h>
#include <fmt/core.h>
#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <nlohmann/json.hpp>
#include <thread>

#include "core/Saved.h"
#include "economy/Wallet.h"
#include "economy/store/Cashier.h"
#include "engine/base/Random.h"
#include "engine/base/SafeFile.h"
#include "engine/ui/Button.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/shop/HeartShop.h"
#include "features/live_events/shop/HeartsOver.h"
#include "features/live_events/wheel/Wheel.h"
#include "hotel/Moments.h"
#include "hotel/tutorial/TutorialService.h"
#include "tests/support/Fork.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;
using namespace game::live_events;

namespace {

constexpr int kGemsOfProduct = 20;
// An event runs from 11:00 to 09:00 the next day, which leaves two hours before the next one
// begins.
constexpr int kEventHours = 22;

/// Shared memory in which a game reports to the test, which outlives it.
struct Notes {
  // Set after the other results of the start, so once the test sees it, the numbers below are
  // ready to be read.
  std::atomic<bool> isCounted = false;
  std::atomic<int> surplus = 0;  // at the start: what the player has, minus what he was given or has bought
  std::atomic<int> ends = 0, spins = 0, purchases = 0;  // in all games so far
  std::atomic<int> acts = 0;                            // since the start
};

/// Counts what the player was given, his spins and the ended events. The counts lie in the save itself, so they are
/// saved and lost together with the rewards.
const Saved<int> kGiven{"TestGiven"}, kSpins{"TestSpins"}, kEnds{"TestEnds"};
void Add(const Saved<int>& sum, int more) { sum.Set(sum.Get() + more); }

/// A ticket wins a heart, two hearts buy two gems, and at the end each leftover becomes a token, so the total never
/// changes. Each day has an event of its own.
std::string FairWorld(int day) {
  const engine::Date begin = engine::Date::From(2026, 1, 5, 11) + engine::TimeSpan::FromDays(day);
  const auto write = [](engine::Date date) {
    const auto civil = date.ToCivil();
    return fmt::format("{:02}.{:02}.{} {:02}:{:02}", civil.day, civil.month, civil.year, civil.hour, civil.minute);
  };
  engine::Json remote;
  remote["featuresOpenConditions"] = R"({"ModularEvent": "Hotel_1.0"})";
  remote["EnableEventValentine"] = 1;
  remote["StartTimeEventValentine"] = write(begin);
  remote["FinishTimeEventValentine"] = write(begin + engine::TimeSpan::FromHours(kEventHours));
  remote["LotterySpinPrice"] = 1;
  // The heart replaces the ticket that was spent, but the prizes at 5 and 10 spins come on top.
  // Spin therefore adds them to what was given.
  remote["LotteryRewardsSettings"] = R"({"lotteryRewardsList": [{"id": "Heart", "count": "1", "chance": "100"}],
    "progressRewardsList": [{"spin": "5", "id": "Heart", "count": "1"}, {"spin": "10", "id": "Token", "count": "1"}]})";
  remote["eventLotteryShop"] = R"({"shopSettingsList": [{"itemID": "hard", "count": "2", "shopCurrency": "2",
    "itemViewType": "4", "transportReward": "0", "limit": "-1"}]})";
  remote["exchangeRates"] = R"([{"currencyFrom": "LotteryTicket", "currencyTo": "Token", "priceForOne": "1"},
    {"currencyFrom": "Heart", "currencyTo": "Token", "priceForOne": "1"}])";
  return remote.dump();
}

// The payments are read from the store's own file, not from the counts in the save. Without that
// file nothing has been paid yet.
int CountPayments(const std::filesystem::path& save) {
  const auto account = engine::ReadWholeFile(save / "store.json");
  return account ? engine::Json::parse(*account).value("lastReceipt", 0) : 0;
}

class Player : public tests::StartedGame {
 public:
  Player(const std::filesystem::path& save, int day) : StartedGame(save, FairWorld(day)), _save(save) {
    kit.store.asker = {};
    while (!IsPlaying()) Step();
    The<Moments>().pace = {0, 0, 0, 0, 0};
    const auto begin = engine::Date::From(2026, 1, 5, 12) + engine::TimeSpan::FromDays(day);
    // Moves the clock forward to an hour after the event's begin, and leaves it alone if it is
    // already later, as when several games share a day.
    if (app.clock.UtcNow() < begin) Skip(begin - app.clock.UtcNow());
  }

  // Prizes in the suitcase are won but not yet in the wallet, so they count as well. Five tickets
  // given and one spun make 4 tickets and 1 heart: still 5, minus 5 given. A purchase adds 20 gems
  // and one payment of 20, so it cancels out too.
  int Surplus() const {
    float has = 0;
    for (const Currency currency : {Currency::LotteryTicket, Currency::Heart, Currency::Gem, Currency::Token}) {
      const float* won = Events().Record().suitcase.Find(std::string(engine::ToName(currency)));
      has += The<Wallet>().GetValue(currency) + (won ? *won : 0);
    }
    return static_cast<int>(has) - kGiven.Get() - kGemsOfProduct * CountPayments(_save);
  }

  /// Does one random thing that a player can do.
  void Act() {
    // One draw chooses the act: mostly spins, then shopping with hearts, then gifts, and rarely a
    // purchase for money. From 88 to 98 nothing is done but a step.
    const int what = app.random.Range(0, 100);
    if (Events().IsInProcess()) {
      if (what < 20) Give();
      if (what >= 20 && what < 60) Spin(what % 2 ? 1 : 10);
      if (what >= 60 && what < 85) Buy(0);
      if (what >= 85 && what < 88) The<Cashier>().Buy("quenvale_shard");
      // One draw ends the event, by a skip as long as the whole event, which leads past its finish
      // from any moment within it.
      if (what == 99) {
        Add(kEnds, 1);
        Skip(engine::TimeSpan::FromHours(kEventHours));
      }
    }
    ClosePopups();
    Step();
  }

 private:
  static LiveEvents& Events() { return The<LiveEvents>(); }

  // The points and their count change between two steps, and the count must match the points
  // exactly, or the surplus would shift.
  static void Give() {
    Events().AddVictoryPoints(5);
    Add(kGiven, 5);
  }
  void Spin(int times) {
    The<Wheel>().isWatched = app.random.Range(0, 2) == 1;  // else the prizes are handed over at once
    // Counts the spins that were really made, which the wheel returns, and not the number asked
    // for.
    const auto spins = The<Wheel>().Turn(times);
    Add(kSpins, static_cast<int>(spins.size()));
    for (const live_events::Spin& spin : spins) Add(kGiven, spin.barPrize.IsEmpty() ? 0 : 1);
  }
  static void ClosePopups() {
    PopupManager& popups = The<UIController>().PopupManager();
    if (auto* result = popups.FindOpen<HeartsOverPopup>()) {
      result->GetNode().Find("Card/CloseButton")->Need<engine::Button>().onClick.Raise();
    } else if (popups.FindOpen<InvitationPopup>()) {
      popups.CloseAll();
    }
  }

  std::filesystem::path _save;
};

[[noreturn]] void PlayForEver(const std::filesystem::path& save, int day, std::uint64_t seed, Notes& notes) {
  Player player(save, day);
  player.app.random = engine::Random(seed);
  // Must come before the count. A payment whose gems are still on their way would make the surplus
  // 20 too low.
  player.Step(90);  // delivers what was paid for but not yet received
  notes.surplus = player.Surplus();
  notes.spins = kSpins.Get();
  notes.ends = kEnds.Get();
  notes.purchases = CountPayments(save);
  notes.isCounted = true;
  for (;; ++notes.acts) player.Act();
}

}  // namespace

TEST_CASE("whenever the game is killed during the Valentine event, nothing is lost and nothing is paid twice") {
  const char* wanted = std::getenv("HARD_ENDS");
  const int runs = wanted ? std::atoi(wanted) : 40;
  const tests::TemporaryFolder save;
  {
    // This first game has a scope of its own, so it is gone before any game is forked. The
    // tutorials are completed here once for the save that all later games use.
    Player player(save.path, 0);
    The<TutorialService>().CompleteAllTutorials();
  }
  void* shared = mmap(nullptr, sizeof(Notes), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  REQUIRE(shared != MAP_FAILED);
  engine::Random random(11);
  std::optional<int> surplus;  // of a new player; it must never change
  int spins = 0, ends = 0, purchases = 0;
  for (int run = 0; run < runs; ++run) {
    CAPTURE(run);
    Notes& notes = *new (shared) Notes;
    const pid_t game = tests::Fork();
    // Three games share each day's event: runs 0 to 2 play day 0, runs 3 to 5 play day 1. Each run
    // has its own fixed seed.
    if (game == 0) PlayForEver(save.path, run / 3, 100 + run, notes);
    // Also collects a game that ended by itself, so the waiting loops stop instead of hanging.
    const auto isAlive = [game] { return waitpid(game, nullptr, WNOHANG) == 0; };
    // Every fourth game is killed by the clock, perhaps while it is still loading. Nothing is
    // checked then; the next game that is counted shows whether anything was lost.
    const bool endsAtStart = run % 4 == 3;
    const int moment = random.Range(0, 900);
    if (endsAtStart) {
      std::this_thread::sleep_for(std::chrono::milliseconds(random.Range(50, 1500)));
    } else {
      while (!notes.isCounted && isAlive()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      REQUIRE(notes.isCounted);
      if (!surplus) surplus = notes.surplus;
      CHECK(notes.surplus == *surplus);
      spins = std::max<int>(spins, notes.spins);
      ends = std::max<int>(ends, notes.ends);
      purchases = std::max<int>(purchases, notes.purchases);
      while (notes.acts < moment && isAlive()) std::this_thread::sleep_for(std::chrono::microseconds(200));
      REQUIRE(notes.acts >= moment);
    }
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
  }
  MESSAGE(runs << " hard ends, " << spins << " spins, " << purchases << " purchases, " << ends << " ends of the event");
  // Guards against a test that passes because hardly anything happened. 40 runs need more than 200
  // spins and more than 10 purchases in the save.
  CHECK(spins > 5 * runs);
  CHECK(purchases > runs / 4);
  munmap(shared, sizeof(Notes));
}
