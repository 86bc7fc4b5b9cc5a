#pragma once

#include <string>
#include <vector>

#include "features/live_events/hunt/Ways.h"
#include "features/live_events/offers/ToolBox.h"

namespace game {
class CreatureGround;
class HotelRoot;

/// Where in a lobby the tool box of live events may stand: on floor that is free at every level, and away from price
/// tags, places of work, money, other offers, and the ways of people and creatures. For a hotel in which everything has
/// been bought.
class ToolBoxGround {
 public:
  ToolBoxGround(const HotelRoot& hotel, const CreatureGround& ground, const live_events::Ways& creatures);

  /// A free place that isn't far from where the player begins. Throws when there is none.
  live_events::ToolBoxPlace Plan() const;
  std::vector<std::string> Check(const live_events::ToolBoxPlace& place) const;
  /// Whether guests and the player pass this place all the time.
  bool IsInTheWay(engine::vec2 place) const;

 private:
  using Line = std::vector<engine::vec2>;
  void AddPeople(const HotelRoot& hotel);
  /// How much further away than necessary the nearest obstacle is, in metres; negative where the box can't stand.
  float RoomAt(engine::vec2 place) const;

  const CreatureGround& _ground;
  engine::vec2 _start;
  std::vector<Line> _people, _creatures;
  std::vector<engine::vec2> _stops;  // where the player stops: offers, money, desks
};

}  // namespace game
