#pragma once

#include <string>
#include <vector>

namespace game {
class HotelRoot;

/// Buys a new hotel from its first level on, only what is really for sale: by its balance, by the conditions of its
/// prefabs, and with goods that one can fetch. Names each level whose stars don't lead to the next one, and what is
/// never for sale.
std::vector<std::string> CheckLevels(HotelRoot& hotel);

}  // namespace game
