/*
 * Runs the exchange of carried items between two holders. A giver offers its stack in
 * TryGiveBoxes, and the taker copies the list in TryAddBoxes and hands callbacks to its flight
 * animator, which pulls items through GetNewItem. As each flight starts, the item joins the
 * taker's list and the giver drops it. Both sides keep their partner in
 * `currentInteractionObject`, which blocks a second exchange until it is cleared. Initialize must
 * run before a holder can take anything.
 */
#include "hotel/player/ItemsHolderBase.h"

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/ItemsTransferData.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/player/ItemTransferEvents.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/TransferAnimationHandler.h"

namespace game {

namespace {

/// Puts an item on the layers of its carrier, so that the same cameras see it.
void TakeLayers(engine::Node& item, unsigned layers) {
  item.layers = layers;
  for (const auto& child : item.Children()) TakeLayers(*child, layers);
}

}  // namespace

void ItemsHolderBase::Describe(engine::Fields<ItemsHolderBase>& fields) {
  fields.Add<&ItemsHolderBase::itemType>("itemType")
      .Add<&ItemsHolderBase::holderType>("holderType")
      .Add<&ItemsHolderBase::canAddFromTypes>("canAddFromTypes")
      .Add<&ItemsHolderBase::canGiveToTypes>("canGiveToTypes")
      .Add<&ItemsHolderBase::itemsRoot>("itemsRoot")
      .Add<&ItemsHolderBase::interactionHandler>("interactionHandler")
      .Add<&ItemsHolderBase::useYCurve>("useYCurve")
      .Add<&ItemsHolderBase::useLongLoadAnimation>("useLongLoadAnimation");
}

void ItemsHolderBase::OnCreated() {
  transferAnimator = GetNode().Add<TransferAnimationHandler>();
  transferAnimator->OnItemsEnded.Add(this, &ItemsHolderBase::OnItemsEnded);
  if (interactionHandler) interactionHandler->Initialize(*this);
  // With a fixed `itemType` only that kind passes. Otherwise an empty holder takes anything, and
  // its first item then decides the kind. Items still in flight count too, because they are in
  // `currentItems` already.
  AdditemCondition = [this](TransferableItemType type) {
    if (itemType != TransferableItemType::None) return type == itemType;
    return currentItems.empty() || currentItems.front()->ItemType == type;
  };
}

void ItemsHolderBase::Initialize(GameSession& gameSession) {
  session = gameSession;
  transferData = ServiceLocator<ItemsTransferData>::Shared();
  wasInitialized = true;
}

void ItemsHolderBase::OnUpdate() {
  if (currentInteractionObject) return;
  // The targets take turns: one that can take nothing now must not keep the others waiting.
  for (std::size_t i = 0; i < possibleTargetsForItems.size() && !currentItems.empty(); ++i) {
    // The index moves on before it is used. With 3 targets and `lastTarget` at 0, the tries go to
    // 1, 2 and 0, and the next update carries on from there.
    const engine::Ref<ItemsHolderBase> target = possibleTargetsForItems[++lastTarget % possibleTargetsForItems.size()];
    if (target && TryGiveBoxes(*target)) return;
  }
}

void ItemsHolderBase::ForceAddItems(const std::vector<ItemToCarry*>& items) {
  for (ItemToCarry* item : items) {
    currentItems.emplace_back(item);
    engine::Node& node = item->GetNode();
    node.SetParent(itemsRoot.Get());
    TakeLayers(node, GetNode().layers);
    node.SetLocalPosition(GetItemLocalPosition(*item));
    node.SetLocalRotation(engine::quat(1, 0, 0, 0));
  }
  OnItemsCountUpdated.Raise(CurrentBoxesCount());
}

void ItemsHolderBase::ClearItems() {
  while (!currentItems.empty()) {
    // The item leaves both lists before its node is destroyed, so neither keeps a destroyed item.
    // No count event is raised here.
    const engine::Ref<ItemToCarry> item = currentItems.back();
    currentItems.pop_back();
    std::erase(itemsInTransition, item);
    if (item) engine::Destroy(item->GetNode());
  }
}

// --- Giving ---

bool ItemsHolderBase::TryGiveBoxes(ItemsHolderBase& holder) {
  // A holder that is destroyed in this frame would take the items with it.
  if (holder.GetNode().IsDestroyed() || !Contains(canGiveToTypes, holder.holderType)) return false;
  // The target is remembered even if nothing can be given now, so that OnUpdate can offer again
  // once items arrive or the conditions change.
  if (!Contains(possibleTargetsForItems, &holder)) {
    possibleTargetsForItems.emplace_back(holder);
    OnTargetsUpdated.Raise();
  }
  if (currentInteractionObject || currentItems.empty() || !GiveCondition(holder.holderType)) return false;

  // The giver's side is set up before the taker is asked. If the taker refuses,
  // OnItemsStoppedAdding below undoes it, and the holder stays in the list of targets.
  itemsForAdding = currentItems;
  currentInteractionObject = holder;
  if (holder.TryAddBoxes(*this, currentItems)) {
    LastHolderType = holder.holderType;
    return true;
  }
  OnItemsStoppedAdding(holder);
  return false;
}

void ItemsHolderBase::OnItemWasGiven(ItemToCarry& item) {
  std::erase(currentItems, &item);
  std::erase(itemsForAdding, &item);
  // An item can be passed on while it is still flying here. Its old tweens must stop, or they
  // would keep moving it towards this holder.
  if (std::erase(itemsInTransition, &item)) engine::KillTweensOf(item.GetNode());
  // The giver is free as soon as its last offered item has left, even if the taker is still
  // waiting for that item to land.
  if (itemsForAdding.empty()) currentInteractionObject = nullptr;
  OnItemsCountUpdated.Raise(CurrentBoxesCount());
  if (holderType == ItemsHolderType::Player && session) The<GameEventSystem>().Emit(PlayerRemoveItemEvent{});
}

void ItemsHolderBase::OnItemsStoppedAdding(ItemsHolderBase& holder) {
  // The giver may have finished early and begun with somebody else. A late call from the former
  // partner must not break off that new exchange.
  if (currentInteractionObject != &holder) return;
  itemsForAdding.clear();
  currentInteractionObject = nullptr;
}

void ItemsHolderBase::OnExitPileTrigger(ItemsHolderBase& holder) {
  if (currentInteractionObject == &holder) {
    transferAnimator->StopBoxesFlight();
    currentAddingitemIndex = -1;
    itemsForAdding.clear();
    currentInteractionObject = nullptr;
  }
  // Without this, OnUpdate would go on offering items to a holder that is out of reach.
  if (std::erase(possibleTargetsForItems, &holder)) OnTargetsUpdated.Raise();
}

// --- Taking ---

bool ItemsHolderBase::TryAddBoxes(ItemsHolderBase& holder, const Items& allItems) {
  if (!wasInitialized || currentInteractionObject || !Contains(canAddFromTypes, holder.holderType)) return false;
  // Partner, list and index must be in place before the animator is set up, because its callbacks
  // read them.
  currentInteractionObject = holder;
  itemsForAdding = allItems;
  // Taking starts at the top: for 5 items the index runs from 4 down to 0, and -1 means that none
  // is left.
  currentAddingitemIndex = static_cast<int>(itemsForAdding.size()) - 1;
  InitFlightHandler();
  return true;
}

void ItemsHolderBase::InitFlightHandler() {
  transferAnimator->Initialize({
      .getNewItem = [this] { return GetNewItem(); },
      .getPosition = [this](const ItemToCarry& item) { return GetItemLocalPosition(item); },
      .onStart = [this](ItemToCarry& item) { OnItemStartedFlight(item); },
      .onFinish = [this](ItemToCarry& item) { OnItemFlightEnded(item); },
      .itemsRoot = itemsRoot,
      .delay = useLongLoadAnimation ? transferData->longDelayBetweenItemsAdd : transferData->shortDelayBetweenItemsAdd,
      .useYCurve = useYCurve,
      .data = transferData,
  });
}

ItemToCarry* ItemsHolderBase::GetNewItem() {
  while (currentAddingitemIndex >= 0 && currentInteractionObject) {
    // The index drops before the item is erased from the list, so the items below keep their
    // places. Of A, B, C the index 2 yields C; if C is refused it stays, B is taken at 1, the list
    // becomes A, C, and index 0 still finds A. A refused item is not asked about again in this
    // exchange.
    const engine::Ref<ItemToCarry> item = itemsForAdding[currentAddingitemIndex--];
    const ItemsHolderBase& giver = *currentInteractionObject;
    if (!Contains(giver.currentItems, item)) continue;  // the giver has lost the item since
    if (giver.GiveCondition(holderType) && AdditemCondition(item->ItemType)) return item.Get();
  }
  return nullptr;
}

engine::vec3 ItemsHolderBase::GetItemLocalPosition(const ItemToCarry&) { return engine::vec3(0); }

void ItemsHolderBase::OnItemStartedFlight(ItemToCarry& item) {
  std::erase(itemsForAdding, &item);
  TakeLayers(item.GetNode(), GetNode().layers);
  currentItems.emplace_back(item);
  itemsInTransition.emplace_back(item);
  // A copy of the reference is kept, since the handlers called below may end the exchange, and the
  // transfer event still has to name the giver.
  const engine::Ref<ItemsHolderBase> giver = currentInteractionObject;
  if (giver) {
    LastHolderType = giver->holderType;
    giver->OnItemWasGiven(item);
  }
  OnItemsCountUpdated.Raise(CurrentBoxesCount());
  The<GameEventSystem>().Emit(ItemTransferEvent{item.ItemType, giver, this});
  if (holderType == ItemsHolderType::Player) The<GameEventSystem>().Emit(PlayerAddItemEvent{});
}

void ItemsHolderBase::OnItemFlightEnded(ItemToCarry& item) {
  std::erase(itemsInTransition, &item);
  ItemFlightEnded.Raise(item);
}

void ItemsHolderBase::OnItemsEnded() {
  itemsForAdding.clear();
  currentAddingitemIndex = -1;
  // This holder is freed before the giver is told, so anything the giver does in response finds it
  // ready for a new exchange.
  const engine::Ref<ItemsHolderBase> giver = currentInteractionObject;
  currentInteractionObject = nullptr;
  if (giver) giver->OnItemsStoppedAdding(*this);
}

}  // namespace game
