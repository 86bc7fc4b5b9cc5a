/*
 * Describes a worker who carries goods in an own holder and gets the list of needs from a
 * SupplierBase. State, target and picking plan belong to the single supplier, while the base
 * records who has taken on which need, so several suppliers can share one base.
 */
#pragma once

#include <vector>

#include "engine/base/OrderedMap.h"
#include "player/ItemsHolderType.h"
#include "player/TransferableItemType.h"
#include "staff/SupplierBase.h"
#include "staff/Worker.h"

namespace player {
class CharacterItemsHolder;
}

namespace staff {

/// Carries goods from the storage room to whoever has run out of them. Decides on every sixth frame what to do next.
class Supplier : public Worker {
 public:
  // Outsiders can read the state through CurrentState, but SetState is private, so only the
  // supplier changes it.
  enum class ProcessState { None, FollowingGiveTarget, Waiting, Collecting, Throwing, GoToCollectPoint };

  engine::Ref<player::CharacterItemsHolder> holder;

  static void Describe(engine::Fields<Supplier>& fields);
  void OnCreated() override;
  void OnUpdate() override;

  void Initialize(startup::GameSession& gameSession, engine::Node& waitPoint, SupplierBase& supplierBase);
  // Only stores the limit; items already carried are not touched by this call.
  void SetCapacity(int maxItems) { _maxItems = maxItems; }
  ProcessState CurrentState() const { return _currentState; }

 private:
  using Targets = std::vector<SupplierBase::SupplyInfo>;

  void SetState(ProcessState state);
  void Evaluate();
  // The list comes from TargetsFor as a copy, so taking on a need has to go through
  // SupplierBase::Book; a change to the copy would not reach the other suppliers.
  void Deliver(const Targets& targets);
  void Collect();
  void PlanCollecting();
  void WalkToShelf(player::TransferableItemType type);
  void WalkTo(const player::ItemsHolderBase& other);

  bool Accepts(player::TransferableItemType type) const;
  bool GivesTo(player::ItemsHolderType type) const;
  int CountOf(player::TransferableItemType type) const;
  int Carried() const;
  bool HasSomethingFor(const player::ItemsHolderBase& other) const;
  void Holder_OnItemsCountUpdated(int count);

  engine::Ref<SupplierBase> _base;
  // One item at a time until SetCapacity says otherwise.
  int _maxItems = 1;
  int _framesPassed = 0;
  ProcessState _currentState = ProcessState::None;
  engine::OrderedMap<player::TransferableItemType, int> _targetItems;  // how many of each to hold, in picking order
  engine::Ref<player::ItemsHolderBase> _target;
};

}  // namespace staff
