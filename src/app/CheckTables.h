#pragma once

#include <string>
#include <vector>

namespace game {

/// What one table says of another: products and their prices, hotels, conditions, remote keys and ids, and letters that
/// the fonts lack. The game must have started.
std::vector<std::string> CheckTables();

}  // namespace game
