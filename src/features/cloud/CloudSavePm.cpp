/*
 * Boils a saved game down to the few figures by which a player can tell two copies apart. Both
 * summaries pass their text through ReadGame, which throws on anything unusable, and they differ
 * in what they make of that. SummarizeCloud turns every standard exception into an empty result,
 * so that a damaged copy can't be mistaken for an empty game, while SummarizeLocal returns a
 * summary with its defaults. The balance data has to be registered first, since levels and hotel
 * order come from there.
 */
#include "features/cloud/CloudSavePm.h"

#include <algorithm>

#include "core/CloudPlayerPrefs.h"
#include "core/ServiceLocator.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/SaveTimes.h"
#include "economy/progress/SavedGameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "features/cloud/CloudValues.h"

namespace game::cloud {

namespace {

/// Index of the unlocked hotel that comes last in the order of the hotels.
int FurthestHotel(const SavedGameData& game) {
  // The result is a position in the sequence, not an id: with the order A, B, C and the hotels A
  // and C unlocked it is 2. A hotel that the sequence doesn't contain is passed over, so 0 stands
  // for the first hotel as well as for none found.
  const auto& order = The<HotelsData>().hotelsSequence;
  int furthest = 0;
  for (const HotelId hotel : *game.unlockedHotels) {
    const auto place = std::ranges::find(order, hotel);
    if (place != order.end()) furthest = std::max(furthest, static_cast<int>(place - order.begin()));
  }
  return furthest;
}

std::string Need(const BaseValues& values, std::string_view key) {
  const auto found = values.find(key);
  JsonData data;
  if (found == values.end()) throw std::runtime_error(std::string(key) + " is missing");
  if (!TryConvertToJsonData(found->second, data) || !data.Value)
    throw std::runtime_error(std::string(key) + " can't be read");
  return *data.Value;
}

}  // namespace

void ReadGame(const std::string& text, SaveBaseData& summary) {
  SavedGameData game;
  std::vector<std::string> problems;
  if (!engine::FromSaved(text, game, problems)) throw std::runtime_error("it is no saved game");
  // FurthestHotel and SummedHotelLevel dereference the list without a check of their own, so this
  // has to come before them.
  if (!game.unlockedHotels || game.unlockedHotels->empty()) throw std::runtime_error("it has no hotel");
  summary.HotelsSummLevel = SummedHotelLevel(game);
  summary.MaxOpenedHotelNumber = FurthestHotel(game);
}

int SummedHotelLevel(const SavedGameData& game) {
  int sum = 0;
  for (const HotelId id : *game.unlockedHotels) {
    const auto hotel = game.FindHotel(id);
    const RemoteData* balance = The<HotelBalances>().Find(id);
    if (!hotel) continue;
    const int levels = balance ? static_cast<int>(balance->hotelStarsInfoByPrestige.size()) : 0;
    // Each prestige counts as a full round of levels: upgrade level 3 at prestige 2, with 5
    // entries in the balance, gives 3 + 2 * 5 = 13. Without a balance only the upgrade level
    // counts.
    sum += hotel->upgradeLevel + hotel->prestigeLevel * levels;
  }
  return sum;
}

std::optional<SaveBaseData> SummarizeCloud(const BaseValues& values) {
  try {
    SaveBaseData summary;
    ReadGame(Need(values, "savedGame"), summary);
    // local time of the device that uploaded the copy
    summary.SaveTime = GetDateTimeFromString(Need(values, "comparison_datetime"));
    // This time takes precedence over the one above, but doesn't replace it as a requirement: a
    // copy without comparison_datetime has already thrown by now.
    if (values.contains("LastTimeGameSavedNew")) {
      const engine::Date saved = GetDateTimeFromString(Need(values, "LastTimeGameSavedNew"));
      summary.SaveTime = engine::App::Get().clock.ToDeviceTime(saved);
    }
    if (values.contains("Gem")) summary.HardCount = static_cast<int>(ToNumber(Need(values, "Gem")));
    return summary;
  } catch (const std::exception& error) {
    engine::LogError("The copy in the cloud can't be read: {}", error.what());
    return std::nullopt;
  }
}

SaveBaseData SummarizeLocal(bool wasSent) {
  // A game that has neither begun nor been sent keeps the default date, which makes its card call
  // it a new game instead of showing a time.
  SaveBaseData summary;
  try {
    ReadGame(CloudPlayerPrefs::GetString("savedGame"), summary);
  } catch (const std::exception& error) {
    engine::LogInfo("There is no game on this device yet: {}", error.what());
    return summary;
  }
  summary.HardCount = static_cast<int>(CloudPlayerPrefs::GetFloat("Gem"));
  // The time of the last save, not of the last upload: what was played since then counts, too.
  if (wasSent || summary.HasBegun()) summary.SaveTime = engine::App::Get().clock.ToDeviceTime(GameSavedTime());
  return summary;
}

}  // namespace game::cloud
