#include "engine/base/Log.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <set>

namespace engine {

namespace {
LogCapture* capture = nullptr;
std::mutex captured;  // workers log, too
std::set<std::string, std::less<>> loggedOnce;
std::atomic<int> errorCount = 0;
}  // namespace

int CountLoggedErrors() { return errorCount; }

void WriteLog(LogLevel level, std::string_view text) {
  if (level == LogLevel::Error) ++errorCount;
  if (capture) {
    const std::lock_guard lock(captured);
    capture->_lines.push_back({level, std::string(text)});
    return;
  }
  const auto severity = level == LogLevel::Error     ? spdlog::level::err
                        : level == LogLevel::Warning ? spdlog::level::warn
                                                     : spdlog::level::info;
  spdlog::log(severity, "{}", text);
}

void LogErrorOnce(std::string_view text) {
  if (loggedOnce.emplace(text).second) LogError(text);
}

LogCapture::LogCapture() : _outer(capture) {
  capture = this;
  loggedOnce.clear();
}

LogCapture::~LogCapture() { capture = _outer; }

int LogCapture::Count(std::string_view part) const {
  return static_cast<int>(
      std::ranges::count_if(_lines, [&](const Line& line) { return line.text.find(part) != std::string::npos; }));
}

int LogCapture::CountErrors() const {
  return static_cast<int>(std::ranges::count(_lines, LogLevel::Error, &Line::level));
}

}  // namespace engine
