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

/// Where in a hotel the player gets to as it stands now: a body as wide as his, pushed on from place to place.
class PlayerGround {
 public:
  /// From the entrance in all directions until nothing new is found.
  static PlayerGround Explore(const HotelRoot& hotel);
  /// Knows only the entrance.
  explicit PlayerGround(const HotelRoot& hotel);

  /// Whether he gets from there to what is known.
  bool LeadsBack(engine::vec2 place) const;
  /// Where he never gets back from who begins at one of these places.
  std::optional<engine::vec2> FindTrap(std::vector<engine::vec2> places) const;
  /// Where he may stop who is pulled about there, also against what stands around.
  std::vector<engine::vec2> PlacesIn(const engine::Bounds& area) const;

  bool IsReachedNear(engine::vec3 place, float distance) const;
  /// On the sea, in the street, on the meadow: where no floor is. The first place is the way out.
  std::vector<engine::vec2> Outside() const;
  /// Where he ends who is pulled at a slant from beside a door, and doesn't get in.
  std::vector<engine::vec2> StuckBesideDoors() const;

 private:
  int CellOf(engine::vec2 place) const;
  bool IsKnown(engine::vec2 place) const;
  engine::vec2 Pull(engine::vec2 from, engine::vec2 way) const;

  const HotelRoot& _hotel;
  const engine::CharacterController& _body;
  std::vector<engine::vec2> _places;             // one in each cell, as they were found
  std::unordered_map<int, engine::vec2> _known;  // the same by their cells
};

}  // namespace game
