#pragma once

#include <functional>
#include <string>
#include <vector>

#include "economy/UpgradeEventType.h"
#include "economy/balance/RoomUpgradeData.h"

namespace game {

/// Which design shall a room's next level have? The first one when nobody answers.
struct DesignChoice {
  struct Answer {
    int option = 0;
    UpgradeEventType type = UpgradeEventType::Room;  // `RoomRw` if paid by an advert, `RoomHard` with gems
  };

  std::string roomId;
  int roomNextNumber = 0;  // the level to come
  std::vector<RoomUpgradeData::PopupOptionInfo> optionsInfo;
  float moneyMultiplier = 1;  // rent at the new level, relative to level 1
  float premiumMoneyMultiplier = 1;
  int starsReward = 0, rwStarsReward = 0;
  std::string placement;
  std::function<void()> onOpened;
  std::function<void(int option)> onPreviewed;
};

}  // namespace game
