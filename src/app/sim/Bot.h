#pragma once

#include <optional>
#include <vector>

#include "app/sim/Chores.h"
#include "engine/base/Mortal.h"
#include "engine/physics/Physics.h"

namespace sim {

/// How a player decides what to do next.
struct Mind {
  std::function<std::optional<Chore>(engine::vec3 from, const std::vector<engine::vec3>& butNotAt)> chooseChore =
      ChooseChore;
  std::function<std::optional<engine::vec2>()> findButton = FindButton;
  std::function<bool()> hesitates = [] { return false; };  // whether he stands still for now, to look or think
  float detour = 0;                                        // metres that he strays from the straight way
};

/// Plays like a person: sees where things stand, and touches the screen with a single finger. Its `Mind` decides what
/// to do.
class Bot {
 public:
  explicit Bot(Mind mind = {}) : _mind(std::move(mind)) {}

  /// To be called before each step of the game.
  void Play();
  /// How far the character has come, in metres.
  double Walked() const { return _walked; }

 private:
  void Plan(engine::vec3 from);
  void Stray(engine::vec3 from);
  void Walk(engine::vec3 from);
  void SteerTowards(engine::vec3 way);
  bool HandleButton();
  void LetGo();

  Mind _mind;
  engine::Ref<engine::CharacterController> _character;
  std::optional<Chore> _chore;
  std::vector<engine::vec3> _way;      // the corners still ahead, nearest last
  std::vector<engine::vec3> _givenUp;  // places of chores that led nowhere
  engine::vec3 _place{0};
  double _walked = 0;
  int _patience = 0;    // steps until it makes a new plan
  int _stuck = 0;       // steps in a row without moving
  int _popupPause = 0;  // steps until it presses the next button
  engine::vec2 _pressed{0};
  int _vainPresses = 0;  // how often in a row it has pressed the same place again
  bool _isTouching = false;
};

}  // namespace sim
