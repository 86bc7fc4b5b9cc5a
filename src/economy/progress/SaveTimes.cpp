#include "economy/progress/SaveTimes.h"

#include <string>

#include "core/CloudPlayerPrefs.h"
#include "core/SavedRecord.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {

constexpr const char* kTimeKey = "LastTimeGameSavedNew";
constexpr const char* kOldTimeKey = "LastTimeGameSaved";
constexpr const char* kResetKey = "HotelToReset";

}  // namespace

engine::Date GameSavedTime() {
  std::int64_t ticks = 0;
  if (!ReadSavedRecord(kTimeKey, CloudPlayerPrefs::GetString(kTimeKey), ticks)) return {};
  return engine::Date::FromUnixTicks(ticks);
}

void SetGameSavedTime(engine::Date time) {
  if (!CloudPlayerPrefs::ModificationEnabled) return;
  const std::string ticks = std::to_string(time.UnixTicks());
  engine::App::Get().preferences.SetMinorText(kTimeKey, ticks);  // nothing else happened: nothing to save
  CloudPlayerPrefs::SaveToCloud(kTimeKey, ticks);
}

bool WasGameSaved() {
  return !CloudPlayerPrefs::GetString(kTimeKey).empty() || !CloudPlayerPrefs::GetString(kOldTimeKey).empty();
}

void MigrateGameSavedTime() {
  if (!CloudPlayerPrefs::HasKey(kOldTimeKey)) return;
  engine::Date time;
  if (ReadSavedRecord(kOldTimeKey, CloudPlayerPrefs::GetString(kOldTimeKey), time)) SetGameSavedTime(time);
  CloudPlayerPrefs::DeleteKey(kOldTimeKey);
}

HotelId HotelToReset() { return static_cast<HotelId>(CloudPlayerPrefs::GetInt(kResetKey)); }

void SetHotelToReset(HotelId hotel) { CloudPlayerPrefs::SetInt(kResetKey, static_cast<int>(hotel)); }

}  // namespace game
