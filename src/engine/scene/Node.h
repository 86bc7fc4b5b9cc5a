#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

/// Bits of `Node::layers`: the world is drawn by the cameras of the scene, the interface by its own.
inline constexpr unsigned kWorldLayers = 0x0000FFFF;
inline constexpr unsigned kInterfaceLayers = 0xFFFF0000;

/// An object of a scene: a name, a place, children and components, all of which it owns. Everybody else holds a Ref.
class Node : public Mortal {
 public:
  /// A node under construction: no hook runs until it is put into a scene.
  explicit Node(std::string name = {}) : _name(std::move(name)) {}
  ~Node() override;

  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }
  /// "Hotel_1/Zone_1/Room_01": for messages.
  std::string Path() const;
  Scene& GetScene() const { return *_scene; }
  bool IsInScene() const { return _scene != nullptr; }
  /// A camera draws only nodes that share a bit with it. Unless set, a node takes its parent's bits when it enters a
  /// scene.
  unsigned layers = 1;

  // --- Family ---
  Node* Parent() const { return _parent; }
  /// Destroyed children are out of this list at once.
  const std::vector<std::unique_ptr<Node>>& Children() const { return _children; }
  Node& CreateChild(std::string name);
  /// Adds a node that is in no scene yet. If this node is in one, the new node wakes: its "created" hooks run, and the
  /// "enabled" ones if it is active.
  Node& Add(std::unique_ptr<Node> child);
  /// Null puts it at the top level of its scene.
  void SetParent(Node* parent, bool keepWorldPlace = false);
  /// An index past the end means last.
  void SetSiblingIndex(int index);
  /// The node "Desk/Bell" below this one; null when missing. Looks for each name among the children first, then deeper.
  Node* Find(std::string_view path) const;
  bool IsChildOf(const Node& other) const;
  /// Increases with each change of this node or anything below it: nodes, their order, and which components are active.
  unsigned TreeVersion() const { return _treeVersion; }

  // --- Components ---
  /// Runs "created" and "enabled" before it returns, when the node is in a scene.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(TypeOfComponent<T>()));
  }
  Component& Add(const ComponentType& type);
  const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
  template <class T>
  T* Get() const;
  /// Throws when missing.
  template <class T>
  T& Need() const;
  /// The first on this node or below it, depth first.
  template <class T>
  T* GetBelow(bool alsoInactive = false) const;
  template <class T>
  std::vector<T*> GetAllBelow(bool alsoInactive = false) const;
  /// The first on this node or above it.
  template <class T>
  T* GetAbove() const;

  // --- Activity ---
  bool IsActiveSelf() const { return _isActiveSelf; }
  /// Whether its own switch and those of all parents are on.
  bool IsActive() const { return _isActive; }
  void SetActive(bool isActive);
  /// True from the call of Destroy on; the object itself lives to the end of the frame.
  bool IsDestroyed() const { return _isDestroyed; }

  // --- Place ---
  vec3 LocalPosition() const { return _position; }
  quat LocalRotation() const { return _rotation; }
  vec3 LocalScale() const { return _scale; }
  void SetLocalPosition(vec3 position);
  void SetLocalRotation(const quat& rotation);
  void SetLocalScale(vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale(vec3(scale)); }

  vec3 Position() const { return vec3(WorldMatrix()[3]); }
  quat Rotation() const;
  vec3 Scale() const;
  void SetPosition(vec3 position);
  void SetRotation(const quat& rotation);
  vec3 Forward() const { return Rotation() * kForward; }
  vec3 Right() const { return Rotation() * kRight; }
  vec3 Up() const { return Rotation() * kUp; }
  /// Points the node's forward axis in this direction, without any roll; a zero direction changes nothing.
  void SetForward(vec3 direction);
  /// The same for a level direction, but turns by at most `mostDegrees`.
  void TurnTowards(vec3 direction, float mostDegrees);
  void LookAt(vec3 point) { SetForward(point - Position()); }

  const mat4& WorldMatrix() const {
    if (!_isWorldKnown) FindWorldMatrix();
    return _world;
  }
  /// Increases with each change of the node's place in the world, so that whatever is computed from the place can be
  /// cached.
  unsigned PlaceVersion() const {
    WorldMatrix();
    return _placeVersion;
  }
  vec3 ToWorld(vec3 localPoint) const { return vec3(WorldMatrix() * vec4(localPoint, 1)); }
  vec3 ToLocal(vec3 worldPoint) const;

 private:
  friend class Scene;
  friend class Scenes;
  friend class Component;
  friend void Destroy(Node&);
  friend void Destroy(Component&);

  void FindWorldMatrix() const;
  void MarkMoved();
  void MarkTreeChanged();
  void Wake(Scene& scene);
  void EnterScene(Scene* scene);
  void RunCreated();
  void UpdateActive();
  void MarkDestroyed();
  std::vector<std::unique_ptr<Node>>& Siblings() const;
  std::unique_ptr<Node> TakeOut();

  std::string _name;
  Scene* _scene = nullptr;
  Node* _parent = nullptr;
  std::vector<std::unique_ptr<Node>> _children;
  std::vector<std::unique_ptr<Component>> _components;
  bool _isActiveSelf = true;
  bool _isActive = false;
  bool _isDestroyed = false;
  bool _tellsOfMoves = false;  // one of the components overrides `OnMoved`
  unsigned _treeVersion = 1;

  vec3 _position{0};
  quat _rotation{1, 0, 0, 0};
  vec3 _scale{1};
  mutable mat4 _world{1};
  mutable bool _isWorldKnown = false;
  mutable unsigned _placeVersion = 1;
};

/// Takes the node with everything below out of its parent at once, and ends its frame hooks; `Scenes` does the rest at
/// the end of the frame.
void Destroy(Node& node);
/// Destroys the node after `delay` game seconds, unless it is gone by then.
void Destroy(Node& node, float delay);
void Destroy(Component& component);
void DestroyChildren(Node& node);

template <class T>
T* Node::Get() const {
  for (const auto& component : _components) {
    if (T* found = As<T>(*component)) return found;
  }
  return nullptr;
}

template <class T>
T& Node::Need() const {
  if (T* found = Get<T>()) return *found;
  throw std::runtime_error("'" + Path() + "' has no " + std::string(TypeOfComponent<T>().name));
}

template <class T>
T* Node::GetBelow(bool alsoInactive) const {
  if (!alsoInactive && !_isActive) return nullptr;
  if (T* found = Get<T>()) return found;
  for (const auto& child : _children) {
    if (T* found = child->GetBelow<T>(alsoInactive)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<T*> Node::GetAllBelow(bool alsoInactive) const {
  std::vector<T*> all;
  const auto collect = [&](const auto& self, const Node& node) -> void {
    if (!alsoInactive && !node._isActive) return;
    for (const auto& component : node._components) {
      if (T* found = As<T>(*component)) all.push_back(found);
    }
    for (const auto& child : node._children) self(self, *child);
  };
  collect(collect, *this);
  return all;
}

template <class T>
T* Node::GetAbove() const {
  for (const Node* node = this; node; node = node->_parent) {
    if (T* found = node->Get<T>()) return found;
  }
  return nullptr;
}

}  // namespace engine
