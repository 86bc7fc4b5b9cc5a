#pragma once

#include <vector>

#include "engine/base/Math.h"

namespace engine {
class CharacterController;
}

namespace game {
class HotelRoot;

/// Where in a hotel the player gets to as it stands now: a body as wide as his, pushed on from each place in all
/// directions until nothing new is found.
class PlayerGround {
 public:
  explicit PlayerGround(const HotelRoot& hotel);

  bool IsReachedNear(engine::vec3 place, float distance) const;
  /// On the sea, in the street, on the meadow: where no floor is. The first place is the way out.
  std::vector<engine::vec2> Outside() const;
  /// Where he ends who is pulled at a slant from beside a door, and doesn't get in.
  std::vector<engine::vec2> StuckBesideDoors() const;

 private:
  engine::vec2 Pull(engine::vec2 from, engine::vec2 way) const;

  const HotelRoot& _hotel;
  const engine::CharacterController& _body;
  std::vector<engine::vec2> _places;
};

}  // namespace game
