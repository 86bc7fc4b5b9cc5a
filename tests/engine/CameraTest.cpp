/*
 * Checks the conversions of Camera between world, viewport and rays, and how CameraBrain moves the
 * camera along virtual cameras. The conversion tests need no frames: they resize the window and
 * ask the camera directly. The view tests step the app, which lets the views follow their targets
 * and the brain choose a leader and blend to it.
 */
#include "engine/camera/Camera.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

/// The camera of the game, 49 m from the point that it looks at.
Camera& AddCamera(Scene& scene, vec3 target = vec3(0)) {
  Node& node = scene.CreateNode("Camera");
  node.SetRotation(FromEuler({48, 0, 0}));
  // Needs the rotation set first, since Forward depends on it; stepping back along it keeps the
  // target in the centre.
  node.SetPosition(target - node.Forward() * 49.0f);
  return node.Add<Camera>();
}

VirtualCamera& AddView(Scene& scene, std::string name, Node& target, float height) {
  // The view is filled in before it enters the scene, so it never takes part with unset values.
  // Equal height and distance make it look down at 45 degrees.
  auto node = std::make_unique<Node>(std::move(name));
  auto& view = node->Add<VirtualCamera>();
  view.follow = view.lookAt = target;
  view.followOffset = {0, height, -height};
  view.damping = 0;
  view.blendTime = 0.5f;
  scene.Add(std::move(node));
  return view;
}

void Run(App& app, double seconds) {
  for (int i = 0; i < std::lround(seconds * 60); ++i) app.Step();
}

bool IsNear(vec3 a, vec3 b, float slack = 1e-3f) { return glm::distance(a, b) < slack; }

}  // namespace

TEST_CASE("windows of all shapes show enough of the floor, and points convert to the screen and back") {
  App app;
  Camera& camera = AddCamera(app.scenes.Create("Test"));
  for (const auto& [width, height] : {std::pair(585, 1266), {540, 1260}}) {
    CAPTURE(width);
    app.renderer.Resize(width, height);
    // The third viewport coordinate is the distance along the view, so this measures the visible
    // width at the target, 49 m away.
    const float across = camera.ViewportToWorld({1, 0.5f, 49}).x - camera.ViewportToWorld({0, 0.5f, 49}).x;
    CHECK(across == doctest::Approx(11.3).epsilon(0.005));
  }
  const auto floorAt = [&](float y) {
    // Follows the ray to height 0, where it has travelled -from.y / direction.y, and returns z
    // there.
    const Camera::Ray ray = camera.RayThrough({0.5f, y});
    return ray.from.z - ray.direction.z * ray.from.y / ray.direction.y;
  };
  for (const auto& [width, height, least] : {std::tuple(900, 1200, 23), {1600, 900, 16}}) {
    app.renderer.Resize(width, height);
    CHECK(floorAt(1) - floorAt(0) > static_cast<float>(least));
  }
  app.renderer.Resize(585, 1266);
  CHECK(IsNear(camera.WorldToViewport(vec3(0)), {0.5f, 0.5f, 49}));
  CHECK(camera.WorldToViewport({2, 0, 0}).x > 0.6f);
  CHECK(camera.WorldToViewport({0, 0, 5}).y > 0.6f);
  // The point lies behind the camera, which shows as a negative depth.
  CHECK(camera.WorldToViewport({0, 60, -60}).z < 0);

  for (const bool isOrthographic : {false, true}) {
    CAPTURE(isOrthographic);
    camera.isOrthographic = isOrthographic;
    const vec3 point(1.5f, 0.5f, 3);
    const vec3 seen = camera.WorldToViewport(point);
    CHECK(IsNear(camera.ViewportToWorld(seen), point));
    const Camera::Ray ray = camera.RayThrough(seen);
    // The nearest place on the ray to the point; the two agree if the ray goes through it and its
    // direction has length 1.
    CHECK(IsNear(ray.from + ray.direction * glm::dot(point - ray.from, ray.direction), point));
  }
}

TEST_CASE("a camera that draws to a texture takes its aspect ratio") {
  App app;
  Camera& camera = AddCamera(app.scenes.Create("Test"));
  camera.target = std::make_shared<Texture>();
  camera.target->picture.width = 400;
  camera.target->picture.height = 200;
  CHECK(camera.Aspect() == 2);
  const mat4 projection = camera.ProjectionMatrix();
  // This element is 1 / tan of half the vertical angle, so the angle stays 28 degrees whatever the
  // aspect ratio.
  CHECK(projection[1][1] == doctest::Approx(1 / std::tan(glm::radians(14.0f))));
}

TEST_CASE("the view with the highest priority leads, the latest among equals, and a new leader blends in") {
  App app;
  Scene& scene = app.scenes.Create("Test");
  Node& player = scene.CreateNode("Player");
  Camera& camera = AddCamera(scene);
  auto& brain = camera.GetNode().Add<CameraBrain>();
  const auto height = [&] { return camera.GetNode().Position().y; };

  VirtualCamera& usual = AddView(scene, "Usual", player, 30);
  // The first view takes over in a single step, as there is no earlier one to blend from.
  app.Step();
  CHECK(height() == doctest::Approx(30));

  scene.CreateNode("Waits").Add<VirtualCamera>().priority = 10;  // has no target yet
  // Has the same priority as Usual but came later, so it leads; halfway through its 0.5 s blend
  // the camera is between both heights.
  VirtualCamera& room = AddView(scene, "Room", player, 20);
  Run(app, 0.25);
  CHECK(height() > 21);
  CHECK(height() < 29);
  Run(app, 0.5);
  CHECK(height() == doctest::Approx(20));

  usual.priority = 1;
  // Without this the new leader would need its blend time, and one step wouldn't reach 30.
  brain.CutBlend();
  app.Step();
  CHECK(height() == doctest::Approx(30));

  usual.GetNode().SetActive(false);
  Run(app, 1);
  CHECK(height() == doctest::Approx(20));
  Destroy(room.GetNode());
  Run(app, 1);
  CHECK(height() == doctest::Approx(20));  // without any view the camera stays where it is
}

TEST_CASE("a view follows with a delay but never turns, and stays where it is when its target is destroyed") {
  App app;
  Scene& scene = app.scenes.Create("Test");
  Node& player = scene.CreateNode("Player");
  VirtualCamera& view = AddView(scene, "View", player, 30);
  view.damping = 0.3f;
  app.Step();
  const quat turn = view.GetNode().Rotation();

  player.SetPosition({8, 0, 4});
  Run(app, 0.1);
  CHECK(view.GetNode().Position().x > 1);
  CHECK(view.GetNode().Position().x < 7);
  // A quaternion and its negative are the same rotation, hence the absolute value.
  CHECK(std::abs(glm::dot(turn, view.GetNode().Rotation())) > 0.99999f);
  Run(app, 2);
  // The target's (8, 0, 4) plus the offset (0, 30, -30).
  CHECK(IsNear(view.GetNode().Position(), {8, 30, -26}, 0.01f));

  player.SetPosition({0, 0, 0});
  // Jumps to the target at once; no step runs before the check.
  view.Snap();
  CHECK(IsNear(view.GetNode().Position(), {0, 30, -30}));

  Destroy(player);
  Run(app, 0.5);
  CHECK(IsNear(view.GetNode().Position(), {0, 30, -30}));
}
