#pragma once

#include <string>
#include <vector>

namespace engine {
class Assets;
}
namespace game {

/// Finds what would cost a player money without asking: designs that promise what they don't pay, and price tags on
/// which one has to stand while working.
std::vector<std::string> CheckRooms(engine::Assets& assets);

}  // namespace game
