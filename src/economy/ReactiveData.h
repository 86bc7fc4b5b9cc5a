#pragma once

#include <string>

#include "core/ReactiveDictionary.h"
#include "core/ReactiveEvent.h"
#include "core/ReactiveProperty.h"
#include "core/ReactiveTrigger.h"
#include "economy/EventRequests.h"
#include "economy/ModularEventType.h"
#include "engine/base/Date.h"

namespace game {
struct ModularEventConfig;

/// Connects features that don't know each other: holds state that one feature sets and others follow, and requests.
/// There is one object for the whole run; its members keep their values when the hotel changes.
struct ReactiveData {
  ReactiveProperty<bool> PremiumIncomeActive;
  ReactiveProperty<bool> ModularEventInProcess;
  ReactiveProperty<ModularEventType> ProcessedModularEventType;
  ReactiveProperty<std::string> PlayerName;
  ReactiveEvent<std::string> OnPlayerNameUpdatedFromInput;
  ReactiveEvent<CollectedEventPointsData> AddEventPoints;
  ReactiveTrigger StartEndlessOfferWithCheat;
  ReactiveEvent<StartBoosterData> StartBooster;
  ReactiveEvent<bool> ShowEventNoToolTip;
  ReactiveProperty<bool> IsEventBlockVisible{true};
  ReactiveProperty<bool> IsMapOpened;
  ReactiveProperty<std::shared_ptr<ModularEventConfig>> ActiveModularEventConfig;
  ReactiveProperty<int> PlayerPlaceInLeaderBoard;
  ReactiveProperty<engine::Date> EventStartDateTime;
  ReactiveProperty<engine::Date> EventEndDateTime;
  ReactiveProperty<int> LotteryProgressValue;
  ReactiveDictionary<ModularEventType, int> ShownEventTypesCount;
  ReactiveTrigger SaveToCloud;  // the player got something that must not wait for the next upload
};

/// The player has begun to play the live event that runs.
bool TakesPartInEvent();

}  // namespace game
