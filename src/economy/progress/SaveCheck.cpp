#include "economy/progress/SaveCheck.h"

#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "core/CloudPlayerPrefs.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/MigrationSystem.h"
#include "economy/progress/SavedGameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"

namespace game {

namespace {

constexpr int kHighest = 1'000'000'000;

/// Its text as a whole. What is wrong inside is mended when it is read.
bool HasGame() {
  const std::string text = CloudPlayerPrefs::GetString("savedGame");
  return !text.empty() && !engine::IsNestedTooDeeply(text) && engine::Json::accept(text);
}

void UseLastCopyOfDamaged() {
  if (!HasGame() && engine::App::Get().preferences.UseLastCopy(HasGame)) {
    engine::LogError("The saved game is damaged; its last copy is used");
  }
}

/// "1_7_0"; all 0 for anything else.
std::array<int, 3> ReadVersion(const std::string& text) {
  std::array<int, 3> version{};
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

bool CheckSave() {
  UseLastCopyOfDamaged();
  const auto version = ReadVersion(CloudPlayerPrefs::GetString("SaveVersion"));
  if (version <= ReadVersion(MigrationSystem::ActualSaveVersion)) return false;
  return engine::App::Get().preferences.KeepCopyAs(fmt::format(".{}_{}_{}", version[0], version[1], version[2]));
}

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
