/*
 * Runs the restaurant, pool, machines and storage room of one hotel with simulated guests and
 * staff. Most tests build a `Yard`, which sets the hotel's data before the hotel is made, then
 * send guests by hand and wait for a table, place or shelf to reach a state. Money, queues and the
 * error log are checked afterwards. Guests are held by references that turn empty when they leave,
 * which is how a test sees that somebody is gone.
 */
#include <doctest/doctest.h>

#include "core/Collections.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/HotelData.h"
#include "economy/progress/StoredMoney.h"
#include "engine/prefs/Preferences.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/guests/StuckGuests.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/CabinsRoomController.h"
#include "hotel/rooms/PoolShelf.h"
#include "hotel/rooms/Restaurant.h"
#include "hotel/rooms/RestingRoomController.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/rooms/WithoutCleaner.h"
#include "hotel/staff/PoolCleaner.h"
#include "hotel/staff/SupplyEvents.h"
#include "hotel/staff/Waiter.h"
#include "hotel/upgrades/RoomUpgrader.h"
#include "hotel/upgrades/Upgraders.h"
#include "tests/hotel/Inn.h"

using namespace game;
using PlaceState = RestPlaceBase::ApartmentState;
using TableState = RestaurantTable::TableState;

namespace {

using Change = std::function<void()>;

void OpenAll() {
  for (const char* id : {"Restaurant", "SwimmingPool", "Zone_2", "Zone_2.Wending"}) The<HotelData>().UnlockItem(id);
  for (int place = 1; place <= 6; ++place) The<HotelData>().UnlockItem("Sunbed_0" + std::to_string(place));
}

/// The restaurant, pool, machines and storage room of Palm Bay, without the house.
struct Yard {
  // `change` runs after everything is unlocked, so it can add staff as well as take something
  // back, and still before the hotel exists.
  explicit Yard(const Change& change = {})
      : inn(
            [&change] {
              OpenAll();
              if (change) change();
            },
            {}, {HotelId::Hotel_2, "Yard"}),
        restaurant(*inn.hotel->restaurant),
        pool(*inn.hotel->pool) {
    inn.StandAt({0, 0, -11});
  }

  // A guest is created over several frames, so this waits and then takes the newest one from the
  // end of the list.
  engine::Ref<Customer> Guest() {
    const auto guest = inn.hotel->customersController->CreateCustomer(inn.hotel->GetNode(), {0, 0, -6}, false);
    inn.run.Until("there is a guest", 30, [&] { return guest.IsDone(); });
    return *inn.Customers().back();
  }
  // Returns as soon as the guest is sent. He may still be walking or standing in line, so wait for
  // a state before checking his table.
  engine::Ref<Customer> Dine() {
    const engine::Ref<Customer> guest = Guest();
    restaurant.SendCustomerToRestaurant(*guest);
    return guest;
  }
  engine::Ref<Customer> Swim() {
    const engine::Ref<Customer> guest = Guest();
    pool.SendCustomerToPool(*guest);
    return guest;
  }
  // Lays towels straight on the shelf, so a test can have them without any staff to carry them.
  void PutTowels(int count) {
    engine::Assets& assets = inn.run.app.assets;
    std::vector<ItemToCarry*> towels;
    for (int i = 0; i < count; ++i) {
      engine::Node& towel = assets.Clone(*assets.ReadPrefab("StorageItems/Towel"), inn.hotel->GetNode());
      towels.push_back(&towel.Need<ItemToCarry>());
    }
    pool.towelsShelf->ForceAddItems(towels);
  }
  PlaceState Place(int number) const { return pool.sunBeds[number]->CurrentState(); }
  // Tables count from 0 here, but from 1 in the saved names: table 0 is "Table_1".
  TableState Table(int number) const { return restaurant.tables[number]->State(); }

  // Must stay above the two references: members are initialised in this order, and both refer into
  // the hotel that `inn` owns.
  tests::Inn inn;
  Restaurant& restaurant;
  RestingRoomController& pool;
};

}  // namespace

TEST_CASE("a guest takes a table, gets what he ordered from a waiter, eats, pays for each dish and goes") {
  Yard yard([] { The<HotelData>().UpgradeSupplier("Waiter", 1); });
  auto& served = yard.inn.Record<ClientServedEvent>();
  const engine::Ref<Customer> guest = yard.Dine();
  CHECK(yard.inn.run.Until("he orders", 900, [&] { return yard.Table(0) == TableState::ClientWaiting; }));
  // The size of an order isn't fixed, so it is counted while the guest still waits, before the
  // waiter takes anything off the list.
  int dishes = 0;
  for (const auto& [dish, count] : yard.restaurant.tables[0]->platesHolder->GetItemsLeft()) dishes += count;
  CHECK(dishes >= 1);
  CHECK(yard.inn.run.Until("he eats", 1800, [&] { return yard.Table(0) == TableState::ClientEating; }));
  CHECK(yard.inn.run.Until("he has paid", 300, [&] { return yard.Table(0) == TableState::Empty; }));
  // Each dish costs 40, so an order of two has to bring 80.
  const float price = static_cast<float>(dishes) * 40;
  REQUIRE(served.size() == 1);
  CHECK(served[0].reward.value == price);
  CHECK(!served[0].isPlayer);
  // Gives the money a moment to reach the table. The stack and the saved sum of the restaurant
  // must then agree.
  yard.inn.Wait(1);
  CHECK(yard.restaurant.tables[0]->moneyStack->CurrentValue() == price);
  CHECK(GetStoredMoney("Restaurant", "Hotel_2") == price);
  CHECK(yard.inn.run.Until("he is out", 1200, [&] { return !guest; }));
  CHECK(yard.inn.run.log.CountErrors() == 0);
}

TEST_CASE("a guest who disappears leaves no trace at his table") {
  Yard yard;
  std::vector<engine::Ref<Customer>> guests;
  // Guests 0 to 5 get the six tables and 6 to 9 stand in line, which is then full.
  for (int i = 0; i < 10; ++i) guests.push_back(yard.Dine());
  CHECK(!yard.restaurant.HasSparePlaces());
  CHECK(yard.inn.run.Until("the first six have ordered", 1200, [&] {
    return std::ranges::all_of(yard.restaurant.tables,
                               [](const auto& table) { return table->State() == TableState::ClientWaiting; });
  }));

  engine::Destroy(guests[6]->GetNode());  // in line
  engine::Destroy(guests[0]->GetNode());  // with an order
  yard.inn.Wait(0.5);
  // Guest 6 left the line and guest 7 moved up to table 0, so only 8 and 9 still wait.
  CHECK(yard.restaurant.Queue().Length() == 2);
  CHECK(yard.restaurant.tables[0]->customer == guests[7]);
  engine::Destroy(guests[7]->GetNode());  // on his way
  // Guest 7 held the table without having sat down. It has to pass on to guest 8 all the same.
  CHECK(yard.inn.run.Until("the next one sits there", 1200, [&] {
    return yard.restaurant.tables[0]->customer == guests[8] && yard.Table(0) == TableState::ClientWaiting;
  }));
  CHECK(yard.restaurant.HasSparePlaces());
  CHECK(yard.inn.run.log.CountErrors() == 0);
}

TEST_CASE("money that came in while nobody was there lies on the tables") {
  struct Row {
    std::string name;
    float restaurant;
    std::vector<float> before, after;
  };
  // The first number is the saved sum of the restaurant, the lists are the six tables. Of 32, 20
  // already lie on table 0, and the other 12 add 2 to each table. A sum of 12 is less than those
  // 20, so it is laid out anew as 2 each. A sum of 10 reaches only five tables.
  const Row rows[] = {
      {"earned as a whole", 10, {0, 0, 0, 0, 0, 0}, {2, 2, 2, 2, 2, 0}},
      {"besides what lay there", 32, {20, 0, 0, 0, 0, 0}, {22, 2, 2, 2, 2, 2}},
      {"less than lies there", 12, {20, 0, 0, 0, 0, 0}, {2, 2, 2, 2, 2, 2}},
  };
  for (const Row& row : rows) {
    CAPTURE(row.name);
    // Saved before the hotel is made, as if left by an earlier game.
    Yard yard([&row] {
      SetStoredMoney("Restaurant", "Hotel_2", row.restaurant);
      for (int i = 0; i < 6; ++i) SetStoredMoney("Table_" + std::to_string(i + 1), "Hotel_2", row.before[i]);
    });
    std::vector<float> now;
    for (const auto& table : yard.restaurant.tables) now.push_back(table->moneyStack->CurrentValue());
    CHECK(now == row.after);
    // Laying the money out must not change the sum itself.
    CHECK(GetStoredMoney("Restaurant", "Hotel_2") == row.restaurant);
  }
}

TEST_CASE("a pool that was given to the player asks for towels at once") {
  // Takes the pool back out, so that it can be unlocked while the game runs.
  Yard yard([] { std::erase(The<HotelData>().unlockItems, "SwimmingPool"); });
  // The recording has to start before the unlocking, or the request would be missed.
  const auto& asked = yard.inn.Record<OnSupplyItemStateChanged>();
  UnlockAll(*yard.inn.hotel);
  CHECK(Contains(asked, yard.pool.towelsShelf, &OnSupplyItemStateChanged::holder));
}

TEST_CASE("a guest takes a towel, pays, rests and leaves the place dirty, the keeper cleans it") {
  Yard yard;
  const engine::Ref<Customer> guest = yard.Swim();
  yard.inn.Wait(5);
  CHECK(guest->Stay() == CustomerStay::RestLine);  // there is no towel
  // One towel for one guest: it lets him in, and the shelf is empty again afterwards.
  yard.PutTowels(1);
  CHECK(yard.inn.run.Until("he rests", 900, [&] { return guest->Stay() == CustomerStay::Rests; }));
  CHECK(yard.Place(0) == PlaceState::Busy);
  CHECK(yard.pool.moneyStack->CurrentValue() == 40);
  CHECK(yard.pool.towelsShelf->CurrentBoxesCount() == 0);
  CHECK(yard.inn.run.Until("he has left", 1800, [&] { return !guest; }));
  CHECK(yard.Place(0) == PlaceState::Dirty);
  // True if at least one sign at the pool calls the player to clean by himself.
  const auto isPlayerCalled = [&yard] {
    return std::ranges::any_of(yard.pool.GetNode().GetAllBelow<WithoutCleaner>(),
                               [](const WithoutCleaner* call) { return call->sign->IsActive(); });
  };
  CHECK(isPlayerCalled());

  // Two upgrades, but still a single cleaner, as the count below shows. The call for the player
  // must go as soon as there is a keeper, even before the place is clean.
  FindUpgrader(*yard.inn.hotel, "Keeper")->Upgrade(true, false);
  FindUpgrader(*yard.inn.hotel, "Keeper")->Upgrade(true, false);
  yard.inn.Wait(0.1);
  CHECK(!isPlayerCalled());
  CHECK(yard.inn.hotel->GetNode().GetAllBelow<PoolCleaner>(true).size() == 1);
  CHECK(yard.inn.run.Until("it is clean", 900, [&] { return yard.Place(0) == PlaceState::Free; }));
  CHECK(yard.inn.run.log.CountErrors() == 0);
}

TEST_CASE("a guest who disappears on his way to a place frees it, and gives back his towel") {
  // doctest runs the whole body once for each subcase, so `seconds` picks the moment at which the
  // guest vanishes. In both runs his place is already reserved.
  double seconds = 0;
  SUBCASE("he has no towel yet") { seconds = 0.5; }
  SUBCASE("he has taken a towel") { seconds = 2.6; }
  Yard yard;
  yard.PutTowels(2);
  const engine::Ref<Customer> gone = yard.Swim();
  yard.inn.Wait(seconds);
  CHECK(yard.Place(0) == PlaceState::Reserved);
  engine::Destroy(gone->GetNode());
  yard.inn.Wait(0.1);
  CHECK(yard.Place(0) == PlaceState::Free);
  // Every towel that the shelf counts must serve a new guest. A towel still held for the one who
  // vanished would leave the last of them waiting.
  for (int towels = yard.pool.towelsShelf->CurrentBoxesCount(); towels > 0; --towels) {
    const engine::Ref<Customer> next = yard.Swim();
    CHECK(yard.inn.run.Until("the next one rests", 900, [&] { return next->Stay() == CustomerStay::Rests; }));
  }
  CHECK(yard.inn.run.log.CountErrors() == 0);
}

TEST_CASE("a place that can't be cleaned never holds up the others") {
  Yard yard([] { The<HotelData>().UpgradeCleaner("Keeper", 1); });
  // Moves the spot for cleaning place 0 far away, so the keeper can't finish there.
  yard.pool.sunBeds[0]->cleaningZones[0]->GetNode().SetPosition({50, 0, 0});
  for (int i = 0; i < 3; ++i) yard.pool.sunBeds[i]->SetState(PlaceState::Dirty);
  // Place 1 is cleaned without the keeper, who may have chosen it already. He has to get past both
  // to reach place 2.
  yard.pool.sunBeds[1]->cleaningZones[0]->ForceSetClean();  // by somebody else
  CHECK(yard.Place(1) == PlaceState::Free);
  CHECK(yard.inn.run.Until("the last one is clean", 900, [&] { return yard.Place(2) == PlaceState::Free; }));
  CHECK(yard.Place(0) == PlaceState::Dirty);
}

TEST_CASE("nobody is sent to wait for a place that has to be cleaned first") {
  Yard yard;
  for (const auto& place : yard.pool.sunBeds) place->SetState(PlaceState::Dirty);
  CHECK(!yard.pool.CanSendCustomer());
  yard.pool.sunBeds[3]->cleaningZones[0]->ForceSetClean();
  CHECK(yard.pool.CanSendCustomer());
  // He only waits in line, but the one clean place is already meant for him, so nobody else may be
  // sent.
  yard.Swim();  // there is no towel yet
  CHECK(!yard.pool.CanSendCustomer());
}

TEST_CASE("a pack may hold several towels, and fills as many places") {
  Yard yard([] {
    The<RemoteData>().towelsForOneTowel = 2;
    The<HotelData>().UpgradeSupplier("Supplier", 1);
  });
  const PoolShelf& shelf = *yard.pool.towelsShelf;
  // The shelf asks for packs but counts single towels. Two packs are wanted and the first brings
  // 3, so the second fills it to 6.
  CHECK(shelf.GetItemsLeft() == engine::OrderedMap<TransferableItemType, int>{{TransferableItemType::Towel, 2}});
  CHECK(yard.inn.run.Until("one pack is there", 1200, [&] { return shelf.CurrentBoxesCount() > 0; }));
  CHECK(shelf.CurrentBoxesCount() == 3);
  CHECK(yard.inn.run.Until("it is full", 1800, [&] { return shelf.CurrentBoxesCount() == 6; }));
  // The supplier has time for another round here, but must not overfill the shelf.
  yard.inn.Wait(10);
  CHECK(shelf.CurrentBoxesCount() == 6);
  CHECK(yard.inn.run.app.preferences.GetInt("SavedItems_SwimmingPool_Hotel_2") == 6);
}

TEST_CASE("the storage room opens with the first thing that uses its goods") {
  std::string id;
  SUBCASE("a machine") { id = "Zone_2.Wending"; }
  SUBCASE("a pool") { id = "SwimmingPool"; }
  // Built without `Yard`, which would unlock everything from the start.
  tests::Inn inn([] { The<HotelData>().UnlockItem("Zone_2"); }, {}, {HotelId::Hotel_2, "Yard"});
  const StorageRoom& storage = *inn.hotel->storages[0];
  // The restaurant doesn't use these goods, so the room has to stay closed after it.
  FindUpgrader(*inn.hotel, "Restaurant")->Upgrade(true, false);
  inn.Wait(1);
  CHECK(!storage.IsUnlocked());
  FindUpgrader(*inn.hotel, id)->Upgrade(true, false);
  inn.Wait(0.1);
  CHECK(storage.IsUnlocked());
}

TEST_CASE("the staff of Palm Bay serves all guests by itself") {
  Yard yard([] {
    The<HotelData>().UpgradeSupplier("Supplier", 3);
    The<HotelData>().UpgradeSupplier("Waiter", 4);
    The<HotelData>().UpgradeCleaner("Keeper", 2);
  });
  CabinsRoomController& machines = *yard.inn.hotel->GetNode().GetBelow<CabinsRoomController>();
  auto& served = yard.inn.Record<ClientServedEvent>();
  StuckGuests stuck;
  for (int second = 0; second < 600; ++second) {
    // The three kinds of guests come two seconds apart, each every six seconds. That gives 100
    // chances in 600 seconds, and more than 75 guests must be served at each place. A full line
    // makes a chance pass unused.
    if (second % 6 == 0 && yard.restaurant.HasSparePlaces()) yard.Dine();
    if (second % 6 == 2 && yard.pool.CanSendCustomer()) yard.Swim();
    if (second % 6 == 4 && machines.CanSendCustomer()) machines.SendCustomerToCabin(*yard.Guest());
    yard.inn.Wait(1);
    // Looks once a second, so that a guest who stands still is noticed while it happens and not
    // just at the end.
    stuck.Look(*yard.inn.hotel);
  }
  for (const char* id : {"Restaurant", "SwimmingPool", "Zone_2.Wending"}) {
    CAPTURE(id);
    CHECK(std::ranges::count_if(served, [id](const auto& event) { return event.upgrader->Id() == id; }) > 75);
  }
  for (const auto& [reason, seconds] : stuck.LongestStays()) {
    CAPTURE(engine::ToName(reason));
    CHECK(seconds < 30);
  }
  CHECK(stuck.Found() == std::vector<std::string>());
  CHECK(yard.inn.run.log.CountErrors() == 0);
}
