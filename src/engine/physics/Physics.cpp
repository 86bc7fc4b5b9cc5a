#include "engine/physics/Physics.h"

#include <algorithm>
#include <tuple>

#include "engine/App.h"
#include "engine/physics/Grid.h"
#include "engine/physics/Volume.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

/// Two colliders that touch, the older one first.
struct Pair {
  Collider *first, *second;
  std::uint64_t firstId, secondId;

  Pair(Collider* a, Collider* b) : first(a), second(b), firstId(a->Id()), secondId(b->Id()) {
    if (secondId > firstId) return;
    std::swap(first, second);
    std::swap(firstId, secondId);
  }
  bool Has(const Collider& collider) const { return first == &collider || second == &collider; }
  friend bool operator<(const Pair& a, const Pair& b) {
    return std::tie(a.firstId, a.secondId) < std::tie(b.firstId, b.secondId);
  }
};
using Pairs = std::vector<Pair>;

void Notify(Collider& receiver, Collider& other, const char* name, void (Component::*hook)(Collider&)) {
  const auto& components = receiver.GetNode().Components();
  for (std::size_t i = 0; i < components.size();) {
    Component* component = components[i].get();
    Hooks::Call(*component, name, [&](Component& c) { (c.*hook)(other); });
    if (i < components.size() && components[i].get() == component) ++i;  // else the component has removed itself
  }
}

void NotifyBoth(const Pair& pair, const char* name, void (Component::*hook)(Collider&)) {
  Notify(*pair.first, *pair.second, name, hook);
  Notify(*pair.second, *pair.first, name, hook);
}

void RaiseExits(Pairs pairs) {
  std::ranges::sort(pairs, std::less<>{});
  for (const Pair& pair : pairs) NotifyBoth(pair, "OnTriggerExit", &Component::OnTriggerExit);
}

Volume VolumeOf(const Collider& collider) {
  const mat4& world = collider.GetNode().WorldMatrix();
  const vec3 center(world * vec4(collider.center, 1));
  const vec3 scale(glm::length(vec3(world[0])), glm::length(vec3(world[1])), glm::length(vec3(world[2])));
  if (collider.shape == Shape::Box) {
    const vec2 side(world[0].x, world[0].z);
    const float length = glm::length(side);
    return Volume::Box(center, length > 0 ? side / length : vec2(1, 0), glm::abs(collider.size) * scale);
  }
  const float radius = collider.radius * std::max(scale.x, scale.z);
  return Volume::Capsule(center, radius, collider.shape == Shape::Sphere ? 2 * radius : collider.height * scale.y);
}

}  // namespace

struct Physics::Data {
  struct Layer {
    std::string name;
    std::vector<int> meets;
    std::unique_ptr<Grid> grid = std::make_unique<Grid>();
  };
  /// The grids that list a body: that of its layer, unless the layer meets none, and for a solid one also `solids`.
  struct Place {
    Grid* layer = nullptr;
    Grid* solid = nullptr;
    Grid::Area area;
    friend bool operator==(const Place&, const Place&) = default;
  };
  struct alignas(64) Body {
    Volume volume;                 // first, to fit into one cache line: it is compared with others all the time
    bool isChanged = false;        // since the last step
    bool isMoved = false;          // since the last `Refresh`
    Collider* collider = nullptr;  // none: the slot is free
    int layer = -1;                // -1: not known yet
    Place place;
  };

  std::vector<Layer> layers;
  Grid solids;
  std::vector<Body> bodies;
  std::vector<std::vector<int>> touching;  // for each body, those in later slots that touch it
  std::vector<int> meeting;                // sorted slots with entries in `touching`; some may have lost them again
  std::vector<int> freeSlots;
  std::vector<int> moved;    // slots, since the last `Refresh`
  std::vector<int> changed;  // slots, since the last step
  Pairs parted;              // pairs that ended since the last step because a collider was switched off

  int LayerOf(std::string_view name) {
    const auto it = std::ranges::find(layers, name, &Layer::name);
    if (it != layers.end()) return static_cast<int>(it - layers.begin());
    layers.push_back({std::string(name), {}});
    return static_cast<int>(layers.size()) - 1;
  }

  int Add(Collider& collider) {
    collider.Id();  // gives it its id now, so that ids follow the order of arrival
    if (freeSlots.empty()) {
      freeSlots.push_back(static_cast<int>(bodies.size()));
      bodies.emplace_back();
      touching.emplace_back();
    }
    const int slot = freeSlots.back();
    freeSlots.pop_back();
    bodies[slot] = Body{.collider = &collider};
    NoticeMove(slot);
    return slot;
  }

  void NoticeMove(int slot) {
    if (!std::exchange(bodies[slot].isMoved, true)) moved.push_back(slot);
  }

  void Remove(int slot) {
    Body& body = bodies[slot];
    Put(slot, {});
    Part(slot, parted);
    body = Body{};
    freeSlots.push_back(slot);
  }

  void Join(int slot, int otherSlot) {
    const auto [lower, higher] = std::minmax(slot, otherSlot);
    touching[lower].push_back(higher);
    const auto place = std::ranges::lower_bound(meeting, lower);
    if (place == meeting.end() || *place != lower) meeting.insert(place, lower);
  }

  /// Ends all contacts of a body.
  void Part(int slot, Pairs& ended) {
    for (const int other : std::exchange(touching[slot], {})) {
      ended.emplace_back(bodies[slot].collider, bodies[other].collider);
    }
    for (const int other : meeting) {
      if (std::erase(touching[other], slot)) ended.emplace_back(bodies[slot].collider, bodies[other].collider);
    }
  }

  /// Updates the bodies that were moved, resized, hidden or shown.
  void Refresh() {
    if (moved.empty()) return;
    std::ranges::sort(moved);  // so that walls push a sliding body in the same order in every run
    for (const int slot : std::exchange(moved, {})) {
      Body& body = bodies[slot];
      if (!std::exchange(body.isMoved, false)) continue;  // switched off meanwhile, or in the list twice
      if (body.layer < 0) body.layer = LayerOf(body.collider->layer);
      if (!std::exchange(body.isChanged, true)) changed.push_back(slot);
      body.volume = VolumeOf(*body.collider);
      Put(slot, PlaceOf(body));
    }
  }

  Place PlaceOf(const Body& body) {
    if (body.volume.IsEmpty()) return {};
    Layer& layer = layers[body.layer];
    return {layer.meets.empty() ? nullptr : layer.grid.get(), body.collider->isSolid ? &solids : nullptr,
            Grid::AreaOf(body.volume.bounds)};
  }

  void Put(int slot, const Place& place) {
    Place& old = bodies[slot].place;
    if (place == old) return;
    for (Grid* grid : {old.layer, old.solid}) {
      if (grid) grid->Remove(slot, old.area);
    }
    for (Grid* grid : {place.layer, place.solid}) {
      if (grid) grid->Add(slot, place.area);
    }
    old = place;
  }

  /// Only what has changed is compared again.
  void CompareTouching(Pairs& ended, Pairs& staying) {
    std::erase_if(meeting, [this](int slot) { return touching[slot].empty(); });
    for (const int i : meeting) {
      const Body& body = bodies[i];
      std::erase_if(touching[i], [&](int slot) {
        const Body& other = bodies[slot];
        if (!body.isChanged && !other.isChanged) return false;
        if (body.volume.Overlaps(other.volume) && !body.volume.IsEmpty() && !other.volume.IsEmpty()) return false;
        ended.emplace_back(body.collider, other.collider);
        return true;
      });
      for (const int other : touching[i]) staying.emplace_back(body.collider, bodies[other].collider);
    }
  }

  void FindBegun(Pairs& begun) {
    std::ranges::sort(changed);  // a slot that was freed and used again is in the list twice
    changed.erase(std::ranges::unique(changed).begin(), changed.end());
    for (const int slot : changed) {
      const Body& body = bodies[slot];
      if (!body.isChanged || !body.place.layer || body.collider->GetNode().IsDestroyed()) continue;
      for (const int layer : layers[body.layer].meets) {
        layers[layer].grid->ForEachNear(body.place.area, [&](int other) { CompareNew(slot, other, begun); });
      }
    }
    for (const int slot : std::exchange(changed, {})) bodies[slot].isChanged = false;
  }

  void CompareNew(int slot, int otherSlot, Pairs& begun) {
    const Body &body = bodies[slot], &other = bodies[otherSlot];
    if (!body.volume.Overlaps(other.volume)) return;
    if (other.isChanged && otherSlot <= slot) return;  // already compared when it was the other's turn
    const auto& known = touching[std::min(slot, otherSlot)];
    if (std::ranges::find(known, std::max(slot, otherSlot)) != known.end()) return;
    const Node &node = body.collider->GetNode(), &otherNode = other.collider->GetNode();
    if (&node != &otherNode && !otherNode.IsDestroyed()) begun.emplace_back(body.collider, other.collider);
  }
};

Physics::Physics() : _data(std::make_unique<Data>()) {}
Physics::~Physics() = default;

void Physics::LetMeet(std::string_view layer, std::string_view other) {
  const int a = _data->LayerOf(layer), b = _data->LayerOf(other);
  const auto add = [this](int from, int to) {
    auto& meets = _data->layers[from].meets;
    if (std::ranges::find(meets, to) == meets.end()) meets.push_back(to);
  };
  add(a, b);
  add(b, a);
  for (int slot = 0; slot < static_cast<int>(_data->bodies.size()); ++slot) {
    if (_data->bodies[slot].collider) _data->NoticeMove(slot);
  }
}

void Physics::Step() {
  Data& data = *_data;
  Pairs ended = std::exchange(data.parted, {}), begun, staying;
  data.Refresh();
  data.CompareTouching(ended, staying);
  data.FindBegun(begun);

  // A hook may switch colliders off: their pairs are left out here, and those that had entered exit in the next step.
  const auto isOn = [](const Pair& pair) { return pair.first->_slot >= 0 && pair.second->_slot >= 0; };
  RaiseExits(std::move(ended));
  std::ranges::sort(begun, std::less<>{});
  for (const Pair& pair : begun) {
    if (!isOn(pair)) continue;
    data.Join(pair.first->_slot, pair.second->_slot);
    NotifyBoth(pair, "OnTriggerEnter", &Component::OnTriggerEnter);
  }
  for (const Pair& pair : staying) {
    if (isOn(pair)) NotifyBoth(pair, "OnTriggerStay", &Component::OnTriggerStay);
  }
}

void Physics::ReleaseDying(const std::vector<Component*>& dying) {
  Pairs ended;
  for (Component* component : dying) {
    const auto* collider = dynamic_cast<Collider*>(component);
    if (!collider) continue;
    if (collider->_slot >= 0) _data->Part(collider->_slot, ended);
    const auto parted = std::ranges::partition(_data->parted, [&](const Pair& pair) { return !pair.Has(*collider); });
    ended.insert(ended.end(), parted.begin(), parted.end());
    _data->parted.erase(parted.begin(), parted.end());
  }
  RaiseExits(std::move(ended));
}

std::vector<RayHit> Physics::CastRay(vec3 from, vec3 direction, std::string_view layer, float length) const {
  _data->Refresh();
  std::vector<RayHit> hits;
  if (direction == vec3(0)) return hits;
  direction = glm::normalize(direction);
  for (const Data::Body& body : _data->bodies) {
    if (!body.collider || body.volume.IsEmpty() || body.collider->layer != layer) continue;
    const float distance = body.volume.HitBy(from, direction);
    if (distance < 0 || distance > length || body.collider->GetNode().IsDestroyed()) continue;
    hits.push_back({*body.collider, from + direction * distance, distance});
  }
  std::ranges::sort(hits, {}, [](const RayHit& hit) { return std::pair(hit.distance, hit.collider.Id()); });
  return hits;
}

void Physics::ForEachSolid(const std::function<void(const Volume&)>& visit) const {
  _data->Refresh();
  for (const Data::Body& body : _data->bodies) {
    if (!body.collider || !body.collider->isSolid || body.volume.IsEmpty()) continue;
    if (!body.collider->GetNode().IsDestroyed()) visit(body.volume);
  }
}

vec3 Physics::Slide(vec3 from, vec3 way, float radius, float height) const {
  // The way is cut into steps too short to jump over the thinnest wall. Each step is corrected in rounds, since one
  // wall may push the body into the next. The deepest overlap is resolved first: otherwise the round end of a wall
  // would stop a body that slides along it. A solid that overlaps the body already before the step must have appeared
  // around it: it doesn't push, since its nearest side may lead behind the next wall, and the body can walk out.
  constexpr int kRounds = 16;
  constexpr float kInside = 0.01f;  // metres; a solid that overlapped the body by more before the step doesn't push
  const int steps = static_cast<int>(std::ceil(glm::length(vec2(way.x, way.z)) / (radius * 0.5f))) + 1;
  vec3 place = from;
  for (int step = 0; step < steps; ++step) {
    const vec3 next = place + way / static_cast<float>(steps);
    vec2 free(next.x, next.z);
    bool isFree = false;
    for (int round = 0; round < kRounds && !isFree; ++round) {
      vec2 farthest(0);
      const Bounds around{{free.x - radius, next.y, free.y - radius},
                          {free.x + radius, next.y + height, free.y + radius}};
      _data->solids.ForEachNear(Grid::AreaOf(around), [&](int slot) {
        const Volume& solid = _data->bodies[slot].volume;
        if (next.y >= solid.bounds.max.y || next.y + height <= solid.bounds.min.y) return;
        const vec2 push = solid.PushOut(free, radius);
        if (glm::dot(push, push) <= glm::dot(farthest, farthest)) return;
        if (glm::length(solid.PushOut({place.x, place.z}, radius)) <= kInside) farthest = push;
      });
      free += farthest;
      isFree = glm::dot(farthest, farthest) < 1e-8f;
    }
    if (!isFree) free = {place.x, place.z};
    place = {free.x, next.y, free.y};
  }
  return place;
}

void Collider::OnEnabled() { _slot = App::Get().physics._data->Add(*this); }

void Collider::OnDisabled() {
  if (_slot < 0) return;
  App::Get().physics._data->Remove(_slot);
  _slot = -1;
}

void Collider::OnMoved() {
  if (_slot >= 0) App::Get().physics._data->NoticeMove(_slot);
}

Bounds Collider::WorldBounds() const { return VolumeOf(*this).bounds; }

void Collider::Describe(Fields<Collider>& fields) {
  fields.Add<&Collider::shape>("shape")
      .Add<&Collider::center>("center")
      .Add<&Collider::size>("size")
      .Add<&Collider::radius>("radius")
      .Add<&Collider::height>("height")
      .Add<&Collider::layer>("layer")
      .Add<&Collider::isSolid>("isSolid");
}

void RegisterPhysicsTypes() {
  RegisterComponent<Collider>("Collider");
  RegisterComponent<CharacterController>("CharacterController");
  RegisterComponent<ThrownBody>("ThrownBody");
}

}  // namespace engine
