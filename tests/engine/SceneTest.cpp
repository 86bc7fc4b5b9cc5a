/*
 * Checks the life of nodes and components: the order of their hooks, their destruction, their
 * places in the world, the loading of scenes and the search for components. Probe writes each hook
 * into the shared list `calls`, and TakeCalls hands that list over and empties it, so that every
 * check sees just what has happened since the last one. Much of what is requested between two
 * steps takes effect in the next App::Step, which is why the checks before and after a step
 * differ.
 */
#include "engine/scene/Scene.h"

#include <doctest/doctest.h>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/scene/Census.h"

using namespace engine;

namespace {

std::vector<std::string> calls;

struct Probe : Component {
  void Say(std::string what) { calls.push_back(GetNode().Name() + " " + what); }
  void OnCreated() override { Say("created"); }
  void OnEnabled() override { Say("enabled"); }
  void OnStarted() override { Say("started"); }
  void OnUpdate() override { Say("update"); }
  void OnDisabled() override { Say("disabled"); }
  void OnDestroyed() override { Say("destroyed"); }
};

struct Faulty : Component {
  void OnUpdate() override { throw std::runtime_error("oops"); }
};

struct Farewell : Component {
  Ref<Node> friendNode;
  bool sawFriend = false;
  // Static, because the component itself is gone when the test reads the answer.
  static inline bool lastSeen = false;
  void OnDisabled() override { lastSeen = static_cast<bool>(friendNode); }
};

// Counts constructors and destructors instead of hooks, so it shows when memory is really freed.
struct Mourner : Component {
  static inline int living = 0;
  Mourner() { ++living; }
  ~Mourner() override { --living; }
};

std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

}  // namespace

TEST_CASE("hooks run in order, parents first, and only on what is active") {
  App app;
  calls.clear();
  auto tree = std::make_unique<Node>("parent");
  tree->Add<Probe>();
  Node& child = tree->CreateChild("child");
  child.Add<Probe>();
  // An inactive child is still created along with the tree, but it isn't enabled, started or
  // updated.
  child.SetActive(false);
  CHECK(TakeCalls().empty());  // no hooks until the tree is in a scene

  Node& parent = app.scenes.Create("Test").Add(std::move(tree));
  // The whole tree is created before anything in it is enabled, so an OnEnabled can rely on its
  // children's OnCreated.
  CHECK(TakeCalls() == std::vector<std::string>{"parent created", "child created", "parent enabled"});
  app.Step();
  CHECK(TakeCalls() == std::vector<std::string>{"parent started", "parent update"});
  child.SetActive(true);
  app.Step();
  CHECK(TakeCalls() == std::vector<std::string>{"child enabled", "child started", "parent update", "child update"});
  parent.SetActive(false);
  // Disabling is reported within the call itself, without a step.
  CHECK(TakeCalls() == std::vector<std::string>{"parent disabled", "child disabled"});
}

TEST_CASE("destroyed objects leave the tree at once, but references hold until their last calls at the frame's end") {
  App app;
  calls.clear();
  Scene& scene = app.scenes.Create("Test");
  Node& parent = scene.CreateNode("parent");
  Node& child = parent.CreateChild("child");
  child.SetLocalPosition({1, 2, 3});
  child.Add<Probe>();
  Node& other = scene.CreateNode("other");
  Farewell& farewell = other.Add<Farewell>();
  // "other" is destroyed after the child, and its last call must still find the child alive.
  farewell.friendNode = child;
  const Ref<Node> ref = child;
  TakeCalls();

  Destroy(child);
  Destroy(other);
  CHECK(parent.Children().empty());
  CHECK(ref);
  CHECK(ref->Position() == vec3(1, 2, 3));
  app.Step();
  CHECK(TakeCalls() == std::vector<std::string>{"child disabled", "child destroyed"});
  CHECK(Farewell::lastSeen);
  CHECK(!ref);
  CHECK(ref.IsDestroyed());
  CHECK(Ref<Mortal>(ref).IsDestroyed());
  // An empty reference has never had an object, which is different from having lost one.
  CHECK(!Ref<Node>().IsDestroyed());
  CHECK_THROWS_AS((void)ref->Name(), MissingObject);
}

TEST_CASE("a failing component costs a log line, not the frame") {
  App app;
  LogCapture log;
  calls.clear();
  Scene& scene = app.scenes.Create("Test");
  // Comes first in the scene, so its exception is thrown before "good" has its turn.
  scene.CreateNode("bad").Add<Faulty>();
  scene.CreateNode("good").Add<Probe>();
  app.Step();
  CHECK(log.Count("OnUpdate") == 1);
  CHECK(calls.back() == "good update");
}

TEST_CASE("places follow the parent, and a new parent can keep the place in the world") {
  App app;
  Scene& scene = app.scenes.Create("Test");
  Node& parent = scene.CreateNode("parent");
  parent.SetLocalPosition({10, 0, 0});
  parent.SetLocalRotation(FromEuler({0, 90, 0}));
  Node& child = parent.CreateChild("child");
  child.SetLocalPosition({0, 0, 2});
  const auto isNear = [](vec3 a, vec3 b) { return glm::distance(a, b) < 1e-4f; };
  // A quarter turn around y leads the parent's z axis to x, so the child's 2 ahead becomes 10 + 2
  // = 12.
  CHECK(isNear(child.Position(), {12, 0, 0}));
  CHECK(isNear(child.Forward(), kRight));

  child.SetParent(nullptr, true);
  CHECK(isNear(child.Position(), {12, 0, 0}));
  CHECK(isNear(child.Forward(), kRight));
  parent.SetLocalScale(0.0f);
  // A scale of 0 can't be inverted, so the answer is zero instead of infinity or NaN.
  CHECK(isNear(parent.ToLocal({3, 4, 5}), {0, 0, 0}));  // hidden, not broken
  // A node below itself would make the tree a circle.
  CHECK_THROWS(parent.SetParent(&parent));
}

TEST_CASE("a new scene replaces the last one, except for nodes that are kept") {
  App app;
  calls.clear();
  app.scenes.build = [](const std::string& name) {
    std::vector<std::unique_ptr<Node>> nodes;
    nodes.push_back(std::make_unique<Node>(name + " root"));
    nodes.back()->Add<Probe>();
    return nodes;
  };
  Node& kept = app.scenes.Create("Boot").CreateNode("kept");
  app.scenes.Keep(kept);
  app.scenes.Load("A", SceneMode::Single).Detach();
  // Load only starts the work here; the scene appears during the following steps.
  CHECK(!app.scenes.Find("A"));
  for (int i = 0; i < 3; ++i) app.Step();
  CHECK(app.scenes.Find("A"));
  CHECK(!app.scenes.Find("Boot"));
  TakeCalls();
  app.scenes.Load("B", SceneMode::Single).Detach();
  for (int i = 0; i < 3; ++i) app.Step();
  const auto order = TakeCalls();
  const auto indexOf = [&](const char* call) { return std::ranges::find(order, call) - order.begin(); };
  // The old scene goes before the new one is created, so their nodes never see each other.
  CHECK(indexOf("A root destroyed") < indexOf("B root created"));
  // The kept node has survived both loads.
  CHECK(app.scenes.Kept().Roots().size() == 1);
}

TEST_CASE("a large scene is destroyed at once, and its memory is freed over several frames") {
  App app;
  calls.clear();
  Node& root = app.scenes.Create("Large").CreateNode("root");
  for (int i = 0; i < 5000; ++i) root.CreateChild("part").Add<Mourner>();
  const Ref<Node> last = root.CreateChild("last");
  // Sits on the last child, so its hooks show that one step has reached the end of all 5000 parts.
  last->Add<Probe>();
  TakeCalls();
  app.scenes.Unload("Large").Detach();
  app.Step();
  CHECK(TakeCalls() == std::vector<std::string>{"last disabled", "last destroyed"});
  CHECK(last.IsDestroyed());
  // The hooks are done, but not all of the memory has been given back.
  CHECK(Mourner::living > 0);
  for (int i = 0; i < 10; ++i) app.Step();
  CHECK(Mourner::living == 0);
}

TEST_CASE("a census finds what a search would, in its order, also after a change") {
  App app;
  Scene& scene = app.scenes.Create("Test");
  Node& root = scene.CreateNode("root");
  // A search for Probe has to find derived types too, while one for LoudProbe must not find a
  // plain Probe.
  struct LoudProbe : Probe {};
  Node& first = root.CreateChild("first");
  first.Add<LoudProbe>();
  root.CreateChild("second").Add<Probe>();
  first.CreateChild("below").Add<Faulty>();
  Census census;
  CHECK(census.All<Probe>(root) == root.GetAllBelow<Probe>());
  CHECK(census.All<LoudProbe>(root).size() == 1);
  // The census has already answered once, so it must notice both changes instead of repeating its
  // old answer.
  root.CreateChild("third").Add<LoudProbe>();
  first.SetActive(false);
  CHECK(census.All<Probe>(root) == root.GetAllBelow<Probe>());
  // "first" is inactive now, which leaves "second" and "third". "below" hangs under "first", so
  // its Faulty is no longer found either.
  CHECK(census.All<Probe>(root).size() == 2);
  CHECK(census.All<Faulty>(root).empty());
  calls.clear();
}
