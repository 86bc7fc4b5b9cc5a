/*
 * Drives the loading screen through the real UI controller, frame by frame. The bar follows a
 * static loading state that the tests set directly, while showing and closing go through the
 * screen manager as in the game. Fades take time, so most checks look both shortly after a call
 * and again once the fade must be over.
 */
#include "hotel/LoaderScreen.h"

#include <doctest/doctest.h>

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "engine/ui/Group.h"
#include "engine/ui/Text.h"
#include "hotel/HotelsController.h"
#include "hotel/LoadingBars.h"
#include "tests/support/TestRun.h"
#include "ui/UIController.h"

using namespace game;

namespace {

struct Loader {
  Loader() {
    run.app.assets.Clone(*run.app.assets.ReadPrefab("Ui/Root"), run.app.scenes.Kept().CreateNode("Interface"));
    // The state is static and keeps what the last test left in it, so it is set anew before the
    // screen starts.
    HotelsController::CurrentState = LoadState::Tessom;
    The<UIController>().Initialize();
    screen = dynamic_cast<LoaderScreen*>(The<UIController>().ScreenManager().LoaderScreen().Get());
    REQUIRE(screen);
  }
  LoaderBarHandler& Bar() const { return *screen->GetNode().GetBelow<LoaderBarHandler>(); }
  void Close() { The<UIController>().ScreenManager().CloseScreen(game::ScreenType::Loader); }
  void Show(std::shared_ptr<LoaderScreen::LoaderScreenData> data) {
    The<UIController>().ScreenManager().Show(game::ScreenType::Loader,
                                             [data](game::ScreenBase& shown) { shown.Initialize(data); });
  }
  float Alpha() const { return screen->CanvasGroup()->alpha; }

  tests::TestRun run;
  engine::Ref<LoaderScreen> screen;
};

}  // namespace

TEST_CASE("the loading bar creeps through the stages and waits at the end of each") {
  Loader loader;
  struct Stage {
    LoadState state;
    int seconds;
    double percent;
  };
  // The rows continue one another. Two seconds bring the bar to 0.2, and a whole minute more gets
  // it only to 0.4, the end of that stage. Loading the scene goes from there to 0.7 and waits at
  // 0.95, None leaves it there, and Init completes it.
  const Stage stages[] = {{LoadState::Tessom, 2, 0.2},     {LoadState::Tessom, 60, 0.4}, {LoadState::SceneLoad, 3, 0.7},
                          {LoadState::SceneLoad, 9, 0.95}, {LoadState::None, 5, 0.95},   {LoadState::Init, 9, 1}};
  for (const Stage& stage : stages) {
    HotelsController::CurrentState = stage.state;
    loader.run.Step(stage.seconds * 60);
    CHECK(loader.Bar().Percent() == doctest::Approx(stage.percent).epsilon(0.01));
  }
}

TEST_CASE("the loading screen fills its bar, fades out, and is gone") {
  Loader loader;
  loader.run.Step(30);
  loader.Close();
  // A second close during the first must change nothing.
  loader.Close();
  loader.run.Step(13);
  CHECK(loader.Bar().Percent() == 1);
  // The bar is already full while the screen is still visible, so the player gets to see it
  // complete.
  CHECK(loader.screen->IsShown());
  loader.run.Step(60);
  CHECK(!loader.screen->IsShown());
  CHECK(!loader.screen->GetNode().IsActive());

  int shown = 0, hidden = 0;
  const auto data = std::make_shared<LoaderScreen::LoaderScreenData>();
  data->onShown = [&] { ++shown; };
  data->onHidden = [&] { ++hidden; };
  loader.Show(data);
  loader.run.Step(2);
  CHECK(loader.Alpha() < 0.5f);
  // Doctest runs the whole case once for each subcase, so the counters start at 0 in both, and the
  // checks after them apply to either way.
  SUBCASE("it counts as shown once it has faded in") {
    CHECK(shown == 0);
    loader.run.Step(60);
    CHECK(loader.Alpha() == 1);
  }
  SUBCASE("closed before that, it counts as shown at once") { loader.Close(); }
  CHECK(shown == 1);
  loader.Close();
  loader.run.Step(120);
  CHECK(hidden == 1);
}

TEST_CASE("a screen that is shown again while it is still visible doesn't blink") {
  Loader loader;
  loader.run.Step(30);
  loader.Close();
  loader.Show(std::make_shared<LoaderScreen::LoaderScreenData>());
  // Showing it again keeps the full alpha instead of fading in from nothing, and the check 60
  // frames later proves that the earlier close was called off.
  CHECK(loader.Alpha() == 1);
  loader.run.Step(60);
  CHECK(loader.Alpha() == 1);
  CHECK(loader.screen->IsShown());
}

TEST_CASE("a download is shown in megabytes") {
  Loader loader;
  std::int64_t done = 0;
  loader.screen->SetLoadingState(
      true, [&] { return done; }, 12 << 20);
  const auto text = [&] { return loader.screen->GetNode().Find("Download/Text")->Need<engine::Text>().text; };
  CHECK(text() == " 0mb/ 12mb");
  // 11 << 19 is 11 half megabytes, or 5.5.
  done = 11 << 19;
  loader.run.Step();
  CHECK(text() == " 5.5mb/ 12mb");
  SetDecimalMark(",");
  loader.run.Step();
  CHECK(text() == " 5,5mb/ 12mb");
  // The decimal mark is global, so it is put back for the tests that follow.
  SetDecimalMark(".");
}
