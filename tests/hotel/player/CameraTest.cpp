/*
 * Moves nodes by hand, steps the engine and checks what the cameras make of it. The first two
 * tests use the rig that Stage wires to its cameras and its man; the third adds a room with a zone
 * and lets physics decide who is inside. Positions are set before a step and read after it, since
 * the controllers react during the step.
 */
#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/scene/Scene.h"
#include "hotel/BaseObject.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/VirtualCameraZone.h"
#include "hotel/upgrades/InteractionWithZone.h"

using namespace game;
using engine::vec3;

namespace {

struct Stage {
  engine::App app;
  engine::Scene& scene = app.scenes.Create("Hotel");
  engine::Camera& camera = scene.CreateNode("camera").Add<engine::Camera>();
  engine::Camera& upgradeCamera = scene.CreateNode("upgrade camera").Add<engine::Camera>();
  CameraController& rig = scene.CreateNode("rig").Add<CameraController>();
  engine::Node& man = scene.CreateNode("man");

  Stage() {
    rig.camera = camera;
    rig.upgradeCamera = upgradeCamera;
    rig.virtualCamera = scene.CreateNode("view").Add<engine::VirtualCamera>();
    // The cameras have to be assigned before this call, which gives the rig the node to follow.
    rig.Initialize(man);
  }
};

}  // namespace

TEST_CASE("the camera reports each half metre that it has moved") {
  Stage stage;
  std::vector<float> places;
  const engine::Handler<engine::Camera&> note([&](engine::Camera& c) { places.push_back(c.GetNode().Position().x); });
  CameraController::OnCameraPositionChanged.Add(note);
  for (int i = 1; i <= 4; ++i) {
    // The camera stands at 0.3, 0.6, 0.9 and 1.2. It is reported at 0.6, then not at 0.9, which is
    // just 0.3 further, and again at 1.2.
    stage.camera.GetNode().SetPosition({0.3f * static_cast<float>(i), 0, 0});
    stage.app.Step();
  }
  CHECK(places == std::vector<float>{0.6f, 1.2f});

  stage.camera.GetNode().SetActive(false);
  // With the main camera switched off, the place of the upgrade camera is the one reported.
  stage.upgradeCamera.GetNode().SetPosition({9, 0, 0});
  stage.app.Step();
  CHECK(places.back() == 9);
  // The event is static and outlives the test, while the handler writes into a local vector, so it
  // has to be taken off here.
  CameraController::OnCameraPositionChanged.Remove(note);
}

TEST_CASE("near the street the camera looks over the lobby, and glides along all the same") {
  Stage stage;
  stage.man.SetPosition({0, 0, 20});
  stage.rig.Initialize(stage.man);
  const engine::Node& view = stage.rig.virtualCamera->GetNode();
  float last = 0, mostStep = 0;
  // Tells how far in front of the man the camera looks, taking 28.8 as the distance between the
  // view and the point it looks at. With the man at 20 and 0.8 ahead, the view is at -8.
  const auto ahead = [&] { return view.Position().z + 28.8f - stage.man.Position().z; };
  stage.app.Step();
  CHECK(ahead() == doctest::Approx(0.8f));
  for (float z = 20; z > -4; z -= 0.1f) {
    last = view.Position().z;
    stage.man.SetPosition({0, 0, z});
    stage.app.Step();
    mostStep = std::max(mostStep, std::abs(view.Position().z - last));
    // The point looked at stays near 9.8 while the man walks from 9 to 5.5, so the lead grows from
    // about 0.8 to 4.3.
    if (z < 9 && z > 5.5f) CHECK(std::abs(view.Position().z + 28.8f - 9.8f) < 0.4f);  // it rests meanwhile
  }
  // The man moves 0.1 in each step, so the view may hardly be faster than he is, even where the
  // lead changes.
  CHECK(mostStep < 0.11f);
  for (int i = 0; i < 60; ++i) stage.app.Step();
  CHECK(ahead() == doctest::Approx(4.6f));
}

TEST_CASE("a room's camera is active while the player is inside") {
  Stage stage;
  // The colliders below are put on these two layers, and the zone notices the man through their
  // contact.
  stage.app.physics.LetMeet("Body", "Zone");
  auto& room = stage.scene.CreateNode("room").Add<game::BaseObject>();
  engine::Node& view = stage.scene.CreateNode("room view");
  view.SetActive(false);
  engine::Node& floor = stage.scene.CreateNode("floor");
  floor.Add<engine::Collider>().layer = "Zone";
  auto& zone = floor.Add<VirtualCameraZone>();
  zone.virtualCamera = view.Add<engine::VirtualCamera>();
  zone.SetLinkedObject(&room);

  auto& character = stage.man.Add<PlayerCharacter>();
  stage.man.Add<engine::Collider>().layer = "Body";
  auto& interaction = stage.man.Add<game::InteractionWithZone>();
  stage.app.Step();
  CHECK(view.IsActive());
  CHECK(zone.virtualCamera->follow == &stage.man);
  CHECK(character.EnteredRooms().size() == 1);

  stage.man.SetPosition({5, 0, 0});
  stage.app.Step();
  CHECK(!view.IsActive());
  CHECK(character.EnteredRooms().empty());

  // Blocked before he returns, so that his entry is the first thing the block has to deal with.
  interaction.BlockInteraction(true);
  stage.man.SetPosition({0, 0, 0});
  stage.app.Step();
  CHECK(!view.IsActive());
  CHECK(character.EnteredRooms().size() == 1);  // he counts as inside all the same
}
