/*
 * Checks how player progress is saved, repaired and queried. The first two tests go through JSON:
 * one pins the text of a fresh save, the other loads an older save and lets CheckOnNewHotels
 * complete it. The others build a HotelData in memory, change it through its own methods and read
 * the records back, the last one together with a BuilderConfig.
 */
#include "economy/progress/SavedGameData.h"

#include <doctest/doctest.h>

#include "economy/balance/BuilderConfig.h"
#include "engine/App.h"
#include "engine/data/Records.h"

using namespace game;

TEST_CASE("the saved game of a new player is exactly this text") {
  engine::App app;
  SavedGameData game = SavedGameData::DefaultSettings();
  CHECK(game.hotelData.size() == 11);
  CHECK(game.hotelData[4]->id == HotelId::Hotel_Halloween);
  // One record is enough to pin the format, so the other ten are dropped to keep the expected text
  // short.
  game.hotelData.resize(1);
  CHECK(engine::ToJson(game) ==
        R"({"unlockedHotels":[1],"HotelData":[{"version":1,"Id":1,"PrestigeLevel":0,"UpgradeLevel":0,"StartsCount":0,)"
        R"("TimeHotelWasLeft":"","TimeHotelWasLeftTicks":0,"conciergeLevel":0,"cleanerLevel":0,)"
        R"("conciergeCanCollectMoney":false,"cleanerCanCollectMoney":false,"savedIncomePerSec":0.0,)"
        R"("unlockConcierge":[],"unlockCleaner":[],"unlockItems":[],"unlockedSuppliers":[],"unlockedCleaners":[],)"
        R"("unlockedRooms":[],"unlockedData":[],"unlockedTransport":[],"SupplyStations":[],"roomsUpgradeOrder":[],)"
        R"("unlockedCustomize":[]}],"unlockedTransport":null,"permanentTransport":0,"playerSkin":1,)"
        R"("expirationPremiumDate":0,"lastCheckPremiumDate":0,"lastShownPremiumDate":0,"lastShownNoAdsDate":0,)"
        R"("wasHalloweenUnlockedManualy":0,"isPremiumEnabled":0})");
}

TEST_CASE("a game saved before a hotel existed gains its record and changes in nothing else") {
  SavedGameData game;
  // The save holds one real record, a null one and an unknown key. Loading must still succeed,
  // since REQUIRE ends the test otherwise.
  REQUIRE(engine::FromJson(R"({"HotelData":[{"Id":3,"StartsCount":7},null],"playerSkin":2,"someLaterKey":[1]})", game));
  game.CheckOnNewHotels();
  CHECK(game.hotelData.size() == 11);
  CHECK(game.hotelData[0]->startsCount == 7);
  // The loaded record keeps index 0 although its id is 3, so an index in hotelData says nothing
  // about the id.
  CHECK(game.hotelData[1]->id == HotelId::Hotel_1);
  CHECK(game.unlockedHotels == std::vector{HotelId::Hotel_1});
  // A list missing from the save was filled with Hotel_1, but a list that is present and empty
  // must stay empty.
  game.unlockedHotels->clear();
  game.CheckOnNewHotels();
  CHECK(game.unlockedHotels->empty());
}

TEST_CASE("rooms remember each level once and each chosen design") {
  HotelData hotel;
  hotel.UpgradeRoom("Zone_1.Room_02", 1, 0);
  RoomUnlockInfo* room = hotel.GetRoomUpgrades("Zone_1.Room_02");
  // Adds 17 more rooms while the pointer from the line above is held, so growth must not move
  // existing records.
  for (int i = 3; i < 20; ++i) hotel.UpgradeRoom("Zone_1.Room_" + std::to_string(i), 1, 0);
  hotel.UpgradeRoom("Zone_1.Room_02", 1, 2);
  CHECK(room->usedItemsSequence == std::vector{0, 2});
  // There were 19 upgrades but 18 rooms at level 1; the repeated one adds a design, not a second
  // entry.
  CHECK(hotel.roomsUpgradeOrder.size() == 18);
  CHECK(hotel.GetRoomUpgrades("zone_1.room_02") == nullptr);
}

TEST_CASE("choosing a design unlocks it, and replaces the one in use of its kind") {
  constexpr auto Room = game::CustomizeTargetType::Room;
  constexpr auto Hotel = game::CustomizeTargetType::Hotel;
  constexpr auto Bed = game::CustomizationItemType::Bed;
  HotelData hotel;
  hotel.SetUseCustomize(Room, Bed, 1);
  hotel.SetUseCustomize(Hotel, Bed, 1);
  hotel.SetUseCustomize(Room, Bed, 2);
  CHECK(hotel.unlockedCustomize.size() == 3);
  CHECK(hotel.GetUsedCustomize(Room, Bed)->id == 2);
  CHECK(hotel.GetAllUsed().size() == 2);
}

TEST_CASE("stations supply what their built levels add") {
  const game::BuilderConfig config{{
      {"w", HotelId::Hotel_1, game::SupplyType::Water, {{.rewardAmountAdditive = 30}, {.rewardAmountAdditive = 5}}},
      {"e", HotelId::Hotel_1, game::SupplyType::Electricity, {{.rewardAmountAdditive = 100}}},
      {"other", HotelId::Hotel_2, game::SupplyType::Water, {{.rewardAmountAdditive = 1000}}},
  }};
  HotelData hotel;
  hotel.id = HotelId::Hotel_1;
  // A built station of another hotel would add 1000 if the sum ignored hotel ids.
  hotel.GetSupplyStationInfo("other").level = 1;
  const auto water = [&] { return config.GetCurrentSupplyValue(hotel, game::SupplyType::Water); };
  CHECK(water() == 0);
  hotel.LevelUpSupplyStation("w");
  CHECK(water() == 30);
  // Level 9 exceeds the two configured levels, so the sum stops at 30 + 5.
  hotel.GetSupplyStationInfo("w").level = 9;
  CHECK(water() == 35);
}
