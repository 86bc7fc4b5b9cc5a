/*
 * Gathers the members through which otherwise separate features exchange state and requests.
 * Properties hold state: they call subscribers only for a different value and can be read at any
 * time. Events also deliver equal values and hand the last one to whoever uses plain `Subscribe`.
 * Triggers carry nothing and remember nothing, so a listener must subscribe before the call it
 * wants to hear.
 */
#pragma once

#include <string>

#include "core/ReactiveDictionary.h"
#include "core/ReactiveEvent.h"
#include "core/ReactiveProperty.h"
#include "core/ReactiveTrigger.h"
#include "engine/base/Date.h"
#include "events/EventRequests.h"
#include "events/ModularEventType.h"

namespace events {
// Declarations are enough here, as the members hold these types only through pointers and
// references.
struct ActiveModularEventOfferInfo;
struct ModularEventConfig;
struct ModularEventShopOfferInfo;
}  // namespace events
namespace store {
class ActiveMultiOffer;
}
namespace tutorial {
struct MarathonTutorialCallInfo;
}
namespace ui {
class HudScreen;
class TopPanel;
}  // namespace ui

namespace core {

/// Where features that don't know each other meet: state that one sets and others follow, and requests. One object for
/// the whole run; its members keep their values when the hotel changes.
struct ReactiveData {
  ReactiveProperty<bool> PremiumIncomeActive;
  ReactiveProperty<bool> ModularEventInProcess;
  ReactiveProperty<events::ModularEventType> ProcessedModularEventType;
  ReactiveProperty<std::string> PlayerName;
  ReactiveTrigger GeneratePlayerName;
  ReactiveEvent<bool> SetHideHudScreenTopPanelActive;
  ReactiveEvent<std::string> OnPlayerNameUpdatedFromInput;
  ReactiveEvent<events::CollectedEventPointsData> AddEventPoints;
  // Compared by pointer: changing the offer in place and setting the same pointer again tells
  // nobody. A new object is needed for subscribers to be called.
  ReactiveProperty<std::shared_ptr<events::ActiveModularEventOfferInfo>> ActiveModularEventOffer;
  ReactiveTrigger OpenModularEventOffer;
  ReactiveTrigger StartEndlessOfferWithCheat;
  ReactiveProperty<std::shared_ptr<events::ModularEventShopOfferInfo>> ActiveModularEventShopOffer;
  ReactiveEvent<events::StartBoosterData> StartBooster;
  ReactiveTrigger OnUIShow;
  ReactiveTrigger OnEventNoToolTipClick;
  ReactiveEvent<bool> ShowEventNoToolTip;
  // Starts as true, unlike the other flags, which start as false.
  ReactiveProperty<bool> IsEventBlockVisible{true};
  ReactiveProperty<bool> IsMapOpened;
  ReactiveProperty<std::shared_ptr<events::ModularEventConfig>> ActiveModularEventConfig;
  ReactiveProperty<int> PlayerPlaceInLeaderBoard;
  ReactiveEvent<engine::Ref<ui::TopPanel>> CreateEventCounter;
  ReactiveProperty<engine::Date> EventStartDateTime;
  ReactiveProperty<engine::Date> EventEndDateTime;
  ReactiveProperty<engine::Date> EndlessOfferFinishDateTime;
  ReactiveProperty<int> LotteryProgressValue;
  ReactiveProperty<engine::Date> EndlessOfferHolderFinishDateTime;
  // Observers hear of a type only when its first count is set; raising the count from 1 to 2
  // replaces the value and raises no event.
  ReactiveDictionary<events::ModularEventType, int> ShownEventTypesCount;
  // Plain `Subscribe` calls the handler at once, with an empty reference if no screen was sent
  // yet; `SubscribeWithSkip` waits for the next one.
  ReactiveEvent<engine::Ref<ui::HudScreen>> OnHudScreenLoaded;
  ReactiveProperty<std::shared_ptr<store::ActiveMultiOffer>> ActiveMultiOffer;
  ReactiveEvent<std::shared_ptr<tutorial::MarathonTutorialCallInfo>> MarathonTutorialCall;
  ReactiveTrigger OnAnyMobCatch;
  // An event and not a property, so the same text sent twice is delivered twice.
  ReactiveEvent<std::string> CallCheat;
};

}  // namespace core
