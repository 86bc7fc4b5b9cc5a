/*
 * Brings saves of older versions up to date. Every migrator but the last reads the saved game,
 * does its work and writes the game back; several also change separate CloudPlayerPrefs entries,
 * which are not part of that object. The two migrators for supply stations share a pattern: find
 * what each unlocked hotel needs, then let `CatchUpStations` raise its stations. The helpers above
 * the migrators work out a character level from hotel progress and rewrite the battle pass save.
 */
#include <cmath>
#include <nlohmann/json.hpp>

#include "core/CloudPlayerPrefs.h"
#include "core/Collections.h"
#include "core/SavedRecord.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/PlayerData.h"
#include "economy/balance/RemoteData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/Migrators.h"
#include "economy/progress/ObtainedSkins.h"
#include "economy/progress/SavedGameData.h"
#include "economy/progress/SupplyCatchUp.h"
#include "engine/base/Log.h"

namespace game {

namespace {

// A supply type that the hotel doesn't need has no entry, and counts as 0, so the log lines can
// print both types without a check.
int AmountOf(const RequiredSupply& supply, SupplyType type) {
  const int* amount = supply.Find(type);
  return amount ? *amount : 0;
}

/// The special offer in a save, with only the field that the migration needs.
struct CurrentSpecialOfferInfo {
  int type = 0;
  static void Describe(engine::Fields<CurrentSpecialOfferInfo>& fields) {
    fields.Add<&CurrentSpecialOfferInfo::type>("type");
  }
};
constexpr int kTicketsOffer = 3;
constexpr int kGoalButtonTutorial = 8;

// The list starts empty, so a state that isn't read from the save counts as not completed.
bool IsTutorialCompleted(int state) {
  std::vector<int> completed;
  ReadSavedRecord("TutorialCompletedStates", CloudPlayerPrefs::GetString("TutorialCompletedStates"), completed);
  return Contains(completed, state);
}

/// The levels of all unlocked hotels, over all prestiges.
int SumHotelLevels(const SavedGameData& game) {
  int total = 0;
  for (const HotelId id : game.unlockedHotels.value_or(std::vector<HotelId>())) {
    const auto hotel = game.FindHotel(id);
    if (!hotel) continue;
    const RemoteData* balance = The<HotelBalances>().Find(id);
    // A hotel without a balance gets 0 here, so its prestiges add nothing, but its current level
    // still counts.
    const int levels = balance ? static_cast<int>(balance->hotelStarsInfoByPrestige.size()) : 0;
    // With prestigeLevel 2, 5 levels and upgradeLevel 3 this adds 2 * 5 + 3 + 1 = 14. Because of
    // the + 1, a hotel that was just unlocked already counts as 1.
    total += hotel->prestigeLevel * levels + hotel->upgradeLevel + 1;
  }
  return total;
}

/// The character level for this sum of hotel levels, counted from 0; -1 when it is too low for any.
int FindPlayerLevel(const std::vector<PlayerMigrationSettings>& settings, int hotelLevels) {
  // The search stops at the first row that asks for too much, so the rows must be sorted by rising
  // hotelsLevel. With rows (3, level 1), (8, level 2), (15, level 3) and a sum of 10, the second
  // row is the last to fit, and the result is 2 - 1 = 1.
  int level = -1;
  for (const PlayerMigrationSettings& row : settings) {
    if (row.hotelsLevel > hotelLevels) break;
    level = row.playerLevel - 1;
  }
  return level;
}

// Stores a target level only for a player whose rounded Token balance covers the price of level 1;
// without such a price nothing is stored. At a price of 100, a balance of 99.5 rounds to 100 and
// passes, while 99.4 rounds to 99 and doesn't. The stored level can be -1, when the hotels are too
// low for the first row.
void SetTargetPlayerLevel(const SavedGameData& game) {
  const auto price = The<PlayerData>().GetUpgradePriceForLevel(1);
  if (!price || price->value > engine::RoundHalfEven(CloudPlayerPrefs::GetFloat("Token"))) return;
  const int level = FindPlayerLevel(The<PlayerData>().migrationSetting, SumHotelLevels(game));
  CloudPlayerPrefs::SetInt("TargetMigrationPlayerLevel", level);
}

/// Turns each saved reward from an object into a text: "hotel/track/slot/state".
void ShortenBattlePass() {
  constexpr const char* kPassKey = "BattlePassSave";
  const std::string text = CloudPlayerPrefs::GetString(kPassKey);
  if (text.empty()) return;
  try {
    // The new text is built completely before it replaces the old one, so an exception on the way
    // leaves the save as it was. `at` throws when a key is missing; the two fields read with
    // `value` get a default instead.
    const auto old = engine::ParseJsonText(text);
    engine::Json rewards = engine::Json::array();
    for (const engine::Json& reward : old.at("RewardsItems")) {
      const auto number = [&reward](const char* name) { return reward.at(name).get<int>(); };
      // A reward with HotelId 2, Track 1, Slot 7 and State 0 becomes "2/1/7/0". Whoever reads the
      // pass must expect the same order.
      rewards.push_back(
          fmt::format("{}/{}/{}/{}", number("HotelId"), number("Track"), number("Slot"), number("State")));
    }
    const engine::Json pass = {{"RewardsItems", std::move(rewards)},
                               {"HotelTracks", old.value("HotelTracks", engine::Json())},
                               {"FeatureUnlocked", old.value("FeatureUnlocked", engine::Json(false))}};
    CloudPlayerPrefs::SetString(kPassKey, pass.dump());
  } catch (const std::exception& error) {
    engine::LogError("Exception deserializing old battle pass data: {}", error.what());
  }
}

}  // namespace

// Compares stations with the result of `FindHighestNeeds`, where the migrator to 1.2.1 uses
// `SumRoomNeeds`. The game is const, but its hotels are reached through pointers, so they can
// still be changed before the game is written.
void VersionMigrator_1_0_21::ModifySaves() const {
  const SavedGameData game = ReadSavedGame();
  for (const auto& hotel : game.hotelData) {
    const RemoteData* balance = The<HotelBalances>().Find(hotel->id);
    if (!game.IsHotelUnlocked(hotel->id) || !balance) continue;
    const RequiredSupply required = FindHighestNeeds(*hotel, *balance);
    if (!CatchUpStations(*hotel, required)) continue;
    engine::LogInfo(
        "Migrator. Hotel supply stations have been upgraded to required level. {}. Required supply: water {}, "
        "electricity {}",
        engine::ToName(hotel->id), AmountOf(required, SupplyType::Water), AmountOf(required, SupplyType::Electricity));
  }
  WriteSavedGame(game);
}

void VersionMigrator_1_1_0::ModifySaves() const {
  const SavedGameData game = ReadSavedGame();
  if (!CloudPlayerPrefs::HasKey("Gem")) CloudPlayerPrefs::SetFloat("Gem", 0);
  const float tickets = CloudPlayerPrefs::GetFloat("Ticket");
  if (tickets != 0) {
    // Rounds up, so a fraction of a gem counts as a whole one: 7 tickets at a multiplier of 0.5
    // give 3.5, stored as 4. The amount goes into the popup's entry; the Gem and Ticket entries
    // are not changed by this step.
    const float gems = std::ceil(tickets * The<CurrencyData>().tiketsMigrationMultiplier);
    CloudPlayerPrefs::SetInt("ShowTicketsRemovalPopup", static_cast<int>(gems));
  }
  const std::string offerText = CloudPlayerPrefs::GetString("CurrentOfferInfo");
  if (!offerText.empty()) {
    // The type starts at 0, so a saved offer that names no type is not taken for the tickets offer
    // and stays.
    CurrentSpecialOfferInfo offer;
    if (!engine::FromJson(offerText, offer)) engine::LogError("problem with special offer saves");
    if (offer.type == kTicketsOffer) CloudPlayerPrefs::SetString("CurrentOfferInfo", "");
  }
  WriteSavedGame(game);
}

void VersionMigrator_1_2_0::ModifySaves() const {
  const SavedGameData game = ReadSavedGame();
  const int isGoalPointerEnabled = Remote().isGoalPointerEnabled;
  const auto firstHotel = game.FindHotel(HotelId::Hotel_1);
  // The remote setting decides what proves that the player knows the button: at 1 the completed
  // tutorial, at 0 an upgraded room in the first hotel. With any other value, or at 0 without a
  // first hotel, the result is false.
  const bool isButtonKnown = isGoalPointerEnabled == 1 ? IsTutorialCompleted(kGoalButtonTutorial)
                                                       : isGoalPointerEnabled == 0 && firstHotel &&
                                                             firstHotel->IsUpgradeLevelReached("Zone_3.Room_03", 1);
  // The flag is set but not cleared here, so a player who has it already keeps it.
  if (isButtonKnown) CurrencyData::SetWasHardButtonUnlocked(true);
  WriteSavedGame(game);
}

void VersionMigrator_1_2_1::ModifySaves() const {
  const SavedGameData game = ReadSavedGame();
  for (const auto& hotel : game.hotelData) {
    const RemoteData* balance = The<HotelBalances>().Find(hotel->id);
    if (!game.IsHotelUnlocked(hotel->id) || !balance) continue;
    const RequiredSupply required = SumRoomNeeds(*hotel, *balance);
    std::string needs;
    for (const auto& [type, amount] : required) needs += fmt::format("{}: {}, ", engine::ToName(type), amount);
    // Logged before the catch-up, so that the needs of hotels whose stations already suffice are
    // in the log, too.
    engine::LogInfo(needs);
    if (!CatchUpStations(*hotel, required)) continue;
    engine::LogInfo(
        "Migrator to version 1.4.0. Hotel supply stations have been upgraded to required level. {}. Required supply: "
        "water {}, electricity {}",
        engine::ToName(hotel->id), AmountOf(required, SupplyType::Water), AmountOf(required, SupplyType::Electricity));
  }
  WriteSavedGame(game);
}

void VersionMigrator_1_4_0::ModifySaves() const {
  const SavedGameData game = ReadSavedGame();
  // Works from the hotel levels in `game` and the Token entry, and writes its result to an entry
  // of its own, so the saved game itself stays untouched by it.
  SetTargetPlayerLevel(game);
  if (game.isPremiumEnabled == 1) AddObtainedSkin({PlayerSkinType::PlayerSkinGold, false});
  ShortenBattlePass();
  WriteSavedGame(game);
}

// Sets a single entry outside the saved game, so there is no game to read or write back.
void VersionMigrator_1_5_0::ModifySaves() const { CloudPlayerPrefs::SetInt("was_rewarded_watched_key", 1); }

}  // namespace game
