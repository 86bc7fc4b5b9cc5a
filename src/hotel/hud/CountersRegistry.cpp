/*
 * Routes changes of balances to the counters on the screen while a hotel is open. Loading a hotel
 * subscribes to the shared event system, closing it unsubscribes, and `Events_Listener` sorts the
 * events by type in between. Money may take two events: the balance change updates the counters
 * that need no icons, and the flight event then sends the icons to a single counter. Supplies get
 * by with one event that carries both the new values and the flight.
 */
#include "hotel/hud/CountersRegistry.h"

#include <cmath>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/ResourcesCounter.h"
#include "hotel/rooms/RoomResourcesManagementService.h"

namespace game {

namespace {

// Amounts are floats, so anything nearer to zero than 0.00001, on either side, counts as no
// change.
bool IsNothing(float amount) { return std::abs(amount) < 1e-5f; }

// The newest counter goes to the front, so the loops below reach it first. One that is already
// listed keeps its place: registering it again doesn't make it the newest.
template <class Counter>
void AddFirst(std::vector<engine::Ref<Counter>>& counters, Counter& counter) {
  if (std::ranges::find(counters, engine::Ref(counter)) == counters.end()) counters.insert(counters.begin(), counter);
}

}  // namespace

CountersRegistry::CountersRegistry(HotelsController& controller) {
  controller.OnHotelLoaded.Add(this, &CountersRegistry::OnHotelLoaded);
  controller.OnHotelClosed.Add(this, &CountersRegistry::OnHotelClosed);
}

void CountersRegistry::RegisterCounter(MoneyCounter& counter) { AddFirst(_counters, counter); }
void CountersRegistry::UnregisterCounter(MoneyCounter& counter) { std::erase(_counters, engine::Ref(counter)); }
void CountersRegistry::RegisterCounter(ResourcesCounter& counter) { AddFirst(_resources, counter); }
void CountersRegistry::UnregisterCounter(ResourcesCounter& counter) { std::erase(_resources, engine::Ref(counter)); }

void CountersRegistry::OnHotelLoaded(GameSession&) {
  _events = ServiceLocator<GameEventSystem>::Shared();
  _events->Listener.Add(this, &CountersRegistry::Events_Listener);
}

void CountersRegistry::OnHotelClosed(GameSession&) {
  // The exchange empties `_events`, so a second close, or one without a load before it, does
  // nothing.
  if (const auto events = std::exchange(_events, {})) events->Listener.Remove(this, &CountersRegistry::Events_Listener);
}

void CountersRegistry::Events_Listener(const IEvent& evt) {
  if (const auto* change = evt.As<CurrencyChangeEvent>()) BalanceChanged(*change);
  if (const auto* flight = evt.As<MoneyFlightEvent>()) FlightAsked(*flight);
  if (const auto* supplies = evt.As<OnResourcesBalanceUpdated>()) SuppliesChanged(*supplies);
}

void CountersRegistry::BalanceChanged(const CurrencyChangeEvent& change) {
  if (IsNothing(change.amount)) return;
  bool waitsForIcons = change.shouldUseAnimation;
  // The loop runs over a copy, so a counter may register or unregister during its update without
  // invalidating the iteration.
  for (const auto counters = _counters; const auto& counter : counters) {
    if (!counter || counter->Currency() != change.currency) continue;
    // Only the first animated counter is left out. With two animated counters of this currency,
    // the newer waits for its icons and the older jumps at once.
    if (waitsForIcons && counter->IsAnimatedUpdate()) {
      waitsForIcons = false;
    } else {
      counter->TryUpdateValue(change.currency, change.amountBefore, change.amount, nullptr);
    }
  }
}

/// `BalanceChanged` left out the counter that was to get these icons. They may fly to a different one now, so all
/// others read the balance again.
void CountersRegistry::FlightAsked(const MoneyFlightEvent& flight) {
  const MoneyFlightInfo* info = flight.flightInfo.get();
  if (!info) return;
  bool isOnItsWay = false;
  for (const auto counters = _counters; const auto& counter : counters) {
    if (!counter || counter->Currency() != flight.currency || IsNothing(flight.amount)) continue;
    if (isOnItsWay || !counter->IsAnimatedUpdate()) {
      counter->CheckAmount();
    } else {
      // A counter that refuses the flight leaves the flag false, so the next animated one is
      // tried.
      isOnItsWay = counter->TryUpdateValue(flight.currency, flight.amountBefore, flight.amount, info);
    }
  }
  // Nobody took the flight, perhaps because the amount is zero, so its end action has to run here,
  // or whoever waits for it would wait forever.
  if (!isOnItsWay && info->flightEndAction) info->flightEndAction();
}

void CountersRegistry::SuppliesChanged(const OnResourcesBalanceUpdated& change) {
  const MoneyFlightInfo* flight = change.moneyFlight.get();
  for (const auto counters = _resources; const auto& counter : counters) {
    if (!counter || counter->TargetHotel() != change.hotel) continue;
    const bool takesFlight = flight && counter->IsAnimated();
    counter->UpdateResources(change.newValues, change.inverseFlight, takesFlight ? flight : nullptr);
    // The flight is handed out once; later counters get null and update without icons.
    if (takesFlight) flight = nullptr;
  }
}

}  // namespace game
