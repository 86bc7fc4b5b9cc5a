#pragma once

#include "app/sim/Bot.h"
#include "core/HotelId.h"

namespace sim {

/// Goes from hotel to hotel, and to the stations when rooms lack water or electricity: into the elevator or to the
/// button on the HUD, then by tapping on what stands in the world above.
class Traveller {
 public:
  /// Goes to each new hotel as soon as it is open and stays there; with a length of stay, afterwards on to the next
  /// open one, and from the last to the first.
  explicit Traveller(double stayMinutes) : _stay(stayMinutes * 60) {}
  /// Plays with this mind as long as there is nowhere to go.
  Mind Guide(Mind usual);

 private:
  void ChooseGoal();
  bool WantsUp() const;
  std::optional<Chore> FindElevator(const std::vector<engine::vec3>& butNotAt) const;
  std::optional<engine::vec2> FindButtonAbove() const;
  std::optional<engine::vec2> FindTap() const;
  std::optional<engine::vec2> FindAnswer(const game::PopupBase& popup) const;

  double _stay;  // seconds; 0: for good
  double _arrival = 0;
  game::HotelId _here = game::HotelId::None, _goal = game::HotelId::None;
};

}  // namespace sim
