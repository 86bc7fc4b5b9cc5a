#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace game {
class GameSession;
class Hotel;
}  // namespace game

namespace sim {

/// Whether the player can get from this place to where he began.
bool HasWayBack(const game::Hotel& hotel, engine::vec3 place);

/// Checks that the player can still get back to where he began: something that appears around him may hold him, or push
/// him out of the house.
class WayBackWatch {
 public:
  /// To be called in each step. Reports once each time the player gets trapped.
  void Look(const game::GameSession& session, std::vector<std::string>& faults);

 private:
  double _nextLook = 0;
  int _vainLooks = 0;  // looks in a row that found no way back
};

}  // namespace sim
