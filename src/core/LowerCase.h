#pragma once

#include <string>
#include <string_view>

namespace game {

/// For ids and names of values, which are plain letters.
inline std::string ToLower(std::string_view id) {
  std::string lower(id);
  for (char& letter : lower) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return lower;
}

}  // namespace game
