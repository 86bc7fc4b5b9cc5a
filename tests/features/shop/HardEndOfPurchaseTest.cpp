/*
 * Ends the game by force at random moments while it buys, then checks that each payment was
 * delivered exactly once. A forked child buys without pause in a shared save folder, and the
 * parent kills it and starts another until the store has counted enough payments. The store's own
 * account, not the game's, says what was paid for. One last game then finishes open deliveries,
 * and its wallet must equal the starting balance plus the rewards of the payments.
 */
#include <doctest/doctest.h>
#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <thread>

#include "economy/Wallet.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/base/Random.h"
#include "engine/base/SafeFile.h"
#include "engine/data/Records.h"
#include "tests/support/Fork.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"
#include "ui/UIController.h"

using namespace game;

namespace {

constexpr int kPurchases = 200;

/// What the store remembers of the customer, whatever the game believes.
struct Account {
  int lastReceipt = 0;
  std::vector<std::string> unconfirmed;
  static void Describe(engine::Fields<Account>& fields) {
    fields.Add<&Account::lastReceipt>("lastReceipt").Add<&Account::unconfirmed>("unconfirmed");
  }
};

Account ReadAccount(const std::filesystem::path& save) {
  Account account;
  // Without a file the account stays empty with receipt 0, which is how the first round begins.
  if (const auto text = engine::ReadWholeFile(save / "store.json")) engine::FromJson(*text, account);
  return account;
}

/// The product of each payment, so that what was paid for is known from their number.
const Product& ProductOf(int payment) {
  static const std::vector<std::string> ids = {"quenvale_shard", "quenvale_skit", "quenvale_mtikets", "quenvale_lhard",
                                               "quenvale_lkit",  "quenvale_mkit", "quenvale_stikets"};
  // 5 and 7 share no factor, so seven payments in a row take each product once: payment 1 gives
  // index 5, payment 2 gives 10 % 7 = 3, payment 3 gives 1.
  return *The<Purchases>().Find(ids[payment * 5 % ids.size()]);
}

void CloseAll() { The<UIController>().PopupManager().CloseAll(); }

[[noreturn]] void BuyForEver(const std::filesystem::path& save, std::atomic<bool>& isPlaying) {
  tests::StartedGame game(save);
  // _exit leaves at once, without the cleanup that the child has inherited from the test process.
  if (!game.Until([&] { return game.IsPlaying(); })) _exit(1);
  game.kit.store.asker = {};
  isPlaying = true;
  for (;;) {
    // The next number comes from the store's account, so after a kill the product still matches
    // the receipt it will get.
    const auto sale = The<Cashier>().Buy(ProductOf(ReadAccount(save).lastReceipt + 1).id);
    while (!sale.IsSet()) game.Step();
    game.Step(3);
    CloseAll();
  }
}

}  // namespace

TEST_CASE("however often the game is ended while he buys, the player gets all that he paid for, once") {
  {
    const tests::TestRun run;
    const TessomGameConfig documents;  // reads the built-in documents once here, not in each game
  }
  const tests::TemporaryFolder save;
  float gems = 0, tokens = 0;
  {
    tests::StartedGame game(save.path);
    REQUIRE(game.Until([&] { return game.IsPlaying(); }));
    gems = The<Wallet>().GetValue(Currency::Gem);
    tokens = The<Wallet>().GetValue(Currency::Token);
  }
  // Fork copies ordinary memory, so the child's flag would be invisible to the parent. This page
  // is shared by both.
  void* shared = mmap(nullptr, sizeof(std::atomic<bool>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  REQUIRE(shared != MAP_FAILED);
  engine::Random random(11);
  int ends = 0;
  for (; ReadAccount(save.path).lastReceipt < kPurchases; ++ends) {
    // Stops the test if the rounds make no progress.
    REQUIRE(ends < 2 * kPurchases);
    // Built anew in the same memory, which resets the flag for each child.
    auto& isPlaying = *new (shared) std::atomic<bool>(false);
    const pid_t game = tests::Fork();
    if (game == 0) BuyForEver(save.path, isPlaying);
    // waitpid gives 0 while the child runs. If it dies before playing, the loop ends and the check
    // below fails instead of waiting forever.
    while (!isPlaying && waitpid(game, nullptr, WNOHANG) == 0)
      std::this_thread::sleep_for(std::chrono::microseconds(200));
    REQUIRE(isPlaying);
    std::this_thread::sleep_for(std::chrono::microseconds(random.Range(0, 200'000)));
    // SIGKILL can't be caught, so the child gets no chance to save or clean up.
    kill(game, SIGKILL);
    // Makes sure that the child is gone before the account is read and the next game uses the
    // folder.
    waitpid(game, nullptr, 0);
  }
  munmap(shared, sizeof(std::atomic<bool>));
  // With too few interruptions the result would prove little.
  CHECK(ends >= 5);

  tests::StartedGame game(save.path);
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  // Gives the last game time to deliver what the killed ones left open.
  for (int i = 0; i < 20; ++i) {
    game.Step(30);
    CloseAll();
  }
  const int paid = ReadAccount(save.path).lastReceipt;
  for (int payment = 1; payment <= paid; ++payment) {
    const Rewards& money = ProductOf(payment).rewards;
    if (const float* amount = money.Find("Gem")) gems += *amount;
    if (const float* amount = money.Find("Token")) tokens += *amount;
  }
  // Too little means a lost purchase, too much one that was delivered twice.
  CHECK(The<Wallet>().GetValue(Currency::Gem) == gems);
  CHECK(The<Wallet>().GetValue(Currency::Token) == tokens);
  CHECK(ReadAccount(save.path).unconfirmed.empty());
}
