/*
 * Stocks a shelf by the pack: one carried item flies in, and the rest of its pack is cloned beside
 * it. The clones join the list of items when the flight starts, so free room, indicator and
 * remaining demand already allow for them, but they are shown only when a flight ends. The guest's
 * hands do the reverse job, replacing what was taken with one item of another kind.
 */
#include "hotel/rooms/PoolShelf.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "hotel/Events.h"
#include "hotel/rooms/StorageShelf.h"

namespace game {

void PoolShelf::Describe(engine::Fields<PoolShelf>& fields) {
  fields.Inherit<ItemsHolderBase>().Add<&PoolShelf::places>("places").Add<&PoolShelf::interactionIndicator>(
      "interactionIndicator");
}

void PoolShelf::OnCreated() {
  ItemsHolderBase::OnCreated();
  AdditemCondition = [this](TransferableItemType type) { return type == itemType && FreePlaces() > 0; };
  // Nothing is handed out while an item is in the air, as the clones of its pack are still hidden
  // then.
  GiveCondition = [this](ItemsHolderType) { return !HasItemsInTransition(); };
}

engine::OrderedMap<TransferableItemType, int> PoolShelf::GetItemsLeft() const {
  const int pack = ItemsGeneratedByOneItem + 1;
  // Rounds up: with 3 extra items a pack holds 4, so 5 free places ask for (5 + 3) / 4 = 2 packs,
  // and a full shelf for 0.
  return {{itemType, (FreePlaces() + pack - 1) / pack}};
}

engine::vec3 PoolShelf::GetItemLocalPosition(const ItemToCarry& item) {
  const auto isSame = [&item](const auto& other) { return other.Get() == &item; };
  const auto place = std::ranges::find_if(currentItems, isSame) - currentItems.begin();
  // The index in the list is the place. An item not in the list gets the place after the last one,
  // and whatever exceeds the places shares the final one, so at least one place must exist.
  return places[std::min<std::size_t>(place, places.size() - 1)]->LocalPosition();
}

void PoolShelf::ShowIndicator() {
  if (interactionIndicator) interactionIndicator->SetActive(FreePlaces() > 0);
}

void PoolShelf::ForceAddItems(const std::vector<ItemToCarry*>& items) {
  ItemsHolderBase::ForceAddItems(items);
  ShowIndicator();
}

void PoolShelf::OnItemWasGiven(ItemToCarry& item) {
  ItemsHolderBase::OnItemWasGiven(item);
  ShowIndicator();
}

/// The other items of a pack are created at once, but stay hidden until the pack lands.
void PoolShelf::OnItemStartedFlight(ItemToCarry& item) {
  ItemsHolderBase::OnItemStartedFlight(item);
  const bool isPlayer = LastHolderType == ItemsHolderType::Player;
  The<GameEventSystem>().Emit(ZoneStateEvent{.isSpecial = true, .player = isPlayer, .type = ZoneAnalyticsType});
  // A pack that is larger than the room left is cut: with 2 free places and 3 extra items, only 2
  // clones are made.
  const int more = std::min(FreePlaces(), ItemsGeneratedByOneItem);
  for (int i = 0; i < more; ++i) {
    engine::Node& copy = engine::App::Get().assets.Clone(item.GetNode(), *itemsRoot);
    copy.SetActive(false);
    copy.SetLocalRotation({1, 0, 0, 0});
    copy.SetLocalScale(1);
    currentItems.emplace_back(copy.Need<ItemToCarry>());
    // Has to follow the insertion, because the place is found by looking the item up in the list.
    copy.SetLocalPosition(GetItemLocalPosition(*currentItems.back()));
  }
  if (more > 0) OnItemsCountUpdated.Raise(CurrentBoxesCount());
  ShowIndicator();
}

void PoolShelf::OnItemFlightEnded(ItemToCarry& item) {
  for (const auto& lying : currentItems) lying->GetNode().SetActive(true);
  ItemsHolderBase::OnItemFlightEnded(item);
}

void PoolCustomerHolder::Describe(engine::Fields<PoolCustomerHolder>& fields) {
  fields.Inherit<CharacterItemsHolder>().Add<&PoolCustomerHolder::producedItemType>("producedItemType");
}

ItemToCarry* PoolCustomerHolder::GetNewItem() {
  ItemToCarry* taken = CharacterItemsHolder::GetNewItem();
  if (!taken || producedItemType == TransferableItemType::None) return taken;
  engine::Assets& assets = engine::App::Get().assets;
  engine::Node& old = taken->GetNode();
  engine::Node& own = assets.Clone(*assets.ReadPrefab(StorageShelf::ItemPath(producedItemType)), *old.Parent());
  own.SetPosition(old.Position());
  own.SetRotation(old.Rotation());
  // The holder is told while the taken item still exists; its parent, position and rotation have
  // been used by then, so it can be destroyed next.
  currentInteractionObject->OnItemWasGiven(*taken);
  engine::Destroy(old);
  return &own.Need<ItemToCarry>();
}

}  // namespace game
