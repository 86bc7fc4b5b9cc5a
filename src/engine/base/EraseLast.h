#pragma once

#include <algorithm>
#include <vector>

namespace engine {

/// Removes the last element equal to `one`, if any. For long lists in which the newest is usually the first to go.
template <class T>
void EraseLast(std::vector<T>& all, const std::type_identity_t<T>& one) {
  const auto found = std::find(all.rbegin(), all.rend(), one);
  if (found != all.rend()) all.erase(std::next(found).base());
}

}  // namespace engine
