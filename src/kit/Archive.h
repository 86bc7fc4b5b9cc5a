#pragma once

#include <filesystem>

/// Folders as one file: tar with zstd.
namespace kit {

/// The same content gives the same file.
void Pack(const std::filesystem::path& folder, const std::filesystem::path& file);
/// Throws for whatever isn't a plain file or a folder inside `folder`, which may be half filled then.
void Unpack(const std::filesystem::path& file, const std::filesystem::path& folder);

}  // namespace kit
