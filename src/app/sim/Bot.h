#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Mortal.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"

namespace sim {

/// Plays like a person: it sees where the character stands, and it has one finger.
class Bot {
 public:
  explicit Bot(std::uint64_t seed) : _random(seed) {}

  /// Before each step of the game.
  void Play();
  /// How far the character has come, in metres.
  double Walked() const { return _walked; }

 private:
  void ChooseGoal(engine::vec3 from);
  void SteerTowards(engine::vec3 way);
  void LetGo();

  engine::Random _random;
  engine::Ref<engine::CharacterController> _character;
  std::vector<engine::vec3> _way;  // the corners still ahead, nearest last
  engine::vec3 _place{0};
  double _walked = 0;
  int _pause = 0;     // steps to stand still
  int _stuck = 0;     // steps that moved nothing
  int _patience = 0;  // steps until it gives up a way that leads nowhere
  bool _isTouching = false;
};

}  // namespace sim
