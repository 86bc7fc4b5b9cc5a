#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "features/live_events/hunt/Ways.h"

namespace game {
class HotelRoot;

/// Where in a hotel creatures may run: on free floor, at every level from the one on at which they may, and nowhere on
/// a tag, in a guest's room or where somebody works. Shown the hotel while that is bought step by step, it finds the
/// ways
/// (`build/ways`), and checks them.
class CreatureGround {
 public:
  explicit CreatureGround(const HotelRoot& hotel);

  /// The floor has been built anew since the last wing was bought; empty at the start.
  void NoteFloor(const std::string& newWing);
  void NoteTag(engine::vec3 place, float half);
  void NoteWork(engine::vec3 place);

  /// At every level, so far to all sides.
  bool IsFreeAround(engine::vec2 place, float radius) const;

  live_events::Ways Plan() const;
  std::vector<std::string> Check(const live_events::Ways& ways) const;

 private:
  struct Area {
    std::string wing;  // empty: the lobby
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
  /// `hasMargin`: a step away from everything.
  Cells LargestRoom(const Area& area, bool hasMargin) const;
  Cells LongestWay(const Cells& room) const;
  std::vector<engine::vec2> Straighten(const Cells& way, const std::string& wing) const;
  bool IsLineFree(engine::vec2 from, engine::vec2 to, const std::string& wing) const;

  const HotelRoot& _hotel;
  engine::vec2 _corner{0};
  int _columns = 0, _rows = 0;
  std::vector<std::uint64_t> _reachable;  // a bit for each floor that was noted
  std::vector<std::string> _wings;        // in the order in which they were bought
  std::vector<Obstacle> _obstacles;
};

}  // namespace game
