#include "hotel/guests/MakingWay.h"

#include <algorithm>

#include "engine/physics/Physics.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/staff/Worker.h"

namespace game {

using engine::vec3;

namespace {

constexpr float kInSight = 11;                   // metres around the player
constexpr float kNoticed = 1.7f, kClose = 0.8f;  // metres apart at which walkers begin and finish stepping aside
constexpr float kAside = 0.32f;                  // metres; more would push their models into walls

struct Walker {
  vec3 place, velocity;
  Customer* guest;  // null for the player and the staff, who don't step aside
  vec3 aside{0};
};

/// The direction to the right of somebody who walks along `way`.
vec3 RightOf(vec3 way) { return glm::normalize(vec3(way.z, 0, -way.x)); }

/// Walkers who meet step apart, each to his right if they come head-on; those with the same direction go side by side.
void Part(Walker& one, Walker& other) {
  const vec3 between = one.place - other.place;
  if (std::abs(between.x) >= kNoticed || std::abs(between.z) >= kNoticed) return;  // rules out most pairs cheaply
  const vec3 meeting = one.velocity - other.velocity;
  vec3 way = glm::length(meeting) > 1 ? meeting : one.velocity;
  way.y = 0;
  if (glm::length(way) < 0.1f) return;  // both stand
  const vec3 right = RightOf(way);
  const float apart = glm::dot(between, right);
  const float missing = std::clamp(1 - std::abs(apart) / (2 * kAside), 0.0f, 1.0f);
  const float nearness = std::clamp((kNoticed - glm::length(between)) / (kNoticed - kClose), 0.0f, 1.0f);
  const vec3 step = right * (apart < -0.1f ? -1.0f : 1.0f) * kAside * missing * nearness;
  one.aside += step;
  other.aside -= step;
}

}  // namespace

void LetGuestsMakeWay(const Hotel& hotel, const std::vector<engine::Ref<Customer>>& guests) {
  if (!hotel.playerCharacter) return;
  const vec3 middle = hotel.playerCharacter->GetNode().Position();
  std::vector<Walker> walkers{{middle, hotel.playerCharacter->movement->controller->Velocity(), nullptr}};
  const auto isSeen = [&](const AIMovement& movement, Customer* guest) {
    const vec3 place = movement.GetNode().Position();
    if (glm::distance(place, middle) >= kInSight) return false;
    walkers.push_back({place, movement.agent->Velocity(), guest});
    return true;
  };
  for (const auto& worker : hotel.staff) {
    if (worker) isSeen(*worker->movement, nullptr);
  }
  for (const auto& guest : guests) {
    if (guest && !isSeen(guest->Movement(), guest.Get())) guest->StepAside(vec3(0));
  }
  for (auto one = walkers.begin(); one != walkers.end(); ++one) {
    for (auto other = one + 1; other != walkers.end(); ++other) Part(*one, *other);
  }
  for (const Walker& walker : walkers) {
    const float length = glm::length(walker.aside);
    if (walker.guest) walker.guest->StepAside(length > kAside ? walker.aside * (kAside / length) : walker.aside);
  }
}

}  // namespace game
