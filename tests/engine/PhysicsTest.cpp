/*
 * Drives colliders, rays, walking characters and thrown bodies through single app steps and
 * compares the outcome with numbers worked out by hand. The trigger tests place named nodes with a
 * collider and a listener; the listeners write sentences such as "zone enter man" into the shared
 * list `calls` while the app steps. That list outlives a test case, so it is emptied before
 * whatever is compared next. The movement tests use Walker, which alternates a step of the app
 * with a move of the character.
 */
#include "engine/physics/Physics.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

std::vector<std::string> calls;

struct Listener : Component {
  // Off by default, so that a step in which two volumes merely go on overlapping leaves `calls`
  // empty.
  bool hearsStay = false;
  // Runs after the entry has been noted, which lets a test change the scene in the middle of a
  // step's calls.
  std::function<void()> onEnter;

  void Say(const char* what, Collider& other) {
    calls.push_back(GetNode().Name() + " " + what + " " + other.GetNode().Name());
  }
  void OnTriggerEnter(Collider& other) override {
    Say("enter", other);
    if (onEnter) onEnter();
  }
  void OnTriggerStay(Collider& other) override {
    if (hearsStay) Say("stay", other);
  }
  void OnTriggerExit(Collider& other) override { Say("exit", other); }
};

Collider& Place(Scene& scene, const char* name, const char* layer, vec3 position) {
  Node& node = scene.CreateNode(name);
  node.SetPosition(position);
  Collider& collider = node.Add<Collider>();
  collider.layer = layer;
  node.Add<Listener>();
  return collider;
}

// Clears first, so the result holds the calls of this one step. It is a copy, which later steps
// don't change.
std::vector<std::string> CallsOf(App& app) {
  calls.clear();
  app.Step();
  return calls;
}

using Calls = std::vector<std::string>;
// Compared as a whole, so the order counts too: the zone's listener has to be called before the
// man's.
const Calls kEnter{"zone enter man", "man enter zone"};
const Calls kExit{"zone exit man", "man exit zone"};

struct World {
  // Members are initialized in this order: the scene needs the app, and both colliders need the
  // scene.
  App app;
  Scene& scene = app.scenes.Create("Test");
  Collider &zone, &man;

  // The man starts 5 away from the zone, so nothing overlaps until Enter moves him.
  World() : zone(Place(scene, "zone", "Zone", {0, 0, 0})), man(Place(scene, "man", "Body", {5, 0, 0})) {
    app.physics.LetMeet("Body", "Zone");
    man.shape = Shape::Capsule;
  }
  void Enter() {
    // Both volumes reach 0.5 to the side, so at a distance of 0.9 they overlap by 0.1.
    man.GetNode().SetPosition({0.9f, 0, 0});
    REQUIRE(CallsOf(app) == kEnter);
  }
};

// A collider that has already been through a step needs Refit after the new size; tests that
// choose a size right after placing it do without.
void Resize(Collider& collider, float side) {
  collider.size = vec3(side);
  collider.Refit();
}

}  // namespace

TEST_CASE("both sides hear of entering and leaving once, and of staying in each step") {
  World world;
  CHECK(CallsOf(world.app).empty());
  world.Enter();
  // Only the zone's listener reports staying, so one line is expected for each step instead of
  // two.
  world.zone.GetNode().Need<Listener>().hearsStay = true;
  CHECK(CallsOf(world.app) == Calls{"zone stay man"});
  CHECK(CallsOf(world.app) == Calls{"zone stay man"});
  world.man.GetNode().SetPosition({3, 0, 0});
  CHECK(CallsOf(world.app) == kExit);
  CHECK(CallsOf(world.app).empty());
}

TEST_CASE("whatever takes one side away is an exit on both, and bringing it back is an enter") {
  // `back` has to restore exactly what `away` changed, because the same pair is used twice on one
  // World.
  struct Way {
    std::string name;
    std::function<void(Collider&)> away, back;
  };
  const Way ways[] = {
      {"moved",
       [](Collider& c) {
         c.GetNode().SetPosition({0, -100, 0});
       },
       [](Collider& c) {
         c.GetNode().SetPosition({0, 0, 0});
       }},
      {"scaled to nothing", [](Collider& c) { c.GetNode().SetLocalScale(0.0f); },
       [](Collider& c) { c.GetNode().SetLocalScale(1.0f); }},
      {"shrunk", [](Collider& c) { Resize(c, 0.01f); }, [](Collider& c) { Resize(c, 1); }},
      {"switched off", [](Collider& c) { c.SetEnabled(false); }, [](Collider& c) { c.SetEnabled(true); }},
      {"node switched off", [](Collider& c) { c.GetNode().SetActive(false); },
       [](Collider& c) { c.GetNode().SetActive(true); }},
  };
  for (const Way& way : ways) {
    CAPTURE(way.name);
    World world;
    world.Enter();
    // Enter left its two lines in the list, and the next check looks at it without a step in
    // between.
    calls.clear();
    way.away(world.zone);
    CHECK(calls.empty());  // never inside the call that caused it
    CHECK(CallsOf(world.app) == kExit);
    way.back(world.zone);
    CHECK(CallsOf(world.app) == kEnter);

    // Both changes fall between two steps. A moved or resized zone ends up where it was, so
    // nothing is reported, but switching off counts even when it is undone at once: first both
    // exits, then both enters.
    way.away(world.zone);
    way.back(world.zone);
    // Matches two of the ways, "switched off" and "node switched off".
    const bool wasOff = way.name.ends_with("switched off");
    CHECK(CallsOf(world.app) == (wasOff ? Calls{kExit[0], kExit[1], kEnter[0], kEnter[1]} : Calls{}));
  }
}

TEST_CASE("a destroyed node or collider is an exit on both sides, while everything still exists") {
  World world;
  world.Enter();
  // doctest runs the whole test case again for each SUBCASE, so every one starts from a fresh
  // World that has been entered.
  SUBCASE("the node is destroyed") { Destroy(world.zone.GetNode()); }
  SUBCASE("the collider is destroyed") { Destroy(world.zone); }
  // Two reasons to leave, but still one exit for each side.
  SUBCASE("the collider was switched off just before") {
    world.zone.SetEnabled(false);
    Destroy(world.zone.GetNode());
  }
  // Each listener still reads the name of the other node, so neither may be gone before both have
  // been called.
  SUBCASE("both nodes are destroyed") {
    Destroy(world.zone.GetNode());
    Destroy(world.man.GetNode());
  }
  CHECK(CallsOf(world.app) == kExit);
  CHECK(CallsOf(world.app).empty());
}

TEST_CASE("a collider switched off by an earlier call of the same step is neither entered nor left") {
  World world;
  // Stands in the same place as the zone, so the man reaches both in one step.
  Collider& late = Place(world.scene, "late", "Zone", {0, 0, 0});
  world.zone.GetNode().Need<Listener>().onEnter = [&] { late.GetNode().SetActive(false); };
  world.Enter();  // "late" was switched off before its turn
  // As "late" was never entered, no exit may follow for it either.
  CHECK(CallsOf(world.app).empty());
}

TEST_CASE("only layers that are declared to meet do so") {
  World world;
  Place(world.scene, "reach", "Reach", {0, 0, 0});
  // Three volumes now overlap at the origin, two of them on the same layer, which hasn't been
  // declared to meet itself.
  Place(world.scene, "other zone", "Zone", {0, 0, 0});
  CHECK(CallsOf(world.app).empty());
  world.app.physics.LetMeet("Reach", "Zone");
  // "reach" meets both zones, and each of these two pairs makes two calls.
  CHECK(CallsOf(world.app).size() == 4);  // the new rule also applies to colliders that are already there
}

TEST_CASE("volumes overlap as they look") {
  // Positions are relative to the big box, whose sides are at x = 1 and z = 0.5. A straight unit
  // box at 1.45 begins at 0.95 and overlaps; at 1.5 it begins at exactly 1, which doesn't count.
  // Turned by 45 degrees it reaches 0.707, so from 1.6 it gets to 0.893. The sphere at (1.4, 0.9)
  // is 0.566 away from the corner (1, 0.5), more than its radius of 0.5.
  struct Case {
    std::string name;
    Shape shape;
    vec3 position;
    float yaw;
    bool touches;
  };
  // Against a box of 2 x 1 x 1 at the origin.
  const Case cases[] = {
      {"box beside it", Shape::Box, {1.45f, 0, 0}, 0, true},
      {"box that only touches its side", Shape::Box, {1.5f, 0, 0}, 0, false},
      {"turned box that reaches further", Shape::Box, {1.6f, 0, 0}, 45, true},
      {"turned box past the corner", Shape::Box, {1.5f, 0, 1}, 45, false},
      {"straight box at the same corner", Shape::Box, {1.45f, 0, 0.95f}, 0, true},
      {"sphere at its side", Shape::Sphere, {1.45f, 0, 0}, 0, true},
      {"sphere past the corner", Shape::Sphere, {1.4f, 0, 0.9f}, 0, false},
      {"sphere above", Shape::Sphere, {0, 1.05f, 0}, 0, false},
      {"capsule above, long enough", Shape::Capsule, {0, 1.35f, 0}, 0, true},
      {"capsule above, too short", Shape::Capsule, {0, 1.45f, 0}, 0, false},
      {"far away, in the same cell of the pattern", Shape::Box, {128, 0, 0}, 0, false},
  };
  for (const Case& test : cases) {
    CAPTURE(test.name);
    World world;
    world.man.shape = test.shape;
    world.zone.size = {2, 1, 1};
    for (const float turn : {0.0f, 30.0f, 200.0f}) {  // the same picture turned as a whole
      CAPTURE(turn);
      const quat all = FromEuler({0, turn, 0});
      world.zone.GetNode().SetRotation(all);
      world.man.GetNode().SetPosition(all * test.position);
      // The man's own yaw is applied first and the common turn after it, so the two volumes keep
      // their relation.
      world.man.GetNode().SetRotation(all * FromEuler({0, test.yaw, 0}));
      world.app.Step();
      // Whether they overlap is found out by switching the man off: an overlapping pair then
      // reports two exits, any other pair nothing. Enters from the step before are dropped here.
      calls.clear();
      world.man.GetNode().SetActive(false);
      world.app.Step();
      CHECK(calls.size() == (test.touches ? 2 : 0));
      // Needed for the next turn, which can see an exit only if its first step has seen an
      // overlap.
      world.man.GetNode().SetActive(true);
    }
  }
}

TEST_CASE("rays hit what they see, nearest first") {
  App app;
  Scene& scene = app.scenes.Create("Test");
  Place(scene, "far", "Map", {0, 0, 10});
  Collider& turned = Place(scene, "turned", "Map", {0, 0, 5});
  turned.GetNode().SetRotation(FromEuler({0, 45, 0}));
  Collider& ball = Place(scene, "ball", "Map", {0, 0, 7});
  ball.shape = Shape::Sphere;
  Collider& post = Place(scene, "post", "Map", {3, 0, 0});
  post.shape = Shape::Capsule;
  post.height = 4;
  // Nearest of all to the start, but on another layer, so the rays below must pass through it.
  Place(scene, "elsewhere", "Other", {0, 0, 2});

  // The direction has length 2, yet distances come back in units of the world. The turned box is
  // hit at its edge, 5 - 0.707 = 4.293, the ball at 7 - 0.5, and the far box comes last.
  const auto hits = app.physics.CastRay({0, 0, 0}, {0, 0, 2}, "Map");
  REQUIRE(hits.size() == 3);
  CHECK(hits[0].distance == doctest::Approx(5 - std::sqrt(0.5)));
  CHECK(hits[1].distance == doctest::Approx(6.5));
  CHECK(hits[2].collider->GetNode().Name() == "far");
  // A limit of 6 leaves only the turned box, as the ball begins at 6.5.
  CHECK(app.physics.CastRay({0, 0, 0}, kForward, "Map", 6).size() == 1);
  // At x = 0.6 the ray misses the ball and the far box, which reach 0.5, but not the turned box,
  // which reaches 0.707.
  CHECK(app.physics.CastRay({0.6f, 0, 0}, kForward, "Map").size() == 1);
  // The post is 4 high around y = 0, so it ends at 2. A ray at height 1.4 meets its side at 3 -
  // 0.5, one from 9 above meets its top after 7, and one at 2.1 passes over it.
  CHECK(app.physics.CastRay({0, 1.4f, 0}, kRight, "Map")[0].distance == doctest::Approx(2.5));
  CHECK(app.physics.CastRay({3, 9, 0}, -kUp, "Map")[0].distance == doctest::Approx(7));
  CHECK(app.physics.CastRay({0, 2.1f, 0}, kRight, "Map").empty());
}

namespace {

struct Walker {
  App app;
  Scene& scene = app.scenes.Create("Test");
  CharacterController& body = scene.CreateNode("man").Add<CharacterController>();

  void Wall(vec3 center, vec3 size, float yaw = 0) {
    Node& node = scene.CreateNode("wall");
    node.SetPosition(center);
    node.SetRotation(FromEuler({0, yaw, 0}));
    Collider& wall = node.Add<Collider>();
    wall.size = size;
    wall.isSolid = true;
  }
  vec3 Place() const { return body.GetNode().Position(); }
  void Walk(vec3 speed, int frames) {
    for (int i = 0; i < frames; ++i) {
      // The step comes first, so that the move uses the time of the frame that has just begun.
      app.Step();
      body.Move(speed * app.time.delta);
    }
  }
};

}  // namespace

TEST_CASE("somebody who walks slides along walls at an even pace and stands still in corners") {
  Walker walker;
  for (int i = 0; i < 10; ++i) walker.Wall({2, 0.5f, i}, {0.2f, 1, 1});  // many pieces, one wall
  walker.Wall({0, 0.5f, 9}, {4, 1, 0.2f});
  walker.Walk({5, 0, 0}, 60);
  // The wall's near side is at 2 - 0.1 = 1.9, and the character keeps his radius of 0.35 away from
  // it.
  CHECK(walker.Place().x == doctest::Approx(1.9 - 0.35).epsilon(0.001));
  CHECK(walker.body.Velocity() == vec3(0));  // exactly zero, though he still pushes against the wall

  float slowest = 10;
  for (int i = 0; i < 60; ++i) {
    // One frame at a time, so that a single jerk at a seam between two pieces shows up in
    // `slowest`.
    walker.Walk({3, 0, 4}, 1);
    slowest = std::min(slowest, walker.body.Velocity().z);
  }
  CHECK(slowest == doctest::Approx(4).epsilon(0.01));
  walker.Walk({3, 0, 4}, 180);
  CHECK(walker.body.Velocity() == vec3(0));
  const vec3 corner = walker.Place();
  walker.Walk({3, 0, 4}, 60);
  // Compared exactly: he may neither tremble nor creep in the corner.
  CHECK(walker.Place() == corner);
}

TEST_CASE("nobody is too fast for a thin wall or a turned one") {
  Walker walker;
  walker.Wall({3, 0.5f, 0}, {0.05f, 1, 20});
  // One frame covers far more than the wall's thickness of 0.05, so looking only at where a move
  // ends would miss it.
  walker.Walk({100, 0, 0}, 10);
  CHECK(walker.Place().x < 3);

  walker.body.GetNode().SetPosition({0, 0, 0});
  // Turned this way, the wall is nearer to him at positive x, so walking straight ahead pushes him
  // towards negative x.
  walker.Wall({0, 0.5f, 3}, {10, 1, 0.1f}, 30);
  walker.Walk({0, 0, 5}, 60);
  CHECK(walker.Place().x < -0.5f);  // aside, along the slope
}

TEST_CASE("nobody gets stuck at the round end of a wall, even when he walks into the wall almost head-on") {
  for (const float slant : {0.05f, 0.2f, 1.0f}) {
    CAPTURE(slant);
    Walker walker;
    Node& end = walker.scene.CreateNode("end");
    end.SetPosition({2, 0, 2});
    Collider& post = end.Add<Collider>();
    post.shape = Shape::Capsule;
    post.radius = 0.15f;
    post.isSolid = true;
    walker.Wall({2, 0.5f, 0}, {0.3f, 1, 4});
    // Already touching the wall: its side is at 2 - 0.15 = 1.85, minus his radius 0.35. To pass,
    // he has to go round the post at z = 2, and beyond x = 2.5 he has cleared the far side.
    walker.body.GetNode().SetPosition({1.5f, 0, 1.4f});
    walker.Walk({5, 0, 5 * slant}, 240);
    CHECK(walker.Place().x > 2.5f);
  }
}

TEST_CASE("an obstacle that appears around somebody lets him out, but never through the wall that he leans on") {
  Walker walker;
  walker.Wall({2, 0.5f, 0}, {0.2f, 1, 20});
  walker.Walk({5, 0, 0}, 60);
  const vec3 leaning = walker.Place();
  // Covers x from -0.4 to 1.6 while he stands at about 1.55. The shortest way out is 0.05 to the
  // right, straight into the first wall, so he has to stay.
  walker.Wall({0.6f, 0.5f, 0}, {2, 1, 1});  // its nearest side is the one at the wall
  walker.Walk({5, 0, 0}, 60);
  CHECK(walker.Place() == leaning);
  walker.Walk({0, 0, 5}, 60);
  CHECK(walker.Place().z > 1);
  // Takes him off the first wall and in front of the block, so that the way back along z leads
  // into it.
  walker.Walk({-5, 0, 0}, 12);
  walker.Walk({0, 0, -5}, 120);  // now it stands in his way like everything else
  CHECK(walker.Place().z == doctest::Approx(0.5 + 0.35).epsilon(0.001));
}

TEST_CASE("a character in the air falls to the floor, and a tiny push doesn't move it") {
  Walker walker;
  walker.body.GetNode().SetPosition({0, 1, 0});
  walker.Walk({0, 0, 0}, 1);
  CHECK(!walker.body.IsGrounded());
  walker.Walk({0, -4.9f, 0}, 30);
  CHECK(walker.body.IsGrounded());
  // No collider was placed below him, so the floor is the plane y = 0, and he lands on it exactly.
  CHECK(walker.Place().y == 0);
  walker.Walk({0.05f, 0, 0}, 100);
  // Moves this small are dropped in each frame and don't add up, not even over 100 frames.
  CHECK(walker.Place().x == 0);
}

TEST_CASE("a thrown body lands on the floor, on this side of the wall") {
  Walker walker;
  walker.Wall({2, 5, 0}, {0.2f, 10, 20});
  Node& node = walker.scene.CreateNode("bill");
  ThrownBody& bill = node.Add<ThrownBody>();
  bill.restHeight = 0.02f;
  bill.Throw({5, 5, 1});
  int frames = 0;
  // The limit makes a body that never lands fail the checks instead of hanging the test.
  for (; bill.IsFlying() && frames < 200; ++frames) walker.app.Step();
  CHECK(frames == doctest::Approx(61).epsilon(0.05));
  CHECK(node.Position().y == 0.02f);
  CHECK(node.Position().x < 2);
  // The wall takes away the speed towards it, but not the speed along it: 1 per second for about a
  // second.
  CHECK(node.Position().z == doctest::Approx(1).epsilon(0.05));
}
