/*
 * Runs hotels that are open for a limited time, from start to closing. The started and completed
 * lists, the closing dates and the pending end are saved values, so they outlast the service, and
 * the static queries work without it; `_activeHotel` is rebuilt from them in the constructor. A
 * timer compares the closing date with the clock each second. When time is up, the hotel is marked
 * completed and pending, and it stays active until `ForgetEndedHotel` clears both marks.
 */
#include "hotel/SpecialHotelsService.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Deadline.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "hotel/EventHotelUnlockHandler.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "kit/Kit.h"

namespace game {

namespace {

using HotelList = std::vector<HotelId>;

const Saved<HotelList> kStarted{"StartedSpecialHotels"};
const Saved<HotelList> kCompleted{"CompletedSpecialHotels"};
const Saved<engine::OrderedMap<std::string, std::int64_t>> kCloseDates{"SpecialHotelsCloseDate"};  // ticks since 1970
// Holds a `HotelId` as a number; 0 is written when no end is waiting to be shown.
const Saved<int> kPending{"PendingEndedHotel"};

bool IsIn(const Saved<HotelList>& list, HotelId id) { return Contains(list.Get(), id); }

// Keeps each id at most once; if it is already there, nothing is written.
void AddTo(const Saved<HotelList>& list, HotelId id) {
  HotelList hotels = list.Get();
  if (Contains(hotels, id)) return;
  hotels.push_back(id);
  list.Set(hotels);
}

std::optional<engine::Date> CloseDateOf(HotelId id) {
  const auto dates = kCloseDates.Get();
  const auto* ticks = dates.Find(std::string(engine::ToName(id)));
  return ticks ? std::optional(engine::Date::FromUnixTicks(*ticks)) : std::nullopt;
}

// The saved map is replaced as a whole, so the other hotels' dates are read first and written back
// with it.
void SetCloseDate(HotelId id, engine::Date date) {
  auto dates = kCloseDates.Get();
  dates[std::string(engine::ToName(id))] = date.UnixTicks();
  kCloseDates.Set(dates);
}

/// The open hotel may require more progress before a special hotel can start.
bool IsHeldBack() {
  // Holds back only if a hotel is open, has a handler and that handler is still locked. Without a
  // session, hotel or handler, nothing is held back.
  const auto* session = ServiceLocator<GameSession>::Get();
  const auto* hotel = session ? session->Hotel.Get() : nullptr;
  return hotel && hotel->eventHotelUnlockHandler && !hotel->eventHotelUnlockHandler->IsUnlocked();
}

}  // namespace

void SpecialHotelsData::SpecialHotelInfo::Describe(engine::Fields<SpecialHotelInfo>& fields) {
  fields.Add<&SpecialHotelInfo::id>("id").Add<&SpecialHotelInfo::timeActive>("timeActive");
}

void SpecialHotelsData::Describe(engine::Fields<SpecialHotelsData>& fields) {
  fields.Add<&SpecialHotelsData::specialHotels>("specialHotels").Add<&SpecialHotelsData::hotelInfo>("hotelInfo");
}

bool SpecialHotelsData::IsSpecialHotel(HotelId id) const { return Contains(specialHotels, id); }

// A hotel without an entry has 0 hours. If started, it gets the current time as its closing date
// and is completed at the next check.
int SpecialHotelsData::GetHotelActiveTime(HotelId id) const {
  const auto info = std::ranges::find(hotelInfo, id, &SpecialHotelInfo::id);
  return info == hotelInfo.end() ? 0 : info->timeActive;
}

// --- What is known without the service ---

bool SpecialHotelsService::IsSpecialHotelUnlockedRemotely(HotelId id) {
  return id == HotelId::Hotel_Halloween && Remote().isHalloweenEnabled == 1;
}

bool SpecialHotelsService::WasHotelStarted(HotelId id) { return IsIn(kStarted, id); }

bool SpecialHotelsService::IsHotelInProgress(HotelId id) {
  // A completed hotel still counts as in progress while its end is pending, so that the player can
  // be told.
  return WasHotelStarted(id) && (!IsIn(kCompleted, id) || kPending.Get() == static_cast<int>(id));
}

/// The hotel's time is over, but the player hasn't been told yet.
bool SpecialHotelsService::IsHotelEndingPending(HotelId id) {
  if (!IsHotelInProgress(id)) return false;
  const auto end = CloseDateOf(id);
  return kPending.Get() == static_cast<int>(id) || (end && Now() > *end);
}

// --- Begin and end ---

SpecialHotelsService::SpecialHotelsService() {
  engine::App::Get().assets.Read("SpecialHotelsData", _data);
  // The remote length must replace the one from the asset before `GoOn` below computes dates with
  // it.
  for (auto& info : _data.hotelInfo) {
    if (info.id == HotelId::Hotel_Halloween) info.timeActive = Remote().halloweenActiveTime;
  }
  for (const HotelId hotel : _data.specialHotels) {
    if (WasHotelStarted(hotel)) GoOn(hotel);
  }
  // Checked at once, so that a hotel whose time ran out while the game was closed doesn't wait for
  // the first tick.
  CheckTime();
  // Ignores the time scale, since closing dates follow the clock and not the speed of the game.
  engine::CallEvery(*this, 1, [this] { CheckTime(); }).IgnoreTimeScale();
}

/// If the device's clock was wrong at one start, that neither ends a hotel for good nor keeps it open for a year.
void SpecialHotelsService::GoOn(HotelId hotel) {
  const auto length = engine::TimeSpan::FromHours(_data.GetHotelActiveTime(hotel));
  const auto end = CloseDateOf(hotel);
  if (IsIn(kCompleted, hotel)) {
    // Stays completed and doesn't become active; a pending end is left as it is.
    if (!end || IsOver(*end, Now(), length)) return;
    // The hotel was completed but its time is not over after all, so it is reopened. The pending
    // mark must go too, or `CheckTime` would not treat the hotel as running.
    HotelList completed = kCompleted.Get();
    std::erase(completed, hotel);
    kCompleted.Set(completed);
    kPending.Set(0);
  }
  _activeHotel = hotel;
  // A new full period is given if no date is saved, or if `IsOver` rejects a date that still lies
  // ahead. A date already past is kept, so that `CheckTime` can end the hotel.
  if (!end || (*end > Now() && IsOver(*end, Now(), length))) SetCloseDate(hotel, Now() + length);
}

HotelId SpecialHotelsService::SavedPendingEndedHotel() const { return static_cast<HotelId>(kPending.Get()); }

// Only one special hotel runs at a time, and one that has ended blocks the next until it is
// forgotten. Among the candidates the first in the data's order wins.
HotelId SpecialHotelsService::FindHotelToStart() const {
  if (_activeHotel != HotelId::None || IsHeldBack()) return HotelId::None;
  const auto found = std::ranges::find_if(_data.specialHotels, [](HotelId hotel) {
    return IsSpecialHotelUnlockedRemotely(hotel) && !WasHotelStarted(hotel);
  });
  return found == _data.specialHotels.end() ? HotelId::None : *found;
}

bool SpecialHotelsService::IsHere() const { return _data.IsSpecialHotel(The<GameData>().CurrentHotelId()); }

engine::TimeSpan SpecialHotelsService::GetActiveHotelTimeLeft() const {
  if (_activeHotel == HotelId::None || SavedPendingEndedHotel() != HotelId::None) return {};
  const auto end = CloseDateOf(_activeHotel);
  // Never negative: an end two hours ago gives zero, as does a missing date.
  return end ? std::max(*end - Now(), engine::TimeSpan()) : engine::TimeSpan();
}

void SpecialHotelsService::StartHotel(HotelId id) {
  // A hotel can be started once: nothing here takes an id off the started list, not even its
  // completion.
  if (WasHotelStarted(id) || !_data.IsSpecialHotel(id)) return;
  _activeHotel = id;
  AddTo(kStarted, id);
  SetCloseDate(id, Now() + engine::TimeSpan::FromHours(_data.GetHotelActiveTime(id)));
  The<GameData>().UnlockHotel(id);
  // Raised last, so that listeners find the date saved and the hotel unlocked.
  OnEventHotelUnlocked.Raise();
}

void SpecialHotelsService::CheckTime() {
  // Completion sets the pending mark, which makes this false at the next tick. So the end is
  // raised once and not every second.
  const bool isRunning = _activeHotel != HotelId::None && SavedPendingEndedHotel() == HotelId::None;
  if (!isRunning || GetActiveHotelTimeLeft() > engine::TimeSpan()) return;
  CompleteActiveHotel();
  OnEventEnded.Raise();
}

// `_activeHotel` is deliberately left set: the hotel remains current until its end has been dealt
// with.
void SpecialHotelsService::CompleteActiveHotel() {
  if (_activeHotel == HotelId::None) return;
  kPending.Set(static_cast<int>(_activeHotel));
  AddTo(kCompleted, _activeHotel);
  kit::Kit::Get().publisher.TrackAlone("event_finished");
}

// The id stays on the completed list, so without the pending mark the hotel no longer counts as in
// progress, and `FindHotelToStart` may offer another.
void SpecialHotelsService::ForgetEndedHotel() {
  _activeHotel = HotelId::None;
  kPending.Set(0);
}

}  // namespace game
