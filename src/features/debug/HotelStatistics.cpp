/*
 * Turns game events into three measurements for the log. Income and cleanings are counted only
 * while their optional holds a value: a Collect call fills it, and a timer prints and empties it
 * three minutes later. Stays need no start call, since serving a guest and his leaving are paired
 * by room whenever they happen, until PrintVisits averages and forgets them.
 */
#include "features/debug/HotelStatistics.h"

#include <fmt/core.h>

#include <numeric>

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/CurrencyEvents.h"
#include "economy/MoneySourceTarget.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/tween/Tween.h"
#include "hotel/Events.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"

namespace game::debug {

namespace {

constexpr float kMinutes = 3;
constexpr std::size_t kMostVisits = 5;  // visits timed in one room; further ones are ignored

}  // namespace

void HotelStatistics::OnCreated() { The<GameEventSystem>().Listener.Add(this, &HotelStatistics::Listen); }

void HotelStatistics::Listen(const IEvent& evt) {
  if (const auto* change = evt.As<CurrencyChangeEvent>()) {
    if (The<CurrencyData>().IsSoftCurrency(change->currency)) AddIncome(change->amount, change->place);
  } else if (const auto* clean = evt.As<ApartmentIsFree>()) {
    if (_cleanings && clean->room) {
      const Hallway* hallway = clean->room->ApartmentZone();
      // A room without a hallway goes to "Player" too, which also keeps the null pointer from
      // being read.
      ++(*_cleanings)[clean->wasCleanedByPlayer || !hallway ? "Player" : hallway->id];
    }
  } else if (const auto* served = evt.As<ServeCustomerCompleteEvent>()) {
    // The lookup creates an empty list for a new room, which PrintVisits has to skip.
    if (served->chosenRoom && _visits[served->chosenRoom->id].size() < kMostVisits) {
      _begun[served->chosenRoom->id] = engine::App::Get().time.now;
    }
  } else if (const auto* left = evt.As<CustomerLeaveRoomEvent>()) {
    if (left->apart) EndVisit(left->apart->id);
  }
}

// --- What it earns ---

void HotelStatistics::CollectIncome() {
  // A second run would wipe the counts and start a second timer, whose print would then find the
  // optional empty.
  if (_income) return;
  _income.emplace();
  engine::CallAfter(*this, kMinutes * 60, [this] { PrintIncome(); });
}

void HotelStatistics::AddIncome(float amount, const std::string& place) {
  // Negative changes are left out, so the total is what came in, not the balance.
  if (!_income || amount < 0) return;
  _income->all += amount;
  if (place == PlaceOf(MoneySourceTarget::Reception) || place == PlaceOf(MoneySourceTarget::Tips)) {
    _income->rooms += amount;
  }
}

void HotelStatistics::PrintIncome() {
  // Logged per minute: 600 earned in the three minutes gives 200.
  engine::LogInfo("Full hotel income: {}", _income->all / kMinutes);
  engine::LogInfo("Rooms only income: {}", _income->rooms / kMinutes);
  _income.reset();
}

// --- Who cleans ---

void HotelStatistics::CollectCleanings() {
  if (_cleanings) return;
  _cleanings.emplace();
  engine::CallAfter(*this, kMinutes * 60, [this] { PrintCleanings(); });
}

void HotelStatistics::PrintCleanings() {
  std::string text = "Cleaners info:\n";
  // This holds a value here, because the timer is started right after emplace and nothing else
  // resets it.
  for (const auto& [cleaner, count] : *_cleanings) {
    text += fmt::format("{}: {} rooms\n", cleaner, static_cast<float>(count) / kMinutes);
  }
  engine::LogInfo("{}", text);
  _cleanings.reset();
}

// --- How long guests stay ---

void HotelStatistics::EndVisit(const std::string& room) {
  const auto begun = _begun.find(room);
  // No start is known when the room already had its five visits, so this stay isn't timed.
  if (begun == _begun.end()) return;
  _visits[room].push_back(engine::App::Get().time.now - begun->second);
  _begun.erase(begun);
}

void HotelStatistics::PrintVisits() {
  std::string text = "Room timers:\n";
  for (const auto& [room, visits] : _visits) {
    if (visits.empty()) continue;
    const double sum = std::accumulate(visits.begin(), visits.end(), 0.0);
    text += fmt::format("{}: {} seconds\n", room, sum / static_cast<double>(visits.size()));
  }
  engine::LogInfo("{}", text);
  // _begun stays, so guests who are in their rooms now still count in the next report.
  _visits.clear();
}

}  // namespace game::debug
