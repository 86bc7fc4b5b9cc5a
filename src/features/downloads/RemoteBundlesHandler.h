#pragma once

#include <memory>
#include <vector>

#include "features/downloads/BundleReports.h"
#include "hotel/ConditionTracker.h"
#include "hotel/HotelContent.h"

namespace kit {
class Downloads;
}

namespace game::downloads {

/// Downloads the bundles of hotels, one at a time: first what the player waits for, then what he will need next. What
/// doesn't come in the background is tried again later, without a word.
class RemoteBundlesHandler : public HotelContent {
 public:
  RemoteBundlesHandler();

  bool IsPackageDownloaded(const std::string& key) const override;
  bool IsPackageDownloadQueued(const std::string& key) const;
  engine::Task<bool> Download(std::string key) override;
  /// Nobody waits for them.
  void DownloadPackages(const std::vector<std::string>& keys);

  float retryPeriod = 30;  // real seconds

 private:
  void CheckStartBundles();
  void WatchRules();
  std::string NextKey() const;
  engine::Task<> Work();
  /// False when it didn't come.
  engine::Task<bool> Bring(std::string key);
  void ShowProgress() const;
  engine::Task<> ShowSizes();

  kit::Downloads* _downloads;            // none: everything came with the game
  std::vector<std::string> _awaited;     // until all of them are here
  std::vector<std::string> _background;  // the next one first
  std::vector<std::shared_ptr<ConditionTracker>> _rules;
  BundleReports _reports;
  bool _isWorking = false;
  bool _isNetworkAtFault = false;
};

}  // namespace game::downloads
