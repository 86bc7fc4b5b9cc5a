/*
 * Counts the rooms that lack supplies while the stations of a hotel are raised to their highest
 * level. The builder event makes the rooms catch up, and what is still dark afterwards depends on
 * whether the player stays.
 */
#include <doctest/doctest.h>

#include "core/GameEventSystem.h"
#include "economy/balance/BuilderConfig.h"
#include "economy/progress/HotelData.h"
#include "hotel/Hotel.h"
#include "hotel/rooms/RoomResourcesManagementService.h"
#include "hotel/upgrades/Upgraders.h"
#include "hotel/worlds/BuilderEvents.h"
#include "tests/support/StartedGame.h"

using namespace game;

namespace {

int DarkRooms() { return The<RoomResourcesManagementService>().GetCurrentHotelRoomsCountByStatus().insufficient; }

void BuildAllStations() {
  for (const SupplyStationConfig& station : The<BuilderConfig>().stations) {
    if (station.hotelId != HotelId::Hotel_1) continue;
    // One call for each upgrade, so a new station ends at its last level.
    for (std::size_t level = 0; level < station.upgrades.size(); ++level) {
      The<HotelData>().LevelUpSupplyStation(station.id);
    }
  }
  // Emitted once, after the levels of all stations are in the data.
  The<GameEventSystem>().Emit(BuilderSupplyUpdateEvent{.hotel = HotelId::Hotel_1});
}

}  // namespace

TEST_CASE("three rooms get their light back before the player's eyes, the others at once, and all when he leaves") {
  tests::StartedGame game({}, R"({"IsBuilderOn": 1})");
  game.furnished = {HotelId::Hotel_1};
  REQUIRE(game.Until([&] { return game.IsPlaying(); }));
  CHECK(DarkRooms() == 0);
  UnlockAll(*game.Session().Hotel);
  game.Step(60);
  CHECK(DarkRooms() > 3);
  BuildAllStations();
  CHECK(DarkRooms() == 3);
  // doctest runs the whole test anew for each subcase, so both begin with three dark rooms.
  SUBCASE("he watches") {
    CHECK(game.Until([] { return DarkRooms() == 0; }));
  }
  SUBCASE("he leaves") {
    REQUIRE(game.Travel(HotelId::Hotel_2));
    REQUIRE(game.Travel(HotelId::Hotel_1));
    CHECK(DarkRooms() == 0);
  }
}
