#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <string_view>

namespace kit {

/// The last reports of this installation, one a line. A full file is renamed to "reports.old.jsonl", replacing the
/// previous one; together they never have more than 5 MB.
class ReportFile {
 public:
  /// `folder` empty: nothing is written.
  explicit ReportFile(const std::filesystem::path& folder);

  void Add(std::string_view line);

 private:
  void Open();

  std::filesystem::path _path;
  std::ofstream _file;
  std::uintmax_t _size = 0;
};

}  // namespace kit
