/*
 * Decides which items a holder accepts and reports what is still missing. The check is
 * `AdditemCondition`: with targets it admits just the missing items, without them whatever the
 * former condition admits, up to `maxItemsAmount`. `_itemsByType` holds the items by kind from the
 * launch of their flight until they are given away or cleared, and the counts per kind come from
 * there.
 */
#include "hotel/player/TargetAmountHolder.h"

#include <algorithm>

namespace game {

void TargetAmountHolder::ItemAmountInfo::Describe(engine::Fields<ItemAmountInfo>& fields) {
  fields.Add<&ItemAmountInfo::type>("type").Add<&ItemAmountInfo::amount>("amount");
}

void TargetAmountHolder::Describe(engine::Fields<TargetAmountHolder>& fields) {
  fields.Inherit<ItemsHolderBase>()
      .Add<&TargetAmountHolder::targetItemsInfo>("targetItemsInfo")
      .Add<&TargetAmountHolder::maxItemsAmount>("maxItemsAmount")
      .Add<&TargetAmountHolder::disableItemsOnFlightEnd>("disableItemsOnFlightEnd");
}

void TargetAmountHolder::OnCreated() {
  ItemsHolderBase::OnCreated();
  if (!targetItemsInfo.empty()) return TakeMissingOnly();
  // `fits` copies the former condition before the new one is assigned, so the lambda calls the old
  // check and not itself.
  AdditemCondition = [this, fits = AdditemCondition](TransferableItemType type) {
    return CurrentBoxesCount() < maxItemsAmount && fits(type);
  };
}

void TargetAmountHolder::TakeMissingOnly() {
  // Replaces the condition instead of wrapping it. With a target of 3, one item here and two in
  // the air, the next of that kind is refused.
  AdditemCondition = [this](TransferableItemType type) {
    const auto target = std::ranges::find(targetItemsInfo, type, &ItemAmountInfo::type);
    return target != targetItemsInfo.end() && CountOf(type) < target->amount;
  };
}

void TargetAmountHolder::SetTargetItems(const std::vector<TransferableItemSet>& targetItems) {
  for (const TransferableItemSet& set : targetItems) targetItemsInfo.push_back({set.type, set.value});
  TakeMissingOnly();
}

void TargetAmountHolder::SetTargetItems(const engine::OrderedMap<TransferableItemType, int>& targetItems) {
  for (const auto& [type, amount] : targetItems) targetItemsInfo.push_back({type, amount});
  TakeMissingOnly();
}

int TargetAmountHolder::CountOf(TransferableItemType type) const {
  const Items* items = _itemsByType.Find(type);
  return items ? static_cast<int>(items->size()) : 0;
}

bool TargetAmountHolder::IsFilled() const {
  return std::ranges::all_of(targetItemsInfo,
                             [&](const auto& target) { return CountOf(target.type) >= target.amount; });
}

engine::OrderedMap<TransferableItemType, int> TargetAmountHolder::GetItemsLeft() const {
  engine::OrderedMap<TransferableItemType, int> left;
  // A target of 5 with 2 here leaves 3; a target that is just met stays in the map with 0.
  for (const ItemAmountInfo& target : targetItemsInfo) left[target.type] = target.amount - CountOf(target.type);
  const int space = maxItemsAmount - CurrentBoxesCount();
  if (targetItemsInfo.empty() && space > 0) left[itemType] = space;
  return left;
}

// If targets were in force, the condition stays but finds none, so nothing is accepted until
// `SetTargetItems` is called again.
void TargetAmountHolder::ClearItems() {
  ItemsHolderBase::ClearItems();
  _itemsByType.Clear();
  targetItemsInfo.clear();
}

void TargetAmountHolder::OnItemStartedFlight(ItemToCarry& item) {
  // Counted at launch, as `AdditemCondition` must know of items in the air when it is asked about
  // the next one.
  _itemsByType[item.ItemType].emplace_back(item);
  ItemsHolderBase::OnItemStartedFlight(item);
}

void TargetAmountHolder::OnItemFlightEnded(ItemToCarry& item) {
  item.GetNode().SetActive(!disableItemsOnFlightEnd);
  ItemsHolderBase::OnItemFlightEnded(item);
}

void TargetAmountHolder::OnItemWasGiven(ItemToCarry& item) {
  if (Items* items = _itemsByType.Find(item.ItemType)) std::erase(*items, &item);
  ItemsHolderBase::OnItemWasGiven(item);
}

}  // namespace game
