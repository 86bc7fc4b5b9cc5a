#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace kit {

/// Empty when there is no such file.
std::optional<std::string> ReadFile(const std::filesystem::path& file);
/// Whole or not at all. False, with a log line, when the disk refuses.
bool WriteFile(const std::filesystem::path& file, const std::string& text);

}  // namespace kit
