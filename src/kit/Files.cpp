#include "kit/Files.h"

#include <fstream>
#include <iterator>

#include "engine/base/AtomicFile.h"
#include "engine/base/Log.h"
#include "engine/data/Document.h"

namespace kit {

std::optional<std::string> ReadFile(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(stream), {});
}

bool WriteFile(const std::filesystem::path& file, const std::string& text) {
  try {
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    engine::WriteFileAtomically(file, text);
    return true;
  } catch (const std::exception& error) {
    engine::LogError("{} can't be written: {}", file.string(), error.what());
    return false;
  }
}

bool ReadRecord(const std::filesystem::path& file, const engine::ValueType& type, void* record) {
  if (!std::filesystem::exists(file)) return false;
  try {
    engine::ReadContentFile(file, type, record);
  } catch (const engine::ContentError& error) {
    engine::LogError(error.what());
  }
  return true;
}

}  // namespace kit
