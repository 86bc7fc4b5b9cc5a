#pragma once

#include <cstdint>
#include <utility>

#include "core/ServiceLocator.h"
#include "engine/scene/Node.h"
#include "ui/UIController.h"

namespace sim {

/// The first active component of this class in the interface, if any. Cached until something there changes, so it can
/// be called in each step.
template <class T>
T* FindOnScreen() {
  static engine::Ref<T> found;
  static std::pair<std::uint64_t, unsigned> seen;
  const auto* interface = game::ServiceLocator<game::UIController>::Get();
  if (!interface) return nullptr;
  const engine::Node& screen = interface->GetNode();
  const std::pair now(screen.Id(), screen.TreeVersion());
  if (std::exchange(seen, now) != now) found = screen.GetBelow<T>();
  return found.Get();
}

}  // namespace sim
