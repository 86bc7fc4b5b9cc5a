/*
 * Searches the entries one by one from the front, so where two share a number, the name declared
 * first is given.
 */
#include "engine/base/Enum.h"

#include <strings.h>

#include <algorithm>

namespace engine {

std::string_view EnumTable::NameOf(int value) const {
  const auto entry = std::ranges::find(_entries, value, &EnumEntry::value);
  return entry == _entries.end() ? std::string_view{} : entry->name;
}

std::optional<int> EnumTable::Find(std::string_view name) const {
  const auto entry = std::ranges::find(_entries, name, &EnumEntry::name);
  return entry == _entries.end() ? std::nullopt : std::optional(entry->value);
}

std::optional<int> EnumTable::FindIgnoringCase(std::string_view name) const {
  const auto entry = std::ranges::find_if(_entries, [name](const EnumEntry& e) {
    // Sizes are compared first, since strncasecmp looks only at the given length: "Spring" would
    // otherwise match the front of a longer name.
    return e.name.size() == name.size() && strncasecmp(e.name.data(), name.data(), name.size()) == 0;
  });
  return entry == _entries.end() ? std::nullopt : std::optional(entry->value);
}

}  // namespace engine
