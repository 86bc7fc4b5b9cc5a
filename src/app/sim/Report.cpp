/*
 * Gathers the figures of a simulated run. `Follow` ties the report to the current session and
 * listens to its game events; `Count` then sorts each event into guests, money, purchases and
 * extras, both for the whole run and for the current visit. `Follow` therefore has to come before
 * any event is counted. Speed and memory come separately, from step times handed to `NoteHour` and
 * `SetSpeed`, and `WorldChecksum` condenses the scenes into one number for comparing runs.
 */
#include "app/sim/Report.h"

#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <numeric>

#include "app/sim/Stations.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Checksum.h"
#include "engine/scene/Scene.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/GuestWishesController.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UpgradeEvents.h"

namespace sim {

void Report::Purchase::Describe(engine::Fields<Purchase>& fields) {
  fields.Add<&Purchase::minute>("minute")
      .Add<&Purchase::id>("id")
      .Add<&Purchase::level>("level")
      .Add<&Purchase::balance>("balance");
}

void Report::Income::Describe(engine::Fields<Income>& fields) {
  fields.Add<&Income::place>("place").Add<&Income::currency>("currency").Add<&Income::times>("times");
  fields.Add<&Income::amount>("amount");
}

void Report::Wait::Describe(engine::Fields<Wait>& fields) {
  fields.Add<&Wait::reason>("reason").Add<&Wait::seconds>("seconds");
}

void Report::Extra::Describe(engine::Fields<Extra>& fields) {
  fields.Add<&Extra::minute>("minute").Add<&Extra::wish>("wish").Add<&Extra::outcome>("outcome").Add<&Extra::paid>(
      "paid");
}

void Report::Hour::Describe(engine::Fields<Hour>& fields) {
  fields.Add<&Hour::memoryMb>("memoryMb").Add<&Hour::stepMsP99>("stepMsP99");
}

void Report::Describe(engine::Fields<Report>& fields) {
  fields.Add<&Report::hotel>("hotel").Add<&Report::hotelLevel>("hotelLevel").Add<&Report::steps>("steps");
  fields.Add<&Report::stepsPerSecond>("stepsPerSecond").Add<&Report::speedup>("speedup");
  fields.Add<&Report::stepMsP50>("stepMsP50").Add<&Report::stepMsP99>("stepMsP99").Add<&Report::stepMsMax>("stepMsMax");
  fields.Add<&Report::peakMemoryMb>("peakMemoryMb").Add<&Report::metresWalked>("metresWalked");
  fields.Add<&Report::hours>("hours");
  fields.Add<&Report::firstGuestSecond>("firstGuestSecond").Add<&Report::firstPurchaseSecond>("firstPurchaseSecond");
  fields.Add<&Report::longestPause>("longestPause");
  fields.Add<&Report::guestsServed>("guestsServed")
      .Add<&Report::stuckGuests>("stuckGuests")
      .Add<&Report::moneyCollected>("moneyCollected");
  fields.Add<&Report::moneySpent>("moneySpent").Add<&Report::balance>("balance");
  fields.Add<&Report::purchases>("purchases").Add<&Report::longestWaits>("longestWaits");
  fields.Add<&Report::extras>("extras").Add<&Report::visits>("visits").Add<&Report::income>("income");
  fields.Add<&Report::told>("told");
  fields.Add<&Report::interruptions>("interruptions");
  fields.Add<&Report::errors>("errors").Add<&Report::faults>("faults");
  fields.Add<&Report::unwantedPayments>("unwantedPayments");
  fields.Add<&Report::saveChecksum>("saveChecksum").Add<&Report::worldChecksum>("worldChecksum");
}

namespace {

// Stands in the `wish` field of VIP entries; `LastExtra` tells them from guests' wishes by it.
constexpr const char* kVip = "Vip";

double MillisecondsAt(const std::vector<float>& sorted, double share) {
  if (sorted.empty()) return 0;
  return sorted[static_cast<std::size_t>(share * static_cast<double>(sorted.size() - 1))] * 1000.0;
}

// The second number in `statm` is the resident memory in pages: 25600 pages of 4096 bytes make 100
// MB. If the file can't be read, the result is 0.
double MemoryMb() {
  long all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return static_cast<double>(resident * sysconf(_SC_PAGESIZE)) / (1 << 20);
}

double Balance(const game::GameSession& session) {
  return game::The<game::Wallet>().GetValue(game::The<game::HotelsData>().GetCurrencyByHotel(session.hotel));
}

}  // namespace

// Refreshes level and balance at every call, so at the end they show the latest state. The
// listener keeps `this`, so the report must stay at its address while events can arrive.
void Report::Follow(game::GameSession& session) {
  hotel = engine::ToName(session.hotel);
  hotelLevel = game::The<game::GameData>().GetHotelLevel(session.hotel, true);
  balance = Balance(session);
  _session = session;
  // Another event system means that the game was started anew: the report has to listen to the new
  // one, and a new visit begins. `hotel` is set by then, as `BeginVisit` copies it.
  if (_events != game::ServiceLocator<game::GameEventSystem>::Shared()) {
    _events = game::ServiceLocator<game::GameEventSystem>::Shared();
    _events->Listener.Add(engine::Handler<const game::IEvent&>([this](const game::IEvent& evt) { Count(evt); }));
    BeginVisit();
  }
  // Written at each call, so the visit ends up with the last level seen in it.
  visits.back().level = hotelLevel;
  _watch.Look(session);
  _interruptions.Look(interruptions);
  _wayBack.Look(session, faults);
}

// The old visit is closed first, because `EndVisit` still reads the `_watch` that is replaced
// here.
void Report::BeginVisit() {
  EndVisit();
  visits.push_back({.minute = ToMinute(engine::App::Get().time.now), .hotel = hotel});
  _watch = VisitWatch();
}

// Adds the findings of the current visit to the totals of the run; does nothing before the first
// visit. Stuck guests are appended, so a second call for the same visit would list them twice.
void Report::EndVisit() {
  if (visits.empty()) return;
  Visit& visit = visits.back();
  _watch.Tell(visit);
  stuckGuests.insert(stuckGuests.end(), visit.stuckGuests.begin(), visit.stuckGuests.end());
  for (const auto& [stay, seconds] : _watch.Guests().LongestStays()) {
    const std::string reason(engine::ToName(stay));
    const auto known = std::ranges::find(longestWaits, reason, &Wait::reason);
    if (known == longestWaits.end()) {
      longestWaits.push_back({reason, std::round(seconds)});
    } else {
      // Keeps the longest wait for a reason, not the sum: 12 seconds in one visit and 30 in
      // another give 30.
      known->seconds = std::max(known->seconds, std::round(seconds));
    }
  }
}

// Searches from the end, so it finds the newest entry of the kind, or null if there is none. The
// pointer goes into `extras` and may dangle once another entry is added.
Report::Extra* Report::LastExtra(bool isVip) {
  const auto last = std::ranges::find_if(extras.rbegin(), extras.rend(),
                                         [isVip](const Extra& extra) { return (extra.wish == kVip) == isVip; });
  return last == extras.rend() ? nullptr : &*last;
}

void Report::CountExtras(const game::IEvent& evt) {
  const double minute = ToMinute(engine::App::Get().time.now);
  if (const auto* vip = evt.As<game::OnVipCustomerStateChanged>()) {
    using enum game::VipClientState;
    if (vip->newState == Wait) extras.push_back({minute, kVip, "waits"});
    if (vip->newState == GoToRoom) LastExtra(true)->outcome = "served";
    // Leaving counts as `left` only straight from waiting; a VIP who goes away after his stay
    // keeps `served`.
    if (vip->newState == GoAway && vip->prevState == Wait) LastExtra(true)->outcome = "left";
  }
  if (const auto* wish = evt.As<game::GuestWishEvent>()) {
    if (wish->hasStarted) extras.push_back({minute, std::string(engine::ToName(wish->targetType)), "waits"});
    if (!wish->hasStarted) LastExtra(false)->outcome = "served";
  }
  // Payments name no particular guest, so the money goes to the newest extra of the same kind.
  // `paid` adds up, as one extra may pay several times.
  if (const auto* change = evt.As<game::CurrencyChangeEvent>()) {
    const bool isVip = change->place == game::PlaceOf(game::MoneySourceTarget::Tips_Vip);
    const bool isWish = change->place == game::PlaceOf(game::MoneySourceTarget::Guest_Wish);
    if (Extra* payer = isVip || isWish ? LastExtra(isVip) : nullptr) payer->paid += change->amount;
  }
}

void Report::Count(const game::IEvent& evt) {
  CountExtras(evt);
  const double second = std::round(engine::App::Get().time.now);
  if (evt.As<game::ServeCustomerCompleteEvent>()) {
    if (++guestsServed == 1) firstGuestSecond = second;
    ++visits.back().guestsServed;
  }
  if (const auto* change = evt.As<game::CurrencyChangeEvent>()) {
    // Comes before the check of the currency, so that income in other currencies is listed too;
    // `moneyCollected` and `moneySpent` count the hotel's own currency alone.
    CountIncome(*change);
    const auto& hotels = game::The<game::HotelsData>();
    if (change->currency != hotels.GetCurrencyByHotel(_session->hotel)) return;
    (change->amount > 0 ? moneyCollected : moneySpent) += std::abs(change->amount);
    // Payments for stations are noted as purchases of level 0. What is left follows from the event
    // itself: 500 before and a change of -120 give 380.
    if (IsForStation(*change)) NotePurchase(change->place, 0, change->amountBefore + change->amount);
  }
  // Forced upgrades are left out, so they count neither as purchases nor towards the pauses
  // between them.
  if (const auto* bought = evt.As<game::ItemUpgradeEvent>(); bought && !bought->force) {
    NotePurchase(bought->item->Id(), bought->item->Level(), Balance(*_session));
  }
}

// Must look at `purchases` before adding to it, since an empty list marks the first purchase. With
// purchases at seconds 40, 70 and 190, `firstPurchaseSecond` is 40 and `longestPause` 120; the
// time before the first is not a pause.
void Report::NotePurchase(std::string id, int level, double left) {
  const double second = std::round(engine::App::Get().time.now);
  if (purchases.empty()) firstPurchaseSecond = second;
  if (!purchases.empty()) longestPause = std::max(longestPause, second - _lastPurchase);
  _lastPurchase = second;
  ++visits.back().purchases;
  purchases.push_back({ToMinute(engine::App::Get().time.now), std::move(id), level, left});
}

// Sums up gains by place and currency, so one place that pays in two currencies has two entries.
// Spending and changes of 0 are ignored.
void Report::CountIncome(const game::CurrencyChangeEvent& change) {
  if (change.amount <= 0) return;
  const std::string currency(engine::ToName(change.currency));
  const auto isSame = [&](const Income& one) { return one.place == change.place && one.currency == currency; };
  auto found = std::ranges::find_if(income, isSame);
  // Goes on with the iterator that `insert` returns, as the old one may no longer be valid.
  if (found == income.end()) found = income.insert(found, {change.place, currency});
  ++found->times;
  found->amount += change.amount;
}

// Takes the times by value because it sorts them, which leaves the caller's order alone.
void Report::NoteHour(std::vector<float> stepSeconds) {
  std::ranges::sort(stepSeconds);
  hours.push_back({MemoryMb(), MillisecondsAt(stepSeconds, 0.99)});
}

void Report::SetSpeed(std::vector<float> stepSeconds) {
  // Set before the early return, so a run without steps reports 0 steps and skips the division by
  // their total time.
  steps = static_cast<std::int64_t>(stepSeconds.size());
  if (stepSeconds.empty()) return;
  std::ranges::sort(stepSeconds);
  const auto milliseconds = [&](double share) { return MillisecondsAt(stepSeconds, share); };
  stepMsP50 = milliseconds(0.5);
  stepMsP99 = milliseconds(0.99);
  stepMsMax = milliseconds(1);
  // Divides by the time spent in steps, not by the time of the whole run. For example, 600 steps
  // in 0.5 seconds make 1200 a second, and at 60 steps per second of play a `speedup` of 20.
  stepsPerSecond = static_cast<double>(steps) / std::accumulate(stepSeconds.begin(), stepSeconds.end(), 0.0);
  speedup = stepsPerSecond / 60;
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  // Linux gives `ru_maxrss` in kilobytes. It is the peak of the whole process, so it doesn't fall
  // when memory is released.
  peakMemoryMb = static_cast<double>(usage.ru_maxrss) / 1024;
}

// Walks every scene from its roots down and adds the name and position of each node; rotation,
// scale and components don't enter. Positions go in as raw bytes, so even a difference in the last
// bit of a coordinate is fed into the sum.
std::uint64_t WorldChecksum() {
  engine::Checksum sum;
  // A lambda can't call itself by name, so it is handed to itself as `self`.
  const auto addNode = [&](const auto& self, const engine::Node& node) -> void {
    sum.Add(node.Name());
    const engine::vec3 place = node.Position();
    sum.Add({reinterpret_cast<const char*>(&place), sizeof(place)});
    for (const auto& child : node.Children()) self(self, *child);
  };
  for (const auto& scene : engine::App::Get().scenes.All()) {
    for (const auto& root : scene->Roots()) addNode(addNode, *root);
  }
  return sum.Value();
}

}  // namespace sim
