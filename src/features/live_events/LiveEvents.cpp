/*
 * Carries a live event through its life: invitation, play, payment, result, and then the next one.
 * `RunEvents` drives this as a coroutine in each hotel, and the saved stage tells it where to
 * resume after a restart. Changes of the record go through `Edit`, which saves them, while
 * `SetInProcess` mirrors the state into `ReactiveData` for the rest of the game. Registered parts
 * add their share when an event begins and when it is settled.
 */
#include "features/live_events/LiveEvents.h"

#include <algorithm>

#include "core/Deadline.h"
#include "core/GameEventSystem.h"
#include "core/GameStateService.h"
#include "core/Saved.h"
#include "core/ServerTimeService.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "engine/App.h"
#include "features/live_events/EventPopup.h"
#include "features/live_events/HeartPopup.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/Reports.h"
#include "features/live_events/Result.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/Moments.h"
#include "hotel/Unlocked.h"
#include "hotel/hud/Ads.h"

namespace game::live_events {

namespace {

const Saved<ModularEventsSaveData> kRecord{"ModularEventsSaveData"};
constexpr auto kWorthBeginning = engine::TimeSpan::FromMinutes(15);  // with less time left, a new event doesn't begin

// A static inside a function is created at its first use, so parts can register even while other
// globals are still being initialised.
std::vector<EventPart>& Parts() {
  static std::vector<EventPart> parts;
  return parts;
}

constexpr double kLanding = 1;  // seconds for icons to land: the next popup would hide the counters

}  // namespace

void RegisterPart(EventPart part) { Parts().push_back(part); }

void Owe(const Rewards& rewards, Rewards& owed) {
  // A name not yet owed starts at zero; 20 gems owed and 5 more make 25.
  for (const auto& [name, count] : rewards) owed[name] += count;
}

void TellPrize(const std::string& name, PrizeStep step) {
  The<GameEventSystem>().Emit(PrizeEvent{"live_event", name, step});
}

LiveEvents::LiveEvents() : _data(LiveEventsData::Read()), _record(kRecord.Get()) {
  // Turns a save that knows only `isActive` into one with a stage, on which all later decisions
  // rest.
  if (_record.isActive && _record.stage == EventStage::None) _record.stage = EventStage::Running;
  ReactiveData& shared = The<ReactiveData>();
  for (const auto& [type, count] : _record.shownEventTypesCount) shared.ShownEventTypesCount.Set(type, count);
}

void LiveEvents::Edit(const std::function<void(ModularEventsSaveData&)>& change) {
  change(_record);
  // Derived anew after each change, so that callers set only `stage`. Listeners are told last, and
  // find the record already saved.
  _record.isActive = _record.stage == EventStage::Running;
  kRecord.Set(_record);
  OnChanged.Raise();
}

bool LiveEvents::IsInProcess() const { return The<ReactiveData>().ModularEventInProcess.Value(); }
engine::TimeSpan LiveEvents::TimeLeft() const { return std::max(_record.end - ServerNow(), engine::TimeSpan()); }

int LiveEvents::VictoryPoints() const {
  const auto kind = Kind();
  return kind ? static_cast<int>(The<Wallet>().GetValue(kind->victoryPoints)) : 0;
}

int LiveEvents::Tools() const {
  const auto kind = Kind();
  return kind ? static_cast<int>(The<Wallet>().GetValue(kind->tools)) : 0;
}

void LiveEvents::AddVictoryPoints(int points) {
  if (const auto kind = Kind(); kind && points > 0) {
    The<Wallet>().Accrue({kind->victoryPoints, static_cast<float>(points)}, {.place = "modularEvent", .source = "mob"});
  }
}

// --- Its life ---

std::shared_ptr<EventKind> LiveEvents::FindDue() const {
  // Without certain server time no event is due, so a wrong device clock can't start one.
  if (!The<ServerTimeService>().IsCertain()) return nullptr;
  const engine::Date now = engine::App::Get().clock.ToUtc(ServerNow());
  const auto kind = _data.FindDue(now);
  // Windows are in UTC, hence the conversion above. With exactly 15 minutes left the event still
  // begins, with 14 it doesn't.
  return kind && kind->window->finish - now >= kWorthBeginning ? kind : nullptr;
}

bool LiveEvents::MustInvite() const {
  // The stage `Paid` gives false even if another event is due: the old result has to be shown and
  // forgotten first.
  if (_record.stage != EventStage::Running) return _record.stage == EventStage::None && FindDue();
  const auto kind = Kind();
  return _record.isInvitationOpen && kind && kind->isActive && !HasEnded();
}

void LiveEvents::EmptyWallet(const EventKind& kind) const {
  for (const Currency currency : {kind.victoryPoints, kind.tools, Currency::Heart}) {
    const Price rest{currency, The<Wallet>().GetValue(currency)};
    if (rest.value > 0) The<Wallet>().TryWithdraw(rest, {.place = "EventTool"});
  }
}

void LiveEvents::Begin(const EventKind& kind) {
  // Must come before the tools are paid in, or it would take those away too. Hearts go as well,
  // whatever the kind.
  EmptyWallet(kind);
  The<Wallet>().Accrue({kind.tools, static_cast<float>(_data.toolsAtStart)}, {.place = "EventTool"});
  Edit([&](ModularEventsSaveData& record) {
    // The new event is built aside and then replaces the base as a whole, so nothing of the last
    // one remains except the number it counts on from. Type and dates are set before the parts
    // run, since these receive the event to fill.
    LiveEventRecord event{.number = record.number + 1, .stage = EventStage::Running, .isInvitationOpen = true};
    event.type = kind.type;
    event.start = ServerNow();
    event.end = engine::App::Get().clock.ToLocal(kind.window->finish);
    for (const EventPart& part : Parts()) part.begin(event, kind);
    static_cast<LiveEventRecord&>(record) = std::move(event);
    ++record.shownEventTypesCount[kind.type];
  });
  ReactiveData& shared = The<ReactiveData>();
  shared.ShownEventTypesCount.Set(kind.type, _record.shownEventTypesCount[kind.type]);
  shared.ProcessedModularEventType.SetValue(kind.type);  // all reports name it
  ReportStart();
}

void LiveEvents::GoOn() {
  const auto kind = Kind();
  if (!kind || _record.stage != EventStage::Running) return;
  Edit([&kind](ModularEventsSaveData& record) {
    // The parts get the stored record instead of an empty one, so a `begin` that overwrote values
    // would wipe the player's progress at each visit to a hotel.
    for (const EventPart& part : Parts()) part.begin(record, *kind);
  });
}

void LiveEvents::SetInProcess(bool isInProcess) {
  ReactiveData& shared = The<ReactiveData>();
  const auto kind = isInProcess ? Kind() : nullptr;
  shared.EventStartDateTime.SetValue(_record.start);
  shared.EventEndDateTime.SetValue(_record.end);
  shared.LotteryProgressValue.SetValue(kind ? _record.lotteryProgress : 0);
  shared.ActiveModularEventConfig.SetValue(kind);
  shared.ProcessedModularEventType.SetValue(kind ? kind->type : ModularEventType::None);
  // Set last, so that whoever reacts to it finds dates, config and type in place. A type without a
  // known kind counts as not in process.
  shared.ModularEventInProcess.SetValue(kind != nullptr);
}

bool LiveEvents::HasEnded() const {
  return _record.stage == EventStage::Running && The<ServerTimeService>().IsCertain() &&
         IsOver(_record.end, ServerNow(), _record.end - _record.start);
}

void LiveEvents::Settle() {
  // Lives outside the edit because the prizes are handed over only after the save. A restart in
  // between finds the stage `Paid`, and so doesn't settle again.
  Owed owed;
  Edit([&owed](ModularEventsSaveData& record) {
    for (const EventPart& part : Parts()) part.settle(record, owed);
    for (auto& [place, prizes] : owed) {
      // The filtered prizes are written back, so the result in `won` and the payment below agree.
      // 20 gems under one place and 20 under another become 40 in `won`, but are paid separately.
      prizes = WithoutOwned(prizes);
      Owe(prizes, record.won);
    }
    record.stage = EventStage::Paid;
  });
  ReportEnd();
  for (const auto& [place, prizes] : owed) Hand(prizes, {.place = place, .fliesLater = true}).Detach();
}

void LiveEvents::Forget() {
  Edit([](ModularEventsSaveData& record) {
    static_cast<LiveEventRecord&>(record) = LiveEventRecord{.number = record.number};
  });
}

// --- For developers ---

std::shared_ptr<EventKind> LiveEvents::FirstPlanned() const {
  const auto planned =
      std::ranges::find_if(_data.kinds, [](const auto& kind) { return kind->isActive && kind->window; });
  return planned == _data.kinds.end() ? nullptr : *planned;
}

void LiveEvents::StartForTest() {
  const auto kind = FirstPlanned();
  if (!kind || !_record.eventsUnlocked || !The<ServerTimeService>().IsCertain()) return;
  const engine::Date now = engine::App::Get().clock.ToUtc(ServerNow());
  // Starts an hour back so that the present lies inside, and leaves far more than the 15 minutes
  // `FindDue` demands. Only the kind in memory is changed.
  kind->window = Window{now - engine::TimeSpan::FromHours(1), now + engine::TimeSpan::FromHours(10)};
  _isWaitedFor = true;
}

void LiveEvents::EndForTest() {
  const auto kind = Kind();
  if (!kind || _record.stage != EventStage::Running) return;
  const engine::Date end = ServerNow() + engine::TimeSpan::FromMinutes(1);
  // The window is shortened along with the record; with a minute left, `FindDue` won't begin this
  // kind again after the result.
  if (kind->window) kind->window->finish = engine::App::Get().clock.ToUtc(end);
  Edit([end](ModularEventsSaveData& record) { record.end = end; });
  The<ReactiveData>().EventEndDateTime.SetValue(end);
  _isWaitedFor = false;
}

// --- In a hotel ---

namespace {

engine::Task<> UntilUnlocked(GameSession& hotel) {
  LiveEvents& events = Events();
  // Once noted in the record, the unlocking needn't be awaited again in later hotels.
  if (events.Record().eventsUnlocked) co_return;
  co_await Unlocked(hotel, FeatureType::ModularEvent);
  events.Edit([](ModularEventsSaveData& record) { record.eventsUnlocked = true; });
}

/// Holds back adverts that come by themselves while the invitation waits for the player to stand still. Adverts don't
/// wait for that: one would come first, and delay the invitation by minutes.
struct AdvertsWait {
  static constexpr const char* kReason = "event_invitation";
  AdvertsWait() { Ads::AddInterBlocker(kReason); }
  ~AdvertsWait() { Ads::RemoveInterBlocker(kReason); }
};

/// The event begins as soon as its invitation opens. A player who leaves the hotel or the game before he has closed the
/// invitation is invited again.
engine::Task<> Invite(GameSession& hotel) {
  LiveEvents& events = Events();
  // Goes on until an event runs whose invitation needs no answer, or until one is paid. Each
  // `continue` gives up the turn and the hold on adverts, and starts over from the record.
  while (events.Record().stage == EventStage::None || events.MustInvite()) {
    co_await engine::Until([&events] { return events.MustInvite() || events.Record().stage != EventStage::None; });
    const AdvertsWait adverts;
    co_await engine::Until([&events, &moments = The<Moments>()] {
      return !events.MustInvite() || events.IsWaitedFor() || moments.HasComeForEvent();
    });
    if (!events.MustInvite()) continue;  // it has ended meanwhile
    const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::ModularEventStart, hotel);
    // Waiting for the turn may have taken long, so both conditions are tested again.
    if (!events.MustInvite() || !(events.IsWaitedFor() || The<Moments>().ArePopupsApart())) continue;
    // The result of `FindDue` is used unchecked, on the strength of `MustInvite` just above: no
    // `co_await` may come between the two.
    if (events.Record().stage == EventStage::None) events.Begin(*events.FindDue());
    co_await Ask(Invitation{});
    if (The<GameStateService>().CurrentState() != GameStateType::Ingame) continue;  // on the way to another hotel
    events.Edit([](ModularEventsSaveData& record) { record.isInvitationOpen = false; });
  }
}

/// Shows the result of the event. Its turn has the type `TicketsRemovalShow` because that comes before the daily gifts.
engine::Task<> Present(GameSession& hotel) {
  LiveEvents& events = Events();
  const Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::TicketsRemovalShow, hotel);
  // If the result wasn't shown to the end, the record stays `Paid`, and the loop in `RunEvents`
  // comes back here. The turn is held through the landing time as well.
  if (co_await ShowResult(hotel)) events.Forget();
  co_await engine::RealSeconds(kLanding);
}

}  // namespace

engine::Task<> RunEvents(GameSession& hotel) {
  LiveEvents& events = Events();
  co_await UntilUnlocked(hotel);
  events.GoOn();
  for (;;) {
    co_await Invite(hotel);
    if (events.Record().stage == EventStage::Running) {
      const auto kind = events.Kind();
      // A kind that was switched off can't be played, but its event is still awaited to its end
      // and settled.
      events.SetInProcess(kind && kind->isActive);
      // Waits for an advert that is still playing: its reward still counts, and the result must not open behind it.
      co_await engine::Until([&events] { return events.HasEnded() && !Ads::IsShowing(); });
      // Play is stopped and the popups are withdrawn before settling, so that nothing is spent or
      // won while the debts are added up.
      events.SetInProcess(false);
      StopAsking<Invitation>();
      StopAsking<ShowEvent>();  // the popup may be waiting behind another one
      StopAsking<ShowHearts>();
      events.Settle();
    }
    co_await Present(hotel);
  }
}

}  // namespace game::live_events
