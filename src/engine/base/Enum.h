#pragma once

#include <optional>
#include <span>
#include <string_view>

namespace engine {

struct EnumEntry {
  std::string_view name;
  int value;
};

/// The names and numbers of an enumeration, in order of declaration.
class EnumTable {
 public:
  constexpr EnumTable(std::string_view name, std::span<const EnumEntry> entries) : _name(name), _entries(entries) {}

  std::string_view Name() const { return _name; }
  std::span<const EnumEntry> Entries() const { return _entries; }
  /// Empty when no value has this number.
  std::string_view NameOf(int value) const;
  std::optional<int> Find(std::string_view name) const;
  std::optional<int> FindIgnoringCase(std::string_view name) const;

 private:
  std::string_view _name;
  std::span<const EnumEntry> _entries;
};

/// Declares an enumeration whose names can be read and written. VALUES is a list macro:
///   #define SEASONS(X) X(Spring, 0) X(Summer, 1)
///   ENGINE_ENUM(Season, SEASONS)
#define ENGINE_ENUM(Type, VALUES) ENGINE_ENUM_AS(inline, Type, VALUES)
/// The same inside a class.
#define ENGINE_NESTED_ENUM(Type, VALUES) ENGINE_ENUM_AS(friend, Type, VALUES)

#define ENGINE_ENUM_AS(linkage, Type, VALUES)                                   \
  enum class Type : int { VALUES(ENGINE_ENUM_VALUE) };                          \
  linkage const engine::EnumTable& TableOf(Type) {                              \
    static constexpr engine::EnumEntry entries[] = {VALUES(ENGINE_ENUM_ENTRY)}; \
    static constexpr engine::EnumTable table(#Type, entries);                   \
    return table;                                                               \
  }
#define ENGINE_ENUM_VALUE(name, value) name = value,
#define ENGINE_ENUM_ENTRY(name, value) {#name, value},

template <class E>
concept NamedEnum = requires(E value) { TableOf(value); };

template <NamedEnum E>
std::string_view ToName(E value) {
  return TableOf(value).NameOf(static_cast<int>(value));
}

template <NamedEnum E>
std::optional<E> FromName(std::string_view name) {
  const auto value = TableOf(E{}).Find(name);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <NamedEnum E>
std::optional<E> FromNameIgnoringCase(std::string_view name) {
  const auto value = TableOf(E{}).FindIgnoringCase(name);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

}  // namespace engine
