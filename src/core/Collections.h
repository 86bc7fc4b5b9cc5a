#pragma once

#include <vector>

#include "engine/base/OrderedMap.h"

namespace game {

/// Adds to the total of a key, which starts at 0.
template <class Key, class Number>
void AddOrCreate(engine::OrderedMap<Key, Number>& map, const Key& key, Number amount) {
  map[key] += amount;
}

template <class Key, class Number>
void AddRange(engine::OrderedMap<Key, Number>& map, const engine::OrderedMap<Key, Number>& other) {
  for (const auto& [key, amount] : other) AddOrCreate(map, key, amount);
}

/// The value of the key, added first when it is missing.
template <class Key, class Value>
Value& GetOrCreate(engine::OrderedMap<Key, Value>& map, const Key& key, Value value) {
  if (Value* found = map.Find(key)) return *found;
  return map[key] = std::move(value);
}

/// A random whole number from `min` up to, not including, `max` that is none of `exclusions`; -1, with a warning, when
/// none is left.
int NextWithExclusion(const std::vector<int>& exclusions, int min, int max);

}  // namespace game
