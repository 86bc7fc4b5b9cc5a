#pragma once

namespace game {

/// Makes and registers the game's services in a fixed order, then those of the features. The configuration, the saved
/// game and the wallet must be there already. All live to the end of the game; everybody fetches them with `The<T>()`.
void CreateServices();

}  // namespace game
