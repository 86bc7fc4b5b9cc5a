#include "economy/progress/SaveTimes.h"

#include <algorithm>
#include <cstdlib>
#include <string>
#include <vector>

#include "core/CloudPlayerPrefs.h"
#include "core/Collections.h"
#include "core/Saved.h"
#include "core/SavedRecord.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {

constexpr const char* kTimeKey = "LastTimeGameSavedNew";
constexpr const char* kOldTimeKey = "LastTimeGameSaved";
constexpr const char* kOldResetKey = "HotelToReset";  // older releases stored only one hotel

/// How far the last save may lie ahead of the device's date, in days.
const Saved<int> kClockGrace{"ClockGraceDays", 1};
/// Minutes from universal time to the game's own time zone.
const Saved<int> kOffset{"TimeOffset"};

/// There was no game before this date: a device that shows an earlier one has lost its clock, as some do at each start.
const engine::Date kFirstDate = engine::Date::From(2024, 1, 1);

/// The offset is fixed at the first start; for saves of older releases, at the first start with a release that stores
/// it.
engine::TimeSpan OffsetOfGame() {
  constexpr int kLargest = 14 * 60;
  engine::Clock& clock = engine::App::Get().clock;
  if (!kOffset.IsSet() || std::abs(kOffset.Get()) > kLargest) {
    const engine::Date now = clock.UtcNow();
    kOffset.Set(static_cast<int>((clock.ToDeviceTime(now) - now).TotalMinutes()));
  }
  return engine::TimeSpan::FromMinutes(kOffset.Get());
}

const Saved<std::vector<HotelId>> kHotelsToReset{"HotelsToReset"};

std::vector<HotelId> HotelsToReset() {
  std::vector<HotelId> hotels = kHotelsToReset.Get();
  const auto old = static_cast<HotelId>(CloudPlayerPrefs::GetInt(kOldResetKey));
  if (old != HotelId::None) AddOnce(hotels, old);
  return hotels;
}

}  // namespace

engine::Date GameSavedTime() {
  std::int64_t ticks = 0;
  if (!ReadSavedRecord(kTimeKey, CloudPlayerPrefs::GetString(kTimeKey), ticks)) return {};
  return engine::Date::FromUnixTicks(ticks);
}

void SetGameSavedTime(engine::Date time) {
  if (!CloudPlayerPrefs::ModificationEnabled) return;
  const std::string ticks = std::to_string(time.UnixTicks());
  engine::App::Get().preferences.SetMinorText(kTimeKey, ticks);  // a new time alone is no reason to write the file
  CloudPlayerPrefs::SaveToCloud(kTimeKey, ticks);
}

/// The clock runs ahead of the device's date by a day at most: a save from further ahead was made with a wrong date,
/// and nobody should have to wait a year for it. The limit doubles each time that happens, so that nothing is gained by
/// setting the date.
void GoOnFromLastSave() {
  constexpr int kLongestGrace = 3650;
  engine::Clock& clock = engine::App::Get().clock;
  clock.offset = OffsetOfGame();
  const engine::Date saved = GameSavedTime(), now = clock.UtcNow();
  if (now < kFirstDate) return clock.GoOnFrom(std::max(saved, kFirstDate));
  const auto grace = engine::TimeSpan::FromDays(kClockGrace.Get());
  if (saved > now + grace) kClockGrace.Set(std::min(2 * kClockGrace.Get(), kLongestGrace));
  if (saved > now) clock.GoOnFrom(std::min(saved, now + grace));
}

bool WasGameSaved() {
  return !CloudPlayerPrefs::GetString(kTimeKey).empty() || !CloudPlayerPrefs::GetString(kOldTimeKey).empty();
}

void MigrateGameSavedTime() {
  if (!CloudPlayerPrefs::HasKey(kOldTimeKey)) return;
  engine::Date time;
  if (ReadSavedRecord(kOldTimeKey, CloudPlayerPrefs::GetString(kOldTimeKey), time)) {
    SetGameSavedTime(engine::App::Get().clock.ToUtc(time));
  }
  CloudPlayerPrefs::DeleteKey(kOldTimeKey);
}

bool IsHotelToReset(HotelId hotel) { return Contains(HotelsToReset(), hotel); }

void SetHotelToReset(HotelId hotel, bool isToReset) {
  std::vector<HotelId> hotels = HotelsToReset();
  std::erase(hotels, hotel);
  if (isToReset) hotels.push_back(hotel);
  kHotelsToReset.Set(hotels);
  CloudPlayerPrefs::DeleteKey(kOldResetKey);
}

}  // namespace game
