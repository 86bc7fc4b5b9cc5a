/*
 * Forks a game that buys one level per frame for one dollar, kills it at a random level and starts
 * the next from the same save. Since each level costs a dollar, money and level must add up to the
 * starting million at each start. The level may fall back by what the last saves missed, but no
 * further. Shared memory tells the test how far the game has come.
 */
#include <doctest/doctest.h>
#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <thread>

#include "core/ServiceLocator.h"
#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "engine/base/Random.h"
#include "tests/support/Fork.h"
#include "tests/support/StartedGame.h"

namespace {

// Must equal the amount of dollars in the configuration that BuyForEver passes.
constexpr int kMoney = 1'000'000;
constexpr int kFramesBetweenSaves = 180;

/// Shared memory in which a game reports to the test, which outlives it.
struct Notes {
  std::atomic<int> levelAtStart = -1, moneyAtStart = -1;
  std::atomic<int> level = 0;  // now
};

/// Buys a level in each frame, for one dollar.
[[noreturn]] void BuyForEver(const std::filesystem::path& saveFolder, Notes& notes) {
  tests::StartedGame game(saveFolder, R"({"initialCurrenciesAmount": "{\"Dollar\": 1000000}"})");
  if (!game.Until([&] { return game.IsPlaying(); })) _exit(1);
  int& level = game::The<game::HotelData>().conciergeLevel;
  notes.moneyAtStart = static_cast<int>(game::The<game::Wallet>().GetValue(game::Currency::Dollar));
  notes.level = level;
  // Written last, because the test waits for it and then reads the money.
  notes.levelAtStart = level;
  game::Cost price;
  price.prices = {{game::Currency::Dollar, 1}};
  for (;;) {
    // The payment and the level both change before the next step, so a save made during a step
    // finds them in agreement.
    game::The<game::Wallet>().TryWithdraw(price, {});
    notes.level = ++level;
    game::The<game::GameData>().Dirty();
    game.Step();
  }
}

}  // namespace

TEST_CASE("whenever the game is killed, money and purchases agree at the next start") {
  {
    const tests::TestRun run;
    const game::TessomGameConfig documents;  // reads the built-in documents once here, not in each game
  }
  const tests::TemporaryFolder save;
  void* shared = mmap(nullptr, sizeof(Notes), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  REQUIRE(shared != MAP_FAILED);
  engine::Random random(7);
  int lastLevel = 0;
  const auto hasSaved = [&] { return lastLevel > kFramesBetweenSaves; };
  for (int run = 0; run <= 50 || (run <= 500 && !hasSaved()); ++run) {  // on a busy machine few saves reach the disk
    Notes& notes = *new (shared) Notes;
    const pid_t game = tests::Fork();
    if (game == 0) BuyForEver(save.path, notes);
    const auto isAlive = [game] { return waitpid(game, nullptr, WNOHANG) == 0; };
    while (notes.levelAtStart < 0 && isAlive()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    REQUIRE(notes.levelAtStart >= 0);
    CHECK(notes.moneyAtStart + notes.levelAtStart == kMoney);
    // The last save may not have reached the disk.
    CHECK(notes.levelAtStart >= lastLevel - 2 * kFramesBetweenSaves - 1);
    // With a start at level 500, the kill comes at some level from 500 to about 860, across two
    // save intervals.
    const int moment = notes.levelAtStart + random.Range(0, 2 * kFramesBetweenSaves);
    while (notes.level < moment && isAlive())
      std::this_thread::sleep_for(std::chrono::microseconds(random.Range(1, 500)));
    REQUIRE(notes.level >= moment);
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    // Read after the game is gone, when the level can't rise any more.
    lastLevel = notes.level;
  }
  CHECK(hasSaved());
  munmap(shared, sizeof(Notes));
}
