#pragma once

#include "app/sim/Bot.h"
#include "core/HotelId.h"

namespace sim {

/// Goes from hotel to hotel, and to the stations when rooms lack water or electricity: takes the elevator or the button
/// on the HUD, then taps on the hotel or the station.
class Traveller {
 public:
  /// `stayMinutes` 0: goes to each new hotel as soon as it opens, and stays there. Otherwise goes on after that time:
  /// to a new hotel if there is one, else to the next open one, and from the last to the first.
  explicit Traveller(double stayMinutes) : _stay(stayMinutes * 60) {}
  /// A mind that decides like `usual` as long as there is nowhere to go.
  Mind Guide(Mind usual);

 private:
  void ChooseGoal();
  bool WantsUp() const;
  std::optional<Chore> FindElevator(const std::vector<engine::vec3>& butNotAt) const;
  std::optional<engine::vec2> FindButtonAbove() const;
  std::optional<engine::vec2> FindTap() const;
  std::optional<engine::vec2> FindAnswer(const game::PopupBase& popup) const;

  double _stay;  // seconds; 0: until a new hotel opens
  double _arrival = 0;
  game::HotelId _here = game::HotelId::None, _goal = game::HotelId::None;
};

}  // namespace sim
