#include "kit/ReportFile.h"

namespace kit {

namespace {

constexpr std::uintmax_t kLargest = 5 * 1000 * 1000 / 2;

}  // namespace

ReportFile::ReportFile(const std::filesystem::path& folder) {
  if (!folder.empty()) _path = folder / "reports.jsonl";
}

void ReportFile::Open() {
  std::error_code error;
  _size = std::filesystem::file_size(_path, error);
  if (error) _size = 0;  // no file yet
  _file = std::ofstream(_path, std::ios::binary | std::ios::app);
}

void ReportFile::Add(std::string_view line) {
  if (_path.empty() || line.size() >= kLargest) return;
  if (!_file.is_open() || !_file) Open();  // tries again after an error, such as a full disk
  if (_size + line.size() + 1 > kLargest) {
    std::error_code error;
    _file.close();
    std::filesystem::rename(_path, std::filesystem::path(_path).replace_extension(".old.jsonl"), error);
    if (error) std::filesystem::remove(_path, error);
    Open();
  }
  _file << line << '\n' << std::flush;  // so that the last line survives a crash
  _size += line.size() + 1;
}

}  // namespace kit
