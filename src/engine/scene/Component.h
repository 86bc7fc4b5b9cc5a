#pragma once

#include <array>
#include <atomic>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Mortal.h"

namespace engine {

class Collider;
class Component;
class FieldTable;
class Node;
class Scene;

/// Late hooks run in this order, whatever else is in the scene.
enum class LatePhase { Movement, Cameras, AfterCameras, Widgets };

/// What the engine knows of a kind of component. One for each class.
struct ComponentType {
  std::string_view name;  // as written in content; empty for kinds that only code creates
  int number = 0;         // unique
  const FieldTable* (*fields)() = nullptr;
  Component* (*create)() = nullptr;
  void* (*self)(Component&) = nullptr;       // the component as its own class, for the field table
  bool (*isA)(const Component&) = nullptr;   // whether a component is of this class or derives from it
  bool hasUpdate = false, hasFixedUpdate = false, hasLateUpdate = false, hasPaused = false, hasMoved = false;
  LatePhase latePhase = LatePhase::AfterCameras;
};

/// A piece of behaviour or looks on a node. Override the hooks that are needed, as public functions, and call the base
/// class's override, if it has one.
///
/// Order: created (the whole new subtree, parents first, inactive objects too, before the code that instantiates it
/// gets it); enabled (each time it becomes active); started (once, before its first update); per frame; disabled (each
/// time it stops being active, also on destroy and scene unload, while everything still exists); destroyed.
class Component : public Mortal {
 public:
  Node& GetNode() const { return *_node; }
  Scene& GetScene() const;
  const ComponentType& Type() const { return *_type; }

  /// Own switch; `IsActive` also asks the node and its parents.
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool isEnabled);
  bool IsActive() const { return _isRunning; }

  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  virtual void OnStarted() {}
  virtual void OnUpdate() {}
  virtual void OnFixedUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}
  /// Another collider began to touch, touches, or no longer touches one on this node.
  virtual void OnTriggerEnter(Collider&) {}
  virtual void OnTriggerStay(Collider&) {}
  virtual void OnTriggerExit(Collider&) {}
  /// The node's place in the world changes for the first time since it was last read. The change is still under way, so
  /// only take note of it.
  virtual void OnMoved() {}
  /// The window lost (true) or regained (false) its focus.
  virtual void OnPaused(bool) {}

 private:
  friend class Node;
  friend class Hooks;
  friend class Scenes;
  friend void Destroy(Component&);

  void RunCreated();
  /// Brings "running" in line with the switches of component and node.
  void Refresh();

  Node* _node = nullptr;
  const ComponentType* _type = nullptr;
  bool _isEnabled = true;
  bool _isCreated = false;
  bool _isRunning = false;  // between OnEnabled and OnDisabled
  bool _isStarted = false;
};

namespace detail {

inline constexpr int kMostComponentTypes = 1024;
int NewComponentNumber();

template <class T>
ComponentType MakeComponentType() {
  ComponentType type{.number = NewComponentNumber()};
  if constexpr (std::is_default_constructible_v<T>) type.create = []() -> Component* { return new T; };
  type.self = [](Component& component) -> void* { return static_cast<T*>(&component); };
  type.isA = [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; };
  // `&T::OnUpdate` has this type unless T or one of its bases overrides the hook.
  type.hasUpdate = !std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>;
  type.hasFixedUpdate = !std::is_same_v<decltype(&T::OnFixedUpdate), void (Component::*)()>;
  type.hasLateUpdate = !std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>;
  type.hasPaused = !std::is_same_v<decltype(&T::OnPaused), void (Component::*)(bool)>;
  type.hasMoved = !std::is_same_v<decltype(&T::OnMoved), void (Component::*)()>;
  if constexpr (requires { T::kLatePhase; }) type.latePhase = T::kLatePhase;
  return type;
}

template <class T>
inline ComponentType componentType = MakeComponentType<T>();

}  // namespace detail

template <class T>
const ComponentType& TypeOfComponent() {
  return detail::componentType<T>;
}

/// A `dynamic_cast` that remembers for which types of component it fails: nodes are asked for their components all the
/// time, and the answer is nearly always no.
template <class T>
T* As(Component& component) {
  enum Answer : char { Unknown, No, Yes };
  static std::array<std::atomic<char>, detail::kMostComponentTypes> answers{};
  std::atomic<char>& answer = answers[component.Type().number];
  if (answer.load(std::memory_order_relaxed) == No) return nullptr;
  T* found = dynamic_cast<T*>(&component);
  answer.store(found ? Yes : No, std::memory_order_relaxed);
  return found;
}

const ComponentType* FindComponentType(std::string_view name);
std::vector<const ComponentType*> AllComponentTypes();

namespace detail {
void RegisterComponentType(ComponentType& type, std::string_view name);
}

}  // namespace engine
