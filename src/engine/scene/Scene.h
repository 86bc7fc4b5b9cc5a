#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace engine {

/// A set of nodes that comes and goes as one.
class Scene : public Mortal {
 public:
  explicit Scene(std::string name) : _name(std::move(name)) {}

  const std::string& Name() const { return _name; }
  const std::vector<std::unique_ptr<Node>>& Roots() const { return _roots; }
  Node& CreateNode(std::string name);
  /// Puts a node that was built outside into the scene and wakes it.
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

/// All loaded scenes, and the end of everything in them.
class Scenes {
 public:
  /// Builds the nodes of a scene from content; set by the asset store.
  std::function<std::vector<std::unique_ptr<Node>>(const std::string& name)> build;
  /// Whether that needn't wait; a scene that is loaded comes when it says so.
  std::function<bool(const std::string& name)> isReady;

  /// Hears of everything that dies in a frame before its hooks run: the last chance for trigger exits.
  std::function<void(const std::vector<Component*>&)> beforeBurial;

  Scenes();
  ~Scenes();

  /// Ready in a later frame, never inside the call. `Single` replaces every other scene but the kept one. Throws to the
  /// awaiting caller when the scene can't be read; the old scenes then stay.
  Task<Ref<Scene>> Load(std::string name, SceneMode mode);
  /// Ready when everything of the scene is gone.
  Task<> Unload(std::string name);
  Scene* Find(std::string_view name) const;
  const std::vector<std::unique_ptr<Scene>>& All() const { return _scenes; }
  /// An empty scene made by code, at once.
  Scene& Create(std::string name);

  /// What stands here survives every load.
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

  /// The end of a frame for all that was destroyed in it: trigger exits, then the "disabled" hooks while every Ref
  /// still resolves, then the Refs read null, then the memory goes, in the next frames when it is much.
  void BuryDestroyed();
  /// Ends everything, as the last act of the program or of a test.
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
  std::vector<std::unique_ptr<Node>> _remains;  // of the dead, parents first; none has children any more
};

}  // namespace engine
