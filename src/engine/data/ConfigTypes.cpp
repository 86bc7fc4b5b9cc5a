/*
 * Keeps one table of what config files hold; an exact key wins over its folder's wildcard.
 */
#include "engine/data/ConfigTypes.h"

#include <map>

namespace engine {

namespace {

std::map<std::string, ConfigType>& KnownTypes() {
  static std::map<std::string, ConfigType> types;
  return types;
}

}  // namespace

void RegisterConfig(std::string key, ConfigType type) { KnownTypes()[std::move(key)] = type; }

const ConfigType* FindConfigType(const std::string& key) {
  const auto& types = KnownTypes();
  auto found = types.find(key);
  if (found == types.end()) found = types.find(key.substr(0, key.find_last_of('/') + 1) + "*");
  return found == types.end() ? nullptr : &found->second;
}

}  // namespace engine
