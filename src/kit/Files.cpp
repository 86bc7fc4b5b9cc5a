#include "kit/Files.h"

#include <fstream>
#include <iterator>

#include "engine/base/Log.h"

namespace kit {

std::optional<std::string> ReadFile(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(stream), {});
}

bool WriteFile(const std::filesystem::path& file, const std::string& text) {
  const std::filesystem::path fresh = file.string() + ".new";
  std::error_code error;
  std::filesystem::create_directories(file.parent_path(), error);
  const bool isWritten = static_cast<bool>(std::ofstream(fresh, std::ios::binary) << text << std::flush);
  if (isWritten) std::filesystem::rename(fresh, file, error);
  if (isWritten && !error) return true;
  engine::LogError("{} can't be written", file.string());
  return false;
}

}  // namespace kit
