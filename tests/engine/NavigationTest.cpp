/*
 * Steps a small walled house frame by frame and checks how an agent finds and follows its way
 * while the navigation mesh changes. `House` builds the floor, the walls and a door, and a change
 * of walls affects paths only after a rebuild of the mesh. Rebuilding is a task that spans several
 * frames, so tests start it, step the app and, where the end matters, watch a flag or a counter.
 * One test works on `NavMesh` alone, without an app.
 */
#include "engine/nav/Navigation.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/nav/NavMesh.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

// Turns the end of a task into a flag that a loop can poll. `isDone` is held by reference, so it
// has to live as long as the task is awaited.
Task<> Note(Task<> task, bool& isDone) {
  co_await task;
  isDone = true;
}

/// A floor of 20 x 20 m, cut in two by a wall with a door at x = 6.
struct House {
  App app;
  Scene& scene = app.scenes.Create("House");
  Node& door = Wall({6, 0.5f, 0}, {2, 1, 0.2f});
  NavAgent& guest = scene.CreateNode("guest").Add<NavAgent>();

  House() {
    scene.CreateNode("floor").Add<WalkableFloor>().size = {20, 20};
    // The two walls cover x from -10 to 5 and from 7 to 10; the door fills the gap when it is
    // active.
    Wall({-2.5f, 0.5f, 0}, {15, 1, 0.2f});
    Wall({8.5f, 0.5f, 0}, {3, 1, 0.2f});
    door.SetActive(false);
    Rebuild();
    guest.GetNode().SetPosition({0, 0, -5});
  }
  Node& Wall(vec3 center, vec3 size) {
    Node& node = scene.CreateNode("wall");
    node.SetPosition(center);
    Collider& wall = node.Add<Collider>();
    wall.size = size;
    wall.isSolid = true;
    return node;
  }
  int Rebuild() {
    bool isDone = false;
    Note(app.navigation.Rebuild(), isDone).Detach();
    int frames = 0;
    for (; !isDone && frames < 100; ++frames) app.Step();
    return frames;
  }
  vec3 Place() const { return guest.GetNode().Position(); }
  /// The frames it took; -1 when it doesn't arrive.
  int WalkTo(vec3 goal) {
    guest.SetDestination(goal);
    // A pending path doesn't count as arrived, so a result above 0 means that frames had to pass
    // first. 600 frames are 10 s.
    for (int frame = 0; frame < 600; ++frame) {
      if (guest.HasArrived()) return frame;
      app.Step();
    }
    return -1;
  }
};

}  // namespace

TEST_CASE("an agent goes round walls and comes to rest on the very point") {
  House house;
  float longestStep = 0, closest = 100;
  const vec3 goal(0, 0, 5);
  house.guest.SetDestination(goal);
  CHECK(house.guest.Path() == PathState::Pending);
  for (int i = 0; i < 400; ++i) {
    const vec3 before = house.Place();
    house.app.Step();
    longestStep = std::max(longestStep, glm::distance(before, house.Place()));
    // The door post is at x = 5. A step is at most 0.067 long, so a band 0.2 wide around the
    // wall's middle can't be skipped.
    if (std::abs(house.Place().z) < 0.1f) closest = std::min(closest, house.Place().x - 5);
  }
  CHECK(house.guest.HasArrived());
  CHECK(house.Place() == goal);
  CHECK(house.guest.Velocity() == vec3(0));
  CHECK(longestStep == doctest::Approx(4.0 / 60).epsilon(0.01));
  CHECK(closest > 0.2f);  // through the door, not through its post
  CHECK(closest < 0.6f);  // and no detour
  CHECK(house.guest.GetNode().Forward().z > 0.5f);
}

TEST_CASE("a path is pending until the next frame, even for an agent that is already there") {
  House house;
  CHECK(house.guest.HasArrived());  // it never had anywhere to go
  REQUIRE(house.WalkTo({1, 0, -5}) > 0);
  house.guest.SetDestination(house.Place());
  CHECK(!house.guest.HasArrived());
  house.app.Step();
  CHECK(house.guest.HasArrived());
  house.guest.SetDestination({1, 0, 5});
  house.app.Step();
  // `Warp` also drops the way to the other side: after another frame the guest still stands where
  // it was put.
  house.guest.Warp({3, 0, -5});
  house.app.Step();
  CHECK(house.Place() == vec3(3, 0, -5));
}

TEST_CASE("an agent that can't reach its goal logs it once, and goes there when a way opens") {
  House house;
  house.door.SetActive(true);
  CHECK(house.Rebuild() == 6);
  LogCapture log;
  CHECK(house.WalkTo({0, 0, 5}) == -1);
  CHECK(house.guest.Path() == PathState::Partial);
  CHECK(house.Place().z < 0);
  CHECK(log.Count("finds no way") == 1);
  CHECK(house.app.navigation.FindPath({0, 0, -5}, {0, 0, 5}).empty());

  house.door.SetActive(false);
  house.Rebuild();
  // No new destination is set; the guest still has the old one.
  for (int i = 0; i < 600; ++i) house.app.Step();
  CHECK(house.Place() == vec3(0, 0, 5));

  house.guest.SetDestination({100, 0, 0});
  house.app.Step();
  CHECK(house.guest.Path() == PathState::Invalid);
}

TEST_CASE("a wall that rises in somebody's way sends them round it") {
  House house;
  house.guest.GetNode().SetPosition({-8, 0, -8});
  house.guest.SetDestination({8, 0, -8});
  for (int i = 0; i < 60; ++i) house.app.Step();
  // The wall reaches from the floor's edge at z = -10 to z = -4, so the way round it leads beyond
  // -4. After one second of walking the guest is still about 4 short of it.
  house.Wall({0, 0.5f, -7}, {0.2f, 1, 6});
  bool isDone = false;
  Note(house.app.navigation.Rebuild(), isDone).Detach();
  Note(house.app.navigation.Rebuild(), isDone).Detach();  // overlapping calls are fine
  float highest = -8;
  for (int i = 0; i < 400; ++i) {
    house.app.Step();
    highest = std::max(highest, house.Place().z);
  }
  CHECK(highest > -4);
  CHECK(house.Place() == vec3(8, 0, -8));
}

TEST_CASE("agents reach places beside a wall, and places off the floor are recognised") {
  House house;
  // The wall's face is at z = -0.1, so this is only 0.15 away, closer than the way through the
  // door keeps to its post.
  const vec3 besideWall(0, 0, -0.25f);
  REQUIRE(house.WalkTo(besideWall) > 0);
  for (int i = 0; i < 10; ++i) house.app.Step();
  CHECK(house.Place() == besideWall);
  CHECK(house.app.navigation.FindNear({3, 0, 3}, 0.2f) == vec3(3, 0, 3));
  CHECK(!house.app.navigation.FindNear({0, 0, 0}, 0.2f));
  CHECK(!house.app.navigation.FindNear({30, 0, 3}, 0.2f));
}

TEST_CASE("the engine may end while a mesh is being built") {
  App app;
  app.scenes.Create("Test").CreateNode("floor").Add<WalkableFloor>();
  bool isDone = false;
  // Nothing is checked: the test passes if `app` can be destroyed with the task unfinished.
  Note(app.navigation.Rebuild(), isDone).Detach();
}

TEST_CASE("only the tiles around a change are built") {
  NavGround ground;
  ground.floors.push_back(Volume::Box({0, 0, 0}, {1, 0}, {60, 0, 60}));
  NavMesh mesh(ground);
  const auto put = [&] {
    const auto changes = mesh.Compare(ground);
    // `Compare` yields the tiles whose ground differs, each with the part of the ground it is
    // built from.
    for (const auto& [place, part] : changes) mesh.Put(NavMesh::Build(place, part));
    return changes.size();
  };
  CHECK(put() == 0);
  ground.obstacles.push_back(Volume::Box({10, 0.5f, 10}, {1, 0}, {1, 1, 1}));
  CHECK(put() == 1);
  ground.obstacles.push_back(Volume::Box({10, 5, 0}, {1, 0}, {1, 1, 1}));  // a lamp above everybody's heads
  CHECK(put() == 0);
  const auto length = [&](vec3 from, vec3 to) {
    const auto way = mesh.FindWay(from, to);
    REQUIRE(way.reachesEnd);
    float sum = 0;
    for (std::size_t i = 1; i < way.corners.size(); ++i) sum += glm::distance(way.corners[i - 1], way.corners[i]);
    // The ratio to the straight line is 1 without any detour. From (0, 0) to (20, 20) the box at
    // (10, 10) is in the way and forces a small one.
    return sum / glm::distance(from, to);
  };
  CHECK(length({-25, 0, -28}, {28, 0, 13}) == doctest::Approx(1));  // over many tiles, and straight
  CHECK(length({0, 0, 0}, {20, 0, 20}) > 1.001f);
  CHECK(length({0, 0, 0}, {20, 0, 20}) < 1.03f);
  ground.floors.clear();
  put();
  CHECK(mesh.IsEmpty());
}

TEST_CASE("walls that appear during a rebuild of the mesh aren't missed, nor those that disappear later") {
  House house;
  const auto& navigation = house.app.navigation;
  const vec3 inside(0, 0, -5), outside(0, 0, 5);
  int done = 0;
  // The captured reference lives in the lambda object and not in the running task, so `count` has
  // to outlive the tasks it started.
  const auto count = [&done](Task<> task) -> Task<> {
    co_await task;
    ++done;
  };
  count(house.app.navigation.Rebuild()).Detach();
  house.door.SetActive(true);  // in the same frame, but after the call
  count(house.app.navigation.Rebuild()).Detach();
  for (int i = 0; i < 3; ++i) house.app.Step();
  Node& pillar = house.Wall({0, 0.5f, -5}, {2, 1, 2});
  count(house.app.navigation.Rebuild()).Detach();
  for (int i = 0; i < 3; ++i) house.app.Step();
  // Six frames finish the first two requests, with the door seen as closed; the pillar came during
  // the work and waits for the third.
  CHECK(done == 2);
  CHECK(navigation.FindPath(inside, outside).empty());
  CHECK(navigation.FindNear(inside, 0.5f));
  for (int i = 0; i < 3; ++i) house.app.Step();
  CHECK(done == 3);
  CHECK(!navigation.FindNear(inside, 0.5f));

  Destroy(pillar);
  house.door.SetActive(false);
  house.Rebuild();
  CHECK(!navigation.FindPath(inside, outside).empty());
}

TEST_CASE("a scene may be unloaded while its navigation mesh is rebuilt") {
  House house;
  house.Wall({0, 0.5f, -5}, {2, 1, 2});
  house.app.navigation.Rebuild().Detach();
  house.app.Step();
  // From here on only `house.app` may be used, as the scene takes the door and the guest with it.
  house.app.scenes.Unload("House").Detach();
  LogCapture log;
  for (int i = 0; i < 2; ++i) house.app.Step();
  Scene& next = house.app.scenes.Create("Next");
  next.CreateNode("floor").Add<WalkableFloor>().size = {4, 4};
  house.Rebuild();
  CHECK(house.app.navigation.FindNear({0, 0, 0}, 0.1f));
  // (5, 5) lay on the old floor but is off the new one, which ends at 2.
  CHECK(!house.app.navigation.FindNear({5, 0, 5}, 1));
  CHECK(log.CountErrors() == 0);
}
