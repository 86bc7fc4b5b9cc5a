#include "engine/scene/Census.h"

namespace engine {

void Census::Take(const Node& root) {
  const std::pair now(root.Id(), root.TreeVersion());
  if (std::exchange(_taken, now) == now) return;
  _count = 0;
  for (auto& [type, kind] : _kinds) kind.clear();
  Count(root);
}

void Census::Count(const Node& node) {
  if (!node.IsActive()) return;
  for (const auto& component : node.Components()) _kinds[&component->Type()].push_back({_count++, component.get()});
  for (const auto& child : node.Children()) Count(*child);
}

}  // namespace engine
