/*
 * Lists the components of active nodes by type, numbered in tree order, and keeps these lists
 * until the root's id or tree version differs from the last count.
 */
#include "engine/scene/Census.h"

namespace engine {

void Census::Take(const Node& root) {
  const std::pair now(root.Id(), root.TreeVersion());
  if (std::exchange(_taken, now) == now) return;
  _count = 0;
  for (auto& kind : _kinds) kind.clear();
  _kinds.resize(detail::kMostComponentTypes);
  Count(root);
}

void Census::Count(const Node& node) {
  if (!node.IsActive()) return;
  for (const auto& component : node.Components()) {
    _kinds[component->Type().number].push_back({_count++, component.get()});
  }
  for (const auto& child : node.Children()) Count(*child);
}

}  // namespace engine
