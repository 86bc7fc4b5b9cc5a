#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "engine/data/Fields.h"

namespace kit {

/// Empty when there is no such file.
std::optional<std::string> ReadFile(const std::filesystem::path& file);
/// Whole or not at all. False, with a log line, when the disk refuses.
bool WriteFile(const std::filesystem::path& file, const std::string& text);

/// Reads a record of content (JSON with comments) and logs what is wrong in it. False when there is no such file.
bool ReadRecord(const std::filesystem::path& file, const engine::ValueType& type, void* record);
template <class T>
bool ReadRecord(const std::filesystem::path& file, T& record) {
  return ReadRecord(file, *engine::TypeOfValue<T>(), &record);
}

}  // namespace kit
