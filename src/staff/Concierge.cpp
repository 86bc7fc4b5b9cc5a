/*
 * Tells a player from hired staff by looking for a PlayerCharacter through GetAbove.
 */
#include "staff/Concierge.h"

#include "engine/scene/Node.h"
#include "player/PlayerCharacter.h"

namespace staff {

bool Concierge::IsPlayer() const { return GetNode().GetAbove<player::PlayerCharacter>() != nullptr; }

}  // namespace staff
