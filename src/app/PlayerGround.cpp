#include "app/PlayerGround.h"

#include <algorithm>
#include <functional>
#include <unordered_set>

#include "engine/App.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Volume.h"
#include "hotel/HotelRoot.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

using engine::vec2;
using engine::vec3;

namespace {

constexpr float kStep = 0.25f;  // metres
constexpr float kCell = 0.24f;  // less than a step, so that each step ends in another cell
constexpr int kFar = 280;       // cells from the player's start to each edge of the grid; places beyond it are ignored
constexpr int kSide = 2 * kFar + 1;
constexpr int kTooFar = -1;
constexpr vec2 kWays[] = {{kStep, 0}, {-kStep, 0}, {0, kStep}, {0, -kStep}};
constexpr float kHair = 0.001f;                     // metres; closer places count as the same
constexpr float kNarrowest = 1.8f, kWidest = 3.8f;  // metres between the posts of a door
constexpr float kBeside = 0.7f;                     // metres from a post to where the player starts, along the wall
constexpr float kBefore = 0.55f;                    // metres from the wall's centre line to where he starts
constexpr float kFrame = 0.07f;                     // metres that the player walks in one frame
constexpr int kPull = 100;                          // frames for which he is pulled through a door

vec2 OnGround(vec3 place) { return {place.x, place.z}; }

/// One post of a door, and the way from there to the other. Each door is listed twice, once from each post.
struct Door {
  vec2 post, way;
};

std::vector<Door> FindDoors() {
  std::vector<vec2> posts;
  engine::App::Get().physics.ForEachSolid([&posts](const engine::Volume& solid) {
    if (solid.radius > 0) posts.push_back(solid.center);
  });
  std::vector<Door> doors;
  for (const vec2 post : posts) {
    for (const vec2 other : posts) {
      const vec2 way = other - post, size = glm::abs(way);
      const bool isStraight = std::min(size.x, size.y) < 0.1f;
      if (isStraight && glm::length(way) > kNarrowest && glm::length(way) < kWidest) doors.push_back({post, way});
    }
  }
  return doors;
}

}  // namespace

PlayerGround PlayerGround::Explore(const HotelRoot& hotel) {
  PlayerGround ground(hotel);
  for (std::size_t i = 0; i < ground._places.size(); ++i) {
    const vec2 from = ground._places[i];
    for (const vec2 way : kWays) {
      const vec2 place = ground.Pull(from, way);
      const int cell = ground.CellOf(place);
      if (cell != kTooFar && ground._known.emplace(cell, place).second) ground._places.push_back(place);
    }
  }
  return ground;
}

PlayerGround::PlayerGround(const HotelRoot& hotel)
    : _hotel(hotel), _body(hotel.playerCharacter->GetNode().Need<engine::CharacterController>()) {
  _places.push_back(OnGround(hotel.spawnPlayerPosition->Position()));
  _known.emplace(CellOf(_places[0]), _places[0]);
}

int PlayerGround::CellOf(vec2 place) const {
  const glm::ivec2 cell = glm::ivec2(glm::round((place - _places[0]) / kCell)) + kFar;
  return cell.x < 0 || cell.y < 0 || cell.x >= kSide || cell.y >= kSide ? kTooFar : cell.y * kSide + cell.x;
}

/// Whether the player can go from here straight to a known place nearby.
bool PlayerGround::IsKnown(vec2 place) const {
  const auto found = _known.find(CellOf(place));
  const vec2 known = found == _known.end() ? _places[0] : found->second;
  return glm::distance(place, known) < 2 * kStep && glm::distance(Pull(place, known - place), known) < kHair;
}

bool PlayerGround::LeadsBack(vec2 place) const {
  const auto toEntrance = [this](vec2 from) { return glm::distance(from, _places[0]); };
  std::vector<vec2> ahead{place};  // a heap: the place nearest to where the player begins first
  std::unordered_set<int> seen{kTooFar};
  while (!ahead.empty()) {
    std::ranges::pop_heap(ahead, std::greater(), toEntrance);
    const vec2 from = ahead.back();
    ahead.pop_back();
    if (IsKnown(from)) return true;
    for (const vec2 way : kWays) {
      const vec2 next = Pull(from, way);
      if (!seen.insert(CellOf(next)).second) continue;
      ahead.push_back(next);
      std::ranges::push_heap(ahead, std::greater(), toEntrance);
    }
  }
  return false;
}

std::optional<vec2> PlayerGround::FindTrap(std::vector<vec2> places) const {
  std::unordered_set<int> seen;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const vec2 from = places[i];
    if (IsKnown(from)) continue;
    if (!LeadsBack(from)) return from;  // even if its cell was seen: perhaps only a corner of the cell is a trap
    if (!seen.insert(CellOf(from)).second) continue;
    for (const vec2 way : kWays) places.push_back(Pull(from, way));
  }
  return std::nullopt;
}

std::vector<vec2> PlayerGround::PlacesIn(const engine::Bounds& area) const {
  constexpr int kDirections = 16;
  constexpr float kShort = 0.2f;  // metres from one place to the next
  const vec2 middle = OnGround(area.Center()), half = OnGround(area.Size()) / 2.0f;
  std::vector<vec2> places;
  for (int i = 0; i < kDirections; ++i) {
    const float angle = glm::radians(360.0f * static_cast<float>(i) / kDirections);
    vec2 place = middle;
    for (float way = 0; way < half.x + half.y; way += kShort) {
      place = Pull(place, kShort * vec2(std::cos(angle), std::sin(angle)));
      if (glm::any(glm::greaterThan(glm::abs(place - middle), half))) break;
      places.push_back(place);
    }
  }
  return places;
}

vec2 PlayerGround::Pull(vec2 from, vec2 way) const {
  return OnGround(engine::App::Get().physics.Slide({from.x, 0, from.y}, {way.x, 0, way.y}, _body.radius, _body.height));
}

bool PlayerGround::IsReachedNear(vec3 place, float distance) const {
  return std::ranges::any_of(_places, [&](vec2 each) { return glm::distance(each, OnGround(place)) < distance; });
}

std::vector<vec2> PlayerGround::StuckBesideDoors() const {
  std::vector<vec2> stuck;
  const auto isReached = [this](vec2 place) { return IsReachedNear({place.x, 0, place.y}, kStep); };
  for (const Door& door : FindDoors()) {
    const vec2 along = glm::normalize(door.way);
    for (const vec2 in : {vec2(-along.y, along.x), vec2(along.y, -along.x)}) {
      const vec2 start = door.post - along * kBeside - in * kBefore;
      if (!isReached(start) || !isReached(door.post + door.way / 2.0f)) continue;
      for (const float slant : {0.35f, 0.9f, 2.5f}) {
        const vec2 way = glm::normalize(in + along * slant) * kFrame;
        vec2 end = start;
        for (int i = 0; i < kPull; ++i) end = Pull(end, way);
        if (glm::dot(end - door.post, in) < 0) stuck.push_back(end);
      }
    }
  }
  return stuck;
}

std::vector<vec2> PlayerGround::Outside() const {
  const auto floors = _hotel.GetNode().GetAllBelow<engine::WalkableFloor>();
  std::vector<vec2> outside;
  std::ranges::copy_if(_places, std::back_inserter(outside), [&floors](vec2 place) {
    return std::ranges::none_of(floors, [place](const engine::WalkableFloor* floor) {
      const vec2 way = glm::abs(place - OnGround(floor->GetNode().Position()));
      return way.x <= floor->size.x / 2 && way.y <= floor->size.y / 2;
    });
  });
  return outside;
}

}  // namespace game
