/*
 * Walks a bare character through an engine app to check how touches become motion: direction,
 * speed, glide, turning, and when the finger may steer at all. Walk builds the scene and puts the
 * game into play; its Touch, Drag and Release then feed the finger in and advance the frames. The
 * listener hears of the finger going down and up, the app's pointer queue of the finger going down
 * and moving, so a test calls Touch before it drags. The last test stands apart and follows an
 * animator's parameters through a change of controller.
 */
#include "hotel/player/PlayerMovement.h"

#include <doctest/doctest.h>

#include "core/GameStateService.h"
#include "engine/App.h"
#include "engine/anim/AnimatorController.h"
#include "engine/camera/Camera.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Scene.h"
#include "hotel/player/CameraController.h"
#include "ui/Input2DListener.h"

using namespace game;
using engine::vec2;
using engine::vec3;
using game::GameStateType;

namespace {

// Members are initialized in the order of declaration, so app has to come before scene, and scene
// before the nodes created in it.
struct Walk {
  engine::App app;
  engine::Scene& scene = app.scenes.Create("Hotel");
  game::GameStateService gameState;
  Input2DListener& input = scene.CreateNode("input").Add<Input2DListener>();
  engine::Node& cameraNode = scene.CreateNode("camera");
  engine::Node& man = scene.CreateNode("man");
  PlayerMovement* movement = nullptr;

  explicit Walk(float cameraYaw = 0) {
    cameraNode.SetRotation(engine::FromEuler({48, cameraYaw, 0}));
    scene.CreateNode("rig").Add<CameraController>().camera = cameraNode.Add<engine::Camera>();
    man.Add<engine::CharacterController>();
    movement = &man.Add<PlayerMovement>();
    movement->Initialize(input, gameState, nullptr);
    movement->SetMaxSpeed(500);
    gameState.SetState(GameStateType::Ingame);
  }
  void Touch(vec2 point) {
    input.OnPointerDown(point);
    app.pointer.Push({engine::Pointer::Event::Kind::Down, point});
    app.Step();
  }
  // With zero frames the move is only queued, which lets a test step by itself and watch from the
  // first frame on.
  void Drag(vec2 point, int frames) {
    app.pointer.Push({engine::Pointer::Event::Kind::Move, point});
    for (int i = 0; i < frames; ++i) app.Step();
  }
  void Release(int frames) {
    input.OnPointerUp(input.LastPoint());
    for (int i = 0; i < frames; ++i) app.Step();
  }
};

}  // namespace

TEST_CASE("the character walks where the finger points, as the camera sees it") {
  struct Case {
    std::string name;
    float cameraYaw;
    vec2 drag;
    vec3 way;
  };
  // Drags of 5 and of 200 points must both end at full speed. At yaw 0 up on the screen means +z,
  // and a camera turned by 90 makes +x of the same drag; y stays 0 although the camera is tilted.
  const Case cases[] = {
      {"up", 0, {0, 5}, {0, 0, 1}},
      {"right, further", 0, {200, 0}, {1, 0, 0}},
      {"down left", 0, {-30, -30}, {-0.707f, 0, -0.707f}},
      {"up, the camera looks to the right", 90, {0, 50}, {1, 0, 0}},
      {"right, the camera looks back", 180, {50, 0}, {-1, 0, 0}},
  };
  for (const Case& test : cases) {
    CAPTURE(test.name);
    Walk walk(test.cameraYaw);
    walk.Touch({300, 300});
    walk.Drag(vec2(300) + test.drag, 120);
    CHECK(walk.movement->IsActiveMoving());
    // The 500 given to SetMaxSpeed comes out as a speed of 5, a hundred to one.
    CHECK(walk.movement->Speed() == doctest::Approx(5).epsilon(0.01));
    // He starts at the origin, so his normalized position is the direction he has walked in.
    CHECK(glm::distance(glm::normalize(walk.man.Position()), test.way) < 0.01f);
    CHECK(glm::dot(walk.man.Forward(), test.way) > 0.99f);
  }
}

TEST_CASE("after the release the character glides to a full stop within a hand's breadth and keeps its facing") {
  Walk walk;
  walk.movement->SetMaxSpeed(550);
  walk.Touch({300, 300});
  walk.Drag({350, 300}, 60);
  const vec3 released = walk.man.Position();
  walk.Release(1);
  CHECK(!walk.movement->IsActiveMoving());
  CHECK(walk.movement->Speed() > 2);
  // Called for its frames, as the finger is already up: 46 frames after the release the glide must
  // be over.
  walk.Release(45);
  CHECK(glm::distance(released, walk.man.Position()) < 0.15f);
  CHECK(walk.movement->Speed() == 0);  // exactly: zones and shelves wait for it
  const vec3 place = walk.man.Position();
  walk.Release(60);
  CHECK(walk.man.Position() == place);
  CHECK(walk.man.Forward().x > 0.99f);
}

TEST_CASE("the character turns round smoothly instead of flipping") {
  Walk walk;
  walk.Touch({300, 300});
  walk.Drag({350, 300}, 60);
  vec3 before = walk.man.Forward();
  walk.Drag({250, 300}, 0);
  for (int i = 0; i < 60; ++i) {
    walk.app.Step();
    // 0.9 allows a turn of about 26 degrees in one frame, yet the whole half turn has to fit into
    // the 60 frames.
    CHECK(glm::dot(before, walk.man.Forward()) > 0.9f);
    before = walk.man.Forward();
  }
  CHECK(before.x < -0.99f);
}

TEST_CASE("the joystick steers only during play") {
  Walk walk;
  walk.Touch({300, 300});
  walk.Drag({300, 300}, 30);
  CHECK(walk.man.Position() == vec3(0));  // a mere tap moves nobody

  walk.Drag({350, 300}, 30);
  walk.gameState.SetState(GameStateType::Map);
  walk.Drag({300, 400}, 10);
  CHECK(!walk.movement->IsActiveMoving());
  CHECK(walk.movement->Speed() > 4);  // he keeps the last direction until the touch ends
  walk.input.SetTouchesBlocked(true);
  walk.Drag({300, 400}, 60);
  CHECK(walk.movement->Speed() == 0);

  walk.input.SetTouchesBlocked(false);
  // This touch begins outside play and must not become the joystick's centre. From {300, 300} the
  // drag to {300, 400} points straight along z; from {10, 10} it would be {290, 390}, whose z is
  // only 0.8 when normalized.
  walk.Touch({10, 10});
  CHECK(!walk.movement->IsActiveMoving());
  walk.gameState.SetState(GameStateType::Ingame);
  walk.Drag({300, 400}, 60);
  CHECK(walk.man.Forward().z > 0.99f);  // counted from where the last touch in play began
}

TEST_CASE("an animator's parameters can be carried over to other clips, except for triggers") {
  engine::App app;
  engine::AnimatorData walking, riding;
  walking.floats = {"Speed"};
  walking.bools = {"HasBoxes"};
  walking.triggers = {"Wave"};
  riding.bools = {"HasBoxes", "Rides"};
  riding.floats = {"Speed"};
  riding.triggers = {"Wave"};
  auto& animator = app.scenes.Create("Test").CreateNode("man").Add<engine::Animator>();
  animator.SetController(std::make_shared<engine::AnimatorController>(walking));
  animator.SetFloat("Speed", 3);
  animator.SetBool("HasBoxes", true);
  animator.SetTrigger("Wave");
  // Taken before the new controller is set, because that change resets the values, as the check
  // after it shows.
  const AnimatorParams params = animator.Parameters();
  animator.SetController(std::make_shared<engine::AnimatorController>(riding));
  CHECK(!animator.GetBool("HasBoxes"));
  CopyAnimatorParams(params, animator);
  CHECK(animator.GetFloat("Speed") == 3);
  CHECK(animator.GetBool("HasBoxes"));
  CHECK(!animator.GetBool("Rides"));
  CHECK(!animator.GetBool("Wave"));
}
