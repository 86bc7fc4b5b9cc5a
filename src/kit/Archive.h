#pragma once

#include <filesystem>

/// Folders as one file: tar with zstd.
namespace kit {

/// The same content gives the same file.
void Pack(const std::filesystem::path& folder, const std::filesystem::path& file);
/// Throws at an entry that isn't a plain file or folder, or that would land outside `folder`; what was unpacked before
/// stays.
void Unpack(const std::filesystem::path& file, const std::filesystem::path& folder);

}  // namespace kit
