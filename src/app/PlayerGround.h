#pragma once

#include <vector>

#include "engine/base/Math.h"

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

 private:
  const HotelRoot& _hotel;
  std::vector<engine::vec2> _places;
};

}  // namespace game
