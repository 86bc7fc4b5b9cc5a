/*
 * Finds the player's character above its node once, at the start, and keeps it.
 */
#include "progression/InteractionWithZone.h"

#include "engine/scene/Node.h"
#include "player/PlayerCharacter.h"

namespace progression {

void InteractionWithZone::OnStarted() { _player = GetNode().GetAbove<player::PlayerCharacter>(); }

}  // namespace progression
