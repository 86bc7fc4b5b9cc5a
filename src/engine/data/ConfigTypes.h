#pragma once

#include <string>

#include "engine/data/Fields.h"

namespace engine {

void RegisterConfig(std::string key, const ValueType& type);
/// Tells what a file under config/ holds, so that the checker can read it. "Prices/*" stands for all files of a folder.
template <class T>
void RegisterConfig(std::string key) {
  RegisterConfig(std::move(key), *TypeOfValue<T>());
}

/// None when nobody has registered the file.
const ValueType* FindConfigType(const std::string& key);

}  // namespace engine
