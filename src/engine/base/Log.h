#pragma once

#include <fmt/core.h>

#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel { Info, Warning, Error };

/// Writes one line to the log, unchanged.
void WriteLog(LogLevel level, std::string_view text);

inline void LogInfo(std::string_view text) { WriteLog(LogLevel::Info, text); }
inline void LogWarning(std::string_view text) { WriteLog(LogLevel::Warning, text); }
inline void LogError(std::string_view text) { WriteLog(LogLevel::Error, text); }

template <class First, class... Args>
void LogInfo(fmt::format_string<First, Args...> text, First&& first, Args&&... args) {
  WriteLog(LogLevel::Info, fmt::format(text, std::forward<First>(first), std::forward<Args>(args)...));
}
template <class First, class... Args>
void LogWarning(fmt::format_string<First, Args...> text, First&& first, Args&&... args) {
  WriteLog(LogLevel::Warning, fmt::format(text, std::forward<First>(first), std::forward<Args>(args)...));
}
template <class First, class... Args>
void LogError(fmt::format_string<First, Args...> text, First&& first, Args&&... args) {
  WriteLog(LogLevel::Error, fmt::format(text, std::forward<First>(first), std::forward<Args>(args)...));
}

/// Logs a text the first time only: for faults that would repeat in every frame.
void LogErrorOnce(std::string_view text);

/// Errors logged since the start of the program.
int CountLoggedErrors();

/// Collects what is logged during its lifetime, instead of showing it. For tests and checkers.
class LogCapture {
 public:
  struct Line {
    LogLevel level;
    std::string text;
  };

  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  LogCapture& operator=(const LogCapture&) = delete;

  const std::vector<Line>& Lines() const { return _lines; }
  /// How many lines contain this text.
  int Count(std::string_view part) const;
  int CountErrors() const;

 private:
  friend void WriteLog(LogLevel, std::string_view);
  std::vector<Line> _lines;
  LogCapture* _outer;
};

}  // namespace engine
