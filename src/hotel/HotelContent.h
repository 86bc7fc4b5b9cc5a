#pragma once

#include <string>

#include "core/Saved.h"
#include "engine/task/Task.h"

namespace game {

/// Brings the content of hotels that didn't come with the game; a key is a hotel's name. Where nobody does, all is
/// here.
class HotelContent : public engine::Mortal {
 public:
  virtual bool IsPackageDownloaded(const std::string& key) const = 0;
  /// The player waits for it. False when he gave up; it comes later then.
  virtual engine::Task<bool> Download(std::string key) = 0;
};

/// The next start fetches all of it anew.
inline const Saved<bool> kShouldCleanDownloads{"ShouldCleanDownloadedAddressables"};

}  // namespace game
