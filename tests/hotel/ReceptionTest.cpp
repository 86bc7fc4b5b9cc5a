#include "hotel/Reception.h"

#include <doctest/doctest.h>

#include "hotel/Apartment.h"
#include "hotel/Customer.h"
#include "hotel/StackOfMoney.h"
#include "tests/hotel/Inn.h"

using namespace hotel;
using engine::vec3;

namespace {

const vec3 kBehindDesk{-6.8f, 0, 9.5f};

}  // namespace

TEST_CASE("a guest is checked in, sleeps, and leaves a dirty room and money") {
  tests::Inn inn;
  auto& served = inn.Record<ServeCustomerCompleteEvent>();
  auto& left = inn.Record<CustomerLeaveRoomEvent>();
  Reception& reception = *inn.hotel->reseption;
  inn.Wait(12);
  CHECK(inn.Customers().size() == 5);
  CHECK(served.empty());  // nobody serves

  inn.StandAt(kBehindDesk);
  CHECK(inn.run.Until("somebody is served", 300, [&] { return !served.empty(); }));
  REQUIRE(served.size() == 1);
  CHECK(served[0].wasServedByPlayer);
  const engine::Ref<Customer> guest = served[0].customer;
  auto* room = dynamic_cast<Apartment*>(served[0].chosenRoom.Get());
  REQUIRE(room);
  CHECK(room->id == "Zone_1.Room_01");
  CHECK(reception.stack->CurrentValue() == 10);
  CHECK(inn.run.Until("he sleeps", 1200, [&] { return guest->Stay() == CustomerStay::Sleeps; }));
  CHECK(room->CurrentState() == Apartment::ApartmentState::Busy);
  CHECK(inn.run.Until("he gets up", 900, [&] { return !left.empty(); }));
  CHECK(room->IsDirty());
  CHECK(inn.run.Until("he goes", 1800, [&] { return !guest; }));
  CHECK(inn.run.log.CountErrors() == 0);
}
