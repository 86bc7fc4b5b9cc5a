#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace game::downloads {

inline constexpr const char* kNoInternet = "no_internet";  // the error that is nobody's fault

/// Tells the publisher how downloads go. Bundles are numbered in the order in which they were first asked for.
class BundleReports {
 public:
  void LoadQueued(const std::string& key) const;
  void TrackLoadStart(const std::string& key, std::int64_t size);
  /// No error: it is here.
  void TrackLoadCompleted(const std::string& key, std::int64_t size, const std::string& error = "");

 private:
  std::map<std::string, double> _startTimes;  // real time
};

}  // namespace game::downloads
