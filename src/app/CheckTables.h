#pragma once

#include <string>
#include <vector>

namespace game {

/// Finds contradictions between tables: products and their prices, hotels, conditions, remote keys and ids. Also finds
/// letters that the fonts lack. The game must have started.
std::vector<std::string> CheckTables();

}  // namespace game
