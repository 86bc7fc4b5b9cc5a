#pragma once

#include <optional>
#include <vector>

#include "app/sim/Chores.h"
#include "engine/base/Mortal.h"
#include "engine/physics/Physics.h"

namespace sim {

/// What a player knows of the game.
struct Mind {
  std::function<std::optional<Chore>(engine::vec3 from, const std::vector<engine::vec3>& butNotAt)> chooseChore =
      ChooseChore;
  std::function<std::optional<engine::vec2>()> findButton = FindButton;
  std::function<bool()> hesitates = [] { return false; };  // stands, looks and thinks
  float detour = 0;                                        // metres that he strays from the straight way
};

/// Plays like a person: it sees where things stand, and it has one finger.
class Bot {
 public:
  explicit Bot(Mind mind = {}) : _mind(std::move(mind)) {}

  /// Before each step of the game.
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
  int _patience = 0;    // steps until it thinks anew
  int _stuck = 0;       // steps that moved nothing
  int _popupPause = 0;  // steps until it presses the next button
  engine::vec2 _pressed{0};
  int _vainPresses = 0;  // one after another in the same place
  bool _isTouching = false;
};

}  // namespace sim
