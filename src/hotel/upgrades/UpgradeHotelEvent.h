#pragma once

#include <string>

namespace game {

/// The open hotel has the stars for a new level, which isn't granted yet.
struct HotelLevelPendingEvent {
  float delay = 0;  // real seconds until it may be shown to the player
};

/// The open hotel reached a level.
struct UpgradeHotelEvent {
  std::string id;
  int upgradeLevel = 0;
};

}  // namespace game
