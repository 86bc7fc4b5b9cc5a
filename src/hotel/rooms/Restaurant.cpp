/*
 * Leads guests from the line to a table, gives them a random order and hands them back after the
 * meal. SeatNext pairs an empty table with the next guest, each frame and also right after a guest
 * arrives or a table is freed. Once he has sat down, the table runs the meal by itself and reports
 * its states to Table_OnTableStateChanged, which keeps the waiters' targets up to date. Changes of
 * money on the tables are added to a total under the restaurant's own id.
 */
#include "hotel/rooms/Restaurant.h"

#include <algorithm>
#include <cmath>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/progress/StoredMoney.h"
#include "engine/App.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/ServicePoint.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/staff/WaiterBase.h"
#include "hotel/upgrades/RoomUpgrader.h"

namespace game {

using TableState = RestaurantTable::TableState;

void Restaurant::Describe(engine::Fields<Restaurant>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&Restaurant::tables>("tables")
      .Add<&Restaurant::upgrader>("upgrader")
      .Add<&Restaurant::queuePoints>("queuePoints")
      .Add<&Restaurant::maxQueue>("maxQueue")
      .Add<&Restaurant::dishShelves>("dishShelves")
      .Add<&Restaurant::waiterBase>("waiterBase")
      .Add<&Restaurant::maxAmountOfOneItem>("maxAmountOfOneItem");
}

// --- Start ---

void Restaurant::Initialize(GameSession& session) {
  _session = session;
  upgrader->Initialize(SavedUpgrade(*this));
  OpenTables(session);
  for (const auto& shelf : dishShelves) shelf->Initialize(session);
  waiterBase->Initialize(session, dishShelves);
}

/// The restaurant's own id stores the money of all tables, and what was earned while nobody was there. That part is
/// shared out among the tables now.
void Restaurant::OpenTables(GameSession& session) {
  const std::string hotelId(engine::ToName(session.hotel));
  const float total = GetStoredMoney(id, hotelId);
  float onTables = 0;
  for (const auto& table : tables) onTables += GetStoredMoney(table->id, hotelId);
  // The total wins over the tables: if they claim 60 but the total is 50, they are emptied and all
  // 50 are shared out again.
  if (onTables > total) {
    for (const auto& table : tables) SetStoredMoney(table->id, hotelId, 0);
    onTables = 0;
  }
  float toShare = total - onTables;
  // Rounded up, so the last tables may get less: 10 for four tables gives a share of 3, handed out
  // as 3, 3, 3 and 1.
  const float share = std::ceil(toShare / static_cast<float>(tables.size()));
  for (const auto& table : tables) {
    table->Initialize(session, std::min(share, toShare));
    toShare = std::max(toShare - share, 0.0f);
    // Added after the table's Initialize, so its first change to empty does not reach the waiters,
    // who are initialized later.
    table->OnTableStateChanged.Add(this, &Restaurant::Table_OnTableStateChanged);
    table->OnMoneyChanged.Add(
        engine::Handler<RestaurantTable&, float>(*this, [id = id, hotelId](RestaurantTable&, float change) {
          // The change is negative when money leaves a table; the total stops at zero.
          SetStoredMoney(id, hotelId, std::max(GetStoredMoney(id, hotelId) + change, 0.0f));
        }));
    upgrader->MoneyCollector.push_back(table->moneyStack);
  }
}

// --- Orders ---

std::vector<TransferableItemType> Restaurant::PossibleOrders() const {
  std::vector<TransferableItemType> dishes;
  for (const auto& shelf : dishShelves) {
    AddOnce(dishes, shelf->itemType);
  }
  return dishes;
}

RestaurantTable::Order Restaurant::GetOrder() const {
  engine::Random& random = engine::App::Get().random;
  std::vector<TransferableItemType> dishes = PossibleOrders();
  random.Shuffle(dishes);
  // Shuffled before it is cut, or the first shelf's dish would be in every order. Three dishes
  // leave one to three kinds.
  dishes.resize(random.Range(1, static_cast<int>(dishes.size()) + 1));
  RestaurantTable::Order order;
  for (const TransferableItemType dish : dishes) order[dish] = random.Range(1, maxAmountOfOneItem + 1);
  return order;
}

// --- Guests ---

bool Restaurant::HasSparePlaces() const { return upgrader->IsUnlocked() && _customersQueue.HasRoom(); }

void Restaurant::SendCustomerToRestaurant(Customer& customer) {
  _customersQueue.Add(customer);
  SeatNext();
}

void Restaurant::SeatNext() {
  const auto table = std::ranges::find_if(tables, [](const auto& t) { return t->State() == TableState::Empty; });
  // The table is looked for first, so that no guest is taken out of the line without a place to go
  // to.
  if (table == tables.end()) return;
  if (const engine::Ref<Customer> guest = _customersQueue.Next()) Seat(*table, guest).Detach();
}

engine::Task<> Restaurant::Seat(engine::Ref<RestaurantTable> table, engine::Ref<Customer> customer) {
  table->customer = customer;
  // Set before the walk, so that SeatNext does not give the table away while he is on his way.
  table->SetState(TableState::Resered);
  co_await customer->SetDestination(table->sitPoint->Position(), table->sitPoint->Forward());
  // The guest may be gone by the end of the walk. Nothing is ordered then, and the table's own
  // update frees it.
  if (!customer) co_return;
  table->AddCustomer(GetOrder());
  waiterBase->AddTarget(*table->platesHolder);
}

void Restaurant::Table_OnTableStateChanged(RestaurantTable& table, TableState state) {
  switch (state) {
    // Covers orders given up before the meal; after a normal meal the target has already been
    // removed when eating began.
    case TableState::Empty: return waiterBase->RemoveTarget(*table.platesHolder);
    case TableState::ClientWaiting:
      return The<GameEventSystem>().Emit(RestaurantOrderStateEvent{.isActive = true, .table = table});
    case TableState::ClientEating:
      The<GameEventSystem>().Emit(RestaurantOrderStateEvent{.table = table, .isPlayer = table.IsLastDishFromPlayer()});
      return waiterBase->RemoveTarget(*table.platesHolder);
    case TableState::ClientFinished: return SendHome(table);
    case TableState::None:
    case TableState::Resered: return;
  }
}

/// The next guest in line gets the table before the one who has eaten is sent on.
void Restaurant::SendHome(RestaurantTable& table) {
  // Called while the table reports ClientFinished, so the reward is already worked out. The guest
  // is kept in a local, as the next one may take over `table.customer` below.
  const engine::Ref<Customer> customer = std::exchange(table.customer, nullptr);
  The<GameEventSystem>().Emit(ClientServedEvent{upgrader, table.IsLastDishFromPlayer(), table.LastClientReward});
  table.SetState(TableState::Empty);
  SeatNext();
  _session->Hotel->customersController->ReleaseCustomerFromDuty(*customer);
}

}  // namespace game
