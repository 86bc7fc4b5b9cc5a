/*
 * Runs the hotel's service points through simulated visits: cabins that use up paper, a bar, a
 * parking lot, and the follower that moves cars. Each test builds its own game, lets time pass
 * with Wait, Step or Until, and then compares states, queue lengths and money. The cabin tests
 * share a fixture that opens the second wing and sends guests straight to its toilet. The last
 * test needs no hotel and places its cars in a bare scene.
 */
#include <doctest/doctest.h>

#include "core/ServiceLocator.h"
#include "economy/progress/HotelData.h"
#include "engine/prefs/Preferences.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/ItemToCarry.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/BarController.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/ParkerBase.h"
#include "hotel/rooms/Parking.h"
#include "hotel/rooms/PointsFollower.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "tests/hotel/Inn.h"

using namespace game;
using engine::vec3;
using CabinState = BaseCabin::State;

namespace {

void OpenToilet() {
  for (const char* id : {"Zone_2", "Zone_2.Toilet"}) The<HotelData>().UnlockItem(id);
}

/// The toilet of the second wing, and guests who have slept in that wing.
struct Toilet {
  explicit Toilet(const std::function<void()>& change = OpenToilet) : inn(change) {
    for (const auto& hallway : inn.hotel->Rooms->Hallways()) {
      if (hallway->id == "Zone_2") cabins = hallway->GetCabinsControllerByType(game::TransferableItemType::ToiletPaper);
    }
    // Ends the test here if the wing has no such room, because the helpers below use cabins
    // without a check.
    REQUIRE(cabins);
  }
  // Creation takes time, so this waits for it and then takes the last customer in the list as the
  // new one. He is returned as soon as he has been sent, before he has reached a cabin.
  engine::Ref<Customer> Send() {
    const auto guest = inn.hotel->customersController->CreateCustomer(inn.hotel->GetNode(), {5.6f, 0, 13}, false);
    inn.run.Until("there is a guest", 30, [&] { return guest.IsDone(); });
    const engine::Ref<Customer> made = inn.Customers().back();
    cabins->SendCustomerToCabin(*made);
    return made;
  }
  BaseCabin& Cabin(int number) { return *cabins->cabins[number]; }

  tests::Inn inn;
  // Declared after inn, so it is released before the game that holds the room.
  engine::Ref<CabinsRoomController> cabins;
};

}  // namespace

TEST_CASE("a cabin serves as many guests as a pack is for, then waits for paper") {
  Toilet toilet;
  // With the second cabin out of use, all guests have to share cabin 0 and its one pack.
  toilet.Cabin(1).SetState(CabinState::OutOfResource);
  std::vector<engine::Ref<Customer>> guests;
  for (int i = 0; i < 4; ++i) guests.push_back(toilet.Send());
  // One of the four gets the cabin and 4 - 1 = 3 wait, which is as many as the room takes.
  CHECK(!toilet.cabins->CanSendCustomer());
  CHECK(toilet.cabins->WaitingCustomers() == 3);
  toilet.inn.Wait(4);
  CHECK(guests[0]->Stay() == CustomerStay::InCabin);
  CHECK(guests[1]->Stay() == CustomerStay::CabinLine);
  CHECK(toilet.inn.run.Until("the pack is used up", 3000,
                             [&] { return toilet.Cabin(0).CurrentState() == CabinState::OutOfResource; }));
  CHECK(toilet.cabins->moneyStack->CurrentValue() == 4 * 15);

  // Neither cabin has paper now, so the fifth guest can get no further than the line.
  const engine::Ref<Customer> last = toilet.Send();
  toilet.inn.Wait(5);
  CHECK(last->Stay() == CustomerStay::CabinLine);
  CHECK(toilet.inn.run.app.preferences.GetText("State_Zone_2.Toilet_Hotel_10") == "OutOfResource");
  engine::Assets& assets = toilet.inn.run.app.assets;
  auto& paper = assets.Clone(*assets.ReadPrefab("StorageItems/ToiletPaper"), toilet.inn.hotel->GetNode());
  // Puts the paper straight into the cabin, without a player to carry it.
  toilet.Cabin(0).resourceHolder->ForceAddItems({&paper.Need<game::ItemToCarry>()});
  CHECK(toilet.inn.run.Until("the guest is in", 300, [&] { return last->Stay() == CustomerStay::InCabin; }));
  CHECK(toilet.inn.run.Until("all have left", 3000, [&] { return toilet.inn.Customers().size() == 5; }));
  CHECK(toilet.inn.run.log.CountErrors() == 0);
}

TEST_CASE("a new level sends guests out of the cabins, wherever they are by then") {
  // The longer the wait, the further the guest has come when the level changes.
  for (const double seconds : {0.5, 2.3, 4.0}) {
    CAPTURE(seconds);
    Toilet toilet;
    const engine::Ref<Customer> guest = toilet.Send();
    toilet.inn.Wait(seconds);
    // Raised by hand in place of a purchase. The cabin has to react within the call, as no time
    // passes before the next check.
    toilet.cabins->upgrader->OnItemLevelChanged.Raise(2, false);
    CHECK(toilet.Cabin(0).CurrentState() == CabinState::OutOfResource);
    CHECK(toilet.inn.run.Until("he has left", 1200, [&] { return !guest; }));
    // His leaving must not make the cabin usable again, since nobody has brought paper.
    CHECK(toilet.Cabin(0).CurrentState() == CabinState::OutOfResource);
  }
}

TEST_CASE("a bar that was just bought fills with guests, who are served only while somebody stands behind it") {
  tests::Inn inn;
  BarController& bar = *inn.hotel->bar;
  auto& served = inn.Record<ClientServedEvent>();
  CHECK(bar.QueueLength() == 0);
  bar.upgrader->Upgrade(true, false);
  CHECK(inn.run.Until("the first one is there", 900, [&] { return bar.QueueLength() == 4 && bar.IsClientWaiting(); }));
  bar.interactiveZone->IsActivated = true;
  // One second behind the bar is too short to serve anybody. After the break 0.6 more are enough,
  // so the progress made before it must have been kept.
  inn.Wait(1);
  bar.interactiveZone->IsActivated = false;
  inn.Wait(3);
  CHECK(served.empty());
  bar.interactiveZone->IsActivated = true;
  inn.Wait(0.6);
  REQUIRE(served.size() == 1);
  CHECK(served[0].reward == game::Price{game::Currency::Dollar, 25});
  CHECK(bar.moneyStack->CurrentValue() == 25);
  CHECK(bar.QueueLength() == 3);
}

TEST_CASE("cars pay, and the barrier comes down again however often it opens") {
  tests::Inn inn;
  Parking& parking = *inn.hotel->parking;
  auto& served = inn.Record<ParkingCarServed>();
  // Taken before any car moves, as the measure for the barrier at the end.
  const vec3 closed = engine::ToEuler(parking.barrier->LocalRotation());
  parking.upgrader->Upgrade(true, false);
  CHECK(inn.run.Until("all places are taken", 60, [&] { return parking.QueueLength() == 4; }));
  parking.interactiveZone->IsActivated = true;
  CHECK(inn.run.Until("three have left", 900, [&] { return served.size() == 3; }));
  // The first event already leaves out the car that was served: 4 - 1 = 3.
  CHECK(served[0].carsLeft == 3);
  parking.interactiveZone->IsActivated = false;
  inn.Wait(12);
  CHECK(glm::distance(engine::ToEuler(parking.barrier->LocalRotation()), closed) < 0.1f);
  CHECK(parking.moneyStack->CurrentValue() == 3 * 20);
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("a car drives point by point, and turns only one way") {
  tests::TestRun run;
  PointsFollower::Points points;
  for (const vec3 place : {vec3(0, 0, 0), vec3(4, 0, 0), vec3(8, 0, 0)}) {
    engine::Node& point = run.scene.CreateNode("Point");
    point.SetPosition(place);
    point.SetRotation(engine::FromEuler({0, 90, 0}));
    points.emplace_back(point);
  }
  // The points face 90 degrees. A car at 80 turns on to 90, but one at 100 would have to turn
  // back, so it keeps its 100.
  for (const auto& [yaw, after] : {std::pair(80.0f, 90.0f), {100.0f, 100.0f}}) {
    CAPTURE(yaw);
    auto& car = run.Place<PointsFollower>("Car", {20, 0, 3});
    car.GetNode().SetRotation(engine::FromEuler({0, yaw, 0}));
    int reached = 0;
    car.OnPointReached.Add([&reached] { ++reached; });
    // Index 1 is the middle point, at x = 4, where the car has to stop.
    car.UpdatePath(points, 1, 5, 3);
    run.Step(120);
    CHECK(car.GetNode().Position().z > 0);  // still on its way to the end of the row
    CHECK(run.Until("it stands", 300, [&] { return !car.IsMoving(); }));
    // The comparison is exact, so the car must end right on the point and not just near it.
    CHECK(car.GetNode().Position() == vec3(4, 0, 0));
    CHECK(engine::ToEuler(car.GetNode().Rotation()).y == doctest::Approx(after));
    car.UpdatePath(points, 0, 5, 3);
    run.Step(60);
    CHECK(car.GetNode().Position() == vec3(0, 0, 0));
    // Two arrivals for two calls of UpdatePath, though the row has three points.
    CHECK(reached == 2);
  }
}
