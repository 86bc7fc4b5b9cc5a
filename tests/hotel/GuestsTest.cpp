/*
 * Runs whole hotels with real guests and watches how they move. The first case keeps two wings
 * busy for minutes and looks for guests who are stuck. The second checks in a single guest by hand
 * and follows him until he has gone. The third sends two guests towards each other to see whether
 * they step aside. The hotels come from Inn, whose callback edits the saved progress and the
 * balance before opening, and served guests are counted through recorded events.
 */
#include <doctest/doctest.h>

#include <algorithm>
#include <map>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/HotelData.h"
#include "engine/base/Log.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomerAnimator.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/guests/StuckGuests.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/BarController.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/Parking.h"
#include "hotel/upgrades/ActivateZone.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "tests/hotel/Inn.h"

using namespace game;
using engine::vec3;

namespace {

constexpr vec3 kBehindDesk{-6.8f, 0, 9.5f};

/// Two wings, the bar and the parking are open.
void OpenTwoWings() {
  // Must run before the hotel opens, which is why it is passed to Inn as its change callback.
  for (const char* id : {"Zone_1", "Zone_2", "Zone_2.Toilet", "Bar", "Parking"}) The<HotelData>().UnlockItem(id);
  for (const char* id :
       {"Zone_1.Room_01", "Zone_1.Room_02", "Zone_1.Room_03", "Zone_2.Room_01", "Zone_2.Room_02", "Zone_2.Room_03"}) {
    The<HotelData>().UnlockItem(id);
    The<HotelData>().UpgradeRoom(id, 1, 0);
  }
  // With 1 a guest wants to go to the toilet, and with -1, used in a case below, he doesn't.
  The<RemoteData>().customerWantToiletPossibility = 1;
}

/// Does at once what staff would do, so that only the guests themselves can hold up each other.
void DoAllChores(tests::Inn& inn) {
  for (const auto& room : inn.hotel->Rooms->UnlockedApartments()) room->ForceSetClean();
  for (BaseCabin* cabin : inn.hotel->GetNode().GetAllBelow<BaseCabin>()) {
    // Only cabins that have run out are reset, so one that is in use isn't emptied under its
    // guest.
    if (cabin->CurrentState() == BaseCabin::State::OutOfResource) cabin->SetState(BaseCabin::State::Empty);
  }
  inn.hotel->bar->interactiveZone->IsActivated = true;
  inn.hotel->parking->interactiveZone->IsActivated = true;
}

}  // namespace

TEST_CASE("a busy house keeps its guests moving") {
  tests::Inn inn(OpenTwoWings);
  std::map<game::UpgradeEventType, int> served;
  // The vector belongs to inn, so the reference stays valid and keeps filling while the hotel
  // runs.
  auto& events = inn.Record<ClientServedEvent>();
  inn.StandAt(kBehindDesk);
  StuckGuests stuck;
  std::size_t most = 0;
  // Up to 300 rounds of 60 frames each, or five minutes of play. It stops early as soon as a stuck
  // guest is found. The chores are repeated every round, because rooms and cabins get used up
  // again.
  for (int second = 0; second < 300 && stuck.Found().empty(); ++second) {
    DoAllChores(inn);
    inn.Wait(1);
    stuck.Look(*inn.hotel);
    most = std::max(most, inn.Customers().size());
  }
  CHECK(stuck.Found() == std::vector<std::string>());
  // Types without any event read as 0 below, since the map creates them on access.
  for (const auto& event : events) ++served[event.upgrader->upgradeEventType];
  using enum game::UpgradeEventType;
  CHECK(served[Reception] > 60);
  CHECK(served[Toilet] > 20);
  CHECK(served[Bar] >= 18);
  CHECK(served[Parking] >= 18);
  // Bounds the largest crowd seen in any second: guests must leave about as fast as they come.
  CHECK(most < 40);
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("after his stay a guest goes where there is something for him, or home") {
  struct Case {
    std::string name, wing;
    float wantsToilet;
    bool isVip;
    int visits;
  };
  const Case cases[] = {
      {"wants to", "Zone_2", 1, false, 1},
      {"doesn't want to", "Zone_2", -1, false, 0},
      {"no toilet in his wing", "Zone_1", 1, false, 0},
      {"a very important guest", "Zone_2", 1, true, 0},
  };
  for (const Case& test : cases) {
    CAPTURE(test.name);
    tests::Inn inn(OpenTwoWings);
    The<RemoteData>().customerWantToiletPossibility = test.wantsToilet;
    auto& served = inn.Record<ClientServedEvent>();
    REQUIRE(inn.run.Until("the first guest comes", 60, [&] { return !inn.Customers().empty(); }));
    Customer& guest = *inn.Customers().at(0);
    guest.isVip = test.isVip;
    const auto& rooms = inn.hotel->Rooms->UnlockedApartments();
    // OpenTwoWings unlocks three rooms in either wing, so the search finds one for each case.
    const auto room = std::ranges::find_if(rooms, [&](const auto& r) { return r->id.starts_with(test.wing); });
    // Does the check-in by hand, first assigning the room and then releasing the guest. This
    // raises no ClientServedEvent, so a visit to the toilet is the only thing counted at the end.
    The<GameEventSystem>().Emit(ServeCustomerCompleteEvent{.customer = guest, .chosenRoom = *room});
    inn.hotel->customersController->ReleaseCustomerFromDuty(guest);
    // The reference turns empty when the guest is destroyed, which is how his leaving is noticed.
    CHECK(inn.run.Until("he is gone", 3000, [gone = engine::Ref(guest)] { return !gone; }));
    CHECK(std::ssize(served) == test.visits);
  }
}

TEST_CASE("guests who meet pass each other where the player sees it, and then go straight on") {
  struct Case {
    std::string name;
    vec3 player;
    bool isSeen;
  };
  // Both guests walk along z = 10. The first player stands 7 units from that line, the second 22,
  // too far for the guests to bother stepping aside.
  for (const Case& test : {Case{"before his eyes", {8, 0, 3}, true}, Case{"far away", {0, 0, 32}, false}}) {
    CAPTURE(test.name);
    tests::Inn inn;
    inn.StandAt(test.player);
    const auto make = [&inn](vec3 place) {
      const auto made = inn.hotel->customersController->CreateCustomer(inn.hotel->GetNode(), place, false);
      inn.run.Until("a guest comes", 30, [&] { return made.IsDone(); });
      // Takes the last guest in the list as the one just created, so guests are made one after
      // another.
      return engine::Ref(*inn.Customers().back());
    };
    const auto one = make({3, 0, 10}), other = make({9, 0, 10});
    inn.Wait(0.5);
    one->WalkTo({9, 0, 10}).Detach();
    other->WalkTo({3, 0, 10}).Detach();
    // Measures where the guest is drawn, not where he walks. Stepping aside moves only the
    // animated body, while the guest's own node keeps to its path.
    const auto look = [](const Customer& guest) { return guest.anim->GetNode().Position(); };
    float nearest = 10;
    for (int step = 0; step < 180; ++step) {
      inn.run.Step(1);
      nearest = std::min(nearest, glm::distance(look(*one), look(*other)));
    }
    // Unseen guests walk through each other and come within 0.5. Seen ones must keep more than
    // that.
    CHECK((nearest > 0.5f) == test.isSeen);
    // An exact comparison: after the meeting the body must be back on its node with no offset
    // left.
    CHECK(look(*one) == one->GetNode().Position());
    CHECK(look(*other) == other->GetNode().Position());
  }
}
