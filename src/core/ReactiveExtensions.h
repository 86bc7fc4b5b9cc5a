#pragma once

#include <functional>

#include "core/ReactiveDictionary.h"
#include "engine/base/Date.h"

namespace game {

/// Calls `action` once after a delay in game time; disposing the handle before that cancels the call. Without a delay
/// the call runs at once, and there is no handle.
DisposablePtr DelayedCall(std::function<void()> action, float delaySec);
DisposablePtr DelayedCall(std::function<void()> action, engine::TimeSpan delay);

/// A plain copy of a reactive dictionary that follows what is added and removed until its two handles are disposed.
/// Replaced values are not followed.
template <class Key, class Value>
struct CachedDictionary {
  std::shared_ptr<engine::OrderedMap<Key, Value>> dictionary;
  DisposablePtr added;
  DisposablePtr removed;
};

template <class Key, class Value>
CachedDictionary<Key, Value> CreateCachedDictionary(ReactiveDictionary<Key, Value>& source) {
  auto copy = std::make_shared<engine::OrderedMap<Key, Value>>(source.Pairs());
  auto added = source.ObserveAdd([copy](Key key, Value value) { (*copy)[key] = std::move(value); });
  auto removed = source.ObserveRemove([copy](Key key, Value) { copy->Remove(key); });
  return {std::move(copy), std::move(added), std::move(removed)};
}

}  // namespace game
