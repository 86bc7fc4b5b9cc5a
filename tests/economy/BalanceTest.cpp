/*
 * Reads the built-in balance documents and checks that the game can be played through with them:
 * the planned number of objects, enough stars for each level and enough supplies for all rooms.
 * The first two tests go through ReadHotelBalance, the last one works on the raw JSON. A changed
 * number in the documents can therefore fail here without any change in code.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/balance/DefaultDocuments.h"
#include "economy/balance/HotelBalance.h"
#include "engine/App.h"
#include "engine/base/Log.h"

using namespace game;
using engine::Json;
using engine::ToName;
using game::UpgradeEventType;

namespace {

Json Document(const char* key) { return Json::parse(DefaultDocument(key)); }

}  // namespace

TEST_CASE("every hotel has the planned numbers of objects, rooms and levels") {
  engine::App app;
  // Captures from before the first read, so a complaint about any of the hotels fails the check at
  // the end.
  engine::LogCapture log;
  struct Plan {
    HotelId hotel;
    int objects, rooms, levels;
  };
  const Plan plans[] = {
      {HotelId::Hotel_1, 46, 21, 7},   {HotelId::Hotel_2, 84, 38, 10},  {HotelId::Hotel_3, 88, 40, 12},
      {HotelId::Hotel_4, 82, 36, 12},  {HotelId::Hotel_6, 66, 27, 9},   {HotelId::Hotel_Halloween, 52, 21, 7},
      {HotelId::Hotel_7, 87, 40, 12},  {HotelId::Hotel_8, 85, 38, 12},  {HotelId::Hotel_9, 80, 36, 10},
      {HotelId::Hotel_10, 82, 36, 10}, {HotelId::Hotel_11, 87, 40, 12},
  };
  for (const Plan& plan : plans) {
    CAPTURE(ToName(plan.hotel));
    const HotelBalance balance = ReadHotelBalance(plan.hotel);
    const auto isRoom = [](const HotelBalance::Object& object) { return object.kind == UpgradeEventType::Room; };
    CHECK(balance.objects.size() == plan.objects);
    CHECK(balance.levels.size() == plan.levels);
    CHECK(std::ranges::count_if(balance.objects, isRoom) == plan.rooms);
  }
  CHECK(log.Lines().empty());
}

TEST_CASE("no hotel can get stuck: the objects open at each level give enough stars for the next") {
  engine::App app;
  for (const HotelId hotel : HotelsInOrder()) {
    CAPTURE(ToName(hotel));
    const HotelBalance balance = ReadHotelBalance(hotel);
    for (int level = 1; level <= static_cast<int>(balance.levels.size()); ++level) {
      // Starts from zero at each level and adds up all steps open by then, so the required stars
      // are compared with a total, not with the gain of one level.
      int stars = 0;
      for (const HotelBalance::Object& object : balance.objects) {
        const auto& price = object.price.at(0);
        REQUIRE(object.price.size() == 3);
        for (std::size_t step = 0; step < object.from.size(); ++step) {
          REQUIRE(price.size() == object.from.size());
          // A step with a price of zero belongs to the hotel from the start and brings no stars.
          const bool isGiven = price[step] == 0;
          // Each kind of object needs an entry in the star table with a number for every step;
          // otherwise the lookup fails here.
          if (object.from[step] <= level && !isGiven) stars += balance.stars.Find(object.kind)->at(step);
        }
      }
      CHECK_MESSAGE(stars >= balance.levels[level - 1].stars, "level ", level);
    }
  }
}

TEST_CASE("the stations of a hotel can supply all its rooms, at every prestige") {
  engine::App app;
  const Json needs = Document("resourcesRequirments");
  const Json stations = Document("BuilderConfig");
  CHECK(needs.size() == 7);
  CHECK(needs["Hotel_1"].size() == 21);
  for (const auto& [hotel, rooms] : needs.items()) {
    for (int prestige = 0; prestige < 3; ++prestige) {
      int balance[3] = {};  // by type of supply
      for (const Json& station : stations) {
        if (station["HotelId"] != hotel) continue;
        // The amounts are additive: at prestige 2 a station supplies the sum of its upgrades 0, 1
        // and 2.
        for (int level = 0; level <= prestige; ++level) {
          balance[station["Type"].get<int>()] +=
              std::stoi(station["Upgrades"][level]["RewardAmountAdditive"].get<std::string>());
        }
      }
      for (const Json& records : rooms) {
        for (const Json& record : records) {
          // Needs, unlike supplies, are not added up over the prestiges: the records of the
          // current one count alone.
          if (record["pr"] != prestige) continue;
          for (const Json& row : record["amByLvl"]) {
            // A row holds electricity at index 1 and, if index 2 is 1, water at index 3. With 4, 1
            // and 2 in these places it takes 4 from electricity and 2 from water. Shorter rows
            // need no water, so the length is checked first.
            const bool needsWater = row.size() > 3 && row[2] == 1;
            balance[2] -= row[1].get<int>();
            if (needsWater) balance[1] -= row[3].get<int>();
          }
        }
      }
      // All rows of all rooms have been subtracted by now, so zero means that the supply is just
      // enough.
      CHECK_MESSAGE(balance[1] >= 0, hotel, " water at prestige ", prestige);
      CHECK_MESSAGE(balance[2] >= 0, hotel, " electricity at prestige ", prestige);
    }
  }
}
