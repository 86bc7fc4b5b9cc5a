/*
 * Runs a backend process beside the game and checks that the reward in a mail reaches the player
 * once, whatever is wrong with the mail or the connection. Post keeps the server and the device's
 * folder while Start closes the game and opens it again, signed in as anna. Mails are put in by
 * SendMail or Insert, and Wait steps the game until Gems shows the payment. One test needs no
 * server and hands money straight to the popup.
 */
#include <doctest/doctest.h>
#include <sqlite3.h>

#include <chrono>
#include <thread>

#include "app/Online.h"
#include "economy/Wallet.h"
#include "economy/progress/ObtainedSkins.h"
#include "features/mail/CloudRewardPopup.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerTransportController.h"
#include "kit/Sha256.h"
#include "tests/support/BackendProcess.h"
#include "tests/support/StartedGame.h"

using namespace game;
using namespace tests;

namespace {

// Must equal the Gem amount in the config of Start, since Gems() subtracts it: a wallet of 105
// means that 5 came by mail.
constexpr float kGemsAtStart = 100;

struct Post {
  BackendProcess server;
  TemporaryFolder device;
  std::unique_ptr<StartedGame> game;

  void Start() {
    // Destroyed first, because make_unique would otherwise build the new game while the old one
    // still holds the same folder.
    game.reset();
    game = std::make_unique<StartedGame>(device.path, R"({"initialCurrenciesAmount": "{\"Gem\": 100}"})",
                                         [this](StartedGame&) { GoOnline(server.url, "anna"); });
    REQUIRE(Wait([this] { return game->IsPlaying(); }));
  }
  bool Wait(const std::function<bool()>& holds) const {
    // The limit is real time rather than a number of steps, because the server is a process of its
    // own and needs time to answer. The condition is asked once more at the end, so success on the
    // last step counts.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!holds() && std::chrono::steady_clock::now() < end) {
      game->Step();
      std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    return holds();
  }
  static float Gems() { return The<Wallet>().GetValue(Currency::Gem) - kGemsAtStart; }
};

/// Writes a mail straight into the database, where nothing checks it.
void Insert(const BackendProcess& server, const std::string& attachment) {
  sqlite3* file = nullptr;
  REQUIRE(sqlite3_open((server.folder.path / "backend.db").c_str(), &file) == SQLITE_OK);
  // The player column holds the hash of the name, which must be the one used in Start. The
  // attachment is pasted between single quotes, so it mustn't contain any.
  const std::string text =
      fmt::format("INSERT INTO mails (player, attachment) VALUES ('{}', '{}')", kit::Sha256Of("anna"), attachment);
  CHECK(sqlite3_exec(file, text.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK);
  sqlite3_close(file);
}

}  // namespace

TEST_CASE("an invalid mail doesn't hold back the others") {
  Post post;
  for (const char* wrong : {"{", "5", R"({"Gem": "many"})", R"({"Gem": 1e300})", R"({"NoSuchThing": 1})", "{}"}) {
    Insert(post.server, wrong);
  }
  post.server.SendMail("anna", R"({"Gem": 5})");
  post.Start();
  CHECK(post.Wait([] { return Post::Gems() == 5; }));
}

TEST_CASE("a mail with a costume that the player owns brings its replacement") {
  Post post;
  post.Start();
  Grant("PlayerSkinUnicorn", 1, {});
  const Rewards worth = FindReward("PlayerSkinUnicorn")->instead();
  REQUIRE(worth.Contains("Gem"));
  post.server.SendMail("anna", R"({"PlayerSkinUnicorn": 1})");
  post.Start();
  CHECK(post.Wait([&] { return Post::Gems() == *worth.Find("Gem"); }));
}

TEST_CASE("money from the cloud is shown in at most four currencies, gems first") {
  StartedGame game;
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  const auto shown = [&](std::vector<Price> money) {
    // Otherwise popup() could find the one left from the call before.
    The<UIController>().PopupManager().DropAll();
    Ask(mail::CloudMoney{std::move(money)});
    const auto popup = [] { return The<UIController>().PopupManager().FindOpen<mail::CloudRewardPopup>(); };
    REQUIRE(game.Until([&] { return popup() != nullptr; }));
    std::vector<Currency> currencies;
    for (const RewardCell* cell : popup()->GetNode().GetAllBelow<RewardCell>()) currencies.push_back(cell->Currency());
    return currencies;
  };
  using enum Currency;
  CHECK(shown({{Dollar, 2000}, {Ticket, 5}, {Gem, 100}}) == std::vector{Gem, Dollar, Ticket});
  CHECK(shown({{Gem, 0}, {Dollar, 2000}, {Ticket, 5}}) == std::vector{Dollar, Ticket});
  CHECK(shown({{Dollar, 1}, {Ticket, 1}, {Token, 1}, {Dollar2, 1}, {Dollar3, 1}}).size() == 4);
}

TEST_CASE("a mail pays once, whatever happens on its way") {
  Post post;
  // Of this mix the 5 gems, the 30 minutes from 1800 seconds and the costume, in spite of its 0,
  // must arrive, while the unknown name ends up in the log.
  Insert(post.server, R"({"Gem": 5, "Token": -3, "NoSuchThing": 1, "Pony": 1800, "PlayerSkinElf": 0})");
  post.server.SendMail("eve", R"({"Gem": 1000})");
  SUBCASE("as usual") {}
  SUBCASE("its claim was heard, but the answer got lost") {
    // The sign-in and the requests for the save, the time and the mails succeed; all answers to the claim get lost.
    post.Start();
    // Closed before the plan is set, so that its requests don't use up answers meant for the next
    // start.
    post.game.reset();
    post.server.Plan({"None", "None", "None", "None", "Lost", "Lost", "Lost", "Lost"});
  }
  SUBCASE("a mail of another player has come to his device") {
    post.device.Write("preferences.json", R"({"OwedMail": "{\"id\":\"2\",\"attachment\":{\"Gem\":1000}}"})");
    post.Start();
    CHECK(post.Wait([&] { return post.game->log.Count("isn't this player's") == 1; }));
    post.game->Step(60);
    CHECK(Post::Gems() == 0);
  }
  post.Start();
  // With the answers lost, the first wait may run out, and the game is started again. A second
  // payment would show as 10 instead of 5.
  if (!post.Wait([] { return Post::Gems() > 0; })) post.Start();
  REQUIRE(post.Wait([] { return Post::Gems() > 0; }));
  CHECK(Post::Gems() == 5);
  CHECK(The<PlayerService>().TransportController().GetOverrideTime().TotalMinutes() ==
        doctest::Approx(30).epsilon(0.01));
  CHECK(IsSkinObtained(PlayerSkinType::PlayerSkinElf));
  CHECK(post.game->log.Count("NoSuchThing") >= 1);
  for (int i = 0; i < 2; ++i) {
    post.Start();
    post.game->Step(600);
    CHECK(Post::Gems() == 5);
  }
}
