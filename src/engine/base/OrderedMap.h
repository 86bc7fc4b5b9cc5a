#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace engine {

/// A small map that keeps the order in which keys were added: the game's behaviour depends on that order.
template <class Key, class Value>
class OrderedMap {
 public:
  using Pair = std::pair<Key, Value>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Pair> pairs) : _pairs(pairs) {}

  Value* Find(const Key& key) {
    const auto it = std::ranges::find(_pairs, key, &Pair::first);
    return it == _pairs.end() ? nullptr : &it->second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(const Key& key) const { return Find(key) != nullptr; }

  /// The value of the key, added with a default when missing.
  Value& operator[](const Key& key) {
    if (Value* value = Find(key)) return *value;
    return _pairs.emplace_back(key, Value{}).second;
  }
  bool Remove(const Key& key) {
    return std::erase_if(_pairs, [&](const Pair& pair) { return pair.first == key; }) > 0;
  }
  void Clear() { _pairs.clear(); }
  void Reserve(std::size_t count) { _pairs.reserve(count); }

  std::size_t Size() const { return _pairs.size(); }
  bool IsEmpty() const { return _pairs.empty(); }
  auto begin() { return _pairs.begin(); }
  auto end() { return _pairs.end(); }
  auto begin() const { return _pairs.begin(); }
  auto end() const { return _pairs.end(); }

  friend bool operator==(const OrderedMap&, const OrderedMap&) = default;

 private:
  std::vector<Pair> _pairs;
};

}  // namespace engine
