/*
 * Steps a single guest through walking, turning and being animated, and checks which things count
 * as near the screen. Guest builds the walker on a floor of its own, and Note turns a wait into a
 * counter, so a test can step frames and see which waits have ended. The camera cases move a
 * camera instead of the guest and watch whether the animator is switched off and on. The last case
 * needs no guest, only a camera and things placed around it.
 */
#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/anim/AnimatorController.h"
#include "engine/scene/Scene.h"
#include "hotel/HotelScene.h"
#include "hotel/player/AIMovement.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/IsItemOnScreenChecker.h"

using namespace game;
using engine::vec3;

namespace {

struct Guest {
  engine::App app;
  // The app has to be declared before this, since the scene, node and animator all come out of it.
  engine::Scene& scene = app.scenes.Create("Hotel");
  engine::Node& node = scene.CreateNode("guest");
  engine::Animator& animator = node.Add<engine::Animator>();
  BaseMovementAnimator* look = nullptr;
  AIMovement* movement = nullptr;

  Guest() {
    engine::AnimatorData data;
    // The tests read this parameter back to see what the movement tells the animator.
    data.floats = {"Speed"};
    animator.SetController(std::make_shared<engine::AnimatorController>(data));
    look = &node.Add<BaseMovementAnimator>();
    node.Add<engine::NavAgent>();
    movement = &node.Add<AIMovement>();
    // The floor must exist before navigation is rebuilt, or there is nothing to walk on. The
    // rebuild is left to run by itself, and the steps after it give it time.
    scene.CreateNode("floor").Add<engine::WalkableFloor>().size = {40, 40};
    app.navigation.Rebuild().Detach();
    Step(10);
  }
  void Step(int frames) {
    for (int i = 0; i < frames; ++i) app.Step();
  }
};

// The task is taken by value, so it lives as long as this coroutine; the counter is only
// referenced and must still exist when the task ends.
engine::Task<> Note(engine::Task<> task, int& count) {
  co_await task;
  ++count;
}

}  // namespace

TEST_CASE("a guest walks, arrives and turns") {
  Guest guest;
  int arrived = 0, turned = 0;
  guest.movement->SetDestination({0, 0, 6});
  Note(guest.movement->WaitStopped(), arrived).Detach();
  // Two waits on the same walk, and both must end on arrival.
  Note(guest.movement->WaitStopped(), arrived).Detach();
  guest.movement->UpdateSpeed(8);
  guest.Step(30);
  CHECK(arrived == 0);
  // A speed of 8 reaches the animator as 2, so the parameter isn't the raw speed.
  CHECK(guest.animator.GetFloat("Speed") == doctest::Approx(2).epsilon(0.01));
  guest.Step(60);
  CHECK(arrived == 2);
  CHECK(guest.animator.GetFloat("Speed") == 0);

  guest.movement->rotationSpeed = 10;
  Note(guest.movement->Rotate(-engine::kForward), turned).Detach();  // half a turn
  guest.Step(2);
  CHECK(turned == 0);
  CHECK(guest.node.Forward().z > -0.9f);
  // Asked while the first turn is still going on. Both waits end, so the replaced one isn't left
  // hanging.
  Note(guest.movement->Rotate(engine::kRight), turned).Detach();
  guest.Step(60);
  CHECK(turned == 2);
  CHECK(glm::distance(guest.node.Forward(), engine::kRight) < 1e-5f);  // the newer direction
  guest.movement->SetDestination({0, 0, 0});
  guest.Step(30);
  CHECK(guest.node.Forward().z < -0.99f);

  // The walk that follows ends this wait early, although the guest never turns that way.
  Note(guest.movement->Rotate(engine::kForward), turned).Detach();
  guest.movement->SetDestination({0, 0, -15});
  guest.Step(10);
  CHECK(turned == 3);
  CHECK(guest.node.Forward().z < -0.99f);  // nobody walks backwards
}

TEST_CASE("waiting for a guest ends when the guest is destroyed") {
  Guest guest;
  int ended = 0;
  guest.movement->SetDestination({0, 0, 15});
  // Neither the walk nor the turn can be completed, so these waits end only because the guest is
  // gone.
  Note(guest.movement->WaitStopped(), ended).Detach();
  Note(guest.movement->Rotate(-engine::kForward), ended).Detach();
  engine::Destroy(guest.node);
  guest.Step(2);
  CHECK(ended == 2);
}

TEST_CASE("a guest far off the screen isn't animated until the camera comes back") {
  Guest guest;
  engine::Node& cameraNode = guest.scene.CreateNode("camera");
  cameraNode.SetPosition({0, 40, 0});
  cameraNode.SetRotation(engine::FromEuler({90, 0, 0}));
  auto& rig = guest.scene.CreateNode("rig").Add<CameraController>();
  rig.camera = cameraNode.Add<engine::Camera>();
  auto& hotel = guest.scene.CreateNode("hotel").Add<game::HotelScene>();
  guest.movement->Initialize(hotel);
  // The camera is now 200 to the side of the guest, but the hotel doesn't know it yet, so the
  // animator stays on.
  cameraNode.SetPosition({200, 40, 0});
  CHECK(guest.animator.IsEnabled());
  // Set before the event is raised, because the listener needs the camera by then.
  hotel.cameraController = rig;
  hotel.OnInitialized.Raise();  // only now it has a camera
  CHECK(!guest.animator.IsEnabled());

  // Switching the node off and on must not wake the animator while the guest is out of sight.
  guest.node.SetActive(false);
  guest.node.SetActive(true);
  CHECK(!guest.animator.IsEnabled());
  guest.look->Move(0.7f);
  CHECK(guest.animator.GetFloat("Speed") == 0);
  cameraNode.SetPosition({0, 40, 0});
  guest.app.Step();  // the rig tells that the camera has moved
  CHECK(guest.animator.IsEnabled());
  guest.look->Move(0.7f);
  CHECK(guest.animator.GetFloat("Speed") == 0.7f);
}

TEST_CASE("near the screen means one screen around it") {
  engine::App app;
  engine::Scene& scene = app.scenes.Create("Test");
  auto& camera = scene.CreateNode("camera").Add<engine::Camera>();
  camera.isOrthographic = true;
  // The orthographic size is half the height of the view, hence the factor 2.
  const float width = 2 * camera.orthographicSize * camera.Aspect(), height = 2 * camera.orthographicSize;
  struct Case {
    float x, y;  // in screens from the middle
    bool isVisible;
  };
  // The screen reaches 0.5 from the middle, and one more screen around it makes 1.5: 1.49 is still
  // near, 1.51 isn't.
  for (const Case& test : {Case{0, 0, true}, Case{1.49f, 0, true}, Case{1.51f, 0, false}, Case{-1.49f, 1.49f, true},
                           Case{0, -1.51f, false}}) {
    CAPTURE(test.x);
    CAPTURE(test.y);
    for (const float depth : {50.0f, -50.0f}) {  // behind the camera is all the same
      auto& checker = scene.CreateNode("thing").Add<IsItemOnScreenChecker>();
      checker.GetNode().SetPosition({test.x * width, test.y * height, depth});
      int changes = 0;
      checker.OnVisibleStateChanged.Add([&](bool) { ++changes; });
      // Three checks, with and without a given camera, must agree. A checker starts out visible,
      // so a near thing reports no change and a far one reports exactly one.
      checker.CheckState();
      checker.CheckState(camera);
      checker.CheckState();
      CHECK(checker.IsVisible() == test.isVisible);
      CHECK(changes == (test.isVisible ? 0 : 1));
    }
  }
}
