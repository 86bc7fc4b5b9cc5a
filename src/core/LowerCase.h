#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace game {

/// ASCII only, which is enough for ids and the names of values.
constexpr char ToLower(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 'a' - 'A') : letter;
}
inline std::string ToLower(std::string_view id) {
  std::string lower(id);
  for (char& letter : lower) letter = ToLower(letter);
  return lower;
}

/// Allocates no strings: some ids are looked up all the time.
inline bool IsSameInAnyCase(std::string_view id, std::string_view other) {
  return std::ranges::equal(id, other, [](char a, char b) { return ToLower(a) == ToLower(b); });
}

}  // namespace game
