#pragma once

#include <functional>
#include <string>
#include <vector>

#include "progression/RoomUpgradeData.h"
#include "progression/UpgradeEventType.h"
#include "ui/PopupBase.h"

namespace startup {
class GameSession;
}

namespace progression {

/// What the popup needs in which the player chooses the design of a room's next level.
struct OptionsPopupData : ui::PopupBase::PopupData {
  engine::Ref<startup::GameSession> session;
  std::string roomId;
  int roomNextNumber = 0;  // the level to come
  std::vector<RoomUpgradeData::PopupOptionInfo> optionsInfo;
  float moneyMultiplier = 1;  // of the rent, against that of level 1
  float premiumMoneyMultiplier = 1;
  int starsReward = 0, rwStarsReward = 0;
  std::string placement;
  std::function<void(int option)> onPreviewClicked;
  std::function<void(int option, UpgradeEventType type)> onOptionChosen;
  std::function<void()> OnInitialized;
};

}  // namespace progression
