#pragma once

namespace game {

/// Skins, and vehicles for a while or for ever.
void RegisterPlayerRewards();

}  // namespace game
