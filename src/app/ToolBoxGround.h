#pragma once

#include <string>
#include <vector>

#include "features/live_events/hunt/Ways.h"
#include "features/live_events/offers/ToolBox.h"

namespace game {
class CreatureGround;
class HotelRoot;

/// Where in a lobby the box with tools of live events may wait: on free floor at every level, away from tags, places of
/// work, money and other offers, and beside the ways of people and creatures. For a hotel that has been bought whole.
class ToolBoxGround {
 public:
  ToolBoxGround(const HotelRoot& hotel, const CreatureGround& ground, const live_events::Ways& creatures);

  /// A free place that isn't far from where the player begins. Throws when there is none.
  live_events::ToolBoxPlace Plan() const;
  std::vector<std::string> Check(const live_events::ToolBoxPlace& place) const;
  /// Guests and the player pass there all the time.
  bool IsInTheWay(engine::vec2 place) const;

 private:
  using Line = std::vector<engine::vec2>;
  void AddPeople(const HotelRoot& hotel);
  /// How far everything is beyond what is needed; negative where the box can't be.
  float RoomAt(engine::vec2 place) const;

  const CreatureGround& _ground;
  engine::vec2 _start;
  std::vector<Line> _people, _creatures;
  std::vector<engine::vec2> _stops;  // where the player stops for something else
};

}  // namespace game
