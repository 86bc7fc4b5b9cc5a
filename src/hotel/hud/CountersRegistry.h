#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "economy/CurrencyEvents.h"
#include "engine/base/Event.h"

namespace game {
class GameSession;
class HotelsController;

class MoneyCounter;
class ResourcesCounter;
struct OnResourcesBalanceUpdated;

/// Passes changes of balances in the open hotel to the counters on the screen. The counter that was registered last
/// gets the flying icons; the others jump to the new balance.
class CountersRegistry : public engine::Mortal {
 public:
  explicit CountersRegistry(HotelsController& controller);

  void RegisterCounter(MoneyCounter& counter);
  void UnregisterCounter(MoneyCounter& counter);
  void RegisterCounter(ResourcesCounter& counter);
  void UnregisterCounter(ResourcesCounter& counter);

 private:
  void OnHotelLoaded(GameSession& session);
  void OnHotelClosed(GameSession& session);
  void Events_Listener(const IEvent& evt);
  void BalanceChanged(const CurrencyChangeEvent& change);
  void FlightAsked(const MoneyFlightEvent& flight);
  void SuppliesChanged(const OnResourcesBalanceUpdated& change);

  std::shared_ptr<GameEventSystem> _events;          // of the open hotel
  std::vector<engine::Ref<MoneyCounter>> _counters;  // the latest first
  std::vector<engine::Ref<ResourcesCounter>> _resources;
};

}  // namespace game
