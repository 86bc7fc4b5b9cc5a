/*
 * Keeps the tree of nodes: who owns whom, which components run, and where each node stands in the
 * world. A parent, or the scene for a root, owns its nodes, and `TakeOut` and `Siblings` serve to
 * move that ownership. A subtree that wakes in a scene gets its scene pointer first, then its
 * created hooks, then its active state, which reaches the components through `Refresh`. Destroyed
 * nodes are marked and handed to the scenes' list, not freed on the spot. World matrices are
 * cached, and a move marks them as outdated.
 */
#include "engine/scene/Node.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Scene.h"

namespace engine {

namespace {

/// What a list holds now. Hooks may change the list while it is walked; nothing in it is freed before the frame ends.
template <class T>
std::vector<T*> Snapshot(const std::vector<std::unique_ptr<T>>& list) {
  std::vector<T*> items;
  items.reserve(list.size());
  for (const auto& item : list) items.push_back(item.get());
  return items;
}

}  // namespace

Node::~Node() = default;

std::string Node::Path() const {
  if (_parent) return _parent->Path() + "/" + _name;
  return _scene ? _scene->Name() + "/" + _name : _name;
}

// --- Family ---

Node& Node::CreateChild(std::string name) { return Add(std::make_unique<Node>(std::move(name))); }

Node& Node::Add(std::unique_ptr<Node> child) {
  Node& added = *child;
  added._parent = this;
  _children.push_back(std::move(child));
  // The child's matrix may have been read while it had no parent.
  added.MarkMoved();
  MarkTreeChanged();
  if (_scene) added.Wake(*_scene);
  return added;
}

// Raises the version of the node and all its ancestors, so that `Census` notices a change below
// whichever root it counted.
void Node::MarkTreeChanged() {
  for (Node* node = this; node; node = node->_parent) ++node->_treeVersion;
}

// A node without a parent must be in a scene, whose roots are then its siblings.
std::vector<std::unique_ptr<Node>>& Node::Siblings() const { return _parent ? _parent->_children : _scene->_roots; }

// Leaves `_parent` as it is. The node is freed with the returned pointer unless the caller stores
// it.
std::unique_ptr<Node> Node::TakeOut() {
  auto& siblings = Siblings();
  const auto it = std::ranges::find(siblings, this, &std::unique_ptr<Node>::get);
  std::unique_ptr<Node> self = std::move(*it);
  siblings.erase(it);
  if (_parent) _parent->MarkTreeChanged();
  return self;
}

void Node::SetParent(Node* parent, bool keepWorldPlace) {
  if (_isDestroyed || parent == _parent) return;
  if (parent && (parent == this || parent->IsChildOf(*this))) {
    throw std::logic_error("'" + Path() + "' can't be put below itself");
  }
  // Read now, while the old parents still determine them.
  const vec3 position = Position();
  const quat rotation = Rotation();
  const vec3 scale = Scale();

  std::unique_ptr<Node> self = TakeOut();
  _parent = parent;
  if (parent && parent->_scene != _scene) EnterScene(parent->_scene);
  Siblings().push_back(std::move(self));
  MarkTreeChanged();
  MarkMoved();
  if (keepWorldPlace) {
    const vec3 parentScale = parent ? parent->Scale() : vec3(1);
    SetPosition(position);
    SetRotation(rotation);
    // World scale 6 below a parent of scale 2 becomes 6 / 2 = 3. A parent axis of 0 can't be
    // divided out, so the world value is taken as it is.
    for (int i = 0; i < 3; ++i) _scale[i] = parentScale[i] == 0 ? scale[i] : scale[i] / parentScale[i];
    MarkMoved();
  }
  if (parent && parent->_isDestroyed) {
    Destroy(*this);
  } else {
    UpdateActive();
  }
}

// The index counts places after the node was taken out: in a, b, c, index 1 moves a between b and
// c. Values beyond either end are clamped.
void Node::SetSiblingIndex(int index) {
  if (_isDestroyed) return;
  std::unique_ptr<Node> self = TakeOut();
  auto& siblings = Siblings();
  const int last = static_cast<int>(siblings.size());
  siblings.insert(siblings.begin() + std::clamp(index, 0, last), std::move(self));
  MarkTreeChanged();
}

// A direct child wins over deeper nodes. "Arm/Hand" takes the first Arm found at any depth, then
// looks for a Hand at any depth below it; if there is none, no other Arm is tried.
Node* Node::Find(std::string_view path) const {
  const std::size_t slash = path.find('/');
  if (slash != std::string_view::npos) {
    const Node* first = Find(path.substr(0, slash));
    return first ? first->Find(path.substr(slash + 1)) : nullptr;
  }
  for (const auto& child : _children) {
    if (child->_name == path) return child.get();
  }
  for (const auto& child : _children) {
    if (Node* found = child->Find(path)) return found;
  }
  return nullptr;
}

bool Node::IsChildOf(const Node& other) const {
  for (const Node* node = _parent; node; node = node->_parent) {
    if (node == &other) return true;
  }
  return false;
}

// --- Life ---

void Node::Wake(Scene& scene) {
  EnterScene(&scene);
  // The created hooks still run below a destroyed parent, but with this mark `Refresh` won't
  // enable the new components.
  if (_parent && _parent->_isDestroyed) MarkDestroyed();
  RunCreated();
  UpdateActive();
}

void Node::EnterScene(Scene* scene) {
  _scene = scene;
  // A value of 1 gives way to the parent's. This comes before the children, so that they inherit
  // the result.
  if (_parent && layers == 1) layers = _parent->layers;
  for (const auto& child : _children) child->EnterScene(scene);
}

// A child that a component's hook adds here has already been created by `Add` when the second
// snapshot picks it up; `_isCreated` keeps its hooks from running twice.
void Node::RunCreated() {
  for (Component* component : Snapshot(_components)) component->RunCreated();
  for (Node* child : Snapshot(_children)) child->RunCreated();
}

void Node::SetActive(bool isActive) {
  _isActiveSelf = isActive;
  if (_scene) UpdateActive();
}

void Node::UpdateActive() {
  const bool isActive = _isActiveSelf && (!_parent || _parent->_isActive);
  // Nodes below depend on this one only through `_isActive`, so nothing changes for them either.
  if (isActive == _isActive) return;
  _isActive = isActive;
  for (Component* component : Snapshot(_components)) component->Refresh();
  for (Node* child : Snapshot(_children)) child->UpdateActive();
}

// Takes running components off the hook lists at once but leaves `_isRunning` set, so `Refresh`
// can still call their `OnDisabled` later.
void Node::MarkDestroyed() {
  _isDestroyed = true;
  for (const auto& component : _components) {
    if (component->_isRunning) App::Get().hooks.Disable(*component);
  }
  for (const auto& child : _children) child->MarkDestroyed();
}

Component& Node::Add(const ComponentType& type) {
  if (!type.create) throw std::logic_error("a component without a default constructor can't be added by its type");
  Component* component = type.create();
  component->_type = &type;
  component->_node = this;
  _components.emplace_back(component);
  _tellsOfMoves |= type.hasMoved;
  if (_scene) {
    component->RunCreated();
    component->Refresh();
  }
  return *component;
}

void Component::RunCreated() {
  if (_isCreated) return;
  _isCreated = true;
  Hooks::Call(*this, "OnCreated", [](Component& c) { c.OnCreated(); });
}

void Component::Refresh() {
  const bool shouldRun = _isEnabled && _node->_isActive && !(_node->_isDestroyed && !_isRunning);
  if (shouldRun == _isRunning || !_isCreated) return;
  // Set before the hook, so that an `OnEnabled` that switches its own component off leads to a
  // proper `OnDisabled`.
  _isRunning = shouldRun;
  _node->MarkTreeChanged();
  if (shouldRun) {
    App::Get().hooks.Enable(*this);
    Hooks::Call(*this, "OnEnabled", [](Component& c) { c.OnEnabled(); });
  } else {
    App::Get().hooks.Disable(*this);
    Hooks::Call(*this, "OnDisabled", [](Component& c) { c.OnDisabled(); });
  }
}

void Component::SetEnabled(bool isEnabled) {
  _isEnabled = isEnabled;
  if (_node->IsInScene()) Refresh();
}

Scene& Component::GetScene() const { return _node->GetScene(); }

void Destroy(Node& node) {
  if (node._isDestroyed || !node._scene) return;
  // Frame hooks end here for the whole subtree, while the list keeps it in memory, so the code
  // that called this can still use the node.
  node.MarkDestroyed();
  // The node keeps its pointer to the parent, so that its place can still be read.
  App::Get().scenes._destroyedNodes.push_back(node.TakeOut());
}

void Destroy(Node& node, float delay) {
  // The values are parameters because a coroutine's captures would die with the lambda object. The
  // `Ref` is checked after the wait, as the node may be gone by then.
  [](Ref<Node> gone, float seconds) -> Task<> {
    co_await Seconds(seconds);
    if (gone) Destroy(*gone);
  }(node, delay)
                                           .Detach();
}

void Destroy(Component& component) {
  Node& node = component.GetNode();
  if (node._isDestroyed) return;
  const auto it = std::ranges::find(node._components, &component, &std::unique_ptr<Component>::get);
  if (it == node._components.end()) return;
  if (component._isRunning) App::Get().hooks.Disable(component);
  App::Get().scenes._destroyedComponents.push_back(std::move(*it));
  node._components.erase(it);
  node.MarkTreeChanged();
}

void DestroyChildren(Node& node) {
  // Each `Destroy` takes a node out of the children, so a copy is walked.
  for (Node* child : Snapshot(node.Children())) Destroy(*child);
}

// --- Place ---

void Node::MarkMoved() {
  ++_placeVersion;
  if (!_isWorldKnown) return;  // then everything below is marked already
  // Cleared before the hooks, so a move made inside `OnMoved` returns above instead of calling
  // them again.
  _isWorldKnown = false;
  if (_tellsOfMoves) {
    for (const auto& component : _components) component->OnMoved();
  }
  for (const auto& child : _children) child->MarkMoved();
}

void Node::FindWorldMatrix() const {
  const glm::mat3 turn = glm::mat3_cast(_rotation);
  // Each column is a turned axis times its scale, so a point is scaled first, then turned, then
  // moved.
  const mat4 local(vec4(turn[0] * _scale.x, 0), vec4(turn[1] * _scale.y, 0), vec4(turn[2] * _scale.z, 0),
                   vec4(_position, 1));
  // This brings the parent's matrix up to date too: a known matrix never has an outdated one above
  // it, which `MarkMoved` relies on.
  _world = _parent ? _parent->WorldMatrix() * local : local;
  _isWorldKnown = true;
}

void Node::SetLocalPosition(vec3 position) {
  if (position == _position) return;
  _position = position;
  MarkMoved();
}

void Node::SetLocalRotation(const quat& rotation) {
  if (rotation == _rotation) return;
  _rotation = rotation;
  MarkMoved();
}

void Node::SetLocalScale(vec3 scale) {
  if (scale == _scale) return;
  _scale = scale;
  MarkMoved();
}

quat Node::Rotation() const { return _parent ? _parent->Rotation() * _rotation : _rotation; }
vec3 Node::Scale() const { return _parent ? _parent->Scale() * _scale : _scale; }

void Node::SetPosition(vec3 position) { SetLocalPosition(_parent ? _parent->ToLocal(position) : position); }

void Node::SetRotation(const quat& rotation) {
  // From world = parent * local follows local = inverse(parent) * world. Below a parent turned by
  // 90 degrees, a world turn of 120 about the same axis becomes 30.
  SetLocalRotation(_parent ? glm::inverse(_parent->Rotation()) * rotation : rotation);
}

void Node::SetForward(vec3 direction) {
  // A vector no longer than a millionth gives no usable heading, so the rotation stays.
  if (glm::dot(direction, direction) > 1e-12f) SetRotation(LookRotation(direction));
}

void Node::TurnTowards(vec3 direction, float mostDegrees) {
  const vec3 forward = Forward();
  // The signed angle about `kUp`. At 90 degrees with a limit of 30, the node turns by 30; within
  // the limit it takes the direction itself, so repeated calls end exactly on it.
  const float angle = std::atan2(glm::dot(glm::cross(forward, direction), kUp), glm::dot(forward, direction));
  const float most = glm::radians(mostDegrees);
  const bool isNear = std::abs(angle) <= most;
  SetForward(isNear ? direction : glm::angleAxis(std::copysign(most, angle), kUp) * forward);
}

// Undoes position, rotation and scale in this order. For an unturned node at x = 10 with scale 2,
// world x = 16 gives (16 - 10) / 2 = 3.
vec3 Node::ToLocal(vec3 worldPoint) const {
  // Scale 0 is the usual way to hide a zone: such an axis answers 0 instead of dividing by it.
  const vec3 turned = glm::inverse(Rotation()) * (worldPoint - Position());
  const vec3 scale = Scale();
  vec3 local{0};
  for (int i = 0; i < 3; ++i) local[i] = scale[i] == 0 ? 0 : turned[i] / scale[i];
  return local;
}

}  // namespace engine
