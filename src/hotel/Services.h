#pragma once

namespace game {

/// Makes and registers all services, those of the house first, in their fixed order. They live to the end of the game;
/// everybody fetches them with `The<T>()`.
void CreateServices();

}  // namespace game
