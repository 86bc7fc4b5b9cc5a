#pragma once

#include "core/State.h"
#include "economy/TransferableItemType.h"
#include "economy/UpgradeEventType.h"
#include "engine/base/Enum.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "engine/tween/Tween.h"

namespace engine {
class Animator;
class Camera;
}  // namespace engine
namespace game {
class TargetAmountHolder;
class GameSession;

class Customer;

/// One toilet or machine. Takes one guest at a time, and needs a new pack of supplies after every few guests.
class BaseCabin : public engine::Component {
 public:
// clang-format off
  #define HOTEL_CABIN_STATES(X) X(None, 0) X(Busy, 1) X(Empty, 2) X(OutOfResource, 3) X(Reserved, 4)
  // clang-format on
  ENGINE_NESTED_ENUM(State, HOTEL_CABIN_STATES)

  engine::Ref<engine::Node> insidePoint;  // where a guest stops; a toilet's seat is further on
  engine::Ref<engine::Node> indicatorRoot;
  engine::Ref<TargetAmountHolder> resourceHolder;
  engine::Ref<engine::Node> resourceTarget;  // visible while it needs supplies

  UpgradeEventType Type = UpgradeEventType::None;
  engine::Ref<Customer> customer;         // whose cabin it is
  engine::Ref<Customer> leavingCustomer;  // still on his way out

  engine::Event<BaseCabin&, State> OnStateChanged;

  static void Describe(engine::Fields<BaseCabin>& fields);
  void OnUpdate() override;

  /// The cabin goes into `startState` only when the whole hotel has been initialised.
  void Initialize(GameSession& session, float busyTime, int customersToEndResource, engine::Camera* gameCamera,
                  State startState, TransferableItemType itemType);
  void Deinitialize();

  State CurrentState() const { return _stateInfo.CurrentState(); }
  void SetState(State state) { _stateInfo.SetState(state); }
  bool IsFree() const { return CurrentState() == State::Empty && !leavingCustomer; }
  const engine::Node& ClientPoint() const { return *insidePoint; }

 protected:
  virtual void ShowState(State, State) {}

 private:
  void StateInfo_OnChangeState(State previous, State current);
  void Holder_OnItemsCountUpdated(int count);
  void AskForResource();
  void TellSuppliers(State previous, State current);

  game::State<State> _stateInfo;
  engine::Ref<GameSession> _session;
  float _busyTime = 0, _currentBusyTime = 0;
  int _customersToResource = 1, _customersTillResourceEndLeft = 1;
};

class ToiletCabin : public BaseCabin {
 public:
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Node> redStripe;  // visible while the toilet is out of paper

  static void Describe(engine::Fields<ToiletCabin>& fields);

 protected:
  void ShowState(State previous, State current) override;

 private:
  engine::Tween _stripeDelay;
};

class VendingCabin : public BaseCabin {
 public:
  engine::Ref<engine::Node> cans;

  static void Describe(engine::Fields<VendingCabin>& fields);

 protected:
  void ShowState(State previous, State current) override;
};

}  // namespace game
