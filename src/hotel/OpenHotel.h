#pragma once

#include "engine/task/Task.h"

namespace game {
class GameSession;

/// Brings up the hotel in whose scene the session stands. Ready once it can be played.
engine::Task<> OpenHotel(GameSession& session);

}  // namespace game
