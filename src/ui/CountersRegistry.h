#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "engine/base/Event.h"
#include "ui/CurrencyEvents.h"

namespace startup {
class GameSession;
class HotelsController;
}  // namespace startup

namespace ui {

class MoneyCounter;

/// Brings what the open hotel tells of balances to the counters on the screen. The one that was shown last gets the
/// flights of icons; the others jump to the new balance.
class CountersRegistry : public engine::Mortal {
 public:
  explicit CountersRegistry(startup::HotelsController& controller);

  void RegisterCounter(MoneyCounter& counter);
  void UnregisterCounter(MoneyCounter& counter);

 private:
  void OnHotelLoaded(startup::GameSession& session);
  void OnHotelClosed(startup::GameSession& session);
  void Events_Listener(const core::IEvent& evt);
  void BalanceChanged(const CurrencyChangeEvent& change);
  void FlightAsked(const MoneyFlightEvent& flight);

  std::shared_ptr<core::GameEventSystem> _events;    // of the open hotel
  std::vector<engine::Ref<MoneyCounter>> _counters;  // the latest first
};

}  // namespace ui
