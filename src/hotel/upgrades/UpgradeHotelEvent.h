#pragma once

#include <string>

namespace game {

/// The stars have reached a level of the open hotel that is not granted yet.
struct HotelLevelPendingEvent {
  float delay = 0;  // real seconds until it may come before the player
};

/// The open hotel reached a level.
struct UpgradeHotelEvent {
  std::string id;
  int upgradeLevel = 0;
};

}  // namespace game
