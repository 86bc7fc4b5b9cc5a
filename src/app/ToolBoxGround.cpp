/*
 * Rates points on the lobby's floor by their distance to whatever is in the way. The constructor
 * gathers the obstacles once, from the hotel as it stands then: lines along which creatures and
 * people move, and points where the player stops. RoomAt turns them into a single number; Plan
 * searches a grid with it and Check applies it to one given place, so both follow the same rules.
 * The CreatureGround is held by reference and must outlive this object.
 */
#include "app/ToolBoxGround.h"

#include <fmt/core.h>

#include <algorithm>
#include <limits>
#include <optional>

#include "app/CreatureGround.h"
#include "engine/App.h"
#include "engine/nav/Navigation.h"
#include "features/hotel_offers/HotelOffersController.h"
#include "hotel/HotelRoot.h"
#include "hotel/guests/Reception.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"

namespace game {

using engine::vec2;
using engine::vec3;

namespace {

constexpr float kRoom = 0.9f;  // metres around the middle of the box that must be free
constexpr float kFromCreatures = 1, kFromPeople = 1, kFromStops = 2;
constexpr float kEnough = 2;                      // metres to spare before the nearest obstacle; more is no better
constexpr float kNearest = 2.5f, kFarthest = 12;  // metres from where the player begins; the farthest along each axis
constexpr float kLobby = 10.8f;                   // depth of the lobby, without the doors to the wings
constexpr float kStep = 0.25f;
constexpr float kNear = 2;  // metres at most from a desk or the middle of a room to floor that can be walked on

vec2 OnGround(vec3 place) { return {place.x, place.z}; }

// Beyond the end of a segment the end itself counts: for a line from (0, 0) to (4, 0), the place
// (6, 0) gives 24 / 16, clamped to 1, and so a distance of 2. A line with fewer than two points
// has no segments and yields the largest float, which means it is never in the way.
float DistanceTo(const std::vector<vec2>& line, vec2 place) {
  float nearest = std::numeric_limits<float>::max();
  for (std::size_t i = 1; i < line.size(); ++i) {
    const vec2 way = line[i] - line[i - 1];
    // The lower limit for the squared length avoids a division by zero when two points in a row
    // are equal.
    const float along =
        std::clamp(glm::dot(place - line[i - 1], way) / std::max(glm::dot(way, way), 1e-6f), 0.0f, 1.0f);
    nearest = std::min(nearest, glm::distance(place, line[i - 1] + along * way));
  }
  return nearest;
}

float DistanceTo(const std::vector<std::vector<vec2>>& lines, vec2 place) {
  float nearest = std::numeric_limits<float>::max();
  for (const auto& line : lines) nearest = std::min(nearest, DistanceTo(line, place));
  return nearest;
}

}  // namespace

ToolBoxGround::ToolBoxGround(const HotelRoot& hotel, const CreatureGround& ground, const live_events::Ways& creatures)
    : _ground(ground), _start(OnGround(hotel.spawnPlayerPosition->Position())) {
  for (const live_events::Way& way : creatures.ways) _creatures.push_back(way.points);
  for (const auto* offer : hotel.GetNode().GetAllBelow<hotel_offers::OfferPlace>()) {
    _stops.push_back(OnGround(offer->GetNode().Position()));
  }
  for (const auto* money : hotel.GetNode().GetAllBelow<StackOfMoney>()) {
    _stops.push_back(OnGround(money->GetNode().Position()));
  }
  _stops.push_back(OnGround(hotel.reseption->zone->GetNode().Position()));
  AddPeople(hotel);
}

/// Guests come from the street to the desks, stand in line there, and go on to their rooms; the player follows them.
void ToolBoxGround::AddPeople(const HotelRoot& hotel) {
  const auto walk = [this](vec3 from, vec3 to) {
    const auto& floor = engine::App::Get().navigation;
    Line way;
    // Desks and the middles of rooms may be blocked, so both ends are first moved to floor nearby.
    // A way without such floor at either end is left out silently.
    const auto start = floor.FindNear(from, kNear), end = floor.FindNear(to, kNear);
    if (!start || !end) return;
    for (const vec3 corner : floor.FindPath(*start, *end)) way.push_back(OnGround(corner));
    _people.push_back(std::move(way));
  };
  const Reception& reception = *hotel.reseption;
  for (const auto& desk : reception.positions) {
    _stops.push_back(OnGround(reception.GetConciergePosition(desk.Id).Position()));
    const engine::Node& first = *desk.transform;
    // The line of guests runs against the desk's Right axis and has one gap fewer than guests: 5
    // guests at 0.8 m reach 3.2 m.
    const vec3 last = first.Position() - first.Right() * reception.distanceBetweenCustomer *
                                             static_cast<float>(reception.maxQueueLength - 1);
    _people.push_back({OnGround(first.Position()), OnGround(last)});
    walk(hotel.mainEntrance->Position(), first.Position());
    for (const auto& wing : hotel.Rooms->Hallways()) {
      for (const auto& room : wing->appartments) {
        walk(first.Position(), room->GetNode().Position());
        walk(reception.zone->GetNode().Position(), room->GetNode().Position());
      }
    }
  }
}

bool ToolBoxGround::IsInTheWay(vec2 place) const { return DistanceTo(_people, place) < kFromPeople; }

float ToolBoxGround::RoomAt(vec2 place) const {
  // The tightest obstacle decides, after its own required distance is taken off: 3 m from people,
  // 2.5 m from creatures and 2.2 m from a stop leave 2, 1.5 and 0.2, so the result is 0.2.
  float room = std::min(DistanceTo(_creatures, place) - kFromCreatures, DistanceTo(_people, place) - kFromPeople);
  for (const vec2 stop : _stops) room = std::min(room, glm::distance(stop, place) - kFromStops);
  const bool isInLobby = place.y < kLobby && glm::distance(place, _start) > kNearest;
  // -1 rules a place out however far the obstacles are. The floor is only looked up for places
  // that pass the test before it.
  return isInLobby && _ground.IsFreeAround(place, kRoom) ? room : -1;
}

live_events::ToolBoxPlace ToolBoxGround::Plan() const {
  constexpr float kWorthOfMetre = 0.15f;
  std::optional<vec2> best;
  float most = 0;
  for (float x = -kFarthest; x <= kFarthest; x += kStep) {
    for (float y = -kFarthest; y <= kFarthest; y += kStep) {
      // Rounding puts the places on multiples of 0.25 m wherever the player starts: 1.1 + 0.5 =
      // 1.6 becomes 1.5.
      const vec2 place = glm::round((_start + vec2(x, y)) / kStep) * kStep;
      const float room = RoomAt(place);
      // Each metre from the start costs 0.15, and space beyond 2 m earns nothing: 3 m to spare at
      // a distance of 4 m is worth 2 - 0.6 = 1.4.
      const float worth = std::min(room, kEnough) - kWorthOfMetre * glm::distance(place, _start);
      // Worth may be negative, so the first allowed place is taken whatever it is worth. On a tie
      // the earlier one stays.
      if (room < 0 || (best && worth <= most)) continue;
      best = place;
      most = worth;
    }
  }
  if (!best) throw std::runtime_error("there is no place for the box with tools");
  return {*best};
}

std::vector<std::string> ToolBoxGround::Check(const live_events::ToolBoxPlace& place) const {
  if (RoomAt(place.place) >= 0) return {};
  return {fmt::format("the box with tools would be in the way at {:.2f}, {:.2f}", place.place.x, place.place.y)};
}

}  // namespace game
