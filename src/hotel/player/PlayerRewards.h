#pragma once

namespace game {

/// Registers skins, and vehicles for a while or for ever, as rewards.
void RegisterPlayerRewards();

}  // namespace game
