#pragma once

#include <utility>
#include <vector>

#include "engine/scene/Census.h"
#include "hotel/Hotel.h"

namespace sim {

inline engine::Census census;

/// All active components of a class in the hotel; cached, since a bot asks for them in each step.
template <class T>
const std::vector<engine::Ref<T>>& All(const game::Hotel& hotel) {
  static std::vector<engine::Ref<T>> found;
  static std::pair<std::uint64_t, unsigned> seen;
  const std::pair now(hotel.GetNode().Id(), hotel.GetNode().TreeVersion());
  if (std::exchange(seen, now) == now) return found;
  const auto all = census.All<T>(hotel.GetNode());
  found.assign(all.begin(), all.end());
  return found;
}

}  // namespace sim
