#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

namespace game::signposts {

/// The side of a crossing, as the player sees it.
#define SIGNPOST_SIDES(X) X(Left, 0) X(Right, 1) X(Top, 2) X(Bottom, 3)
ENGINE_ENUM(Direction, SIGNPOST_SIDES)
inline constexpr std::array kSides = {Direction::Left, Direction::Right, Direction::Top, Direction::Bottom};

/// A place where ways meet or end, as content/hotels/NAME/config/Signposts.json describes it.
struct NavigationNode {
  std::string id;
  engine::vec2 position{0};              // x and z
  std::string linkedZone;                // the object that opens it; empty: always open
  std::string marker;                    // what is found here: the model of its icon
  bool trackNavigation = false;          // a signpost stands here
  std::string left, right, top, bottom;  // the neighbours; it is enough if one of a pair names the other

  static void Describe(engine::Fields<NavigationNode>& fields);
};

struct LevelNavigation {
  std::vector<NavigationNode> nodes;

  static void Describe(engine::Fields<LevelNavigation>& fields);
  void Check(engine::ReadLog& log) const;
};

/// Which way leads to a destination, and how far that is.
struct Way {
  std::string marker;
  Direction direction = Direction::Left;
  float distance = 0;
};

/// The ways through a hotel. They lead only through open nodes.
class Navigation {
 public:
  explicit Navigation(const LevelNavigation& level);

  void Open(std::size_t node) { _nodes[node].isOpen = true; }
  bool IsOpen(std::size_t node) const { return _nodes[node].isOpen; }
  /// Every destination once, on the side from which it is nearest; the nearest first.
  std::vector<Way> FindWays(std::size_t from) const;

 private:
  static constexpr int kNone = -1;
  struct Node {
    engine::vec2 position{0};
    std::string marker;
    bool isOpen = false;
    std::array<int, 4> neighbours{kNone, kNone, kNone, kNone};  // by side
  };

  /// The distance of each node from the node `from`, on ways that avoid the node `notThrough`.
  std::vector<float> Measure(int from, std::size_t notThrough) const;

  std::vector<Node> _nodes;
};

/// What stands on the four sides of a signpost: each destination on the side that leads to it, or on a free side if
/// that is taken; its arrow shows the way in any case. When there are too many, the farthest of those that share a side
/// are left out.
std::array<const Way*, 4> Arrange(const std::vector<Way>& ways);

}  // namespace game::signposts
