/*
 * Looks up the player's character above this node on start; without one, `IsPlayer` is false.
 */
#include "hotel/upgrades/InteractionWithZone.h"

#include "engine/scene/Node.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

void InteractionWithZone::OnStarted() { _player = GetNode().GetAbove<PlayerCharacter>(); }

}  // namespace game
