/*
 * Plays through the work of the hired staff in a whole test inn: cleaners, suppliers, and those
 * who serve at the desk, the parking and the bar. A case hands the inn a callback that sets up the
 * progress in HotelData, then hires through Buy or starts with levels already given. From there it
 * makes work, by soiling rooms or emptying cabins, and steps the game until a condition holds or a
 * limit runs out. The workers are looked up in the hotel's node tree, so the checks see what is
 * really there and not just what was bought.
 */
#include <doctest/doctest.h>

#include <map>
#include <set>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/BoosterUsedEvent.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomerAnimator.h"
#include "hotel/guests/Reception.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/ItemToCarry.h"
#include "hotel/rooms/Apartment.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/ParkerBase.h"
#include "hotel/rooms/Parking.h"
#include "hotel/staff/Cleaner.h"
#include "hotel/staff/Supplier.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/hotel/Inn.h"

using namespace game;
using engine::vec3;

namespace {

using Bedroom = game::Apartment;

// Works on the HotelData service, so it can only run once the services are there; the tests pass
// it to the inn instead of calling it first.
void OpenFirstWing() {
  The<HotelData>().UnlockItem("Zone_1");
  for (const char* id : {"Zone_1.Room_01", "Zone_1.Room_02", "Zone_1.Room_03"}) {
    The<HotelData>().UnlockItem(id);
    The<HotelData>().UpgradeRoom(id, 1, 0);
  }
}

/// The second wing has a toilet, which opens the storage room.
void OpenTwoWings() {
  OpenFirstWing();
  for (const char* id : {"Zone_2", "Zone_2.Toilet"}) The<HotelData>().UnlockItem(id);
}

// The list is a snapshot: a worker who is hired later appears only in a new call.
template <class Worker>
std::vector<Worker*> All(const tests::Inn& inn) {
  return inn.hotel->GetNode().GetAllBelow<Worker>(true);
}

Bedroom& FindRoom(const tests::Inn& inn, const std::string& id) {
  for (Bedroom* room : All<Bedroom>(inn)) {
    if (room->id == id) return *room;
  }
  // Thrown so that the caller can use the reference without a check; a wrong id ends the test
  // here.
  throw std::logic_error("no room " + id);
}

// The level doesn't rise within the call to Upgrade, so the old one is noted first and the game is
// stepped until it is exceeded. A timeout fails a CHECK, and the test still goes on.
void Buy(tests::Inn& inn, const std::string& id) {
  game::BaseUpgrader& upgrader = *FindUpgrader(*inn.hotel, id);
  const int level = upgrader.Level();
  upgrader.Upgrade(false, false);
  CHECK(inn.run.Until(id + " rises", 600, [&] { return upgrader.Level() > level; }));
}

// Empties the first cabins in tree order. If there are fewer than asked for, all of them are
// emptied.
void Empty(tests::Inn& inn, int cabins) {
  for (game::BaseCabin* cabin : All<game::BaseCabin>(inn)) {
    if (cabins-- > 0) cabin->SetState(game::BaseCabin::State::OutOfResource);
  }
}

int CountEmpty(const tests::Inn& inn) {
  return static_cast<int>(std::ranges::count_if(All<game::BaseCabin>(inn), [](const game::BaseCabin* cabin) {
    return cabin->CurrentState() == game::BaseCabin::State::OutOfResource;
  }));
}

}  // namespace

TEST_CASE("a cleaner is hired once, cleans room after room, and is there again after the next start") {
  {
    tests::Inn inn(OpenFirstWing);
    CHECK(All<Cleaner>(inn).empty());
    Bedroom& second = FindRoom(inn, "Zone_1.Room_02");
    Bedroom& first = FindRoom(inn, "Zone_1.Room_01");
    // The second room is soiled first on purpose: the order of cleaning must follow the time of
    // the mess, not the number of the room.
    second.SetDitry();
    first.SetDitry();
    inn.Wait(5);
    CHECK(second.IsDirty());  // nobody cleans

    // Called directly and not through Buy, which would wait until the cleaner is there and leave
    // no time for a second request.
    FindUpgrader(*inn.hotel, "Zone_1.Cleaner")->Upgrade(false, false);
    Buy(inn, "Zone_1.Cleaner");  // once more, while the camera is still on its way
    inn.Wait(3);
    // Two requests, but one cleaner, and further down the level is 1 and not 2.
    REQUIRE(All<Cleaner>(inn).size() == 1);
    Cleaner& cleaner = *All<Cleaner>(inn)[0];
    CHECK(!cleaner.IsFree);
    CHECK(inn.run.Until("the older one is clean", 1500, [&] { return second.IsFree(); }));
    // The next room is taken up by the same step in which the older one becomes free.
    CHECK(first.IsCleaning());
    CHECK(inn.run.Until("both are", 1500, [&] { return first.IsFree(); }));
    // The room is free slightly before the cleaner is.
    inn.Wait(0.1);
    CHECK(cleaner.IsFree);
    CHECK(The<HotelData>().GetCleanerUpgrades("Zone_1.Cleaner")->level == 1);
    CHECK(inn.run.log.CountErrors() == 0);
  }
  // The block above has ended the first inn, so the two never exist together. This one is set up
  // anew at level 2 and reads nothing from the first.
  tests::Inn again([]() {
    OpenFirstWing();
    The<HotelData>().UpgradeCleaner("Zone_1.Cleaner", 2);
  });
  REQUIRE(All<Cleaner>(again).size() == 1);
  Cleaner& cleaner = *All<Cleaner>(again)[0];
  CHECK(cleaner.movement->agent->speed == 4.6f);
  CHECK(cleaner.CleaningSpeed() == 1.5f);

  using enum game::TimeLimitedOfferType;
  again.Wait(0.1);  // until the cleaner has the look of his level
  // A boost of another type must leave the speed alone.
  The<GameEventSystem>().Emit(game::BoosterUsedEvent{IncomeBoost, {.scaler = 3}, true});
  CHECK(cleaner.movement->agent->speed == 4.6f);
  The<GameEventSystem>().Emit(game::BoosterUsedEvent{WorkersBoost, {.scaler = 2}, true});
  // The scaler multiplies the speed of the level, 4.6 * 2 = 9.2, and the end of the boost must
  // bring back exactly 4.6.
  CHECK(cleaner.movement->agent->speed == 9.2f);
  const engine::Node& look = *cleaner.GetNode().Find("Level2");
  CHECK(look.Find("Roller")->IsActive());
  // The look is raised only while the roller is under it, and goes back to the ground with the
  // boost.
  CHECK(look.LocalPosition().y > 0);
  The<GameEventSystem>().Emit(game::BoosterUsedEvent{WorkersBoost, {.scaler = 2}, false});
  CHECK(cleaner.movement->agent->speed == 4.6f);
  CHECK(!look.Find("Roller")->IsActive());
  CHECK(look.LocalPosition().y == 0);
}

TEST_CASE("a cleaner who finds no way to a room tries again") {
  tests::Inn inn([] {
    OpenFirstWing();
    The<HotelData>().UpgradeCleaner("Zone_1.Cleaner", 1);
  });
  Bedroom& room = FindRoom(inn, "Zone_1.Room_02");
  engine::Node& spot = *room.GetCleaningZones()[0]->targetPoint;
  const vec3 place = spot.Position();
  // Far outside the hotel, where no path leads. The room and the cleaner stay as they are, so only
  // the way is missing.
  spot.SetPosition({500, 0, 500});
  room.SetDitry();
  inn.Wait(20);
  CHECK(!room.IsFree());
  // The room isn't soiled again, so the cleaner has to come back to it without a new request.
  spot.SetPosition(place);
  CHECK(inn.run.Until("the room is clean", 1500, [&] { return room.IsFree(); }));
}

TEST_CASE("staff who were paid for, but hadn't come when the game ended, are there at the next start") {
  tests::Inn inn([]() {
    OpenTwoWings();
    for (const char* id : {"Zone_1.Cleaner", "Supplier", "Lobby.Reception"}) {
      // With a first price of 0 nothing is left to pay, yet no level is set. The hotel has to
      // notice this at its start, as the test never calls Upgrade.
      GetRoomUnlockData(id)->costs[0].prices[0].value = 0;
    }
  });
  CHECK(All<Cleaner>(inn).size() == 1);
  CHECK(All<Supplier>(inn).size() == 1);
  CHECK(The<HotelData>().GetCleanerUpgrades("Zone_1.Cleaner")->level == 1);
  CHECK(The<HotelData>().GetSupplierUpgrades("Supplier")->level == 1);
  // The receptionist is kept in a list of unlocked ones and not as a level.
  CHECK(The<HotelData>().unlockConcierge.size() == 1);
}

TEST_CASE("the crew of suppliers grows and learns by level") {
  tests::Inn inn(OpenTwoWings);
  // Gives one speed for each supplier, so a single comparison covers both their number and their
  // skill.
  const auto crew = [&] {
    std::vector<float> speeds;
    for (const Supplier* supplier : All<Supplier>(inn)) speeds.push_back(supplier->movement->agent->speed);
    return speeds;
  };
  Buy(inn, "Supplier");
  CHECK(crew() == std::vector<float>{4});
  Buy(inn, "Supplier");
  CHECK(crew() == std::vector<float>{4, 4});
  Buy(inn, "Supplier");
  // The third level adds nobody; it makes both suppliers faster, from 4 to 4.8.
  CHECK(crew() == std::vector<float>{4.8f, 4.8f});
  CHECK(The<HotelData>().GetSupplierUpgrades("Supplier")->level == 3);
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("a worker hired while a booster speeds up the staff is faster, too") {
  tests::Inn inn(OpenTwoWings);
  // Sent before there is any supplier to hear it, so the new one has to learn of the running boost
  // when he is hired: 4 * 2 = 8.
  The<GameEventSystem>().Emit(BoosterUsedEvent{TimeLimitedOfferType::WorkersBoost, {.scaler = 2}, true});
  Buy(inn, "Supplier");
  CHECK(All<Supplier>(inn).front()->movement->agent->speed == 8);
}

TEST_CASE("suppliers fill up what runs out, and then wait at home") {
  int level = 0;
  SUBCASE("one supplier, who carries one item at a time") { level = 1; }
  SUBCASE("two suppliers, who can carry three") { level = 3; }
  // The callback reads the level by reference while the inn is built, so the subcases have to set
  // it before this line.
  tests::Inn inn([&]() {
    OpenTwoWings();
    The<HotelData>().UpgradeSupplier("Supplier", level);
  });
  int most = 0;  // in the hands of one supplier
  // Several rounds, so that refilling must work again after the suppliers have finished once.
  for (int round = 0; round < 3; ++round) {
    Empty(inn, 2);
    CHECK(inn.run.Until("all have paper again", 3000, [&] {
      // The load is sampled while waiting, since the hands may be empty again at the end.
      for (const Supplier* supplier : All<Supplier>(inn)) most = std::max(most, supplier->holder->CurrentBoxesCount());
      return CountEmpty(inn) == 0;
    }));
  }
  // At level 3 the most is 2 and not 3: only two cabins lack paper, and nobody takes more than is
  // needed.
  CHECK(most == (level == 1 ? 1 : 2));
  const auto suppliers = All<Supplier>(inn);
  CHECK(inn.run.Until("they wait at home", 1200, [&] {
    return std::ranges::all_of(suppliers, [](const Supplier* supplier) {
      // Both are asked for, as the state alone doesn't tell whether he has reached his place.
      return supplier->CurrentState() == Supplier::ProcessState::Waiting && supplier->movement->agent->HasArrived();
    });
  }));
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("a receptionist, an attendant and a barman serve without the player") {
  tests::Inn inn([]() {
    OpenFirstWing();
    for (const char* id : {"Bar", "Parking"}) The<HotelData>().UnlockItem(id);
  });
  auto& served = inn.Record<game::ClientServedEvent>();
  inn.Wait(10);
  // Shows that nobody is served without staff, so the events found later are the work of those
  // hired below.
  CHECK(served.empty());
  for (const char* id : {"Lobby.Reception", "Parker", "Barman"}) Buy(inn, id);
  inn.Wait(40);
  // These are the places of work, and two differ from what was bought: the Parker serves at
  // Parking and the Barman at the Bar.
  for (const char* id : {"Lobby.Reception", "Parking", "Bar"}) {
    CAPTURE(id);
    CHECK(
        std::ranges::any_of(served, [&](const auto& event) { return event.upgrader->Id() == id && !event.isPlayer; }));
  }
  CHECK(The<HotelData>().unlockConcierge.size() == 1);
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("a house with all its staff runs by itself, and nothing waits long") {
  tests::Inn inn([]() {
    OpenTwoWings();
    for (const char* id : {"Zone_2.Room_01", "Zone_2.Room_02", "Zone_2.Room_03"}) {
      The<HotelData>().UnlockItem(id);
      The<HotelData>().UpgradeRoom(id, 1, 0);
    }
    for (const char* id : {"Zone_1.Cleaner", "Zone_2.Cleaner"}) The<HotelData>().UpgradeCleaner(id, 1);
    The<HotelData>().UpgradeSupplier("Supplier", 1);
    The<HotelData>().UnlockConcierge(ConciergeId::Reception_1);
    The<RemoteData>().customerWantToiletPossibility = 1;
  });
  inn.StandAt({9, 0, 3});
  auto& served = inn.Record<game::ClientServedEvent>();
  std::map<std::string, int> waits;  // seconds
  int longest = 0;
  // Counts the seconds in a row for which one thing waits and keeps the longest such run. A room
  // that is dirty for 3 seconds, clean for one and dirty for 2 counts 1, 2, 3, 0, 1, 2, so the
  // longest is 3.
  const auto watch = [&](const std::string& what, bool isWaiting) {
    longest = std::max(longest, waits[what] = isWaiting ? waits[what] + 1 : 0);
  };
  for (int second = 0; second < 600; ++second) {
    inn.Wait(1);
    // The cleaning itself counts as waiting, so the limit of 30 seconds covers the whole time from
    // dirty to clean.
    for (const Bedroom* room : All<Bedroom>(inn)) watch(room->id, room->IsDirty() || room->IsCleaning());
    for (const game::BaseCabin* cabin : All<game::BaseCabin>(inn)) {
      watch(cabin->GetNode().Path(), cabin->CurrentState() == game::BaseCabin::State::OutOfResource);
    }
  }
  CHECK(longest < 30);
  // More than 120 in 600 seconds is over one guest served every five seconds.
  CHECK(std::ranges::count(served, FindUpgrader(*inn.hotel, "Lobby.Reception"), &game::ClientServedEvent::upgrader) >
        120);
  CHECK(inn.run.log.CountErrors() == 0);
}

TEST_CASE("only one supplier sets off for a cabin without paper: one who still carries some, if there is one") {
  bool isLaden = false;
  SUBCASE("nobody carries any") {}
  SUBCASE("the last one does") { isLaden = true; }
  tests::Inn inn([] {
    OpenTwoWings();
    The<HotelData>().UpgradeSupplier("Supplier", 2);
  });
  inn.Wait(1);
  // The last one gets the paper, so a choice that simply took the first in the list would fail.
  const Supplier* last = All<Supplier>(inn).back();
  if (isLaden) {
    engine::Assets& assets = inn.run.app.assets;
    auto& paper = assets.Clone(*assets.ReadPrefab("StorageItems/ToiletPaper"), inn.hotel->GetNode());
    last->holder->ForceAddItems({&paper.Need<game::ItemToCarry>()});
  }
  Empty(inn, 1);
  // A set, so a supplier counts once however many steps he walks.
  std::set<const Supplier*> busy;
  // Ends with the refill, so the way home isn't watched.
  for (int i = 0; i < 1500 && CountEmpty(inn) > 0; ++i) {
    inn.run.Step();
    for (const Supplier* supplier : All<Supplier>(inn)) {
      if (supplier->movement->agent->Velocity() != vec3(0)) busy.insert(supplier);
    }
  }
  CHECK(CountEmpty(inn) == 0);
  CHECK(busy.size() == 1);
  if (isLaden) CHECK(busy.contains(last));
}

TEST_CASE("a trained cleaner needs less time for a room") {
  int busy[] = {0, 0};  // steps
  for (const int level : {1, 2}) {
    tests::Inn inn([level] {
      OpenFirstWing();
      The<HotelData>().UpgradeCleaner("Zone_1.Cleaner", level);
    });
    inn.Wait(1);
    Bedroom& room = FindRoom(inn, "Zone_1.Room_02");
    room.SetDitry();
    const auto zones = room.GetCleaningZones();
    for (int i = 0; i < 3000 && !room.IsFree(); ++i) {
      inn.run.Step();
      // Adds 1 for each step in which some zone is being cleaned. The walk to the room is left
      // out, so only the cleaning is compared.
      busy[level - 1] += std::ranges::any_of(zones, [](const auto& zone) { return zone->IsActivated; });
    }
    CHECK(room.IsFree());
  }
  // Without this, a cleaner who never activated a zone would pass the next check with 0.
  CHECK(busy[1] > 0);
  // Must be shorter by more than a tenth: against 100 steps at level 1, fewer than 90 at level 2.
  CHECK(busy[1] < busy[0] * 0.9);
}

TEST_CASE("a guest who waits makes way for a cleaner, and stands in line again") {
  tests::Inn inn(OpenFirstWing);
  inn.StandAt({0, 0, 12});
  Buy(inn, "Zone_1.Cleaner");
  // Standing still matters as well as the stay, because the place noted below must not change
  // while the guest is still walking up.
  const auto isWaiting = [&inn] {
    const auto guests = inn.Customers();
    return !guests.empty() && guests[0]->Stay() == CustomerStay::ReceptionLine &&
           guests[0]->Movement().agent->Velocity() == vec3(0);
  };
  REQUIRE(inn.run.Until("a guest waits", 1800, isWaiting));
  const Customer& guest = *inn.Customers()[0];
  const vec3 place = guest.GetNode().Position();
  // Only the animated figure steps aside, as an offset within the guest; his own node keeps its
  // place in the line.
  const auto aside = [&guest] { return glm::length(guest.anim->GetNode().LocalPosition()); };
  CHECK(aside() == 0);
  // Sent to the very spot where the guest stands, so that he is in the way.
  All<Cleaner>(inn).at(0)->movement->SetDestination(place);
  CHECK(inn.run.Until("he makes way", 1800, [&] { return aside() > 0.2f; }));
  CHECK(guest.GetNode().Position() == place);
  All<Cleaner>(inn).at(0)->GoToCollectionPoint();
  CHECK(inn.run.Until("he stands in line again", 600, [&] { return aside() == 0; }));
}
