#pragma once

#include "economy/CurrencyData.h"
#include "economy/UpgradeEventType.h"

/// For hotels that are played day by day. There is none today; the reports know how to tell of them.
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
