#include "engine/data/ConfigTypes.h"

#include <map>

namespace engine {

namespace {

std::map<std::string, const ValueType*>& KnownTypes() {
  static std::map<std::string, const ValueType*> types;
  return types;
}

}  // namespace

void RegisterConfig(std::string key, const ValueType& type) { KnownTypes()[std::move(key)] = &type; }

const ValueType* FindConfigType(const std::string& key) {
  const auto& types = KnownTypes();
  auto found = types.find(key);
  if (found == types.end()) found = types.find(key.substr(0, key.find_last_of('/') + 1) + "*");
  return found == types.end() ? nullptr : found->second;
}

}  // namespace engine
