// Compares a whole step of the engine, with 100 people who walk about a hotel, to a bare crowd that only follows paths
// on the same floor; and measures what the triggers alone cost.
#include <DetourCrowd.h>
#include <fmt/core.h>

#include <chrono>

#include "engine/App.h"
#include "engine/nav/NavMesh.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

using namespace engine;

namespace {

constexpr int kPeople = 100;
// Width along x and depth along z, in metres, centred on the origin: x runs from -11 to 11 and z
// from -30 to 30.
constexpr vec2 kFloor{22, 60};

/// Rooms 4 m wide and 8 m deep on both sides of a corridor, each with a door.
std::vector<Bounds> Walls() {
  std::vector<Bounds> walls;
  // z takes the values -28 to 24, so there are 14 rooms on each side, with three boxes for each.
  // The side wall covers 2 to 10 m from the middle of the corridor. The two pieces beside the
  // corridor cover z to z + 1.2 and z + 2.8 to z + 4, which leaves a door 1.6 m wide.
  for (float z = -28; z < 28; z += 4) {
    for (const float side : {-1.0f, 1.0f}) {
      const auto add = [&](vec3 center, vec3 size) { walls.push_back({center - size * 0.5f, center + size * 0.5f}); };
      add({side * 6, 0.5f, z}, {8, 1, 0.28f});
      add({side * 2, 0.5f, z + 0.6f}, {0.28f, 1, 1.2f});
      add({side * 2, 0.5f, z + 3.4f}, {0.28f, 1, 1.2f});
    }
  }
  return walls;
}

// Keeps 1 m off the edge of the floor, so x stays within 10 and z within 29 of the middle. Walls
// aren't considered: the place may lie inside one.
vec3 AnyPlace(Random& random) {
  return {random.Range(-kFloor.x / 2 + 1, kFloor.x / 2 - 1), 0, random.Range(-kFloor.y / 2 + 1, kFloor.y / 2 - 1)};
}

/// The median of many short runs, so that other load on this machine matters little.
template <class Step>
double MicrosecondsEach(Step step) {
  constexpr int kRuns = 101, kSteps = 60;
  std::vector<double> runs;
  for (int run = 0; run < kRuns; ++run) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < kSteps; ++i) step();
    runs.push_back(std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count() /
                   kSteps);
  }
  // Puts the 51st smallest of the 101 runs at index 50 without sorting the rest.
  std::ranges::nth_element(runs, runs.begin() + kRuns / 2);
  return runs[kRuns / 2];
}

/// Somebody who always has somewhere to go.
struct Stroller : Component {
  void OnUpdate() override {
    NavAgent& agent = GetNode().Need<NavAgent>();
    if (agent.HasArrived()) agent.SetDestination(AnyPlace(App::Get().random));
  }
};

Collider& AddCollider(Node& node, const char* layer, Shape shape) {
  Collider& collider = node.Add<Collider>();
  collider.layer = layer;
  collider.shape = shape;
  return collider;
}

double MeasureEngine() {
  App app;
  app.physics.LetMeet("Body", "Zone");
  Scene& scene = app.scenes.Create("Hotel");
  scene.CreateNode("Floor").Add<WalkableFloor>().size = kFloor;
  for (const Bounds& wall : Walls()) {
    Node& node = scene.CreateNode("Wall");
    node.SetPosition(wall.Center());
    Collider& collider = AddCollider(node, "Wall", Shape::Box);
    collider.size = wall.Size();
    collider.isSolid = true;
  }
  for (int i = 0; i < kPeople; ++i) {
    Node& zone = scene.CreateNode("Zone");
    zone.SetPosition(AnyPlace(app.random));
    AddCollider(zone, "Zone", Shape::Box);
    Node& person = scene.CreateNode("Person");
    // Everybody starts on one spot in the corridor, as in MeasureBareCrowd, so that both
    // measurements begin with the same crush.
    person.SetPosition({0, 0, 0});
    AddCollider(person, "Body", Shape::Capsule);
    person.Add<NavAgent>();
    person.Add<Stroller>();
  }
  // Nothing here waits for the rebuilding, so it may overlap the first measured steps; a few slow
  // runs hardly move the median.
  app.navigation.Rebuild().Detach();
  return MicrosecondsEach([&] { app.Step(); });
}

double MeasureBareCrowd() {
  NavGround ground;
  ground.floors.push_back(Volume::Box(vec3(0), {1, 0}, {kFloor.x, 0, kFloor.y}));
  for (const Bounds& wall : Walls()) ground.obstacles.push_back(Volume::Box(wall.Center(), {1, 0}, wall.Size()));
  const NavMesh mesh(ground);
  Random random(1);
  dtCrowd crowd;
  crowd.init(kPeople, NavMesh::kPersonRadius, &mesh.Native());
  // The braces set all fields to zero, updateFlags included. Turn anticipation, obstacle
  // avoidance, separation and path optimization thus stay off; agents follow their paths and are
  // pushed apart where they overlap.
  dtCrowdAgentParams walker{};
  walker.radius = NavMesh::kPersonRadius;
  walker.height = 1.8f;
  walker.maxSpeed = 4;
  walker.maxAcceleration = 20;
  walker.collisionQueryRange = 1;
  walker.pathOptimizationRange = 10;
  const auto sendOn = [&](int agent) {
    // A random place may be inside a wall, so the goal moves to walkable ground. Some must lie
    // within 5 m, as the result is dereferenced at once.
    const vec3 goal = *mesh.FindNear(AnyPlace(random), 5);
    const vec3 reach(1);
    dtPolyRef polygon = 0;
    vec3 point;
    crowd.getNavMeshQuery()->findNearestPoly(&goal.x, &reach.x, crowd.getFilter(0), &polygon, &point.x);
    crowd.requestMoveTarget(agent, polygon, &point.x);
  };
  const vec3 middle(0);
  // The crowd has exactly kPeople slots, so the agents get the indices 0 to 99 that the loop below
  // relies on.
  for (int i = 0; i < kPeople; ++i) sendOn(crowd.addAgent(&middle.x, &walker));
  return MicrosecondsEach([&] {
    for (int i = 0; i < kPeople; ++i) {
      const dtCrowdAgent& agent = *crowd.getAgent(i);
      // Height is left out on both sides, so only the distance on the floor counts. An agent gets
      // its next goal before the update, and so doesn't stand idle for a step.
      if (glm::distance(vec3(agent.npos[0], 0, agent.npos[2]), vec3(agent.targetPos[0], 0, agent.targetPos[2])) <
          0.3f) {
        sendOn(i);
      }
    }
    crowd.update(1.0f / 60, nullptr);
  });
}

double MeasureTriggers(int movers, int zones) {
  App app;
  app.physics.LetMeet("Body", "Zone");
  Scene& scene = app.scenes.Create("Hotel");
  std::vector<Node*> people;
  for (int i = 0; i < zones; ++i) {
    Node& node = scene.CreateNode("Zone");
    node.SetPosition(AnyPlace(app.random));
    AddCollider(node, "Zone", Shape::Box);
  }
  for (int i = 0; i < movers; ++i) {
    people.push_back(&scene.CreateNode("Person"));
    people.back()->SetPosition(AnyPlace(app.random));
    AddCollider(*people.back(), "Body", Shape::Capsule);
  }
  float step = 0.05f;
  const auto move = [&] {
    // Only the first person decides when to turn, so there must be at least one mover. All share
    // the same step and keep their distances: if the first gets to x = 11.02, everybody goes back
    // by 0.05.
    if (people[0]->Position().x > 11 || people[0]->Position().x < -11) step = -step;
    for (Node* node : people) node->SetPosition(node->Position() + vec3(step, 0, 0));
    for (Node* node : people) node->WorldMatrix();
  };
  const double moving = MicrosecondsEach(move);
  // Moving is part of both measurements, world matrices included, so the subtraction leaves the
  // cost of the physics step. It is a difference of two medians, and noise matters more when it is
  // small.
  return MicrosecondsEach([&] {
           move();
           app.physics.Step();
         }) -
         moving;
}

}  // namespace

int main() {
  const double crowd = MeasureBareCrowd(), whole = MeasureEngine();
  fmt::print("{} people: whole engine step {:.1f} us, bare crowd {:.1f} us: {:.2f} times (at most 2)\n", kPeople, whole,
             crowd, whole / crowd);
  fmt::print("triggers, 500 movers against 400 zones: {:.1f} us a step\n", MeasureTriggers(500, 400));
  // The exit code lets a script notice a slow engine: 180 us against 100 us gives 0, 210 us gives
  // 1. The cost of triggers is printed but doesn't count.
  return whole <= 2 * crowd ? 0 : 1;
}
