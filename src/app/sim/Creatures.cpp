#include "app/sim/Creatures.h"

#include "core/ServiceLocator.h"
#include "features/live_events/hunt/Hunt.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"

namespace sim {

namespace {

constexpr float kRunsBy = 7;    // metres within which the bot goes after a creature
constexpr float kHasMoved = 1;  // metres that a creature may run before the bot looks for a new way to it

}  // namespace

void AddCreatures(const game::Hotel&, engine::vec3 from, std::vector<Chore>& chores) {
  using game::live_events::LiveEvents;
  const auto* hunt = game::The<game::GameSession>().GetNode().Get<game::live_events::Hunt>();
  if (!hunt || game::The<LiveEvents>().Tools() <= 0) return;
  for (const auto& creature : hunt->Creatures()) {
    if (!creature || creature->IsCaught()) continue;
    const engine::vec3 place = creature->GetNode().Position();
    if (glm::distance(place, from) > kRunsBy) continue;
    chores.push_back({{place.x, 0, place.z}, [creature, place] {
                        return creature && !creature->IsCaught() && game::The<LiveEvents>().Tools() > 0 &&
                               glm::distance(creature->GetNode().Position(), place) < kHasMoved;
                      }});
  }
}

}  // namespace sim
