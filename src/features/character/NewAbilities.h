#pragma once

#include "economy/balance/PlayerData.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;
}
namespace game::character {

/// Registers the abilities as rewards, so that the popup of rewards can show them.
void RegisterAbilities();

/// "You clean 25% faster": counts all that the levels of the ability up to `level` add.
std::string DescribeAbility(const PlayerAbilityInfo& ability, int level);

/// Presents the abilities that came between two levels of the character, one after another, each with its effect in the
/// hotel. Then the character's popup opens again.
engine::Task<> PresentNewAbilities(GameSession& hotel, int levelBefore, int level);

}  // namespace game::character
