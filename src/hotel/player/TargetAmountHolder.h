#pragma once

#include "economy/Cost.h"
#include "hotel/player/ItemsHolderBase.h"

namespace game {

/// Collects given numbers of given items: an order, a refill, the price of an unlock zone.
class TargetAmountHolder : public ItemsHolderBase {
 public:
  struct ItemAmountInfo {
    TransferableItemType type = TransferableItemType::None;
    int amount = 0;
    static void Describe(engine::Fields<ItemAmountInfo>& fields);
  };

  std::vector<ItemAmountInfo> targetItemsInfo;
  int maxItemsAmount = 0;  // how many fit while there are no targets
  bool disableItemsOnFlightEnd = true;

  static void Describe(engine::Fields<TargetAmountHolder>& fields);
  void OnCreated() override;
  /// Also forgets the targets.
  void ClearItems() override;
  void OnItemWasGiven(ItemToCarry& item) override;

  /// Adds targets, and takes nothing else from now on.
  void SetTargetItems(const std::vector<TransferableItemSet>& targetItems);
  void SetTargetItems(const engine::OrderedMap<TransferableItemType, int>& targetItems);
  /// Items that are still flying here count, too.
  bool IsFilled() const;
  engine::OrderedMap<TransferableItemType, int> GetItemsLeft() const override;

 protected:
  void OnItemStartedFlight(ItemToCarry& item) override;
  void OnItemFlightEnded(ItemToCarry& item) override;

 private:
  void TakeMissingOnly();
  int CountOf(TransferableItemType type) const;

  engine::OrderedMap<TransferableItemType, Items> _itemsByType;
};

}  // namespace game
