#pragma once

#include "core/ReactiveChain.h"
#include "engine/base/OrderedMap.h"

namespace game {

/// A map in the order of adding that raises events for each pair that is added or removed, but not when a value is
/// replaced.
template <class Key, class Value>
class ReactiveDictionary {
 public:
  const engine::OrderedMap<Key, Value>& Pairs() const { return _pairs; }
  const Value* Find(const Key& key) const { return _pairs.Find(key); }

  /// Adds or replaces.
  void Set(const Key& key, Value value) {
    if (Value* current = _pairs.Find(key)) {
      *current = std::move(value);
    } else {
      _pairs[key] = value;
      _added.Deliver(key, std::move(value));
    }
  }
  bool Remove(const Key& key) {
    const Value* current = _pairs.Find(key);
    if (!current) return false;
    const Key removedKey = key;  // `key` may point into the removed pair
    Value old = *current;
    _pairs.Remove(removedKey);
    _removed.Deliver(removedKey, std::move(old));
    return true;
  }

  DisposablePtr ObserveAdd(engine::Handler<Key, Value> handler) { return _added.Subscribe(std::move(handler)); }
  DisposablePtr ObserveRemove(engine::Handler<Key, Value> handler) { return _removed.Subscribe(std::move(handler)); }

 private:
  engine::OrderedMap<Key, Value> _pairs;
  ReactiveChain<Key, Value> _added;
  ReactiveChain<Key, Value> _removed;
};

}  // namespace game
