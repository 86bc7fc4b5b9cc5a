#pragma once

#include <vector>

#include "economy/TransferableItemType.h"
#include "engine/assets/Assets.h"
#include "engine/task/Task.h"
#include "hotel/guests/GuestLine.h"
#include "hotel/rooms/BaseCabin.h"
#include "hotel/rooms/ServicePoint.h"

namespace game {

class StackOfMoney;

/// Toilets, vending machines and the like: cabins that guests of the hallway use one at a time, and the line before
/// them.
class CabinsRoomController : public BaseObject {
 public:
  std::vector<engine::Ref<BaseCabin>> cabins;
  std::vector<engine::Ref<engine::Node>> queuePoints;  // front of the line first
  int maxQueue = 3;
  engine::Ref<BaseUpgrader> upgrader;
  engine::Ref<StackOfMoney> moneyStack;
  engine::Ref<engine::Node> payPoint;  // guests pay when they come by here
  MoneySourceTarget moneySourcePlacement = MoneySourceTarget::Toilet;
  TransferableItemType cabinsType = TransferableItemType::ToiletPaper;  // what they hand out, and are refilled with

  static void Describe(engine::Fields<CabinsRoomController>& fields);
  void OnUpdate() override;
  void ResetSavedProgress() override;
  std::vector<TransferableItemType> UsedItems() const override { return {cabinsType}; }
  virtual void Initialize(GameSession& session, engine::Camera* gameCamera);
  virtual void Deinitialize();

  bool CanSendCustomer() const;
  /// Takes a guest over, until he is handed back to the CustomersController.
  void SendCustomerToCabin(Customer& customer);
  int WaitingCustomers() const { return _customersQueue.Length(); }

 protected:
  struct UseParams {
    float reward = 0;
    float busyTime = 0;
    int customersPerPack = 1;
  };
  virtual UseParams FillStartParams() const { return {}; }
  /// Called when a guest is done and about to leave the cabin.
  virtual void FinishUse(Customer&) {}

  engine::Ref<GameSession> _session;

 private:
  void Upgrader_OnItemLevelChanged(int level, bool force);
  void Cabin_OnStateChanged(BaseCabin& cabin, BaseCabin::State state);
  void SendNextToCabin();
  engine::Task<> UseCabin(engine::Ref<BaseCabin> cabin, engine::Ref<Customer> customer);
  engine::Task<> LeaveCabin(engine::Ref<BaseCabin> cabin);

  std::string CabinKey(int number) const;
  BaseCabin::State GetCabinState(int number) const;
  void SetCabinState(int number, BaseCabin::State state) const;

  int _cabinUseReward = 0;
  GuestLine _customersQueue{queuePoints, CustomerStay::CabinLine, maxQueue};
  std::vector<engine::Ref<Customer>> _customersToPay;
};

class ToiletController : public CabinsRoomController {
 public:
  static void Describe(engine::Fields<ToiletController>& fields) { fields.Inherit<CabinsRoomController>(); }

 protected:
  UseParams FillStartParams() const override;
};

/// Machines; a guest goes away with what he has bought.
class VendingController : public CabinsRoomController {
 public:
  engine::PrefabRef canTemplate;

  static void Describe(engine::Fields<VendingController>& fields);

 protected:
  UseParams FillStartParams() const override;
  void FinishUse(Customer& customer) override;
};

}  // namespace game
