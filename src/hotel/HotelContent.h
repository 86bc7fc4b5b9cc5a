#pragma once

#include <string>

#include "core/Saved.h"
#include "engine/task/Task.h"

namespace game {

/// Downloads the content of hotels that weren't shipped with the game; a key is a hotel's name. Without this service
/// everything is already here.
class HotelContent : public engine::Mortal {
 public:
  virtual bool IsPackageDownloaded(const std::string& key) const = 0;
  /// The player waits for the download. False when he gave up waiting; the content is then downloaded later.
  virtual engine::Task<bool> Download(std::string key) = 0;
};

/// When set, the next start deletes all downloads, so that they are fetched anew.
inline const Saved<bool> kShouldCleanDownloads{"ShouldCleanDownloadedAddressables"};

}  // namespace game
