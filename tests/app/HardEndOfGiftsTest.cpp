#include <doctest/doctest.h>
#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <chrono>
#include <csignal>
#include <nlohmann/json.hpp>
#include <thread>

#include "economy/Wallet.h"
#include "engine/base/Random.h"
#include "features/daily_quests/QuestsService.h"
#include "features/gift_a_day/RewardsMarathon.h"
#include "tests/support/Fork.h"
#include "tests/support/StartedGame.h"
#include "tests/support/TemporaryFolder.h"

using namespace game;

namespace {

/// Shared memory in which a game reports to the test, which outlives it.
struct Notes {
  std::atomic<int> owed = -1, gems = -1;  // at the start: gems paid according to the records, and gems in the wallet
  std::atomic<int> days = 0;              // played since the start
};

/// Each daily gift, each step of the month, each quest and the bonus for all quests pays one gem.
std::string GemsForAll() {
  const engine::Json gem = engine::Json::parse(R"([{"id": "Gem", "value": 1}])");
  engine::Json gifts;
  for (int day = 0; day < 7; ++day) gifts["dayRewardsList"].push_back({{"cycle", 1}, {"rewardsList", gem}});
  for (int step = 1; step <= 30; ++step) gifts["progressRewardsList"].push_back({{"day", step}, {"rewardsList", gem}});
  engine::Json remote;
  remote["featuresOpenConditions"] = R"({"RewardsMarathon": "Hotel_1.0"})";
  remote["RewardsMarathonActive"] = 1;
  remote["RewardsMarathonBalance"] = gifts.dump();
  remote["dailyQuests"] = R"({"allQuestsCurrency": "gem", "allQuestsReward": 1, "questsList": [
    {"id": "GetStars_30", "steps": 1, "currency": "gem", "reward": 1, "slot": "1"}]})";
  return remote.dump();
}

int GemsPaid(const daily_quests::QuestsService& quests) {
  int gems = 2 * The<gift_a_day::RewardsMarathon>().Record().ClaimedRewardsInRow + 2 * quests.QuestsUpdateCount();
  for (const auto& quest : quests.Quests()) gems -= !quest.claimed;
  return gems - !quests.IsAllClaimed();
}

/// Claims every gift and quest, a new day each frame.
[[noreturn]] void TakeForEver(const std::filesystem::path& saveFolder, Notes& notes) {
  tests::StartedGame player(saveFolder, GemsForAll());
  while (!player.IsPlaying()) player.Step();
  auto& quests = The<daily_quests::QuestsService>();
  while (quests.Quests().empty()) player.Step();
  notes.owed = GemsPaid(quests);
  notes.gems = static_cast<int>(The<Wallet>().GetValue(Currency::Gem));
  const auto takeAll = [&] {
    quests.CompleteAllQuests();
    quests.ClaimQuestReward("GetStars_30", {});
    quests.ClaimTotalQuestsAmountReward({});
    The<gift_a_day::RewardsMarathon>().Claim(false, [](const std::string&) { return engine::Ref<engine::Node>(); });
  };
  for (takeAll();; ++notes.days) {
    player.Step();
    player.Skip(engine::TimeSpan::FromDays(1));
    quests.RefreshQuests();  // unclaimed prizes would expire here
    takeAll();
  }
}

/// Quests are open from the third level on.
void Climb(const std::filesystem::path& saveFolder) {
  tests::StartedGame player(saveFolder, GemsForAll());
  REQUIRE(player.Until([&] { return player.IsPlaying(); }));
  for (int i = 0; i < 2; ++i) player.Session().UpHotelLevel();
}

}  // namespace

TEST_CASE("whenever the game is killed, the gifts in the wallet are exactly those that were claimed") {
  const tests::TemporaryFolder save;
  Climb(save.path);
  void* shared = mmap(nullptr, sizeof(Notes), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  REQUIRE(shared != MAP_FAILED);
  engine::Random random(11);
  int start = -1, most = 0;
  for (int run = 0; run <= 100; ++run) {
    CAPTURE(run);
    Notes& notes = *new (shared) Notes;
    const pid_t game = tests::Fork();
    if (game == 0) TakeForEver(save.path, notes);
    const auto isAlive = [game] { return waitpid(game, nullptr, WNOHANG) == 0; };
    while (notes.gems < 0 && isAlive()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    REQUIRE(notes.gems >= 0);
    if (start < 0) start = notes.gems - notes.owed;
    CHECK(notes.gems - notes.owed == start);
    most = std::max<int>(most, notes.owed);
    const int moment = random.Range(0, 120);
    while (notes.days < moment && isAlive())
      std::this_thread::sleep_for(std::chrono::microseconds(random.Range(1, 500)));
    REQUIRE(notes.days >= moment);
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
  }
  CHECK(most > 100);  // the claims of many days reached the disk
  munmap(shared, sizeof(Notes));
}
