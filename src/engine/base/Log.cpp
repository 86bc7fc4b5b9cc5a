/*
 * Hands each line to the current capture or, without one, to spdlog. Captures form a stack through
 * `_outer`, so they must end in the reverse order of their creation. The mutex guards the current
 * capture, its lines and the set of texts already logged.
 */
#include "engine/base/Log.h"

#include <spdlog/spdlog.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <set>
#include <utility>

namespace engine {

namespace {
std::mutex guard;  // worker threads log, too
LogCapture* capture = nullptr;
std::set<std::string, std::less<>> loggedOnce;
std::atomic<int> errorCount = 0;
}  // namespace

int CountLoggedErrors() { return errorCount; }

void WriteLog(LogLevel level, std::string_view text) {
  // Counted before the capture is looked at, so captured errors count too.
  if (level == LogLevel::Error) ++errorCount;
  {
    const std::lock_guard lock(guard);
    if (capture) return capture->_lines.push_back({level, std::string(text)});
  }
  const auto severity = level == LogLevel::Error     ? spdlog::level::err
                        : level == LogLevel::Warning ? spdlog::level::warn
                                                     : spdlog::level::info;
  spdlog::log(severity, "{}", text);
}

void LogErrorOnce(std::string_view text) {
  // The lambda releases the lock before `LogError`, which takes the same mutex and would otherwise
  // deadlock.
  const bool isNew = [text] {
    const std::lock_guard lock(guard);
    return loggedOnce.emplace(text).second;
  }();
  if (isNew) LogError(text);
}

LogCapture::LogCapture() {
  const std::lock_guard lock(guard);
  _outer = std::exchange(capture, this);
  // Lets a new capture see errors that were already logged once before it.
  loggedOnce.clear();
}

LogCapture::~LogCapture() {
  const std::lock_guard lock(guard);
  capture = _outer;
}

int LogCapture::Count(std::string_view part) const {
  return static_cast<int>(
      std::ranges::count_if(_lines, [&](const Line& line) { return line.text.find(part) != std::string::npos; }));
}

int LogCapture::CountErrors() const {
  return static_cast<int>(std::ranges::count(_lines, LogLevel::Error, &Line::level));
}

}  // namespace engine
