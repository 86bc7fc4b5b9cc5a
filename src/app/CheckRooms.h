#pragma once

#include <string>
#include <vector>

namespace engine {
class Assets;
}
namespace game {

/// Finds designs of rooms that promise what they don't pay.
std::vector<std::string> CheckRooms(engine::Assets& assets);

}  // namespace game
