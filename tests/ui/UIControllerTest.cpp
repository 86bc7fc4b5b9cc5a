/*
 * Drives a live interface root with simulated touches and hand-stepped time, then checks which
 * touches reach the world, how popups answer and where widgets land. A fresh Game clones the root
 * prefab into a scene, and The<UIController>() then reaches the controller. Results are read from
 * callback counters and node state after enough steps have run.
 */
#include "ui/UIController.h"

#include <doctest/doctest.h>

#include "app/GameTypes.h"
#include "core/ServiceLocator.h"
#include "engine/camera/Camera.h"
#include "engine/data/Records.h"
#include "engine/ui/Interface.h"
#include "kit/Kit.h"
#include "tests/engine/ui/Touch.h"
#include "tests/support/TestRun.h"
#include "ui/Input2DListener.h"
#include "ui/MessagePopup.h"
#include "ui/SafeAreaFitter.h"

using namespace game;

namespace {

struct Game {
  Game() {
    game::RegisterGameTypes();
    root = AddRoot();
  }
  engine::Ref<engine::Node> AddRoot() {
    engine::Node& parent = run.scene.CreateNode("Interface");
    const engine::Ref<engine::Node> made = run.app.assets.Clone(*run.app.assets.ReadPrefab("Ui/Root"), parent);
    // A surplus root is gone after this step, so a second call returns an empty reference.
    run.Step();
    return made;
  }
  // Declared first so that it outlives the kit and the root reference, which are destroyed before
  // it.
  tests::TestRun run;
  kit::Kit kit;
  engine::Ref<engine::Node> root;
};

}  // namespace

TEST_CASE("the root of the interface stays, and is the only one") {
  Game game;
  REQUIRE(ServiceLocator<UIController>::Get());
  const engine::Ref<engine::Node> second = game.AddRoot();
  CHECK(!second);
  // Detach lets the unload run unawaited; the steps below give it time to finish.
  game.run.app.scenes.Unload(game.run.scene.Name()).Detach();
  game.run.Step(3);
  REQUIRE(game.root);
  CHECK(ServiceLocator<UIController>::Get() == game.root->Get<UIController>());
}

TEST_CASE("a message is answered by a tap, and the world hears nothing of it") {
  Game game;
  UIController& root = The<UIController>();
  int worldTouches = 0;
  root.InputManager().onTouchDown.Add([&](const game::Touch2DEvent&) { ++worldTouches; });
  tests::Tap({0, 0});
  CHECK(worldTouches == 1);

  const auto answer = Ask(Problem{Problem::MessageType::Internet, true}, Opening::Above);
  game.run.Step(40);
  const auto tap = [&](std::string_view button) {
    const engine::Node& node = *root.GetNode().Find("Popups")->Find(button);
    // Converts the node's position to the canvas units that Tap takes.
    tests::Tap(engine::vec2(node.Position()) / engine::Canvas::kUnit);
  };
  root.SetAllTouchState(false);
  tap("Later");
  // Had this tap landed, the answer would already be set before Retry is tried.
  CHECK(!answer.IsSet());
  root.SetAllTouchState(true);
  tap("Retry");
  REQUIRE(answer.IsSet());
  CHECK(answer.Value());
  CHECK(worldTouches == 1);
  game.run.Step(40);
  tests::Tap({0, 0});
  CHECK(worldTouches == 2);
  root.SetGameTouchState(false);
  tests::Tap({0, 0});
  CHECK(worldTouches == 2);
}

TEST_CASE("the screen fades out and in, also while the game stands still") {
  Game game;
  UIController& root = The<UIController>();
  const engine::Node& fade = *root.GetNode().Find("Fade");
  // Game time stands still at scale zero, so the fades can't depend on it to finish.
  game.run.app.time.scale = 0;
  int shown = 0, hidden = 0;
  root.ShowFade(0.2f, [&] { ++shown; });
  game.run.Step(20);
  CHECK(shown == 1);
  CHECK(fade.IsActive());
  root.HideFade(0.2f, [&] { ++hidden; });
  game.run.Step(20);
  CHECK(hidden == 1);
  CHECK(!fade.IsActive());
}

TEST_CASE("widgets keep out of what the device covers") {
  struct Case {
    const char* fitter;
    float top, height;  // of the widget, from the top of the canvas
  };
  // With 80 units covered at the top, a widget spanning 0 to 200 becomes 80 to 200 for Offset, -40
  // to 240 for Size (same centre) and -80 to 120 for Move.
  for (const Case& c : {Case{R"({"avoidType": "Offset"})", 80, 120}, Case{R"({"avoidType": "Size"})", -40, 280},
                        Case{R"({"avoidType": "Move"})", -80, 200}, Case{R"({"avoidType": "None"})", 0, 200}}) {
    CAPTURE(c.fitter);
    Game game;
    const engine::Canvas& canvas = *The<UIController>().ScreenManager().ScreensCanvas();
    const float height = canvas.GetNode().Need<engine::Rectangle>().Size().y;
    // Factor turns canvas units into those of the safe area.
    SafeAreaFitter::safeArea = engine::vec4(0, 0, 500, (height - 80) * canvas.Factor());
    auto node = std::make_unique<engine::Node>("Widget");
    REQUIRE(engine::FromJson(R"({"top": 0, "size": [300, 200]})", node->Add<engine::Rectangle>()));
    REQUIRE(engine::FromJson(c.fitter, node->Add<SafeAreaFitter>()));
    const auto& area = game.root->Find("Screens")->Add(std::move(node)).Need<engine::Rectangle>();
    game.run.Step();
    CHECK(-area.UpperRightInset().y == doctest::Approx(c.top));
    CHECK(area.Size().y == doctest::Approx(c.height));
    // The area is static and would otherwise carry over into the next Game.
    SafeAreaFitter::safeArea.reset();
  }
}

TEST_CASE("a finger that was put down while nothing could be touched counts once it can") {
  Game game;
  UIController& root = The<UIController>();
  int taps = 0;
  root.InputManager().onClick.Add([&](const game::Touch2DEvent&) { ++taps; });
  root.SetAllTouchState(false);
  game.run.Step();
  tests::Press({0, 0});
  CHECK(!root.InputManager().IsPressed());
  root.SetAllTouchState(true);
  game.run.Step();
  // The held finger is picked up on the step after touch returns, without a new press.
  CHECK(root.InputManager().IsPressed());
  tests::Release({0, 0});
  CHECK(!root.InputManager().IsPressed());
  // Releasing it ends the press but raises no click.
  CHECK(taps == 0);
}
