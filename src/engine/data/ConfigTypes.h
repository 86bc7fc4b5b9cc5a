#pragma once

#include <memory>
#include <string>

#include "engine/data/Fields.h"

namespace engine {

/// What a file under config/ holds.
struct ConfigType {
  const ValueType* type;
  std::shared_ptr<void> (*create)();
  void (*check)(const void* value, ReadLog& log) = nullptr;
};

void RegisterConfig(std::string key, ConfigType type);
/// Tells what a file under config/ holds, so that the checker can read it. "Prices/*" stands for all files of a folder.
/// A class may check how its values fit together in `void Check(ReadLog& log) const`.
template <class T>
void RegisterConfig(std::string key) {
  ConfigType config{TypeOfValue<T>(), []() -> std::shared_ptr<void> { return std::make_shared<T>(); }};
  if constexpr (requires(const T& value, ReadLog& log) { value.Check(log); }) {
    config.check = [](const void* value, ReadLog& log) { static_cast<const T*>(value)->Check(log); };
  }
  RegisterConfig(std::move(key), config);
}

/// Null when nobody has registered the file.
const ConfigType* FindConfigType(const std::string& key);

}  // namespace engine
