#pragma once

#include <string>
#include <string_view>

#include "engine/data/Fields.h"

namespace game {

/// Names a text of the interface: a key of content/texts/*.json. There is no list of them in code; `build/check` makes
/// sure that each key that content or code names exists.
class LocalizationKeys {
 public:
  LocalizationKeys() = default;
  explicit LocalizationKeys(std::string_view name) : _name(name) {}

  const std::string& Name() const { return _name; }
  explicit operator bool() const { return !_name.empty(); }
  friend bool operator==(const LocalizationKeys&, const LocalizationKeys&) = default;

 private:
  std::string _name;
};

/// "button_get"_text
inline LocalizationKeys operator""_text(const char* name, std::size_t length) {
  return LocalizationKeys(std::string_view(name, length));
}

}  // namespace game

template <>
struct engine::ValueTypeOf<game::LocalizationKeys> {
  static ValueType Make() {
    ValueType type = detail::SimpleType<game::LocalizationKeys>(ValueKind::Asset, "key of a text");
    type.folder = "texts";
    type.setKey = [](void* to, std::string key) {
      *static_cast<game::LocalizationKeys*>(to) = game::LocalizationKeys(key);
    };
    type.getKey = [](const void* from) -> const std::string& {
      return static_cast<const game::LocalizationKeys*>(from)->Name();
    };
    return type;
  }
};
