/*
 * Finds damage in the stored records before the game is loaded, and rescues what it can.
 * `CheckSave` first lets the store fall back to its last copy, then sets aside a save with a
 * higher version. If the save is still broken after that, `IsSaveDamaged` reports it and
 * `MendRecords` cuts each broken record back to a readable part. Mending leaves a stored flag
 * behind, because purchases may have been cut off too. `BringIntoRange` works on the game after it
 * has been parsed, and corrects values that are valid JSON but impossible.
 */
#include "economy/progress/SaveCheck.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "core/CloudPlayerPrefs.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/MigrationSystem.h"
#include "economy/progress/SaveTimes.h"
#include "economy/progress/SavedGameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {

// Leaves room below the largest int, about 2.1 billion, so that adding to a limited level doesn't
// overflow at once.
constexpr int kHighest = 1'000'000'000;

const Saved<bool> kMayLackPurchases{"MayLackPurchases"};

engine::Preferences& Store() { return engine::App::Get().preferences; }

bool IsBroken(const std::string& record) {
  return !record.empty() && (engine::IsNestedTooDeeply(record) || !engine::Json::accept(record));
}

/// One preference holds two records, separated by "|".
std::vector<std::string> SplitRecords(const std::string& key, const std::string& text) {
  // Only the first "|" divides the text; without one, the whole text is a single record.
  const auto border = key == "DiscountedResourcesPrices" ? text.find('|') : std::string::npos;
  if (border == std::string::npos) return {text};
  return {text.substr(0, border), text.substr(border + 1)};
}

/// Records are JSON objects and lists. Only their syntax is checked: wrong fields are dealt with when they are read.
bool IsBroken(const std::string& key, const engine::Preferences::Value& value) {
  const auto* text = std::get_if<std::string>(&value);
  // Empty text must be ruled out here: below, its `size() - 1` would wrap around to `npos` and
  // pass for a bracket found at the end.
  if (!text || text->empty() || Store().IsVouchedFor(key) || key.find("_unreadable") != std::string::npos) return false;
  // One bracket at either end is enough, so a record that has lost its start or its tail is still
  // examined. Plain text isn't; only "savedGame" is examined whatever it looks like.
  const bool isRecord = text->find_first_of("{[") == 0 || text->find_last_of("}]") == text->size() - 1;
  if (!isRecord && key != "savedGame") return false;
  return std::ranges::any_of(SplitRecords(key, *text), [](const auto& record) { return IsBroken(record); });
}

/// Whether there is a saved game, and every record is valid JSON.
bool IsSaveWhole() {
  return !Store().GetText("savedGame").empty() &&
         std::ranges::none_of(Store().Values(), [](const auto& each) { return IsBroken(each.first, each.second); });
}

// The test that rejects the present values is also handed to the store for the copy.
void UseLastCopyOfDamaged() {
  if (!IsSaveWhole() && Store().UseLastCopy(IsSaveWhole)) {
    engine::LogError("The saved game is damaged; its last copy is used");
  }
}

/// Keeps the fields before the character that breaks a record, and the complete entries of its lists.
std::string ReadUntilBreak(const std::string& text) {
  if (engine::IsNestedTooDeeply(text)) return "";
  const std::size_t end = engine::FindBreak(text);
  std::string whole, brackets;  // the closing brackets that are still missing
  bool isText = false;
  for (std::size_t i = 0; i < end; ++i) {
    const char letter = text[i];
    if (letter == '"') isText = !isText;
    if (isText) {
      // Skips the character after a backslash, so that an escaped quote doesn't end the string.
      // Brackets and commas inside strings don't count.
      i += letter == '\\';
      continue;
    }
    // The newest bracket goes to the front, since the innermost has to be closed first.
    if (letter == '{' || letter == '[') brackets.insert(0, 1, letter == '{' ? '}' : ']');
    if (letter == '}' || letter == ']') brackets.erase(0, 1);
    // Deeper than two levels nothing is cut, so an entry of a list is kept whole or dropped.
    // {"a":1,"b":[{"c":2},{"d": becomes {"a":1,"b":[{"c":2}]}.
    if (brackets.size() > 2) continue;
    // A comma proves that the value before it is complete. The comma itself is left out, as none
    // may stand before a closing bracket.
    if (letter == ',') whole = text.substr(0, i) + brackets;
    if (letter == '}' || letter == ']') whole = text.substr(0, i + 1) + brackets;
  }
  return whole;
}

/// Reads a version such as "1_7_0"; all zeros for anything else.
std::array<int, 3> ReadVersion(const std::string& text) {
  std::array<int, 3> version{};
  // At most six digits are read for each number, which always fit into an int.
  const int count = std::sscanf(text.c_str(), "%6d_%6d_%6d", &version[0], &version[1], &version[2]);
  return count == 3 ? version : std::array<int, 3>{};
}

void Limit(int& value, int highest, HotelId hotel, std::string_view name) {
  const int limited = std::clamp(value, 0, highest);
  if (limited == value) return;
  engine::LogError("{} of {} can't be {}; it becomes {}", name, engine::ToName(hotel), value, limited);
  value = limited;
}

}  // namespace

// The copy has to be restored before the version is read, since it may bring a version of its own.
// Versions are compared number by number, so 1_10_0 is above 1_9_5.
bool CheckSave() {
  UseLastCopyOfDamaged();
  const auto version = ReadVersion(CloudPlayerPrefs::GetString("SaveVersion"));
  if (version <= ReadVersion(MigrationSystem::ActualSaveVersion)) return false;
  return Store().KeepCopyAs(fmt::format(".{}_{}_{}", version[0], version[1], version[2]));
}

bool IsSaveDamaged() { return Store().IsDamaged() || !IsSaveWhole(); }

void MendRecords() {
  // At a first start there is no saved game either, but nothing was lost, so no loss is noted.
  if (!Store().IsDamaged() && (!WasGameSaved() || IsSaveWhole())) return;
  // Walks through a copy of the values, because the loop writes preferences.
  for (const auto& [key, value] : engine::Preferences::ValueMap(Store().Values())) {
    if (!IsBroken(key, value)) continue;
    const auto& text = std::get<std::string>(value);
    // The full text has to be kept before the shortened one takes its place.
    KeepUnreadable(key, text, {"it is broken"});
    std::vector<std::string> records = SplitRecords(key, text);
    // Each half is cut by itself, so a break in the first doesn't cost the second.
    for (std::string& record : records) record = ReadUntilBreak(record);
    CloudPlayerPrefs::SetString(key, fmt::format("{}", fmt::join(records, "|")));
  }
  NoteLossOfPurchases();
}

void NoteLossOfPurchases() { kMayLackPurchases.Set(true); }

bool MayLackPurchases() { return kMayLackPurchases.Get(); }
void ForgetLossOfPurchases() { kMayLackPurchases.Forget(); }

// The game is const, but its hotels are held by pointers, so the changes reach the caller's
// records. A hotel without balance data keeps its prestige and level unchecked.
void BringIntoRange(const SavedGameData& game) {
  for (const auto& hotel : game.hotelData) {
    if (const RemoteData* balance = The<HotelBalances>().Find(hotel->id)) {
      Limit(hotel->prestigeLevel, static_cast<int>(balance->prestigeScalers.size()), hotel->id, "The prestige");
      Limit(hotel->upgradeLevel, static_cast<int>(balance->hotelStarsInfoByPrestige.size()), hotel->id, "The level");
    }
    Limit(hotel->startsCount, kHighest, hotel->id, "The number of stars");
    Limit(hotel->conciergeLevel, kHighest, hotel->id, "The level of the concierges");
    Limit(hotel->cleanerLevel, kHighest, hotel->id, "The level of the cleaners");
    for (const auto& room : hotel->unlockedRooms) Limit(room->roomLevel, kHighest, hotel->id, "A room's level");
    for (const auto& crew : hotel->unlockedCleaners) Limit(crew->level, kHighest, hotel->id, "A cleaner's level");
    for (const auto& crew : hotel->unlockedSuppliers) Limit(crew->level, kHighest, hotel->id, "A supplier's level");
    for (const auto& station : hotel->supplyStations) Limit(station->level, kHighest, hotel->id, "A station's level");
  }
}

}  // namespace game
