#pragma once

#include "economy/balance/PlayerData.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;
}
namespace game::character {

/// So that the popup of rewards can show them.
void RegisterAbilities();

/// "You clean 25% faster", with all that the first levels of the ability add.
std::string DescribeAbility(const PlayerAbilityInfo& ability, int level);

/// Presents the abilities that came between two levels of the character, one after another, and how each one looks in
/// the hotel; then the player is back at his character.
engine::Task<> PresentNewAbilities(GameSession& hotel, int levelBefore, int level);

}  // namespace game::character
