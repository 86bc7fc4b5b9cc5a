#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

/// Replaces a file whole or not at all, also when the power fails: a temporary file beside it, fsync, rename. Throws
/// std::system_error; the old file is then untouched.
void WriteFileAtomically(const std::filesystem::path& file, std::string_view text);

}  // namespace engine
