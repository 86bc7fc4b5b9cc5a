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
  if (error) _size = 0;  // there is none yet
  _file = std::ofstream(_path, std::ios::binary | std::ios::app);
}

void ReportFile::Add(std::string_view line) {
  if (_path.empty() || line.size() >= kLargest) return;
  if (!_file.is_open() || !_file) Open();  // the disk may have been full
  if (_size + line.size() + 1 > kLargest) {
    std::error_code error;
    _file.close();
    std::filesystem::rename(_path, std::filesystem::path(_path).replace_extension(".old.jsonl"), error);
    if (error) std::filesystem::remove(_path, error);
    Open();
  }
  _file << line << '\n' << std::flush;  // also the last one before a hard end
  _size += line.size() + 1;
}

}  // namespace kit
