#pragma once

#include <vector>

#include "core/Saved.h"
#include "economy/TransferableItemType.h"
#include "engine/task/Task.h"
#include "hotel/guests/GuestLine.h"
#include "hotel/rooms/RestPlaceBase.h"
#include "hotel/rooms/ServicePoint.h"

namespace game {
class CharacterItemsHolder;
class IEvent;
class PoolCleanerBase;
class PoolShelf;
class RoomUpgrader;
class StackOfMoney;

/// A pool, a fire, a cinema: places to rest, and the shelf where each guest first takes what he needs for it.
class RestingRoomController : public BaseObject {
 public:
  std::vector<engine::Ref<RestPlaceBase>> sunBeds;
  GuestLine::Points queuePoints;
  int maxQueue = 3;
  engine::Ref<PoolShelf> towelsShelf;
  engine::Ref<RoomUpgrader> upgrader;
  engine::Ref<StackOfMoney> moneyStack;
  engine::Ref<engine::Node> payPoint;  // between the shelf and the places
  MoneySourceTarget moneySourcePlacement = MoneySourceTarget::Pool;
  engine::Ref<CharacterItemsHolder> holder;  // copied for each guest, to carry what he takes from the shelf
  engine::Ref<PoolCleanerBase> poolCleaner;
  engine::Ref<engine::Node> shelfEmptyRoot;
  TransferableItemType targetItemType = TransferableItemType::Towel;

  static void Describe(engine::Fields<RestingRoomController>& fields);
  void OnUpdate() override;
  void ResetSavedProgress() override;
  std::vector<TransferableItemType> UsedItems() const override { return {targetItemType}; }
  bool IsCleanedByPlayer() const override;

  void Initialize(GameSession& session);

  bool CanSendCustomer() const;
  /// Takes a guest over, until he is handed back to the CustomersController.
  void SendCustomerToPool(Customer& customer);
  const GuestLine& Queue() const { return _customersQueue; }

 private:
  struct UseParams {
    float reward = 0, seconds = 0;
    int itemsInPack = 0;  // items in each pack besides the first
  };
  UseParams FillStartParams() const;
  UpgradeEventType Kind() const;
  void FillStartTowels();
  Saved<int> Towels() const;

  void SendNextToPlace();
  engine::Task<> UsePlace(engine::Ref<RestPlaceBase> place, engine::Ref<Customer> customer);
  engine::Task<> TakeItem(engine::Ref<Customer> customer, engine::Ref<CharacterItemsHolder> hands);
  void Sunbed_OnStateChanged(RestPlaceBase& place, RestPlaceBase::ApartmentState state);
  void SendHome(Customer& customer);
  int CustomersWithoutItem() const;

  void TowelsShelf_OnItemsCountUpdated(int amount);
  void AskForItems();
  void Events_Listener(const IEvent& evt);

  engine::Ref<GameSession> _session;
  int _poolUseReward = 0;
  GuestLine _customersQueue{queuePoints, CustomerStay::RestLine, maxQueue};
  std::vector<engine::Ref<Customer>> _customersToGetTowel, _customersToPay;
  bool _wasHotelInitialized = false;
};

}  // namespace game
