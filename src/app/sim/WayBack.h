#pragma once

#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace game {
class GameSession;
class Hotel;
}  // namespace game

namespace sim {

/// Whether the player gets from there to the entrance.
bool HasWayBack(const game::Hotel& hotel, engine::vec3 place);

/// Looks whether the player still gets back to the entrance: what appears around him may hold him, or push him out of
/// the house.
class WayBackWatch {
 public:
  /// In each step. Tells each place once.
  void Look(const game::GameSession& session, std::vector<std::string>& faults);

 private:
  double _nextLook = 0;
  int _vainLooks = 0;  // one after another
};

}  // namespace sim
