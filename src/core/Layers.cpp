#include "core/Layers.h"

#include "engine/App.h"
#include "engine/physics/Physics.h"

namespace game {

void DeclareLayers() {
  // One character carries several colliders of different size; each layer of it meets its own things only.
  constexpr const char* kMeetings[][2] = {
      {"Body", "Zone"},      // people on floor zones
      {"Body", "Creature"},  // people and what can be caught
      {"CleaningReach", "CleaningZone"},
      {"MoneyReach", "Money"},       // bills and stacks
      {"ItemHolder", "ItemHolder"},  // whoever carries, and shelves, tables, bins
  };
  for (const auto& [one, other] : kMeetings) engine::App::Get().physics.LetMeet(one, other);
}

}  // namespace game
