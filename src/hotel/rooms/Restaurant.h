#pragma once

#include <vector>

#include "engine/task/Task.h"
#include "hotel/guests/GuestLine.h"
#include "hotel/rooms/RestaurantTable.h"

namespace game {
class RoomUpgrader;
class StorageShelf;
class WaiterBase;

/// Guests take a table, order, and wait until somebody has brought them all of it.
class Restaurant : public BaseObject {
 public:
  std::vector<engine::Ref<RestaurantTable>> tables;
  engine::Ref<RoomUpgrader> upgrader;
  GuestLine::Points queuePoints;
  int maxQueue = 4;
  std::vector<engine::Ref<StorageShelf>> dishShelves;  // guests order what lies there
  engine::Ref<WaiterBase> waiterBase;
  int maxAmountOfOneItem = 1;  // in one order

  static void Describe(engine::Fields<Restaurant>& fields);
  void OnUpdate() override { SeatNext(); }

  void Initialize(GameSession& session);

  bool HasSparePlaces() const;
  /// Takes a guest over, until he is handed back to the CustomersController.
  void SendCustomerToRestaurant(Customer& customer);
  const GuestLine& Queue() const { return _customersQueue; }
  std::vector<TransferableItemType> PossibleOrders() const;
  std::vector<TransferableItemType> UsedItems() const override { return PossibleOrders(); }
  /// A random order: one or more kinds of dishes, up to `maxAmountOfOneItem` of each.
  RestaurantTable::Order GetOrder() const;

 private:
  void OpenTables(GameSession& session);
  void SeatNext();
  engine::Task<> Seat(engine::Ref<RestaurantTable> table, engine::Ref<Customer> customer);
  void Table_OnTableStateChanged(RestaurantTable& table, RestaurantTable::TableState state);
  void SendHome(RestaurantTable& table);

  engine::Ref<GameSession> _session;
  GuestLine _customersQueue{queuePoints, CustomerStay::TableLine, maxQueue};
};

/// A table waits for its dishes, or has got them.
struct RestaurantOrderStateEvent {
  bool isActive = false;
  engine::Ref<RestaurantTable> table;
  bool isPlayer = false;  // the player brought the last dish
};

}  // namespace game
