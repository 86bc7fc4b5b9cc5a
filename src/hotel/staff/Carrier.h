#pragma once

#include "economy/ItemsHolderType.h"
#include "economy/TransferableItemType.h"
#include "engine/base/OrderedMap.h"
#include "hotel/staff/CarrierBase.h"
#include "hotel/staff/Worker.h"

namespace game {
class CharacterItemsHolder;

/// Carries goods from shelves to the places that wait for them. Decides on every sixth frame what to do next.
class Carrier : public Worker {
 public:
  enum class ProcessState { None, FollowingGiveTarget, Waiting, Collecting, Throwing, GoToCollectPoint };

  engine::Ref<CharacterItemsHolder> holder;

  static void Describe(engine::Fields<Carrier>& fields);
  void OnCreated() override;
  void OnUpdate() override;

  void Initialize(GameSession& gameSession, engine::Node& waitPoint, CarrierBase& carrierBase);
  void SetCapacity(int maxItems) { _maxItems = maxItems; }
  ProcessState CurrentState() const { return _currentState; }

 private:
  using Targets = std::vector<engine::Ref<ItemsHolderBase>>;

  void SetState(ProcessState state);
  void Evaluate();
  void Deliver(const Targets& targets);
  void Collect();
  void PlanCollecting();
  void WalkToShelf(TransferableItemType type);
  void WalkTo(const ItemsHolderBase& other);

  bool Accepts(TransferableItemType type) const;
  bool GivesTo(ItemsHolderType type) const;
  int CountOf(TransferableItemType type) const;
  int Carried() const;
  bool HasSomethingFor(const ItemsHolderBase& other) const;
  void Holder_OnItemsCountUpdated(int count);

  engine::Ref<CarrierBase> _base;
  int _maxItems = 1;
  ProcessState _currentState = ProcessState::None;
  engine::OrderedMap<TransferableItemType, int> _targetItems;  // how many of each to hold, in picking order
  engine::Ref<ItemsHolderBase> _target;
};

}  // namespace game
