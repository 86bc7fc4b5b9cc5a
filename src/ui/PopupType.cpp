/*
 * Keeps the table of popup types: the listed ones, and those added by name while the program runs.
 */
#include "ui/PopupType.h"

#include <deque>
#include <string>
#include <vector>

namespace game {

namespace {

constexpr int kFirstNamed = 1000;

struct Types {
  std::vector<engine::EnumEntry> entries{UI_POPUP_TYPES(ENGINE_ENUM_ENTRY)};
  // Adding at the end of a deque doesn't move the earlier strings, so views of them stay valid.
  std::deque<std::string> names;
  engine::EnumTable table{"PopupType", entries};
};

Types& AllTypes() {
  static Types types;
  return types;
}

}  // namespace

const engine::EnumTable& TableOf(PopupType) { return AllTypes().table; }

PopupType PopupTypeNamed(std::string_view name) {
  Types& types = AllTypes();
  if (const auto known = types.table.Find(name)) return static_cast<PopupType>(*known);
  // New names get 1000, 1001 and so on.
  const int number = kFirstNamed + static_cast<int>(types.names.size());
  types.entries.push_back({types.names.emplace_back(name), number});
  types.table = engine::EnumTable("PopupType", types.entries);
  return static_cast<PopupType>(number);
}

}  // namespace game
