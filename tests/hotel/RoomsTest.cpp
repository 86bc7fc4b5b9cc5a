/*
 * Checks what a room shows and does in its states: the spots to clean, the signs that call the
 * player, the plate at the door and the red light when supplies are short. The tests set a state
 * on the first room or its upgrader, step the Inn so that the scene can follow, and then read the
 * objects in the scene. Saved state is written before the Inn builds its hotel.
 */
#include <doctest/doctest.h>

#include "economy/progress/GameData.h"
#include "engine/model/ModelView.h"
#include "engine/prefs/Preferences.h"
#include "hotel/guests/Reception.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/RedFadeHandler.h"
#include "hotel/rooms/RoomPlate.h"
#include "hotel/rooms/WithoutCleaner.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/hotel/Inn.h"

using namespace game;

namespace {

// There must be an unlocked room, or at() throws. The reference is good as long as the Inn lives.
Apartment& FirstRoom(const tests::Inn& inn) { return *inn.hotel->Rooms->UnlockedApartments().at(0); }

}  // namespace

TEST_CASE("cleaning goes on where it was left, and the last spot frees the room") {
  tests::Inn inn([]() { engine::App::Get().preferences.SetInt("LastState_Zone_1.Room_01_Hotel_1", 1); });
  inn.hotels.OnHotelLoaded.Raise(*inn.session);  // gives the player his skills
  auto& freed = inn.Record<ApartmentIsFree>();
  Apartment& room = FirstRoom(inn);
  REQUIRE(room.IsDirty());
  const auto zones = room.GetCleaningZones();
  REQUIRE(!zones.empty());
  CleaningZone& spot = *zones[0];
  int steps = 0;
  // Counts the steps the spot needs and stops at most, so a spot that never gets clean fails a
  // check and doesn't hang the test.
  const auto clean = [&](int most) {
    for (int i = 0; i < most && !spot.IsReady(); ++i, ++steps) inn.run.Step();
  };
  inn.StandAt(spot.GetNode().Position());
  // Just past the delay, so the cleaning has begun but is not finished when he walks off.
  inn.Wait(spot.delay + 0.3f);
  inn.StandAt({0, 0, 5});
  inn.Wait(1);
  CHECK(!spot.IsReady());
  inn.StandAt(spot.GetNode().Position());
  clean(600);
  // Keeps the steps that the rest took and sets the counter to zero for the second run. If the
  // first start had been forgotten, both runs would take about as long.
  const int rest = std::exchange(steps, 0);
  CHECK(spot.IsReady());
  spot.SetDirty();
  clean(600);
  CHECK(steps > rest + 10);  // from the start this time

  // The first spot is clean again by now, so its turn ends at once.
  for (const auto& zone : zones) {
    inn.StandAt(zone->GetNode().Position());
    CHECK(inn.run.Until("it is clean", 600, [&] { return zone->IsReady(); }));
  }
  inn.Wait(0.1);
  CHECK(room.IsFree());
  REQUIRE(freed.size() == 1);
  CHECK(freed[0].wasCleanedByPlayer);
  CHECK(engine::App::Get().preferences.GetInt("LastState_Zone_1.Room_01_Hotel_1") == 0);
}

TEST_CASE("a dirty room calls the player only while nobody is hired to clean it") {
  tests::Inn inn;
  Apartment& room = FirstRoom(inn);
  room.SetDitry();
  inn.Wait(0.5);
  const auto calls = [&] {
    int seen = 0;
    // A bool counts as 0 or 1 here.
    for (const WithoutCleaner* sign : room.GetNode().GetAllBelow<WithoutCleaner>()) seen += sign->sign->IsActive();
    return seen;
  };
  CHECK(calls() == 4);  // the room and its three spots
  FindUpgrader(*inn.hotel, "Zone_1.Cleaner")->ForceFullUpgrade();
  inn.run.Step(2);
  // The room is still dirty, so the signs went out because of the cleaner and not because there is
  // nothing left to do.
  CHECK(!room.IsFree());
  CHECK(calls() == 0);
}

TEST_CASE("the plate beside the door shows the state of the room") {
  tests::Inn inn;
  const auto plate = [&](const char* walls) {
    inn.run.Step(2);
    const auto& sign = *inn.hotel->GetNode().Find(walls)->GetBelow<RoomPlate>();
    const engine::Color color = *sign.GetNode().Need<engine::ModelView>().colors.Find("state");
    // The colour is compared with those of the same plate, so new colours in the prefab don't
    // break the test. The result is a plain char pointer, which is why the checks wrap one side in
    // a std::string; otherwise addresses would be compared.
    return color == sign.free       ? "free"
           : color == sign.occupied ? "occupied"
           : color == sign.dirty    ? "dirty"
           : color == sign.closed   ? "closed"
                                    : "?";
  };
  Apartment& room = FirstRoom(inn);
  room.SetFree();
  CHECK(plate("Walls_101") == std::string("free"));
  CHECK(plate("Walls_102") == std::string("closed"));
  room.SetReserved();
  CHECK(plate("Walls_101") == std::string("occupied"));
  room.SetDitry();
  CHECK(plate("Walls_101") == std::string("dirty"));
}

TEST_CASE("a room without water is red until it has some") {
  tests::Inn inn;
  Apartment& room = FirstRoom(inn);
  // Searched anew each time, because the light comes and goes with the shortage. It is null
  // without one, so strength and sign may be asked only while it exists.
  const auto light = [&] { return room.GetNode().GetBelow<RedFadeHandler>(); };
  const auto supply = [&](bool isEnough) {
    room.roomUpgrader->SetResourcesSufficiencyState(isEnough, {}, 0.5f, false);
  };
  const auto strength = [&] { return light()->GetNode().GetBelow<engine::ModelView>()->tint.a; };
  const auto sign = [&] { return light()->GetNode().GetBelow<engine::Group>()->alpha; };
  supply(false);
  inn.Wait(0.5);
  REQUIRE(light());
  CHECK(strength() > 0);
  CHECK(sign() == 1);
  // Hides the shortage without ending it: the light stays in place, and the next call shows it
  // again.
  room.roomUpgrader->SetResourcesLimitationVisibleState(false, true);
  CHECK(strength() == 0);
  CHECK(sign() == 0);
  room.roomUpgrader->SetResourcesLimitationVisibleState(true, false);
  room.SetBusy();
  CHECK(!room.LightOff[0]->IsActive());  // a dark room would hide it
  supply(true);
  CHECK(room.LightOff[0]->IsActive());
  inn.Wait(0.5);
  CHECK(!light());

  // Both calls come before a step has run, so the light must not turn up later for a shortage that
  // is already over.
  supply(false);
  supply(true);  // before the light is there
  inn.Wait(0.5);
  CHECK(!light());
}

TEST_CASE("a room without enough water earns a part of its rent") {
  tests::Inn inn;
  FirstRoom(inn).roomUpgrader->SetResourcesSufficiencyState(false, {}, 0.5f, false);
  const StackOfMoney& till = *inn.hotel->reseption->stack;
  inn.StandAt({-6.8f, 0, 9.5f});
  CHECK(inn.run.Until("a guest has paid", 1500, [&] { return till.CurrentValue() > 0; }));
  // The factor of 0.5 given above halves the rent of 10.
  CHECK(till.CurrentValue() == 5);
}

TEST_CASE("a player who restarts a hotel without ever having bought its elevator gets to the next hotel at once") {
  // Only the prestige level is set. The elevator is never bought here, so it has to be unlocked by
  // the restart itself, and the next hotel with it.
  const tests::Inn inn([] { The<HotelData>().prestigeLevel = 1; });
  CHECK(FindUpgrader(*inn.session, "Elevator")->IsUnlocked());
  CHECK(The<GameData>().IsHotelUnlocked(HotelId::Hotel_2));
}
