#pragma once

#include <memory>
#include <string>

#include "engine/data/Fields.h"

namespace engine {

/// What a file under config/ holds.
struct ConfigType {
  const ValueType* type;
  std::shared_ptr<void> (*create)();
};

void RegisterConfig(std::string key, ConfigType type);
/// Tells what a file under config/ holds, so that the checker can read it. "Prices/*" stands for all files of a folder.
template <class T>
void RegisterConfig(std::string key) {
  RegisterConfig(std::move(key), {TypeOfValue<T>(), []() -> std::shared_ptr<void> { return std::make_shared<T>(); }});
}

/// None when nobody has registered the file.
const ConfigType* FindConfigType(const std::string& key);

}  // namespace engine
