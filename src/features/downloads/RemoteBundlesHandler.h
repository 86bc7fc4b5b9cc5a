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

/// Downloads bundles, the content of single hotels, one at a time: first what the player waits for, then what he will
/// need next. Background downloads that fail are silently tried again later.
class RemoteBundlesHandler : public HotelContent {
 public:
  RemoteBundlesHandler();

  bool IsPackageDownloaded(const std::string& key) const override;
  bool IsPackageDownloadQueued(const std::string& key) const;
  engine::Task<bool> Download(std::string key) override;
  /// Downloads them in the background.
  void DownloadPackages(const std::vector<std::string>& keys);

  float retryPeriod = 30;  // real seconds

 private:
  void CheckStartBundles();
  void WatchRules();
  std::string NextKey() const;
  engine::Task<> Work();
  /// False when the download failed.
  engine::Task<bool> Bring(std::string key);
  void ShowProgress() const;
  engine::Task<> ShowSizes();

  kit::Downloads* _downloads;            // null when all content came with the game
  std::vector<std::string> _awaited;     // the player waits for these; emptied once all have arrived or he gives up
  std::vector<std::string> _background;  // the next one first
  std::vector<std::shared_ptr<ConditionTracker>> _rules;
  BundleReports _reports;
  bool _isWorking = false;
  bool _isNetworkAtFault = false;
};

}  // namespace game::downloads
