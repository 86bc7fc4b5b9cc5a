#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// Reads and writes the player's own files, which can't be replaced once they are lost.
namespace engine {

/// Nothing when there is no such file. Throws std::system_error when it exists but can't be read: a caller that took it
/// for missing would overwrite it.
std::optional<std::string> ReadWholeFile(const std::filesystem::path& file);

/// Replaces a file whole or not at all, also when the power fails: it writes and syncs a temporary file, then renames
/// it. Creates the folder if it is missing. Throws std::system_error when the disk refuses. With `endingOfCopy`
/// (".last"), the old text is kept as "FILE.last" once the new one is on the disk.
void WriteFileAtomically(const std::filesystem::path& file, std::string_view text, const char* endingOfCopy = nullptr);

/// Moves a damaged file to a name of its own ("FILE.broken", "FILE.broken2" ...), or copies it there, and logs it.
void PutFileAside(const std::filesystem::path& file, bool isCopied = false);

/// Also false where its folder can't be entered. A file that exists but can't be read gives true.
bool FileExists(const std::filesystem::path& file);

}  // namespace engine
