#include <doctest/doctest.h>

#include <chrono>
#include <thread>

#include "app/Online.h"
#include "economy/Wallet.h"
#include "tests/support/BackendProcess.h"
#include "tests/support/StartedGame.h"

using namespace game;
using namespace tests;

namespace {

constexpr float kGemsAtStart = 100;

struct Post {
  BackendProcess server;
  TemporaryFolder device;
  std::unique_ptr<StartedGame> game;

  void Start() {
    game.reset();
    game = std::make_unique<StartedGame>(device.path, R"({"initialCurrenciesAmount": "{\"Gem\": 100}"})",
                                         [this](StartedGame&) { GoOnline(server.url, "anna"); });
    REQUIRE(Wait([this] { return game->IsPlaying(); }));
  }
  bool Wait(const std::function<bool()>& holds) const {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!holds() && std::chrono::steady_clock::now() < end) {
      game->Step();
      std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    return holds();
  }
  static float Gems() { return The<Wallet>().GetValue(Currency::Gem) - kGemsAtStart; }
};

}  // namespace

TEST_CASE("a mail pays once, whatever happens on its way") {
  Post post;
  post.server.SendMail("anna", R"({"Gem": 5, "Token": -3, "NoSuchThing": 1})");
  post.server.SendMail("eve", R"({"Gem": 1000})");
  SUBCASE("as usual") {}
  SUBCASE("its claim was heard, but the answer got lost") {
    // Signed in, asked for the save, the time and the mails: then everything about the claim goes wrong.
    post.Start();
    post.game.reset();
    post.server.Plan({"None", "None", "None", "None", "Lost", "Lost", "Lost", "Lost"});
  }
  post.Start();
  if (!post.Wait([] { return Post::Gems() > 0; })) post.Start();
  REQUIRE(post.Wait([] { return Post::Gems() > 0; }));
  CHECK(Post::Gems() == 5);
  CHECK(post.game->log.Count("NoSuchThing") >= 1);
  for (int i = 0; i < 2; ++i) {
    post.Start();
    post.game->Step(600);
    CHECK(Post::Gems() == 5);
  }
}
