/*
 * Reads and writes whole files as strings of bytes, without converting line ends. Trouble comes
 * back as a value: an empty optional from reading, false from writing.
 */
#include "kit/Files.h"

#include <fstream>
#include <iterator>

#include "engine/base/AtomicFile.h"
#include "engine/base/Log.h"

namespace kit {

std::optional<std::string> ReadFile(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(stream), {});
}

bool WriteFile(const std::filesystem::path& file, const std::string& text) {
  try {
    // A bare file name has no parent, and so no folder to create.
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    engine::WriteFileAtomically(file, text);
    return true;
  } catch (const std::exception& error) {
    engine::LogError("{} can't be written: {}", file.string(), error.what());
    return false;
  }
}

}  // namespace kit
