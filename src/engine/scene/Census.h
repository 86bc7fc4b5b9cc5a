#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

/// For who searches a large tree by class again and again. It looks through the tree only after a change, once for all
/// classes, and asks one component of each kind what it is.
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

  std::pair<std::uint64_t, unsigned> _taken;  // of which tree, and its version
  std::vector<std::vector<Counted>> _kinds;   // by the number of the type
  int _count = 0;
};

}  // namespace engine
