#include "app/PlayerGround.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/nav/Navigation.h"
#include "engine/physics/Physics.h"
#include "hotel/HotelRoot.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

using engine::vec2;
using engine::vec3;

namespace {

constexpr float kStep = 0.25f;  // metres
constexpr int kFar = 280;       // steps to each side: the world goes on
constexpr int kSide = 2 * kFar + 1;

vec2 OnGround(vec3 place) { return {place.x, place.z}; }

}  // namespace

PlayerGround::PlayerGround(const HotelRoot& hotel) : _hotel(hotel) {
  const auto& body = hotel.playerCharacter->GetNode().Need<engine::CharacterController>();
  const vec2 start = OnGround(hotel.spawnPlayerPosition->Position());
  std::vector<char> isKnown(kSide * kSide);
  const auto reach = [&](vec2 place) {
    const glm::ivec2 cell = glm::ivec2(glm::round((place - start) / kStep)) + kFar;
    if (cell.x < 0 || cell.y < 0 || cell.x >= kSide || cell.y >= kSide) return;
    if (!std::exchange(isKnown[cell.y * kSide + cell.x], true)) _places.push_back(place);
  };
  reach(start);
  for (std::size_t i = 0; i < _places.size(); ++i) {
    const vec3 from(_places[i].x, 0, _places[i].y);
    for (const vec3 way : {vec3(kStep, 0, 0), vec3(-kStep, 0, 0), vec3(0, 0, kStep), vec3(0, 0, -kStep)}) {
      reach(OnGround(engine::App::Get().physics.Slide(from, way, body.radius, body.height)));
    }
  }
}

bool PlayerGround::IsReachedNear(vec3 place, float distance) const {
  return std::ranges::any_of(_places, [&](vec2 each) { return glm::distance(each, OnGround(place)) < distance; });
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
