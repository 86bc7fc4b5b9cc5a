#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// Files of the player, which nobody can give back to him.
namespace engine {

/// Nothing when there is no such file. Throws std::system_error when there is one that may not or can't be read:
/// whoever went on without it would write over it.
std::optional<std::string> ReadWholeFile(const std::filesystem::path& file);

/// Replaces a file whole or not at all, also when the power fails: a temporary file beside it, fsync, rename. Makes its
/// folder. Throws std::system_error when the disk refuses. With the ending of a copy ("FILE.last"), the old text is
/// kept there once the new one is safe.
void WriteFileAtomically(const std::filesystem::path& file, std::string_view text, const char* endingOfCopy = nullptr);

/// Moves a damaged file to a name of its own ("FILE.broken", "FILE.broken2" ...), or copies it there, and logs it.
void PutFileAside(const std::filesystem::path& file, bool isCopied = false);

/// False also where nobody may look.
bool FileExists(const std::filesystem::path& file);

}  // namespace engine
