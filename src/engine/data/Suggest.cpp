/*
 * Measures the edit distance from a misspelt name to each known one and words the nearest as a
 * message ending, unless all are too far off.
 */
#include "engine/data/Suggest.h"

#include <fmt/core.h>

#include <algorithm>
#include <cctype>
#include <numeric>
#include <utility>

namespace engine {

namespace {

/// How many letters must be added, dropped or changed to turn one name into the other, ignoring case.
std::size_t Distance(std::string_view a, std::string_view b) {
  const auto lower = [](char c) { return std::tolower(static_cast<unsigned char>(c)); };
  std::vector<std::size_t> row(b.size() + 1);
  std::iota(row.begin(), row.end(), 0);
  for (std::size_t i = 0; i < a.size(); ++i) {
    // One row is overwritten in place, so `corner` keeps the previous row's diagonal value, which
    // a changed letter builds on.
    std::size_t corner = std::exchange(row[0], i + 1);
    for (std::size_t j = 0; j < b.size(); ++j) {
      const std::size_t changed = corner + (lower(a[i]) == lower(b[j]) ? 0 : 1);
      corner = row[j + 1];
      row[j + 1] = std::min({row[j + 1] + 1, row[j] + 1, changed});
    }
  }
  return row.back();
}

}  // namespace

std::string Suggest(std::string_view name, const std::vector<std::string_view>& known) {
  std::string_view best;
  std::size_t bestDistance = 1 + name.size() / 3;
  for (const std::string_view other : known) {
    const std::size_t distance = Distance(name, other);
    // The first match may equal the limit, later ones must be nearer, so ties keep the earlier
    // name; "price" allows 1 + 5 / 3 = 2 edits.
    if (distance >= bestDistance + (best.empty() ? 1 : 0)) continue;
    best = other;
    bestDistance = distance;
  }
  return best.empty() ? "" : fmt::format("; did you mean \"{}\"?", best);
}

}  // namespace engine
