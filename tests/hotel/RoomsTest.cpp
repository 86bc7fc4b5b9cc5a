#include <doctest/doctest.h>

#include "engine/model/ModelView.h"
#include "engine/prefs/Preferences.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/RedFadeHandler.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "tests/hotel/Inn.h"

using namespace game;

namespace {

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
  const auto clean = [&](int most) {
    for (int i = 0; i < most && !spot.IsReady(); ++i, ++steps) inn.run.Step();
  };
  inn.StandAt(spot.GetNode().Position());
  inn.Wait(spot.delay + 0.3f);
  inn.StandAt({0, 0, 5});
  inn.Wait(1);
  CHECK(!spot.IsReady());
  inn.StandAt(spot.GetNode().Position());
  clean(600);
  const int rest = std::exchange(steps, 0);
  CHECK(spot.IsReady());
  spot.SetDirty();
  clean(600);
  CHECK(steps > rest + 10);  // from the start this time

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

TEST_CASE("a room without water is red until it has some") {
  tests::Inn inn;
  Apartment& room = FirstRoom(inn);
  const auto light = [&] { return room.GetNode().GetBelow<RedFadeHandler>(); };
  const auto supply = [&](bool isEnough) {
    room.roomUpgrader->SetResourcesSufficiencyState(isEnough, {}, 0.5f, false);
  };
  const auto strength = [&] { return light()->GetNode().GetBelow<engine::ModelView>()->tint.a; };
  supply(false);
  inn.Wait(0.5);
  REQUIRE(light());
  CHECK(strength() > 0);
  room.roomUpgrader->SetResourcesLimitationVisibleState(false, true);
  CHECK(strength() == 0);
  room.roomUpgrader->SetResourcesLimitationVisibleState(true, false);
  room.SetBusy();
  CHECK(!room.LightOff[0]->IsActive());  // a dark room would hide it
  supply(true);
  CHECK(room.LightOff[0]->IsActive());
  inn.Wait(0.5);
  CHECK(!light());

  supply(false);
  supply(true);  // before the light is there
  inn.Wait(0.5);
  CHECK(!light());
}
