#pragma once

#include "core/State.h"
#include "economy/Cost.h"
#include "engine/assets/Assets.h"
#include "engine/base/OrderedMap.h"
#include "hotel/BaseObject.h"

namespace game {
class Customer;
class GameSession;
class ItemToCarry;
class OrderBubble;
class StackOfMoney;
class TargetAmountHolder;
enum class TransferableItemType : int;

/// A table for one guest, from the moment when he is sent to it until he has paid.
class RestaurantTable : public BaseObject {
 public:
  enum class TableState { None, Empty, Resered, ClientWaiting, ClientEating, ClientFinished };
  using Order = engine::OrderedMap<TransferableItemType, int>;

  engine::Ref<engine::Node> sitPoint;  // where a guest stops, and how he then faces
  engine::Ref<engine::Node> seat;      // the chair
  engine::Ref<engine::Node> bubblePoint;
  engine::Ref<StackOfMoney> moneyStack;
  engine::Ref<TargetAmountHolder> platesHolder;
  engine::PrefabRef orderBubbleRef;

  engine::Ref<Customer> customer;  // whose table it is, even while he is still on his way
  Price LastClientReward;
  engine::Event<RestaurantTable&, float> OnMoneyChanged;  // by how much
  engine::Event<RestaurantTable&, TableState> OnTableStateChanged;

  static void Describe(engine::Fields<RestaurantTable>& fields);
  void OnUpdate() override;

  /// Puts `passiveIncome` on the table, besides what lay there when the hotel closed.
  void Initialize(GameSession& session, float passiveIncome);

  TableState State() const { return _currentState.CurrentState(); }
  void SetState(TableState state) { _currentState.SetState(state); }
  /// Call when the guest has come to the table: he sits down and orders this.
  void AddCustomer(const Order& order);
  bool IsLastDishFromPlayer() const;

 private:
  void CurrentState_OnChangeState(TableState previous, TableState next);
  void Holder_OnItemsCountUpdated(int count);
  void Holder_ItemFlightEnded(ItemToCarry& item);
  void BeginOrder();
  void BeginMeal();
  void EndMeal();
  void GiveUpOrder();
  void CloseBubble();

  game::State<TableState> _currentState;
  engine::Ref<GameSession> _session;
  engine::Ref<OrderBubble> _bubble;
  float _eatingTimer = 0;
  float _storedMoney = 0;
};

}  // namespace game
