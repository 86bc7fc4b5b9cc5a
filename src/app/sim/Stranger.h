#pragma once

#include <vector>

#include "app/sim/Bot.h"
#include "engine/scene/Node.h"
#include "hotel/upgrades/UnlockZone.h"

namespace sim {

/// A player who is new to the game and knows only what has been on his screen. He goes where he sees an arrow, money or
/// a sign, or where the camera has pointed, presses where the hand of a lesson points, and asks for the next goal when
/// there is nothing else.
class Stranger {
 public:
  Mind MakeMind();

 private:
  void Look();
  std::optional<Chore> ChooseChore(engine::vec3 from, const std::vector<engine::vec3>& butNotAt) const;
  std::optional<engine::vec2> FindButton();

  struct Arrow {
    engine::Ref<engine::Node> node;
    double seenAt = 0;
  };
  std::vector<Arrow> _arrows;                              // seen so far
  std::vector<engine::Ref<game::UnlockZone>> _shownZones;  // price tags to which the camera has pointed
  engine::vec3 _shownPlace{0};
  bool _isShown = false;
  int _stepsOfHand = 0;  // for how many steps the hand of a lesson has been on the screen
  int _patience = 0;     // steps until it asks for a goal again
};

}  // namespace sim
