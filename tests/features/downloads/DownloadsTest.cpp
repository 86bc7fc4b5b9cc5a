/*
 * Runs a started game against bundle downloads in three situations: a local server that first
 * lacks its index, an address that gives no connection, and a hotel scene that asks for the next
 * bundle. The first two tests put their own kit::Downloads into the kit in the callback given to
 * StartedGame, and judge the outcome by the current hotel, the files on the device and the reports
 * in the publisher. The third works on the trigger in the scene and follows hotel levels instead
 * of a network.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <chrono>
#include <nlohmann/json.hpp>
#include <thread>

#include "core/GameEventSystem.h"
#include "economy/progress/GameData.h"
#include "engine/data/Records.h"
#include "engine/ui/Button.h"
#include "features/downloads/BundlesLoadTriggerHelper.h"
#include "features/downloads/RemoteBundlesHandler.h"
#include "hotel/DeveloperOptions.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/upgrades/UpgradeHotelEvent.h"
#include "kit/Archive.h"
#include "kit/Downloads.h"
#include "kit/Sha256.h"
#include "tests/support/BackendProcess.h"
#include "tests/support/StartedGame.h"
#include "ui/MessagePopup.h"
#include "ui/UIController.h"

using namespace game;
using namespace tests;

TEST_CASE("a missing hotel is downloaded first, and when that fails the player may try again or stay") {
  const BackendProcess server;
  const TemporaryFolder device, content;
  content.Write("Scene.json", "{}");
  std::filesystem::create_directories(server.folder.path / "bundles");
  kit::Pack(content.path, server.folder.path / "bundles/Hotel_2.bundle");
  const std::string packed = server.folder.Read("bundles/Hotel_2.bundle");
  // The index carries the size and hash of the packed file, so the bundle has to be packed and
  // read back first.
  const kit::BundleIndex index{{{"Hotel_2", {static_cast<std::int64_t>(packed.size()), kit::Sha256Of(packed)}}}};
  StartedGame game({}, "{}", [&](StartedGame& started) {
    started.kit.downloads = std::make_unique<kit::Downloads>(server.url + "/bundles", device.path);
  });
  // The server is another process and answers in real time, so the limit is 20 seconds of wall
  // clock rather than a number of steps. The condition is asked once more at the end and that
  // answer is returned, which lets callers use it in REQUIRE and CHECK.
  const auto wait = [&game](const std::function<bool()>& holds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!holds() && std::chrono::steady_clock::now() < end) {
      game.Step();
      std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    return holds();
  };
  const auto problem = [] { return The<UIController>().PopupManager().FindOpen<MessagePopup>(); };
  // Waits for the popup, lets it run 40 steps, presses the named button and waits until the popup
  // is gone. Without that last wait the next call could find the old popup and press its button
  // again.
  const auto answer = [&](const char* button) {
    REQUIRE(wait([&] { return problem() != nullptr; }));
    game.Step(40);
    problem()->GetNode().Find(std::string("Card/Content/Buttons/") + button)->Need<engine::Button>().onClick.Raise();
    REQUIRE(wait([&] { return !problem(); }));
  };
  const auto go = [] { FindDeveloperOption("LoadHotel").Press(2); };
  REQUIRE(wait([&] { return game.IsPlaying(); }));

  go();  // there is no index yet
  answer("Later");
  CHECK(wait([&] { return game.IsPlaying(); }));
  CHECK(game.Session().hotel == HotelId::Hotel_1);

  go();
  // The popup has to be open before the index is written. That way the attempt has already failed,
  // and it is the retry that finds the index and the bundle.
  REQUIRE(wait([&] { return problem() != nullptr; }));
  server.folder.Write("bundles/index.json", engine::ToJson(index));
  answer("Retry");
  CHECK(wait([&] { return game.IsPlaying() && game.Session().hotel == HotelId::Hotel_2; }));
  CHECK(std::filesystem::exists(device.path / "Hotel_2/Scene.json"));

  // Searches from the newest report backwards, because several attempts leave reports of the same
  // name. The first text of the report is parsed as JSON.
  const auto told = [&game](const std::string& name) {
    const auto& reports = game.kit.publisher.RecentReports();
    const auto last = std::ranges::find(reports.rbegin(), reports.rend(), name, &kit::Report::name);
    REQUIRE(last != reports.rend());
    return engine::Json::parse(last->texts[0]);
  };
  CHECK(told("level_bundle_loading_failed")["error_reason"] == "status 404");
  CHECK(!told("level_bundle_loading_completed").contains("error_reason"));
}

TEST_CASE("a start without a network says so, and doesn't wait for a hotel whose season is over") {
  const TemporaryFolder device;
  StartedGame game({}, "{}", [&](StartedGame& started) {
    started.kit.downloads = std::make_unique<kit::Downloads>("http://127.0.0.1:1", device.path);
  });
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  auto& special = The<SpecialHotelsService>();
  special.StartHotel(HotelId::Hotel_Halloween);
  // First pass: the season runs, so the package is queued. Second pass: the active hotel is
  // completed before the handler is made, so the package isn't queued.
  for (const bool isOver : {false, true}) {
    if (isOver) special.CompleteActiveHotel();
    const auto start = std::make_shared<downloads::RemoteBundlesHandler>();
    CHECK(start->IsPackageDownloadQueued("Hotel_Halloween") == !isOver);
  }
  The<GameData>().UnlockHotel(HotelId::Hotel_2);
  const auto start = std::make_shared<downloads::RemoteBundlesHandler>();
  const auto& reports = game.kit.publisher.RecentReports();
  const auto isFailure = [](const kit::Report& report) { return report.name == "level_bundle_loading_failed"; };
  // The failure arrives while the game steps, so the predicate searches the recent reports again
  // until one of them matches.
  REQUIRE(game.Until([&] { return std::ranges::any_of(reports, isFailure); }));
  for (const kit::Report& report : reports) {
    if (!report.name.starts_with("level_bundle")) continue;
    CHECK(engine::Json::parse(report.texts[0])["connection_type"] == "off");
  }
}

TEST_CASE("the scene of a hotel says when another bundle is needed") {
  StartedGame game({}, "{}", [](StartedGame& started) { started.furnished = {HotelId::Hotel_1}; });
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  auto& scene = *game.Session().GetNode().GetBelow<downloads::BundlesLoadTriggerHelper>();
  std::vector<std::string> heard;
  scene.OnConditionFulfilled.Add([&heard](const std::string& bundle) { heard.push_back(bundle); });
  CHECK(scene.GetUsedBundles() == std::vector<std::string>{"Hotel_2"});
  CHECK(scene.HasBundleTrigger("Hotel_2"));
  CHECK(!scene.HasBundleTrigger("Hotel_3"));
  // Level 4 is too low: no bundle and nothing heard. Level 5 fulfils the condition and is heard
  // once. Level 6 still allows the bundle, but the count stays at 1, so the condition isn't
  // announced again.
  for (const int level : {4, 5, 6}) {
    // The level is stored before the event goes out, so a listener that looks it up finds the new
    // one.
    The<GameData>().UpdateHotelLevel(HotelId::Hotel_1, level);
    The<GameEventSystem>().Emit(UpgradeHotelEvent{"Hotel_1", level});
    CHECK(scene.CanLoadBundle("Hotel_2") == (level >= 5));
    CHECK(heard.size() == (level >= 5 ? 1 : 0));
  }
  CHECK(!scene.CanLoadBundle("Hotel_3"));
}
