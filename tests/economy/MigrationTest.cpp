/*
 * Checks what a migration leaves in the preferences and what GameData makes of them. An OldGame
 * loads the configuration and fills the store from a JSON file; some cases then alter one or the
 * other before they go on. Start() migrates and initializes the game data, while Migrate() stops
 * after the first step. The checks read the store by its raw keys, so a renamed key has to be
 * changed here too.
 */
#include "economy/progress/MigrationSystem.h"

#include <doctest/doctest.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/balance/Configuration.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/GameData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/RoomSupply.h"
#include "economy/progress/SavedGameData.h"
#include "economy/progress/StoredMoney.h"
#include "economy/progress/SupplyCatchUp.h"
#include "engine/data/Records.h"
#include "engine/prefs/Preferences.h"
#include "hotel/BaseObject.h"
#include "tests/support/TestRun.h"

using namespace game;
using enum HotelId;

namespace {

/// A game that was saved by an older release, with the configuration of this one.
struct OldGame {
  // Declared first because `store` refers to the preferences inside it, and members are
  // initialized in the order of their declaration.
  tests::TestRun run;
  engine::Preferences& store = run.app.preferences;
  GameData data;

  // The path is relative, so the tests have to run from the folder that contains `tests`. The type
  // of a JSON value decides how it is stored: a nested object goes back as one text, whole numbers
  // are kept apart from fractions, and booleans, arrays and nulls are skipped.
  explicit OldGame(const std::string& version) {
    LoadConfiguration();
    std::ifstream file("tests/economy/saves/" + version + ".json");
    const auto preferences = engine::Json::parse(file);
    for (const auto& [key, value] : preferences.items()) {
      if (value.is_object()) store.SetText(key, value.dump());
      if (value.is_string()) store.SetText(key, value.get<std::string>());
      if (value.is_number_integer()) store.SetInt(key, value.get<int>());
      if (value.is_number_float()) store.SetFloat(key, value.get<float>());
    }
  }
  void Migrate() { game::MigrationSystem().ExecuteMigration(); }
  // The order matters: GameData is to be initialized from a store that has already been migrated.
  void Start() {
    Migrate();
    data.Initialize();
  }
};

}  // namespace

TEST_CASE("saves of older releases are brought to the current version") {
  for (const char* version : {"undefined", "1_0_21", "1_4_0", "1_7_0"}) {
    CAPTURE(version);
    OldGame game(version);
    game.Start();
    CHECK(game.store.GetText("SaveVersion") == "1_7_0");
    CHECK(game.run.log.CountErrors() == 0);
    CHECK(game.data.savedGameData->hotelData.size() == 11);
  }
}

TEST_CASE("a save of the current version is written as it was read") {
  OldGame game("1_7_0");
  const std::string before = game.store.GetText("savedGame");
  game.Start();
  CHECK(game.data.CurrentHotelId() == Hotel_2);
  // After the start the list has more entries than the text that was read, so it is cut back to
  // the first. The whole text is compared, so the order of keys and the form of numbers count as
  // well.
  game.data.savedGameData->hotelData.resize(1);
  game.data.Dirty();
  game.data.Save();
  CHECK(game.store.GetText("savedGame") == before);
}

TEST_CASE("the old money shared by all hotels becomes one currency for each, plus gems") {
  OldGame game("undefined");
  // Set before Start(), because the migration works with these prices: 17 purchases at 3 gems each
  // make the 51 expected below.
  The<CurrencyData>().hardUpgradeMigrationPrice = 3;
  The<CurrencyData>().hardCompensationBorders = {0, -1};
  The<CurrencyData>().migrationSoftMultiplier = 0.5f;
  game.Start();
  // The room for sale in the latest hotel was the yardstick: it cost 150, so 2500 would have bought 17.
  CHECK(game.store.GetInt("ShowCurrencyTransferPopup") == 51);
  CHECK(game.store.GetFloat("Dollar") == 15);
  CHECK(game.store.Has("Dollar2"));
  CHECK(game::GetStoredMoney("Lobby.Reception", "Hotel_2") == 0);
  // The fallback "gone" tells an emptied text from a missing key: the key must still exist, with
  // nothing in it.
  CHECK(game.store.GetText("SoftCurrencyFlowData", "gone").empty());
}

TEST_CASE("with nothing left to buy, the shared money is worth only the minimum") {
  OldGame game("undefined");
  for (const char* hotel : {"Hotel_1", "Hotel_2"}) {
    game.store.Delete(std::string("WasLastUpgradeUnlockedZone_1.Room_02_") + hotel);
  }
  game.store.SetText("savedGame", R"({"unlockedHotels":[1,2],"HotelData":[{"Id":1},{"Id":2}]})");
  game.Start();
  CHECK(game.store.GetInt("ShowCurrencyTransferPopup") == 5);  // the least that is given
}

TEST_CASE("rooms that need water and electricity get their stations, and tickets and their offer are removed") {
  OldGame game("1_0_21");
  game.Start();
  for (const auto type : {game::SupplyType::Water, game::SupplyType::Electricity}) {
    CHECK(The<BuilderConfig>().GetCurrentSupplyValue(*game.data.FindHotel(Hotel_1), type) > 0);
  }
  CHECK(The<HotelData>().supplyStations.size() == 2);
  HotelData& hotel = The<HotelData>();
  hotel.prestigeLevel = 1;  // then its stations may grow
  CHECK(CatchUpStations(hotel, {{game::SupplyType::Electricity, 300}}));
  CHECK(The<BuilderConfig>().GetCurrentSupplyValue(hotel, game::SupplyType::Electricity) >= 300);
  CHECK(game.store.GetInt("ShowTicketsRemovalPopup") == 8);
  CHECK(game.store.GetText("CurrentOfferInfo", "?").empty());
  CHECK(game.store.GetFloat("Gem", -1) == 0);
}

TEST_CASE("an old hotel gets as many stations as all its rooms need") {
  for (int prestige = 0; prestige < 3; ++prestige) {
    CAPTURE(prestige);
    OldGame game("1_0_21");
    SavedGameData saved;
    REQUIRE(engine::FromJson(game.store.GetText("savedGame"), saved));
    HotelData& hotel = *saved.FindHotel(Hotel_1);
    const RemoteData& balance = *The<HotelBalances>().Find(Hotel_1);
    hotel.prestigeLevel = prestige;
    hotel.upgradeLevel = static_cast<int>(balance.hotelStarsInfoByPrestige.size()) - 1;
    for (const ObjectInfo& object : balance.objects) {
      hotel.UnlockItem(object.id);
      // The kind is tested in the loop's condition, so objects other than rooms are unlocked but
      // get no levels.
      for (int level = 1; level <= 3 && object.kind == UpgradeEventType::Room; ++level) {
        hotel.UpgradeRoom(object.id, level, 0);
      }
    }
    game.store.SetText("savedGame", engine::ToJson(saved));
    game.Start();
    // `hotel` belongs to the local copy that was written to the store, so the migrated one has to
    // be fetched from the game's data.
    const RoomsBySupply rooms = SortRoomsBySupply(*game.data.FindHotel(Hotel_1), balance);
    CHECK(rooms.sufficient.size() == 21);
    CHECK(rooms.insufficient.empty());
  }
}

TEST_CASE("the battle pass is stored in a shorter form, and premium players get the gold skin") {
  OldGame game("1_4_0");
  game.Start();
  CHECK(
      game.store.GetText("BattlePassSave") ==
      R"({"RewardsItems":["2/1/7/2"],"HotelTracks":[{"HotelId":2,"Track":1,"Unlocked":true}],"FeatureUnlocked":true})");
  CHECK(game.store.GetText("PlayerObtainedSkins") == R"([{"SkinType":4,"Viewed":true},{"SkinType":2,"Viewed":false}])");
  CHECK(game.store.GetInt("was_rewarded_watched_key") == 1);
  // The hotels have 15 levels together: 7 from a finished prestige, 5 and 1 reached since, and the first level of each.
  CHECK(game.store.GetInt("TargetMigrationPlayerLevel") == 2);
  CHECK(game.store.GetFloat("Gem") == 12);
}

TEST_CASE("a new player has nothing to migrate, an unknown version changes nothing") {
  OldGame game("1_7_0");
  game.store.SetText("SaveVersion", "2_0_0");
  const auto before = game.store.Checksum();
  game.Migrate();
  CHECK(game.store.Checksum() == before);
  CHECK(game.run.log.Count("There is no applicable migrator for version 2_0_0") == 1);
  // SaveVersion is still 2_0_0 here, so a missing save counts for more than an unknown version,
  // and the current version is noted.
  game.store.Delete("savedGame");
  game.Migrate();
  CHECK(game.store.GetText("SaveVersion") == "1_7_0");
}

TEST_CASE("a save that can't be read is kept before a migration writes a new one") {
  OldGame game("1_0_21");
  // The text breaks off inside a list and can't be parsed. The player goes on with only the first
  // hotel, yet the broken text stays available under a key of its own.
  game.store.SetText("savedGame", "{\"unlockedHotels\":[1,2");
  game.Start();
  CHECK(game.store.GetText("savedGame_unreadable") == "{\"unlockedHotels\":[1,2");
  CHECK(game.data.GetUnlockedHotels() == std::vector{Hotel_1});
  CHECK(game.store.GetFloat("Dollar") == 900);
}
