#pragma once

#include "engine/task/Task.h"

namespace game {

/// Makes and registers all services, those of the house first, in their fixed order. They live to the end of the game;
/// everybody fetches them with `The<T>()`.
engine::Task<> CreateServices();

}  // namespace game
