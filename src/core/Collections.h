#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace game {

/// Contains(rooms, id), or by a member: Contains(rooms, id, &Room::id).
template <class List, class Value, class Member = std::identity>
bool Contains(const List& list, const Value& value, Member member = {}) {
  return std::ranges::find(list, value, member) != list.end();
}

template <class List, class Value>
void AddOnce(List& list, const Value& value) {
  if (!Contains(list, value)) list.push_back(value);
}

/// The first row whose member has this value, or null.
template <auto member, class Row, class Value>
const Row* FindRow(const std::vector<Row>& rows, const Value& value) {
  const auto found = std::ranges::find(rows, value, member);
  return found == rows.end() ? nullptr : &*found;
}
template <auto member, class Row, class Value>
Row* FindRow(std::vector<Row>& rows, const Value& value) {
  return const_cast<Row*>(FindRow<member>(std::as_const(rows), value));
}
template <auto member, class Row, class Value>
Row& FindOrAddRow(std::vector<Row>& rows, const Value& value) {
  if (Row* row = FindRow<member>(rows, value)) return *row;
  Row& added = rows.emplace_back();
  added.*member = value;
  return added;
}

/// Adds to the total of a key, which starts at 0.
template <class Key, class Number>
void AddOrCreate(engine::OrderedMap<Key, Number>& map, const Key& key, Number amount) {
  map[key] += amount;
}

template <class Key, class Number>
void AddRange(engine::OrderedMap<Key, Number>& map, const engine::OrderedMap<Key, Number>& other) {
  for (const auto& [key, amount] : other) AddOrCreate(map, key, amount);
}

/// A random whole number from `min` up to, not including, `max` that is none of `exclusions`; -1, with a warning, when
/// none is left.
int NextWithExclusion(const std::vector<int>& exclusions, int min, int max);

}  // namespace game
