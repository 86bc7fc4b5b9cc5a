/*
 * Runs the kit's local services, such as adverts, store, reports, notifications, remote values and
 * texts, in an app whose time is moved by steps. Play passes time, Note collects the results of
 * adverts, and Shopper writes down what the store delivers or refuses. Tests about files give the
 * kit a temporary folder, and those about restarts build a new app and kit on the same folder.
 * Several tests break a file or a callback on purpose and check that the kit goes on or refuses
 * clearly.
 */
#include "kit/Kit.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;

namespace {

void Play(App& app, double seconds) {
  for (int i = 0; i < seconds * 60; ++i) app.Step();
}

// The task is taken by value, so it lives in this coroutine after Detach. results is only referred
// to and must outlive it; its order is the order in which the adverts ended.
Task<> Note(Task<bool> task, std::vector<bool>& results) { results.push_back(co_await task); }

struct Shopper {
  std::vector<std::string> log, receipts;
  explicit Shopper(kit::Store& store) {
    for (const char* id : {"quenvale_shard", "quenvale_noads"}) {
      store.Add(id,
                id == std::string("quenvale_noads") ? kit::ProductKind::NonConsumable : kit::ProductKind::Consumable);
    }
    store.onDelivery.Add([this](kit::Delivery delivery) {
      // Nine characters are the length of "quenvale_", so "quenvale_shard" is noted as "shard".
      log.push_back((delivery.isRestored ? "restored " : "got ") + delivery.productId.substr(9));
      receipts.push_back(delivery.receipt);
    });
    store.onFailure.Add([this](std::string, kit::PurchaseFailure failure) { log.emplace_back(ToName(failure)); });
    // Comes after the handlers are added, so that a delivery left over from an earlier start isn't
    // missed.
    store.Initialise();
  }
};

}  // namespace

TEST_CASE("adverts: rewarded ones count when watched to the end, interstitials keep their distance") {
  App app;
  kit::Kit kit;
  std::vector<bool> results;
  const auto show = [&](kit::AdvertKind kind) { Note(kit.adverts.Show(kind, "place"), results).Detach(); };

  // The refusal is there at once, without a step of the app.
  show(kit::AdvertKind::Interstitial);  // too early after the start
  CHECK(results == std::vector{false});
  show(kit::AdvertKind::Rewarded);
  CHECK(!kit.adverts.IsAvailable(kit::AdvertKind::Rewarded));  // one at a time
  Play(app, 5.1);
  CHECK(results == std::vector{false, true});

  Play(app, 4);
  // doctest runs the whole test anew for each of the three subcases. Whatever the trouble is, the
  // caller must get false and no exception.
  SUBCASE("the player closes it early") {
    kit.adverts.presenter = [](kit::Advert) -> Task<bool> { co_return false; };
  }
  SUBCASE("the panel breaks") {
    kit.adverts.presenter = [](kit::Advert) -> Task<bool> {
      // Waiting for one update makes the error come in a later step and not inside the call of
      // Show.
      co_await NextUpdate{};
      throw std::runtime_error("no panel");
    };
  }
  SUBCASE("offline") { kit.adverts.isOnline = false; }
  LogCapture quiet;
  show(kit::AdvertKind::Rewarded);
  Play(app, 0.1);
  CHECK(results == std::vector{false, true, false});
  // Takes the trouble away, so that the checks below depend only on the time passed and on
  // premium.
  kit.adverts.presenter = nullptr;
  kit.adverts.isOnline = true;

  Play(app, 190);
  CHECK(kit.adverts.IsAvailable(kit::AdvertKind::Interstitial));
  kit.publisher.SetPremium(true);
  CHECK(!kit.adverts.IsAvailable(kit::AdvertKind::Interstitial));
  CHECK(kit.adverts.IsAvailable(kit::AdvertKind::Rewarded));
}

TEST_CASE("the store sells, refuses, and restores permanent purchases") {
  App app;
  kit::Kit kit;
  Shopper shopper(kit.store);
  // Products are found only after some steps, although the shopper has already initialised the
  // store.
  CHECK(!kit.store.Find("quenvale_shard"));
  Play(app, 0.1);
  REQUIRE(kit.store.Find("quenvale_shard"));
  CHECK(kit.store.Find("quenvale_shard")->price > 0);

  // The single planned failure is used up by the first purchase. The second fails because its
  // product was never added, and the third goes through.
  kit.store.trouble.failures = {kit::PurchaseFailure::PaymentDeclined};
  kit.store.Buy("quenvale_shard");
  kit.store.Buy("quenvale_nothing");
  kit.store.Buy("quenvale_noads");
  Play(app, 0.1);
  kit.store.asker = [](kit::Product) -> Task<bool> { co_return false; };
  kit.store.Buy("quenvale_shard");
  kit.store.Buy("quenvale_noads");  // owned: nobody is asked to pay again
  kit.store.Restore();
  Play(app, 0.1);
  // The second noads purchase and Restore each give one "restored noads"; the buyer who says no is
  // asked only about the shard.
  CHECK(shopper.log == std::vector<std::string>{"PaymentDeclined", "ProductUnavailable", "got noads", "UserCancelled",
                                                "restored noads", "restored noads"});
}

TEST_CASE("a paid purchase is delivered at each start until the game confirms it") {
  tests::TemporaryFolder folder;
  // Each call is one start of the game. App, kit and shopper are gone when it returns, so only
  // what the store wrote to the folder reaches the next call. The shopper gets 0.1 seconds before
  // play is called, enough for old deliveries to arrive.
  const auto run = [&](auto play) {
    App app;
    kit::Kit kit(folder.path);
    Shopper shopper(kit.store);
    Play(app, 0.1);
    play(app, kit.store, shopper);
    return shopper.log;
  };
  CHECK(run([](App& app, kit::Store& store, Shopper&) {
          store.trouble.delay = 10;
          store.Buy("quenvale_shard");
          Play(app, 1);  // the game ends before the delivery
        }).empty());
  // Nothing is bought here: the shard was paid for in the run before. Since nobody confirms it,
  // the next run gets it again, and only after Confirm does the last run stay empty.
  CHECK(run([](App&, kit::Store&, Shopper&) {}) == std::vector<std::string>{"got shard"});
  CHECK(run([](App&, kit::Store& store, Shopper& shopper) { store.Confirm(shopper.receipts.at(0)); }) ==
        std::vector<std::string>{"got shard"});
  CHECK(run([](App&, kit::Store&, Shopper&) {}).empty());
}

TEST_CASE("the store keeps a damaged file aside, and doesn't replace one that can't be opened") {
  const tests::TemporaryFolder folder;
  const auto owned = [&] {
    App app;
    kit::Kit kit(folder.path);
    Shopper shopper(kit.store);
    Play(app, 0.1);
    kit.store.Restore();
    Play(app, 0.1);
    return shopper.log;
  };
  const LogCapture log;
  // The first text is valid JSON with a word where a number belongs, the second is cut off. Both
  // count as damaged, and the second gets a name of its own so that it doesn't replace the first.
  for (const char* damaged :
       {R"({"owned":["quenvale_noads"],"lastReceipt":"many"})", R"({"owned":["quenvale_noads")"}) {
    folder.Write("store.json", damaged);
    owned();
  }
  CHECK(folder.Read("store.json.broken") == R"({"owned":["quenvale_noads"],"lastReceipt":"many"})");
  CHECK(folder.Read("store.json.broken2") == R"({"owned":["quenvale_noads")");

  // The name has to be free, since create_symlink fails on an existing one.
  std::filesystem::remove(folder.path / "store.json");
  std::filesystem::create_symlink("store.json", folder.path / "store.json");  // a link to itself: nobody can open it
  CHECK_THROWS(owned());
}

TEST_CASE("reports are kept and written one a line") {
  tests::TemporaryFolder folder;
  App app;
  kit::Kit kit(folder.path);
  kit.publisher.TrackAlone("hotel_started", {1, 0}, {"Hotel_1_1", "{\"stars\":3}"});
  // The byte \xff isn't valid UTF-8, yet the report must still take exactly one line, like the one
  // before with its nested quotes.
  kit.publisher.TrackTagged("external_link_click", "Discord", {2, 0}, {"\xff broken"});
  CHECK(kit.publisher.RecentReports().back().tag == "Discord");
  const std::string log = folder.Read("reports.jsonl");
  CHECK(std::ranges::count(log, '\n') == 2);
  CHECK(log.find(R"("name":"hotel_started","numbers":[1,0],"texts":["Hotel_1_1","{\"stars\":3}"])") !=
        std::string::npos);
}

TEST_CASE("reports wait for a description of the player, and end with it") {
  App app;
  kit::Kit kit;
  kit::Publisher& publisher = kit.publisher;
  const auto last = [&] { return publisher.RecentReports().back(); };
  // From here Track holds its reports back, while TrackAlone sends at once and without a
  // description.
  publisher.WaitForContext();
  publisher.Track("early", {}, {"text"});
  publisher.TrackAlone("alone");
  CHECK(last().name == "alone");
  CHECK(last().texts.empty());

  int stars = 3;
  // Setting the context releases "early", and the description is made now and added as the last
  // text. stars is captured by reference, so later reports show its new value.
  publisher.SetContext([&](kit::Context context) {
    if (stars == 0) throw std::runtime_error("nobody is there");
    return (context == kit::Context::Long ? "long " : "short ") + std::to_string(stars);
  });
  CHECK(last().name == "early");
  CHECK(last().texts == std::vector<std::string>{"text", "short 3"});
  stars = 4;
  publisher.TrackLevelStarted(1);
  CHECK(last().texts == std::vector<std::string>{"", "long 4"});

  const LogCapture log;
  // The description now throws. The report is still sent, with an empty text in its place, and one
  // error is logged.
  stars = 0;
  publisher.Track("late");
  CHECK(last().texts == std::vector<std::string>{""});
  CHECK(log.CountErrors() == 1);
}

TEST_CASE("the files of reports stay small, and keep the last ones") {
  tests::TemporaryFolder folder;
  // Each run adds about 4 MB, so the two together pass the 5,000,000 bytes allowed and old lines
  // must go. The second run has to continue the files of the first.
  const std::string line(100'000, 'x');
  for (int run = 0; run < 2; ++run) {
    kit::ReportFile file(folder.path);
    for (int i = 0; i < 40; ++i) file.Add(line + std::to_string(run * 40 + i));
  }
  const std::string recent = folder.Read("reports.jsonl"), old = folder.Read("reports.old.jsonl");
  CHECK(recent.size() + old.size() <= 5'000'000);
  CHECK(recent.size() + old.size() > 2'500'000);
  CHECK(recent.ends_with("x79\n"));
  // No line may be missing between the files: if the recent one holds 30 lines, 50 to 79, the old
  // one must end with 49.
  CHECK(old.ends_with("x" + std::to_string(79 - std::ranges::count(recent, '\n')) + "\n"));
}

TEST_CASE("notifications are delivered when their time comes") {
  App app;
  kit::Kit kit;
  const Date now = app.clock.LocalNow();
  // The later one is scheduled first, so the order of delivery can't come from the order of the
  // calls. Skipping 61 minutes passes only the time of id 1.
  kit.notifications.Schedule({.id = 2, .time = now + TimeSpan::FromHours(2)});
  kit.notifications.Schedule({.id = 1, .time = now + TimeSpan::FromHours(1)});
  CHECK(kit.notifications.Delivered().empty());
  static_cast<VirtualClock&>(app.clock).Skip(TimeSpan::FromMinutes(61));
  REQUIRE(kit.notifications.Delivered().size() == 1);
  CHECK(kit.notifications.Delivered()[0].id == 1);
  kit.notifications.Dismiss(1);
  CHECK(kit.notifications.Scheduled().size() == 1);
}

TEST_CASE("a cut file of remote values costs a log line, not the game") {
  const tests::TemporaryFolder folder;
  for (const char* part : {"config", "texts"}) {
    // Links to the real content let the test add a cut remote.json without touching it. The
    // targets are absolute, because a relative one would be looked up from the temporary folder.
    std::filesystem::create_directory_symlink(std::filesystem::absolute("content") / part, folder.path / part);
  }
  folder.Write("remote/remote.json", R"({"isVipEnabled": 1, "cust)");
  const LogCapture log;
  AppSetup setup;
  setup.contentFolder = folder.path;
  App app(std::move(setup));
  const kit::Kit kit;
  CHECK(kit.publisher.RemoteDocument() == "{}");
  CHECK(log.Count("remote.json:1") == 1);
}

TEST_CASE("a language without texts changes nothing") {
  App app;
  kit::Kit kit;
  int changes = 0;
  kit.texts.onLanguageChanged.Add([&changes] { ++changes; });
  CHECK(!kit.texts.SetLanguage("../config/Store"));
  CHECK(kit.texts.Language() == "en");
  CHECK(kit.texts.SetLanguage("de"));
  // One change for two calls: the refused name raised nothing.
  CHECK(changes == 1);
}
