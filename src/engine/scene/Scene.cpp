/*
 * Carries nodes and scenes from creation to a death in stages. Retired scenes and destroyed
 * objects first gather in lists of `Scenes`. `BuryDestroyed` then runs their last hooks, ends
 * their life and moves the nodes to `_remains`, whose memory is freed in portions. Hooks may
 * destroy further objects meanwhile, so each round swaps the lists out before it walks them.
 */
#include "engine/scene/Scene.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/scene/Hooks.h"

namespace engine {

Node& Scene::CreateNode(std::string name) { return Add(std::make_unique<Node>(std::move(name))); }

Node& Scene::Add(std::unique_ptr<Node> node) {
  Node& added = *node;
  _roots.push_back(std::move(node));
  // The node is among the roots before it wakes, so its hooks see a scene that already contains
  // it.
  added.Wake(*this);
  return added;
}

Scenes::Scenes() : _kept(std::make_unique<Scene>("Kept")) {}
Scenes::~Scenes() = default;

Scene* Scenes::Find(std::string_view name) const {
  const auto it = std::ranges::find(_scenes, name, [](const auto& scene) { return std::string_view(scene->Name()); });
  return it == _scenes.end() ? nullptr : it->get();
}

Scene& Scenes::Create(std::string name) { return *_scenes.emplace_back(std::make_unique<Scene>(std::move(name))); }

void Scenes::Keep(Node& node) {
  // A node anywhere in the kept scene stays where it is, even below a parent.
  if (&node.GetScene() == _kept.get()) return;
  std::unique_ptr<Node> self = node.TakeOut();
  node._parent = nullptr;
  node.EnterScene(_kept.get());
  _kept->_roots.push_back(std::move(self));
  // Without its old parent the node may have another world place and another active state, so both
  // are refreshed.
  node.MarkMoved();
  node.UpdateActive();
}

Task<Ref<Scene>> Scenes::Load(std::string name, SceneMode mode) {
  co_await NextUpdate{};
  if (isReady && !isReady(name)) co_await Until([&] { return isReady(name); });
  // Building comes before the old scenes retire, so an error thrown here leaves them untouched.
  std::vector<std::unique_ptr<Node>> nodes = build ? build(name) : std::vector<std::unique_ptr<Node>>{};
  while (mode == SceneMode::Single && !_scenes.empty()) Retire(*_scenes.front());
  // Waits, so that the last hooks of the old scenes run before the new one wakes. Besides, building and waking take
  // long enough for a frame each.
  co_await NextUpdate{};
  Scene& scene = Create(std::move(name));
  for (auto& node : nodes) scene.Add(std::move(node));
  onLoaded.Raise(scene, mode);
  co_return Ref<Scene>(scene);
}

Task<> Scenes::Unload(std::string name) {
  if (Scene* scene = Find(name)) Retire(*scene);
  co_await NextUpdate{};
}

// The scene must be in `_scenes`, because the search result is used unchecked; the kept scene is
// not in that list.
void Scenes::Retire(Scene& scene) {
  for (const auto& root : scene._roots) root->MarkDestroyed();
  const auto it = std::ranges::find(_scenes, &scene, &std::unique_ptr<Scene>::get);
  _retiredScenes.push_back(std::move(*it));
  _scenes.erase(it);
}

void Scenes::BuryDestroyed() {
  constexpr std::size_t kClearedPerFrame = 1000;  // nodes; freeing a whole hotel takes too long for one frame
  EndDestroyed();
  ClearRemains(kClearedPerFrame);
}

void Scenes::EndDestroyed() {
  // The hooks of dying objects may destroy more objects. These go in the same frame, unless there is no end to them.
  for (int round = 0; round < 100; ++round) {
    if (_destroyedNodes.empty() && _destroyedComponents.empty() && _retiredScenes.empty()) return;
    const auto scenes = std::exchange(_retiredScenes, {});
    auto nodes = std::exchange(_destroyedNodes, {});
    auto components = std::exchange(_destroyedComponents, {});

    std::vector<Node*> dyingNodes;
    std::vector<Component*> dying;
    for (const auto& component : components) dying.push_back(component.get());
    const auto collect = [&](const auto& self, Node& node) -> void {
      dyingNodes.push_back(&node);
      for (const auto& component : node._components) dying.push_back(component.get());
      for (const auto& child : node._children) self(self, *child);
    };
    for (const auto& node : nodes) collect(collect, *node);
    for (const auto& scene : scenes) {
      for (const auto& root : scene->_roots) collect(collect, *root);
    }

    if (beforeBurial) beforeBurial(dying);
    // All dying components are disabled before the first `OnDestroyed` runs. The flag is cleared
    // before the hook, so none is disabled twice.
    for (Component* component : dying) {
      if (!std::exchange(component->_isRunning, false)) continue;
      Hooks::Call(*component, "OnDisabled", [](Component& c) { c.OnDisabled(); });
    }
    for (Component* component : dying) {
      if (component->_isCreated) Hooks::Call(*component, "OnDestroyed", [](Component& c) { c.OnDestroyed(); });
    }
    for (const auto& scene : scenes) onUnloaded.Raise(*scene);
    for (Component* component : dying) component->EndLife();
    for (Node* node : dyingNodes) node->EndLife();
    for (const auto& scene : scenes) scene->EndLife();

    // Flattens the trees: each node lands in `_remains` without its children, so one `pop_back`
    // frees one node and not a whole branch. A tree of 2500 nodes, with nothing else waiting,
    // leaves 1500 after the first `BuryDestroyed`, 500 after the second and none after the third.
    const auto keep = [this](std::vector<std::unique_ptr<Node>>& dead) {
      std::ranges::move(dead, std::back_inserter(_remains));
      dead.clear();
    };
    keep(nodes);
    for (const auto& scene : scenes) keep(scene->_roots);
    for (Node* node : dyingNodes) {
      // Retired scenes are freed at the end of this round, while their nodes may wait in
      // `_remains` for longer; the pointer would dangle.
      node->_scene = nullptr;
      keep(node->_children);
    }
  }
  // Whatever is still in the lists waits for the next call.
  LogError("Objects that are destroyed keep making new ones");
}

void Scenes::ClearRemains(std::size_t most) {
  for (; most > 0 && !_remains.empty(); --most) _remains.pop_back();
}

void Scenes::UnloadAll() {
  while (!_scenes.empty()) Retire(*_scenes.front());
  while (!_kept->_roots.empty()) Destroy(*_kept->_roots.front());
  do {
    EndDestroyed();
    ClearRemains(_remains.size());
  } while (!_destroyedNodes.empty());  // destructors may have destroyed more
}

}  // namespace engine
