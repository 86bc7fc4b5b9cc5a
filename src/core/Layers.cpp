#include "core/Layers.h"

#include "engine/App.h"
#include "engine/physics/Physics.h"

namespace game {

void DeclareLayers() {
  // A character has several colliders of different sizes, each on a layer that meets only what that collider is for.
  constexpr const char* kMeetings[][2] = {
      {"Body", "Zone"},      // people on floor zones
      {"Body", "Creature"},  // people and what can be caught
      {"CleaningReach", "CleaningZone"},
      {"MoneyReach", "Money"},       // bills and stacks
      {"ItemHolder", "ItemHolder"},  // characters that carry things; shelves, tables, bins
  };
  for (const auto& [one, other] : kMeetings) engine::App::Get().physics.LetMeet(one, other);
}

}  // namespace game
