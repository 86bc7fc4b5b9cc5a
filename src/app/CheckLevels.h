#pragma once

#include <string>
#include <vector>

namespace game {
class HotelRoot;

/// Buys everything in a new hotel, level by level, but only what is really for sale: by its balance, by the conditions
/// of its prefabs, and with goods that can be fetched. Reports the level at which a player gets stuck for want of
/// stars; if there is none, reports whatever is never for sale.
std::vector<std::string> CheckLevels(HotelRoot& hotel);

}  // namespace game
