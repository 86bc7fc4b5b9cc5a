/*
 * Points the counter beside it at a currency of the running event each time it is enabled, or
 * hides the node.
 */
#include "features/live_events/EventCounter.h"

#include "core/ServiceLocator.h"
#include "economy/ModularEventConfig.h"
#include "economy/ReactiveData.h"
#include "hotel/hud/MoneyCounter.h"

namespace game::live_events {

void EventCounter::OnEnabled() {
  const auto* shared = ServiceLocator<ReactiveData>::Get();
  const auto event = shared ? shared->ActiveModularEventConfig.Value() : nullptr;
  if (!event || (_countsTickets && event->type != ModularEventType::Valentine)) return GetNode().SetActive(false);
  auto& counter = GetNode().Need<MoneyCounter>();
  // Set before Initialize, so a new counter starts with the right currency.
  counter.ForceSetCurrency(_countsTickets ? event->victoryPoints : event->tools);
  if (!counter.IsInitialized()) counter.Initialize();
  counter.SetInteractivity(false);
}

}  // namespace game::live_events
