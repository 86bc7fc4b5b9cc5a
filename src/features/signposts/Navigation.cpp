/*
 * Turns the named nodes of a level into a graph of indices and finds on which side of a node each
 * marker is nearest. The constructor links the nodes in both directions, `FindWays` runs `Measure`
 * once for each open neighbour and keeps the shortest result per marker, and `Arrange` spreads the
 * results over the four sides. A node has the same index here as in the level's list, so callers
 * can use one index for both.
 */
#include "features/signposts/Navigation.h"

#include <algorithm>
#include <limits>

#include "core/Collections.h"
#include "engine/data/Records.h"

namespace game::signposts {

namespace {

constexpr float kFar = std::numeric_limits<float>::infinity();

// The order must match the values of `Direction`, since the constructor picks an entry by
// `Index(side)`. The pointers lead into `node`, which has to outlive them.
std::array<const std::string*, 4> NeighboursOf(const NavigationNode& node) {
  return {&node.left, &node.right, &node.top, &node.bottom};
}

Direction Opposite(Direction side) {
  switch (side) {
    case Direction::Left: return Direction::Right;
    case Direction::Right: return Direction::Left;
    case Direction::Top: return Direction::Bottom;
    default: return Direction::Top;
  }
}

int Index(Direction side) { return static_cast<int>(side); }

}  // namespace

void NavigationNode::Describe(engine::Fields<NavigationNode>& fields) {
  using T = NavigationNode;
  fields.Add<&T::id>("id").Add<&T::position>("position").Add<&T::linkedZone>("linkedZone");
  fields.Add<&T::marker>("marker").KeyIn("models");
  fields.Add<&T::trackNavigation>("trackNavigation");
  fields.Add<&T::left>("left").Add<&T::right>("right").Add<&T::top>("top").Add<&T::bottom>("bottom");
}

void LevelNavigation::Describe(engine::Fields<LevelNavigation>& fields) {
  fields.Add<&LevelNavigation::nodes>("nodes");
}

void LevelNavigation::Check(engine::ReadLog& log) const {
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    for (const std::string* neighbour : NeighboursOf(nodes[i])) {
      if (neighbour->empty() || Contains(nodes, *neighbour, &NavigationNode::id)) continue;
      log.errors.push_back({fmt::format("/nodes/{}", i), "there is no node \"" + *neighbour + "\""});
    }
  }
}

Navigation::Navigation(const LevelNavigation& level) {
  for (const NavigationNode& node : level.nodes) {
    // The nodes are added before any link is made, because a link is written at both of its ends
    // and the other end may come later in the list.
    _nodes.push_back({node.position, node.marker, node.linkedZone.empty(), {kNone, kNone, kNone, kNone}});
  }
  for (std::size_t i = 0; i < _nodes.size(); ++i) {
    for (const Direction side : kSides) {
      const std::string& id = *NeighboursOf(level.nodes[i])[Index(side)];
      const auto found = std::ranges::find(level.nodes, id, &NavigationNode::id);
      // An empty name means no neighbour, even if some node has an empty id. An unknown name is
      // skipped here; `Check` is what reports it.
      if (id.empty() || found == level.nodes.end()) continue;
      const auto other = found - level.nodes.begin();
      _nodes[i].neighbours[Index(side)] = static_cast<int>(other);
      // If A names B as its left, B gets A as its right without naming it. Where two entries claim
      // the same side, the later one replaces the earlier.
      _nodes[other].neighbours[Index(Opposite(side))] = static_cast<int>(i);
    }
  }
}

// Nodes that can't be reached keep `kFar`. `from` itself is not tested for being open, so the
// caller does that.
std::vector<float> Navigation::Measure(int from, std::size_t notThrough) const {
  std::vector<float> distances(_nodes.size(), kFar);
  std::vector<int> next = {from};
  distances[from] = 0;
  while (!next.empty()) {
    const int here = next.back();
    next.pop_back();
    for (const int neighbour : _nodes[here].neighbours) {
      if (neighbour == kNone || neighbour == static_cast<int>(notThrough) || !_nodes[neighbour].isOpen) continue;
      const float distance = distances[here] + glm::distance(_nodes[here].position, _nodes[neighbour].position);
      // Only a shorter way puts a node back on the stack, which ends the search on circular paths.
      // If a node is first reached by 5 + 5 = 10 and later by 3 + 4 = 7, it is visited again, so
      // that the nodes behind it get shorter distances too.
      if (distance >= distances[neighbour]) continue;
      distances[neighbour] = distance;
      next.push_back(neighbour);
    }
  }
  return distances;
}

std::vector<Way> Navigation::FindWays(std::size_t from) const {
  std::vector<Way> all;
  for (const Direction side : kSides) {
    const int first = _nodes[from].neighbours[Index(side)];
    if (first == kNone || !_nodes[first].isOpen) continue;
    const float start = glm::distance(_nodes[from].position, _nodes[first].position);
    const std::vector<float> distances = Measure(first, from);
    for (std::size_t i = 0; i < _nodes.size(); ++i) {
      const std::string& marker = _nodes[i].marker;
      // A sign does not point to what is found at its own node, not even to another place with the
      // same marker.
      if (marker.empty() || marker == _nodes[from].marker || distances[i] == kFar) continue;
      all.push_back({marker, side, start + distances[i]});
    }
  }
  // Sorting comes first, so that the first entry of a marker is its nearest. Being stable, it
  // settles equal distances by the order of `kSides`: left before right.
  std::ranges::stable_sort(all, {}, &Way::distance);
  std::vector<Way> nearest;
  for (Way& way : all) {
    if (!Contains(nearest, way.marker, &Way::marker)) nearest.push_back(std::move(way));
  }
  return nearest;
}

// The slots point into `ways`, which must stay alive and unchanged while they are used.
std::array<const Way*, 4> Arrange(const std::vector<Way>& ways) {
  using enum Direction;
  static constexpr std::array<std::array<Direction, 3>, 4> kOthers = {
      {{Top, Bottom, Right}, {Top, Bottom, Left}, {Left, Right, Bottom}, {Left, Right, Top}}};
  std::array<const Way*, 4> slots{};
  std::vector<const Way*> waiting;
  for (const Way& way : ways) {
    const Way*& own = slots[Index(way.direction)];
    own ? waiting.push_back(&way) : (void)(own = &way);
  }
  // Displaced ways wait until each way has tried its own side. With left 5, left 8 and right 9,
  // the 8 waits, the 9 takes the right, and then the 8 goes to the top, the first free entry for
  // left in `kOthers`.
  for (const Way* way : waiting) {
    const auto& others = kOthers[Index(way->direction)];
    const auto free = std::ranges::find_if(others, [&](Direction side) { return !slots[Index(side)]; });
    if (free != others.end()) slots[Index(*free)] = way;
  }
  return slots;
}

}  // namespace game::signposts
