#pragma once

#include "economy/CurrencyData.h"
#include "economy/UpgradeEventType.h"

/// For hotels that are played day by day. There are none at present, but the reports support them.
namespace game {

struct OnDayEndedEvent {
  engine::OrderedMap<UpgradeEventType, int> info;  // what was bought
  Price totalMoney;
  int dayNumber = 0;
};

struct EventQuestClaimedEvent {
  int number = 0;
};

}  // namespace game
