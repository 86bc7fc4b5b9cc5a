#pragma once

#include <algorithm>
#include <vector>

namespace engine {

/// Takes out the last of these, if there is one. For long lists in which who came last is the first to go.
template <class T>
void EraseLast(std::vector<T>& all, const std::type_identity_t<T>& one) {
  const auto found = std::find(all.rbegin(), all.rend(), one);
  if (found != all.rend()) all.erase(std::next(found).base());
}

}  // namespace engine
