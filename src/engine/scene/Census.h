#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

/// Speeds up repeated searches of a large tree for components of a class. It walks the tree only after a change, once
/// for all classes, and then checks the class of one component of each type.
class Census {
 public:
  /// What `GetAllBelow` would find, in the same order.
  template <class T>
  std::vector<T*> All(const Node& root) {
    Take(root);
    std::vector<std::pair<int, T*>> found;
    for (const auto& kind : _kinds) {
      if (kind.empty() || !As<T>(*kind.front().component)) continue;
      for (const auto& [number, component] : kind) found.emplace_back(number, As<T>(*component));
    }
    std::ranges::sort(found);
    std::vector<T*> all;
    all.reserve(found.size());
    for (const auto& each : found) all.push_back(each.second);
    return all;
  }

 private:
  struct Counted {
    int number;
    Component* component;
  };
  void Take(const Node& root);
  void Count(const Node& node);

  std::pair<std::uint64_t, unsigned> _taken;  // id and version of the tree that was counted last
  std::vector<std::vector<Counted>> _kinds;   // by the number of the component type
  int _count = 0;
};

}  // namespace engine
