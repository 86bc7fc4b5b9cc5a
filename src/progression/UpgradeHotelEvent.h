#pragma once

#include <string>

namespace progression {

/// The open hotel reached a level.
struct UpgradeHotelEvent {
  std::string id;
  int upgradeLevel = 0;
};

}  // namespace progression
