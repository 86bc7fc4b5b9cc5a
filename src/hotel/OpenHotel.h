#pragma once

#include "engine/task/Task.h"

namespace game {
class GameSession;

/// Starts the hotel in the session's scene. Ends once it can be played.
engine::Task<> OpenHotel(GameSession& session);

}  // namespace game
