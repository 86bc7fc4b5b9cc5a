#pragma once

#include <vector>

#include "app/sim/Bot.h"
#include "engine/scene/Node.h"
#include "hotel/upgrades/UnlockZone.h"

namespace sim {

/// Has never played this: goes where an arrow stands, where money lies, where a sign hangs and where the camera has
/// pointed, presses what the hand presses, and asks for the next goal when there is nothing else. What he hasn't had in
/// the picture he doesn't know.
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
  std::vector<engine::Ref<game::UnlockZone>> _shownZones;  // by the camera
  engine::vec3 _shownPlace{0};
  bool _isShown = false;
  int _stepsOfHand = 0;  // for so long a hand has been pressing something
  int _patience = 0;     // steps until it asks for a goal again
};

}  // namespace sim
