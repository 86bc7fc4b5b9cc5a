#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace engine {

/// A set of nodes that is loaded and unloaded as a whole.
class Scene : public Mortal {
 public:
  explicit Scene(std::string name) : _name(std::move(name)) {}

  const std::string& Name() const { return _name; }
  const std::vector<std::unique_ptr<Node>>& Roots() const { return _roots; }
  Node& CreateNode(std::string name);
  /// Adds a node that is in no scene yet, and wakes it (see `Node::Add`).
  Node& Add(std::unique_ptr<Node> node);

  template <class T>
  T* Find(bool alsoInactive = false) const {
    for (const auto& root : _roots) {
      if (T* found = root->GetBelow<T>(alsoInactive)) return found;
    }
    return nullptr;
  }

 private:
  friend class Node;
  friend class Scenes;
  std::string _name;
  std::vector<std::unique_ptr<Node>> _roots;
};

enum class SceneMode { Single, Additive };

/// Loads and unloads scenes, and removes what was destroyed in them.
class Scenes {
 public:
  /// Builds the nodes of a scene from content; set by `App`.
  std::function<std::vector<std::unique_ptr<Node>>(const std::string& name)> build;
  /// Whether `build` could answer without waiting; `Load` waits until it can.
  std::function<bool(const std::string& name)> isReady;

  /// Called with components that have been destroyed, before their last hooks run, so that trigger exits can still be
  /// reported.
  std::function<void(const std::vector<Component*>&)> beforeBurial;

  Scenes();
  ~Scenes();

  /// Ready in a later frame, never inside the call. `Single` replaces every other scene but the kept one. Throws to the
  /// awaiting caller when the scene can't be read; the old scenes then stay.
  Task<Ref<Scene>> Load(std::string name, SceneMode mode);
  /// Takes the scene out of `All` at once; its last hooks run at the end of the frame.
  Task<> Unload(std::string name);
  Scene* Find(std::string_view name) const;
  const std::vector<std::unique_ptr<Scene>>& All() const { return _scenes; }
  /// An empty scene made by code, at once.
  Scene& Create(std::string name);

  /// The nodes of this scene survive every load.
  Scene& Kept() const { return *_kept; }
  void Keep(Node& node);

  Event<Scene&, SceneMode> onLoaded;
  Event<Scene&> onUnloaded;

  template <class T>
  T* FindAnywhere(bool alsoInactive = false) const {
    for (const auto& scene : _scenes) {
      if (T* found = scene->Find<T>(alsoInactive)) return found;
    }
    return _kept->Find<T>(alsoInactive);
  }

  /// Ends everything that was destroyed in this frame: trigger exits first, then the "disabled" and "destroyed" hooks
  /// while every Ref still resolves; then the Refs read null. The memory of many nodes is freed over several frames.
  void BuryDestroyed();
  /// Unloads all scenes at once, the kept one included: for the end of a game or of a test.
  void UnloadAll();

 private:
  friend void Destroy(Node&);
  friend class Node;
  friend void Destroy(Component&);

  void Retire(Scene& scene);
  void EndDestroyed();
  void ClearRemains(std::size_t most);

  std::unique_ptr<Scene> _kept;
  std::vector<std::unique_ptr<Scene>> _scenes;
  std::vector<std::unique_ptr<Node>> _destroyedNodes;
  std::vector<std::unique_ptr<Component>> _destroyedComponents;
  std::vector<std::unique_ptr<Scene>> _retiredScenes;
  std::vector<std::unique_ptr<Node>> _remains;  // destroyed nodes to be freed, each without its children
};

}  // namespace engine
