/*
 * Tells the player from hired staff by looking for a PlayerCharacter above the node.
 */
#include "hotel/staff/Concierge.h"

#include "engine/scene/Node.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

bool Concierge::IsPlayer() const { return GetNode().GetAbove<PlayerCharacter>() != nullptr; }

}  // namespace game
