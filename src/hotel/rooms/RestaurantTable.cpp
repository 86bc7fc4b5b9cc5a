/*
 * Serves one guest at a time: it shows his order, waits for the dishes, lets him eat and puts his
 * payment on the stack. AddCustomer starts the round, a filled holder starts the meal and a timer
 * ends it; after that the owner has to set the table to empty. On each change the table does its
 * own work before it tells listeners, so they find the reward ready. A taken table whose guest has
 * vanished frees itself.
 */
#include "hotel/rooms/RestaurantTable.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/StoredMoney.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/OrderBubble.h"
#include "hotel/money/Bills.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/Orienting.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/rooms/ServicePoint.h"

namespace game {

void RestaurantTable::Describe(engine::Fields<RestaurantTable>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&RestaurantTable::sitPoint>("sitPoint")
      .Add<&RestaurantTable::seat>("seat")
      .Add<&RestaurantTable::bubblePoint>("bubblePoint")
      .Add<&RestaurantTable::moneyStack>("moneyStack")
      .Add<&RestaurantTable::platesHolder>("platesHolder")
      .Add<&RestaurantTable::orderBubbleRef>("orderBubbleRef");
}

void RestaurantTable::Initialize(GameSession& session, float passiveIncome) {
  _session = session;
  const std::string hotelId(engine::ToName(session.hotel));
  moneyStack->Placement = MoneySourceTarget::Restaurant_Table;
  moneyStack->Initialize(session);
  const float left = GetStoredMoney(id, hotelId);
  // Remains below 1 are dropped: 0.6 left and a share of 15 make 15, while 3 left make 18.
  _storedMoney = (left < 1 ? 0 : left) + passiveIncome;
  SetStoredMoney(id, hotelId, _storedMoney);
  if (_storedMoney > 0) {
    session.Hotel->bills->StackMoney(*moneyStack, moneyStack->GetNode().Position(), PriceInHotel(session, _storedMoney),
                                     false);
  }
  // Added after the stored money is laid out, so that restoring it is not passed on as new income.
  moneyStack->OnMoneyAmountChanged.Add(engine::Handler<float>(*this, [this, hotelId](float amount) {
    // Listeners get the difference, not the amount: a stack that goes from 20 to 0 reports -20.
    const float change = amount - std::exchange(_storedMoney, amount);
    SetStoredMoney(id, hotelId, amount);
    OnMoneyChanged.Raise(*this, change);
  }));

  _currentState.OnChangeState.Add(this, &RestaurantTable::CurrentState_OnChangeState);
  platesHolder->Initialize(session);
  platesHolder->interactionHandler->SetInteractionState(false);
  platesHolder->OnItemsCountUpdated.Add(this, &RestaurantTable::Holder_OnItemsCountUpdated);
  platesHolder->ItemFlightEnded.Add(this, &RestaurantTable::Holder_ItemFlightEnded);
  if (session.Hotel->worldCamera) AddFollowing(*bubblePoint, session.Hotel->worldCamera->GetNode(), false);
  SetState(TableState::Empty);
}

void RestaurantTable::OnUpdate() {
  const bool isTaken = State() != TableState::None && State() != TableState::Empty;
  // Checked in every taken state, including the walk to the table and the meal, because the states
  // below use the guest without a check.
  if (isTaken && !customer) return GiveUpOrder();
  if (State() != TableState::ClientEating) return;
  _eatingTimer += engine::App::Get().time.delta;
  if (_eatingTimer >= The<RemoteData>().customerEatDuration) SetState(TableState::ClientFinished);
}

// --- The order ---

void RestaurantTable::AddCustomer(const Order& order) {
  platesHolder->ClearItems();
  // The order must be in the holder before the state changes, as ClientWaiting opens the holder to
  // those who bring dishes.
  platesHolder->SetTargetItems(order);
  engine::Assets& assets = engine::App::Get().assets;
  _bubble = assets.Clone(*assets.ReadPrefab(orderBubbleRef.Key()), *bubblePoint).Need<OrderBubble>();
  _bubble->Initialize(order);
  SetState(TableState::ClientWaiting);
}

void RestaurantTable::Holder_OnItemsCountUpdated(int) {
  // The count can also change outside a wait, as when the holder is cleared, and must not start a
  // meal then.
  if (State() != TableState::ClientWaiting) return;
  if (_bubble) _bubble->UpdateOrder(platesHolder->GetItemsLeft());
  if (platesHolder->IsFilled()) SetState(TableState::ClientEating);
}

/// Dishes are hidden when they land; only the last one is shown again, for the guest to eat.
void RestaurantTable::Holder_ItemFlightEnded(ItemToCarry&) {
  // The meal can begin while dishes are still in the air, so the plate is shown only after the
  // last of them has landed.
  if (State() != TableState::ClientEating || platesHolder->HasItemsInTransition()) return;
  platesHolder->CurrentItems().back()->GetNode().SetActive(true);
}

bool RestaurantTable::IsLastDishFromPlayer() const { return platesHolder->LastHolderType == ItemsHolderType::Player; }

/// The guest is gone: the next one gets the table.
void RestaurantTable::GiveUpOrder() {
  CloseBubble();
  platesHolder->ClearItems();
  platesHolder->interactionHandler->SetInteractionState(false);
  SetState(TableState::Empty);
}

void RestaurantTable::CloseBubble() {
  if (_bubble) _bubble->Deinitialize();
  _bubble = nullptr;
}

// --- States ---

void RestaurantTable::CurrentState_OnChangeState(TableState, TableState next) {
  switch (next) {
    case TableState::ClientWaiting: BeginOrder(); break;
    case TableState::ClientEating: BeginMeal(); break;
    case TableState::ClientFinished: EndMeal(); break;
    case TableState::None:
    case TableState::Empty:
    case TableState::Resered: break;
  }
  // Comes last, since a listener may change the state again from here: after a meal the restaurant
  // empties the table within this call.
  OnTableStateChanged.Raise(*this, next);
}

void RestaurantTable::BeginOrder() {
  The<GameEventSystem>().Emit(ZoneStateEvent{.isAlertActive = true, .type = UpgradeEventType::Restaurant});
  customer->SetTableSitting(true);
  customer->SetStay(CustomerStay::AtTable);
  if (seat) customer->TakeSeat(seat.Get());
  // The holder takes part in exchanges only from here until EndMeal or GiveUpOrder closes it.
  platesHolder->interactionHandler->SetInteractionState(true);
}

void RestaurantTable::BeginMeal() {
  The<GameEventSystem>().Emit(ZoneStateEvent{.player = IsLastDishFromPlayer(), .type = UpgradeEventType::Restaurant});
  customer->SetEating(true);
  _eatingTimer = 0;
  CloseBubble();
}

void RestaurantTable::EndMeal() {
  customer->SetEating(false);
  customer->SetTableSitting(false);
  customer->TakeSeat(nullptr);
  // Counted before the holder is cleared, because the reward depends on the number of dishes.
  const int dishes = platesHolder->CurrentBoxesCount();
  platesHolder->ClearItems();
  platesHolder->interactionHandler->SetInteractionState(false);
  // One dish is rounded first, halves to the even number, and then multiplied: 2.5 for each of
  // three dishes gives 2 * 3 = 6 before the later adjustments.
  const auto reward = static_cast<float>(engine::RoundHalfEven(GetServiceUseReward(UpgradeEventType::Restaurant)));
  Hotel& hotel = *_session->Hotel;
  LastClientReward = PriceInHotel(*_session, hotel.bills->CheckServeReward(reward * static_cast<float>(dishes)));
  hotel.bills->StackMoney(*moneyStack, customer->GetNode().Position() + engine::kUp, LastClientReward, true);
}

}  // namespace game
