#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace game::downloads {

inline constexpr const char* kNoInternet = "no_internet";  // the reason that is reported when the player is offline

/// Tells the publisher how downloads go. Bundles are numbered in the order in which they were first asked for.
class BundleReports {
 public:
  void LoadQueued(const std::string& key) const;
  void TrackLoadStart(const std::string& key, std::int64_t size, bool isOffline = false);
  /// An empty `error` means that the bundle has arrived.
  void TrackLoadCompleted(const std::string& key, std::int64_t size, const std::string& error = "");

 private:
  std::map<std::string, double> _startTimes;  // real time
};

}  // namespace game::downloads
