/*
 * Lets two testers with devices of their own share a game through one server. Start opens a
 * tester's game and the SharedSaves for it, Finish steps that game until a task is done and hands
 * out its result, and End closes both. Anna uploads and ends her game before Ben starts his, and
 * the subcases then go separate ways from the same list.
 */
#include "features/cloud/SharedSaves.h"

#include <doctest/doctest.h>

#include <chrono>
#include <thread>

#include "app/Online.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "features/cloud/CloudConnect.h"
#include "kit/Backend.h"
#include "tests/support/BackendProcess.h"
#include "tests/support/StartedGame.h"

using namespace game;
using namespace tests;
using cloud::SaveRecord;

namespace {

/// A tester with a device of his own.
struct Tester {
  std::string name;
  // The server is shared and not owned, so it has to outlive the testers.
  const BackendProcess& server;
  TemporaryFolder device;
  std::unique_ptr<StartedGame> game;
  // Declared after the game and therefore destroyed before it, in the same order as in End.
  std::unique_ptr<cloud::SharedSaves> saves;

  void Start() {
    // The old game has to be gone before the next one is built. Assigning alone would build the
    // new one first.
    game.reset();
    game = std::make_unique<StartedGame>(device.path, "{}", [this](StartedGame&) { GoOnline(server.url, name); });
    REQUIRE(Wait([this] { return game->IsPlaying(); }));
    saves = std::make_unique<cloud::SharedSaves>(&cloud::OpenAccount, "the list of the testers", name);
  }
  void End() {
    saves.reset();
    game.reset();
  }
  bool Wait(const std::function<bool()>& holds) const {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!holds() && std::chrono::steady_clock::now() < end) {
      game->Step();
      std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    return holds();
  }
  template <class T>
  T Finish(engine::Task<T> task) const {
    REQUIRE(Wait([&] { return task.IsDone(); }));
    // If the task failed, this throws its exception, which the refused copies below rely on.
    return task.operator co_await().await_resume();
  }
  static float Gems() { return The<Wallet>().GetValue(Currency::Gem); }
};

}  // namespace

TEST_CASE("a shared game arrives complete, and replaces the tester's own only at the next start") {
  const BackendProcess server;
  Tester anna{"anna", server}, ben{"ben", server};
  anna.Start();
  The<Wallet>().SetValue(Currency::Gem, 777);
  The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, 5);
  anna.Finish(anna.saves->Upload("weeks"));
  // A second upload under the same name replaces the first: the list shows one record, and it
  // brings 778 gems.
  The<Wallet>().SetValue(Currency::Gem, 778);
  anna.Finish(anna.saves->Upload("weeks"));
  anna.End();

  ben.Start();
  The<Wallet>().SetValue(Currency::Gem, 5);
  const auto records = ben.Finish(ben.saves->List());
  REQUIRE(records.size() == 1);
  CHECK(records[0].SaveName == "weeks");
  CHECK(!ben.saves->IsOwn(records[0]));
  CHECK(records[0].OwnerID.find("anna") == std::string::npos);

  SUBCASE("it is there at the next start, even if his own has come further and is in the cloud") {
    The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, 9);
    The<cloud::CloudConnect>().ForceSaveToCloud();
    REQUIRE(ben.game->Hotels().SaveNow());
    REQUIRE(ben.Wait([&] { return ben.game->log.Count("Game save uploaded") == 1; }));
    ben.Finish(ben.saves->Apply(records[0]));
    CHECK(Tester::Gems() == 5);
    // Ben's own game is saved again after the shared one was fetched, and still must not win at
    // the next start.
    The<GameData>().Dirty();
    ben.game->Step(400);
    ben.End();
    // His own game isn't lost, it stays in the file of the save before.
    CHECK(ben.device.Read("preferences.json.last").find("\"Gem\": 5") != std::string::npos);
    ben.Start();
    CHECK(Tester::Gems() == 778);
    CHECK(The<GameData>().GetHotelLevel(HotelId::Hotel_1, true) == 5);
  }
  SUBCASE("it is refused when a part of it is missing") {
    // Opens the account that holds the shared copy and damages it directly, once for each of the
    // two inner subcases.
    const auto account = cloud::OpenAccount("csu_weeks");
    kit::CloudChange damage;
    SUBCASE("the mark of a complete copy") { damage.deleted = {"IsWholeInCloud"}; }
    SUBCASE("a part of the saved game") {
      damage.written = {{"savedGame", R"({"Type": "System.String", "Value": "{\"a\":"})"}};
    }
    REQUIRE(ben.Finish(account->Write(damage)));
    CHECK_THROWS(ben.Finish(ben.saves->Apply(records[0])));
    ben.End();
    ben.Start();
    CHECK(Tester::Gems() == 5);
  }
  SUBCASE("it leaves the list when it is removed") {
    ben.Finish(ben.saves->Remove("weeks"));
    CHECK(ben.Finish(ben.saves->List()).empty());
  }
}
