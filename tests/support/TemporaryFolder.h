/*
 * Gives a test a folder of its own on disk for as long as an object lives, and reads and writes
 * files by paths relative to it.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>
#include <string_view>

namespace tests {

/// A new folder, which is deleted with this object.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    // `mkdtemp` replaces the X's in this very buffer, so it must be a writable string.
    std::string name = (std::filesystem::temp_directory_path() / "quenvale-XXXXXX").string();
    path = mkdtemp(name.data());
  }
  ~TemporaryFolder() {
    // With an error code, a failed deletion doesn't throw out of the destructor.
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
  }
  // A copy would delete the same folder.
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  void Write(const std::filesystem::path& file, std::string_view text) const {
    std::filesystem::create_directories((path / file).parent_path());
    std::ofstream(path / file, std::ios::binary) << text;
  }
  std::string Read(const std::filesystem::path& file) const {
    // A missing file reads as an empty string.
    std::ifstream stream(path / file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
  }

  std::filesystem::path path;
};

}  // namespace tests
