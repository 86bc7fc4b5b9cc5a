#pragma once

#include "economy/UpgradeEventType.h"
#include "hotel/player/CharacterItemsHolder.h"

namespace game {

/// The towels of a pool, or whatever else the guests of a resting room take first. It has a place for each item, and
/// is filled up with packs.
class PoolShelf : public ItemsHolderBase {
 public:
  std::vector<engine::Ref<engine::Node>> places;
  engine::Ref<engine::Node> interactionIndicator;  // visible while the shelf has room

  UpgradeEventType ZoneAnalyticsType = UpgradeEventType::None;
  int ItemsGeneratedByOneItem = 0;  // items in each pack besides the first

  static void Describe(engine::Fields<PoolShelf>& fields);
  void OnCreated() override;
  void ForceAddItems(const std::vector<ItemToCarry*>& items) override;
  void OnItemWasGiven(ItemToCarry& item) override;

  int MaxItemsCount() const { return static_cast<int>(std::ssize(places)); }
  /// Counts packs, not single items.
  engine::OrderedMap<TransferableItemType, int> GetItemsLeft() const override;

 protected:
  engine::vec3 GetItemLocalPosition(const ItemToCarry& item) override;
  void OnItemStartedFlight(ItemToCarry& item) override;
  void OnItemFlightEnded(ItemToCarry& item) override;

 private:
  int FreePlaces() const { return MaxItemsCount() - CurrentBoxesCount(); }
  void ShowIndicator();
};

/// The hands of a guest in which a taken item turns into another kind, such as `Towel` into `TowelSingle`.
class PoolCustomerHolder : public CharacterItemsHolder {
 public:
  TransferableItemType producedItemType = TransferableItemType::None;

  static void Describe(engine::Fields<PoolCustomerHolder>& fields);

 protected:
  ItemToCarry* GetNewItem() override;
};

}  // namespace game
