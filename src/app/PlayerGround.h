#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"

namespace engine {
class CharacterController;
}

namespace game {
class HotelRoot;

/// Where the player can get to in a hotel as it stands now, found by pushing a body as wide as his from place to place.
class PlayerGround {
 public:
  /// Explores the hotel in all directions from where the player begins, until nothing new is found.
  static PlayerGround Explore(const HotelRoot& hotel);
  /// Knows only the place where the player begins.
  explicit PlayerGround(const HotelRoot& hotel);

  /// Whether the player can get from this place to one that is already known.
  bool LeadsBack(engine::vec2 place) const;
  /// A place that the player can reach from one of `places`, and from which he never gets back; none when there is no
  /// such trap.
  std::optional<engine::vec2> FindTrap(std::vector<engine::vec2> places) const;
  /// Where in this area the player may end up, walking from its middle in any direction and sliding along obstacles.
  std::vector<engine::vec2> PlacesIn(const engine::Bounds& area) const;

  bool IsReachedNear(engine::vec3 place, float distance) const;
  /// The reachable places without a floor: on the sea, in the street, on the meadow. The first one shows where the
  /// player got out of the house.
  std::vector<engine::vec2> Outside() const;
  /// Where he gets stuck when he starts beside a door and is pulled through it at a slant.
  std::vector<engine::vec2> StuckBesideDoors() const;

 private:
  int CellOf(engine::vec2 place) const;
  bool IsKnown(engine::vec2 place) const;
  engine::vec2 Pull(engine::vec2 from, engine::vec2 way) const;

  const HotelRoot& _hotel;
  const engine::CharacterController& _body;
  std::vector<engine::vec2> _places;             // reachable places: one per grid cell, in the order found
  std::unordered_map<int, engine::vec2> _known;  // the same places by their grid cells
};

}  // namespace game
