/*
 * Follows guests through the desk, the room and out of the hotel, with an Inn that is stepped
 * until an expected event or state arrives. The player's place decides whether somebody serves,
 * and the recorded events tell who was served and who left. Some tests prepare saved data before
 * the hotel exists, or change the hotel itself through the second function given to Inn.
 */
#include "economy/progress/StoredMoney.h"
#include "hotel/guests/Reception.h"

#include <doctest/doctest.h>

#include "engine/prefs/Preferences.h"
#include "hotel/guests/Customer.h"
#include "hotel/money/Bills.h"
#include "hotel/money/Money.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/staff/Concierge.h"
#include "tests/hotel/Inn.h"
#include "ui/Indicator.h"

using namespace game;
using engine::vec3;

namespace {

const vec3 kAtDesk{-6.8f, 0, 10.8f};  // his ring just reaches the frame on the floor
// Only 0.4 further back, but enough that he serves nobody from here.
const vec3 kBehindIt{-6.8f, 0, 11.2f};

}  // namespace

TEST_CASE("a guest is checked in, sleeps, and leaves a dirty room and money") {
  tests::Inn inn;
  auto& served = inn.Record<ServeCustomerCompleteEvent>();
  auto& left = inn.Record<CustomerLeaveRoomEvent>();
  Reception& reception = *inn.hotel->reseption;
  inn.hotel->bills->SetTipsScaler(1.5f);  // guests tip half as much again
  inn.StandAt(kBehindIt);
  inn.Wait(12);
  CHECK(inn.Customers().size() == 5);
  CHECK(served.empty());  // nobody serves

  inn.StandAt(kAtDesk);
  CHECK(inn.run.Until("somebody is served", 300, [&] { return !served.empty(); }));
  REQUIRE(served.size() == 1);
  CHECK(served[0].wasServedByPlayer);
  // A Ref turns false when its guest is destroyed, which is how the end of the test sees that he
  // has gone.
  const engine::Ref<Customer> guest = served[0].customer;
  auto* room = dynamic_cast<Apartment*>(served[0].chosenRoom.Get());
  REQUIRE(room);
  CHECK(room->id == "Zone_1.Room_01");
  CHECK(reception.stack->CurrentValue() == 10);
  CHECK(inn.run.Until("he sleeps", 1200, [&] { return guest->Stay() == CustomerStay::Sleeps; }));
  CHECK(room->CurrentState() == Apartment::ApartmentState::Busy);
  CHECK(inn.run.Until("he gets up", 900, [&] { return !left.empty(); }));
  CHECK(room->IsDirty());
  CHECK(engine::App::Get().preferences.GetInt("LastState_Zone_1.Room_01_Hotel_1") == 1);  // also after a new start
  float tips = 0;
  for (const Money* bill : inn.hotel->GetNode().GetAllBelow<Money>()) {
    // The stack at the desk holds bills below the same node, so the source has to tell tips from
    // rent. A sum of 3 is a tip of 2 times the scaler of 1.5.
    if (bill->Source == MoneySourceTarget::Tips) tips += bill->ToPrice().value;
  }
  CHECK(tips == 3);
  CHECK(inn.run.Until("he goes", 1800, [&] { return !guest; }));
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("no two guests stand in the same place, even while the player helps the concierge at his desk") {
  tests::Inn inn(
      []() {
        // Together with the room that is open from the start this makes three, which is also the
        // number of guests that can be served below.
        for (const char* room : {"Zone_1.Room_02", "Zone_1.Room_03"}) {
          The<HotelData>().UnlockItem(room);
          The<HotelData>().UpgradeRoom(room, 1, 0);
        }
      },
      [](Hotel& hotel) { hotel.reseption->concierges[0]->IsFree = true; });
  auto& served = inn.Record<ServeCustomerCompleteEvent>();
  inn.StandAt(kAtDesk);
  int mostAtDesk = 0;
  // Starts above the limit tested at the end and can only fall.
  float nearest = 9;
  for (int frame = 0; frame < 1200; ++frame) {
    inn.run.Step();
    std::vector<vec3> places;
    int atDesk = 0;
    for (const Customer* guest : inn.Customers()) {
      const CustomerStay stay = guest->Stay();
      if (stay == CustomerStay::CheckIn) ++atDesk;
      // Guests on their way may pass close to others, so distances count only between those at the
      // desk and those in the line.
      if (stay != CustomerStay::CheckIn && stay != CustomerStay::ReceptionLine) continue;
      const vec3 place = guest->GetNode().Position();
      for (const vec3 other : places) nearest = std::min(nearest, glm::distance(place, other));
      places.push_back(place);
    }
    mostAtDesk = std::max(mostAtDesk, atDesk);
  }
  CHECK(served.size() == 3);
  // Proves that player and concierge really did serve two guests side by side; otherwise the
  // distance would say little about the desk.
  CHECK(mostAtDesk == 2);
  CHECK(nearest > 0.8f);
}

TEST_CASE("money and dirt from the last visit are there again, and a dirty room is given to nobody") {
  tests::Inn inn(
      []() {
        // The same key that a room writes when a guest leaves it dirty; 1 means dirty.
        engine::App::Get().preferences.SetInt("LastState_Zone_1.Room_01_Hotel_1", 1);
        SetStoredMoney("Lobby.Reception", "Hotel_1", 27);
      },
      [](Hotel& hotel) { hotel.reseption->concierges[0]->IsFree = true; });
  auto& served = inn.Record<ServeCustomerCompleteEvent>();
  Apartment& room = *inn.hotel->Rooms->UnlockedApartments().at(0);
  inn.Wait(10);
  CHECK(room.IsDirty());
  CHECK(served.empty());
  CHECK(inn.hotel->reseption->stack->CurrentValue() == 27);
  room.ForceSetClean();
  CHECK(inn.run.Until("a guest gets it", 300, [&] { return !served.empty(); }));
  // The 27 from the last visit and the 10 of the new guest. The stored amount follows the stack
  // without a save being asked for.
  CHECK(GetStoredMoney("Lobby.Reception", "Hotel_1") == 37);
}

TEST_CASE("a guest who vanishes blocks neither desk nor room") {
  // One guest vanishes at the desk, one on the way to his room and one in his bed. Each leaves
  // something else occupied.
  for (const CustomerStay moment : {CustomerStay::CheckIn, CustomerStay::None, CustomerStay::Sleeps}) {
    CAPTURE(engine::ToName(moment));
    tests::Inn inn;
    inn.Wait(10);
    auto& served = inn.Record<ServeCustomerCompleteEvent>();
    Apartment& room = *inn.hotel->Rooms->UnlockedApartments().at(0);
    const engine::Ref<Customer> first = inn.Customers()[0];
    inn.StandAt(kAtDesk);
    // None alone doesn't tell that he is walking to his room, so somebody must have been served as
    // well.
    const bool isOnHisWay = moment == CustomerStay::None;
    CHECK(inn.run.Until("the moment comes", 1500,
                        [&] { return first->Stay() == moment && (!isOnHisWay || !served.empty()); }));
    // Depending on the moment, the vanished guest may be among the served already, so the next one
    // is recognised by a higher number.
    const std::size_t before = served.size();
    engine::Destroy(first->GetNode());
    inn.Wait(12);
    // Only a guest who slept there has used the room. Cleaning it afterwards gives the three cases
    // the same start.
    if (moment == CustomerStay::Sleeps) CHECK(room.IsDirty());
    room.ForceSetClean();
    CHECK(inn.run.Until("the next one gets the room", 600, [&] { return served.size() > before; }));
    CHECK(inn.run.log.CountErrors() == 0);
  }
}

TEST_CASE("a very important guest waits for the first room, and nobody else gets it") {
  tests::Inn inn;
  auto& served = inn.Record<ServeCustomerCompleteEvent>();
  auto& left = inn.Record<CustomerLeaveRoomEvent>();
  Reception& reception = *inn.hotel->reseption;
  Apartment& room = *inn.hotel->Rooms->UnlockedApartments().at(0);
  inn.Wait(10);
  inn.StandAt(kAtDesk);
  CHECK(inn.run.Until("the only room is taken", 300, [&] { return served.size() == 1; }));

  // Taken from the end of the guests, so others have been waiting longer when the room becomes
  // free.
  const engine::Ref<Customer> important = inn.Customers().back();
  bool isOver = false;
  reception.SendVipCustomer(important, [&isOver] { isOver = true; }).Detach();
  CHECK(inn.run.Until("the first guest leaves", 1800, [&] { return left.size() == 1; }));
  CHECK(inn.run.Until("the other one is done", 2400, [&] { return isOver; }));
  CHECK(left.back().customer == important);
  // Still the first guest only: the important one went through SendVipCustomer without being
  // recorded as served, and nobody from the line slipped in between.
  CHECK(served.size() == 1);
  CHECK(room.IsDirty());
}

TEST_CASE("the ring above a desk stays, however quickly a hired receptionist calls the first guest") {
  // The receptionist is hired before the hotel exists, so she can call a guest as soon as one
  // arrives.
  tests::Inn inn([] { The<HotelData>().UnlockConcierge(ConciergeId::Reception_1); });
  inn.Wait(20);  // by then the only room is taken
  CHECK(inn.hotel->reseption->GetIndicator(ConciergeId::Reception_1)->GetNode().IsActive());
}
