#include "app/CreatureGround.h"

#include <fmt/core.h>

#include <algorithm>
#include <deque>

#include "engine/App.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"
#include "hotel/HotelRoot.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/Apartment.h"

namespace game {

using engine::vec2;
using engine::vec3;

namespace {

constexpr float kCell = 0.25f;       // metres
constexpr float kBesideTag = 0.05f;  // metres from the edge of a price tag to a creature's middle
constexpr float kBesideWork = 0.75f;
constexpr float kRoom = 2.05f;                 // half the width of a guest's room
constexpr float kCorridor = 5.2f;              // from the middle of a room to the far side of the corridor
constexpr float kShortest = 3, kLongest = 18;  // length of a creature's way, in metres
constexpr float kLobby = 12.4f;                // depth of the lobby
constexpr float kLobbyPart = 5.5f;             // the lobby gets one way for each piece of this width
constexpr vec2 kPassage{5.2f, 1.9f};           // half the size of one piece of a passage

vec2 OnGround(vec3 place) { return {place.x, place.z}; }

float Length(const std::vector<vec2>& way) {
  float length = 0;
  for (std::size_t i = 1; i < way.size(); ++i) length += glm::distance(way[i - 1], way[i]);
  return length;
}

}  // namespace

CreatureGround::CreatureGround(const HotelRoot& hotel) : _hotel(hotel) {
  vec2 from(1e6f), to(-1e6f);
  for (const auto* floor : hotel.GetNode().GetAllBelow<engine::WalkableFloor>()) {
    const vec2 middle = OnGround(floor->GetNode().Position());
    from = glm::min(from, middle - floor->size / 2.0f);
    to = glm::max(to, middle + floor->size / 2.0f);
  }
  _corner = {from.x, 0.8f};  // leaves out the pavement in front of the hotel
  _columns = static_cast<int>((to.x - from.x) / kCell);
  _rows = static_cast<int>((to.y - _corner.y) / kCell);
  _reachable.resize(static_cast<std::size_t>(_columns) * _rows);
}

vec2 CreatureGround::PointOf(int cell) const {
  return _corner + kCell * (vec2(cell % _columns, cell / _columns) + 0.5f);
}

int CreatureGround::CellAt(vec2 point) const {
  const vec2 place = (point - _corner) / kCell;
  const int column = static_cast<int>(std::floor(place.x)), row = static_cast<int>(std::floor(place.y));
  return column < 0 || row < 0 || column >= _columns || row >= _rows ? -1 : row * _columns + column;
}

/// Marks the cells that can be reached now.
void CreatureGround::NoteFloor(const std::string& newWing) {
  const auto& navigation = engine::App::Get().navigation;
  const std::uint64_t bit = 1ULL << _wings.size();
  _wings.push_back(newWing);
  const auto isFloor = [&](int cell) {
    const vec2 point = PointOf(cell);
    return navigation.FindNear({point.x, 0, point.y}, kCell / 2).has_value();
  };
  Cells reached{CellAt(OnGround(_hotel.spawnPlayerPosition->Position()))};
  _reachable[reached.front()] |= bit;
  for (std::size_t i = 0; i < reached.size(); ++i) {
    for (const int next : Neighbours(reached[i])) {
      if (_reachable[next] & bit || !isFloor(next)) continue;
      _reachable[next] |= bit;
      reached.push_back(next);
    }
  }
}

CreatureGround::Cells CreatureGround::Neighbours(int cell) const {
  Cells found;
  const int column = cell % _columns;
  if (column > 0) found.push_back(cell - 1);
  if (column + 1 < _columns) found.push_back(cell + 1);
  if (cell >= _columns) found.push_back(cell - _columns);
  if (cell + _columns < std::ssize(_reachable)) found.push_back(cell + _columns);
  return found;
}

void CreatureGround::NoteTag(vec3 place, float half) {
  _obstacles.push_back({OnGround(place), half + kBesideTag, false});
}
void CreatureGround::NoteWork(vec3 place) { _obstacles.push_back({OnGround(place), kBesideWork, true}); }

bool CreatureGround::IsFree(int cell, const std::string& wing) const {
  if (cell < 0) return false;
  const auto opened = std::ranges::find(_wings, wing) - _wings.begin();
  const std::uint64_t needed = ((1ULL << _wings.size()) - 1) & ~((1ULL << opened) - 1);
  if ((_reachable[cell] & needed) != needed) return false;
  const vec2 point = PointOf(cell);
  return std::ranges::none_of(_obstacles, [point](const Obstacle& each) {
    const vec2 way = glm::abs(point - each.place);
    return each.isRound ? glm::length(way) < each.half : std::max(way.x, way.y) < each.half;
  });
}

bool CreatureGround::IsFreeAround(vec2 place, float radius) const {
  for (float x = -radius; x <= radius; x += kCell) {
    for (float y = -radius; y <= radius; y += kCell) {
      if (glm::length(vec2(x, y)) <= radius && !IsFree(CellAt(place + vec2(x, y)), "")) return false;
    }
  }
  return true;
}

/// The corridor that serves these rooms: between two columns of them, beside a single column, or in front of a row.
CreatureGround::Area CreatureGround::CorridorBetween(Area rooms) {
  const vec2 size = rooms.to - rooms.from;
  if (size.x < 1) {  // rooms on one side only
    rooms.from -= vec2(kCorridor, kRoom);
    rooms.to += vec2(kCorridor, kRoom);
  } else if (size.y < 1) {
    rooms.to.y = rooms.from.y - 2.8f;
    rooms.from.y -= 7;
  } else {
    rooms.from += vec2(kRoom, -kRoom);
    rooms.to += vec2(-kRoom, kRoom);
  }
  return rooms;
}

/// The areas that get a way each: parts of the lobby, the corridor of each wing, and the passages across the house.
std::vector<CreatureGround::Area> CreatureGround::Areas() const {
  std::vector<Area> areas;
  const int parts = static_cast<int>(static_cast<float>(_columns) * kCell / kLobbyPart);
  const float width = static_cast<float>(_columns) * kCell / static_cast<float>(parts);
  for (int i = 0; i < parts; ++i) {
    const float left = _corner.x + width * static_cast<float>(i);
    areas.push_back({"", {left, _corner.y}, {left + width, kLobby}});
  }
  for (const auto& wing : _hotel.Rooms->Hallways()) {
    if (wing->appartments.empty()) continue;
    Area area{wing->id, vec2(1e6f), vec2(-1e6f)};
    for (const auto& room : wing->appartments) {
      area.from = glm::min(area.from, OnGround(room->GetNode().Position()));
      area.to = glm::max(area.to, OnGround(room->GetNode().Position()));
    }
    areas.push_back(CorridorBetween(area));
  }
  AddPassages(_hotel.GetNode(), areas);
  return areas;
}

/// Passages belong to no wing: each is open from the start, or opens with the first wing from which it can be reached.
void CreatureGround::AddPassages(const engine::Node& node, std::vector<Area>& areas) const {
  if (node.Name().starts_with("Passage_")) {
    const vec2 middle = OnGround(node.Position());
    for (const std::string& wing : _wings) {
      const int cell = CellAt(middle);
      const auto stage = std::ranges::find(_wings, wing) - _wings.begin();
      if (cell < 0 || !(_reachable[cell] & 1ULL << stage)) continue;
      areas.push_back({wing, middle - kPassage, middle + kPassage});
      break;
    }
    return;
  }
  for (const auto& child : node.Children()) AddPassages(*child, areas);
}

/// The largest group of free cells in the area that touch each other.
CreatureGround::Cells CreatureGround::LargestRoom(const Area& area, bool hasMargin) const {
  std::vector<vec2> rooms;
  for (const auto& wing : _hotel.Rooms->Hallways()) {
    for (const auto& room : wing->appartments) rooms.push_back(OnGround(room->GetNode().Position()));
  }
  std::vector<char> isOpen(_reachable.size());
  for (int cell = 0; cell < std::ssize(isOpen); ++cell) {
    const vec2 point = PointOf(cell);
    const bool isInside = glm::all(glm::greaterThan(point, area.from)) && glm::all(glm::lessThan(point, area.to));
    const bool isInRoom = std::ranges::any_of(
        rooms, [point](vec2 room) { return std::abs(point.x - room.x) < kRoom && std::abs(point.y - room.y) < kRoom; });
    isOpen[cell] = isInside && !isInRoom && IsFree(cell, area.wing);
  }
  if (hasMargin) {
    const auto all = isOpen;
    for (int cell = 0; cell < std::ssize(isOpen); ++cell) {
      isOpen[cell] = all[cell] && std::ranges::all_of(Neighbours(cell), [&](int next) { return all[next]; });
    }
  }
  Cells largest;
  for (int start = 0; start < std::ssize(isOpen); ++start) {
    if (!isOpen[start]) continue;
    Cells found{start};
    isOpen[start] = false;
    for (std::size_t i = 0; i < found.size(); ++i) {
      for (const int next : Neighbours(found[i])) {
        if (std::exchange(isOpen[next], false)) found.push_back(next);
      }
    }
    if (found.size() > largest.size()) largest = std::move(found);
  }
  return largest;
}

/// The way between the two cells that are farthest apart, shortened at both ends if it is too long.
CreatureGround::Cells CreatureGround::LongestWay(const Cells& room) const {
  std::vector<int> from(_reachable.size());
  const auto farthest = [&](int start) {
    std::ranges::fill(from, -1);
    for (const int cell : room) from[cell] = -2;
    std::deque<int> ahead{start};
    from[start] = start;
    int last = start;
    while (!ahead.empty()) {
      last = ahead.front();
      ahead.pop_front();
      for (const int next : Neighbours(last)) {
        if (from[next] != -2) continue;
        from[next] = last;
        ahead.push_back(next);
      }
    }
    return last;
  };
  const int start = farthest(room.front());
  Cells way;
  for (int cell = farthest(start); cell != start; cell = from[cell]) way.push_back(cell);
  way.push_back(start);
  const auto longest = static_cast<std::size_t>(kLongest / kCell);
  if (way.size() > longest)
    way = Cells(way.begin() + (way.size() - longest) / 2, way.end() - (way.size() - longest) / 2);
  return way;
}

bool CreatureGround::IsLineFree(vec2 from, vec2 to, const std::string& wing) const {
  const int steps = std::max(static_cast<int>(glm::distance(from, to) / (kCell / 2)), 1);
  for (int i = 0; i <= steps; ++i) {
    if (!IsFree(CellAt(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps))), wing)) return false;
  }
  return true;
}

std::vector<vec2> CreatureGround::Straighten(const Cells& way, const std::string& wing) const {
  // The file of the ways has rounded coordinates. Rounding can move a line that runs along the edge of a cell into the
  // next cell, so both cells must be free.
  const auto isFree = [&](vec2 from, vec2 to) {
    constexpr float kHair = 0.002f;
    constexpr vec2 kSides[] = {{-kHair, -kHair}, {-kHair, kHair}, {kHair, -kHair}, {kHair, kHair}};
    return std::ranges::all_of(kSides, [&](vec2 side) { return IsLineFree(from + side, to + side, wing); });
  };
  std::vector<vec2> corners{PointOf(way.front())};
  for (std::size_t i = 1; i + 1 < way.size(); ++i) {
    if (!isFree(corners.back(), PointOf(way[i + 1]))) corners.push_back(PointOf(way[i]));
  }
  corners.push_back(PointOf(way.back()));
  return corners;
}

live_events::Ways CreatureGround::Plan() const {
  live_events::Ways ways;
  for (const Area& area : Areas()) {
    std::vector<vec2> points;
    for (const bool hasMargin : {true, false}) {
      const Cells room = LargestRoom(area, hasMargin);
      if (Length(points) < kShortest && !room.empty()) points = Straighten(LongestWay(room), area.wing);
    }
    if (Length(points) < kShortest) continue;
    live_events::Way way{.id = fmt::format("Way_{}", ways.ways.size() + 1), .points = points};
    if (!area.wing.empty()) way.open.push_back(area.wing);
    ways.ways.push_back(std::move(way));
  }
  return ways;
}

std::vector<std::string> CreatureGround::Check(const live_events::Ways& ways) const {
  std::vector<std::string> problems;
  for (const live_events::Way& way : ways.ways) {
    const std::string wing = way.open.empty() ? "" : way.open.front();
    for (std::size_t i = 1; i < way.points.size(); ++i) {
      if (IsLineFree(way.points[i - 1], way.points[i], wing)) continue;
      problems.push_back(fmt::format("{}: a creature would run into something near {:.1f}, {:.1f}", way.id,
                                     way.points[i].x, way.points[i].y));
    }
  }
  // There must be a way for the creature of the lobby, one for that of each open wing, and one for the next creature to
  // appear.
  for (std::size_t open = 0; open + 1 < _wings.size(); ++open) {
    const auto free = std::ranges::count_if(ways.ways, [&](const live_events::Way& way) {
      const auto opened = std::ranges::find(_wings, way.open.empty() ? "" : way.open.front()) - _wings.begin();
      return opened <= static_cast<std::ptrdiff_t>(open);
    });
    if (free < static_cast<std::ptrdiff_t>(open) + 2) {
      problems.push_back(fmt::format("creatures have only {} ways while {} wings are open", free, open));
    }
  }
  return problems;
}

}  // namespace game
