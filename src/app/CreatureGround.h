#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "features/live_events/hunt/Ways.h"

namespace game {
class HotelRoot;

/// Finds where the creatures of live events may run in a hotel: on floor that stays free from the opening of its wing
/// on, whatever else is bought, and never on a price tag, in a guest's room or where somebody works. Buy everything in
/// the hotel step by step, and call `NoteFloor`, `NoteTag` and `NoteWork` on the way. After that, `Plan` makes new ways
/// for the creatures, and `Check` checks those in content.
class CreatureGround {
 public:
  explicit CreatureGround(const HotelRoot& hotel);

  /// To be called at the start, after the purchase of each wing and at the end, each time when the floor has been
  /// rebuilt. `newWing`: the wing that was bought; empty at the start, "all" at the end.
  void NoteFloor(const std::string& newWing);
  void NoteTag(engine::vec3 place, float half);
  void NoteWork(engine::vec3 place);

  /// Whether the floor within this radius is free at every level of the hotel.
  bool IsFreeAround(engine::vec2 place, float radius) const;

  live_events::Ways Plan() const;
  std::vector<std::string> Check(const live_events::Ways& ways) const;

 private:
  struct Area {
    std::string wing;  // the wing that opens it; empty: open from the start
    engine::vec2 from, to;
  };
  struct Obstacle {
    engine::vec2 place;
    float half;
    bool isRound;
  };
  using Cells = std::vector<int>;

  int CellAt(engine::vec2 point) const;
  engine::vec2 PointOf(int cell) const;
  Cells Neighbours(int cell) const;
  bool IsFree(int cell, const std::string& wing) const;
  std::vector<Area> Areas() const;
  static Area CorridorBetween(Area rooms);
  void AddPassages(const engine::Node& node, std::vector<Area>& areas) const;
  /// `hasMargin`: leaves out cells at the edge of the free floor.
  Cells LargestRoom(const Area& area, bool hasMargin) const;
  Cells LongestWay(const Cells& room) const;
  std::vector<engine::vec2> Straighten(const Cells& way, const std::string& wing) const;
  bool IsLineFree(engine::vec2 from, engine::vec2 to, const std::string& wing) const;

  const HotelRoot& _hotel;
  engine::vec2 _corner{0};
  int _columns = 0, _rows = 0;
  std::vector<std::uint64_t> _reachable;  // for each cell, a bit for each `NoteFloor` at which it could be reached
  std::vector<std::string> _wings;        // in the order in which they were bought
  std::vector<Obstacle> _obstacles;
};

}  // namespace game
