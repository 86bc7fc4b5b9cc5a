#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "economy/ItemsHolderType.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "hotel/player/ItemToCarry.h"

namespace game {
struct ItemsTransferData;
class GameSession;

class ItemsHoldersInteractionHandler;
class TransferAnimationHandler;

/// Holds items that can be carried: the stack of a character, a shelf, a table, a bin. When two holders touch, the one
/// with items offers its whole stack, and the other takes what it accepts, one by one from the top. An item belongs to
/// the taker from the moment it sets off, and to exactly one holder at any time.
class ItemsHolderBase : public engine::Component {
 public:
  using Items = std::vector<engine::Ref<ItemToCarry>>;

  // the only kind of item that this holder takes; None: the kind that it holds already, if any. Subclasses may replace
  // this rule with their own `AdditemCondition`
  TransferableItemType itemType = TransferableItemType::None;
  ItemsHolderType holderType = ItemsHolderType::None;
  std::vector<ItemsHolderType> canAddFromTypes;
  std::vector<ItemsHolderType> canGiveToTypes;
  engine::Ref<engine::Node> itemsRoot;
  engine::Ref<ItemsHoldersInteractionHandler> interactionHandler;
  bool useYCurve = false;             // items arrive in an arc
  bool useLongLoadAnimation = false;  // a longer pause between items

  /// Asked before giving to a kind of holder begins, and again before each item.
  std::function<bool(ItemsHolderType)> GiveCondition = [](ItemsHolderType) { return true; };
  /// Asked before each item that is taken.
  std::function<bool(TransferableItemType)> AdditemCondition;
  /// The type of the last holder that agreed to take items from this one, or gave it one.
  ItemsHolderType LastHolderType = ItemsHolderType::None;

  engine::Event<> OnTargetsUpdated;
  engine::Event<int> OnItemsCountUpdated;  // how many it holds now
  engine::Event<ItemToCarry&> ItemFlightEnded;

  static void Describe(engine::Fields<ItemsHolderBase>& fields);
  void OnCreated() override;
  void OnUpdate() override;

  /// Call before the first exchange.
  virtual void Initialize(GameSession& gameSession);
  /// Puts items here at once, without telling anybody but `OnItemsCountUpdated`.
  virtual void ForceAddItems(const std::vector<ItemToCarry*>& items);
  /// Offers everything to another holder. True when the offer was accepted, which need not mean that any item is.
  virtual bool TryGiveBoxes(ItemsHolderBase& holder);
  virtual bool TryAddBoxes(ItemsHolderBase& holder, const Items& allItems);
  /// Destroys what it holds.
  virtual void ClearItems();
  /// Called when the other holder has left the reach of this one.
  virtual void OnExitPileTrigger(ItemsHolderBase& holder);
  /// Called by the partner of an exchange.
  virtual void OnItemsStoppedAdding(ItemsHolderBase& holder);
  virtual void OnItemWasGiven(ItemToCarry& item);

  /// From the bottom up, those still flying in included.
  const Items& CurrentItems() const { return currentItems; }
  int CurrentBoxesCount() const { return static_cast<int>(currentItems.size()); }
  bool HasItemsInTransition() const { return !itemsInTransition.empty(); }
  /// How many items of each kind it still needs; may be 0.
  virtual engine::OrderedMap<TransferableItemType, int> GetItemsLeft() const { return {}; }
  /// Holders in reach to which this one may give.
  const std::vector<engine::Ref<ItemsHolderBase>>& PossibleTargetsForItems() const { return possibleTargetsForItems; }
  /// The partner of the running exchange.
  ItemsHolderBase* CurrentInteractionObject() const { return currentInteractionObject.Get(); }
  bool WasInitialized() const { return wasInitialized; }

 protected:
  virtual void InitFlightHandler();
  virtual ItemToCarry* GetNewItem();
  /// Where an item that is about to arrive will lie, in the coordinates of `itemsRoot`.
  virtual engine::vec3 GetItemLocalPosition(const ItemToCarry& item);
  virtual void OnItemStartedFlight(ItemToCarry& item);
  virtual void OnItemFlightEnded(ItemToCarry& item);
  virtual void OnItemsEnded();

  Items currentItems;
  Items itemsForAdding;     // offered in the running exchange and not taken yet
  Items itemsInTransition;  // on their way here
  std::vector<engine::Ref<ItemsHolderBase>> possibleTargetsForItems;
  engine::Ref<ItemsHolderBase> currentInteractionObject;
  int currentAddingitemIndex = -1;
  std::size_t lastTarget = 0;  // grows with each try; modulo the number of targets, the index of the last one
  engine::Ref<TransferAnimationHandler> transferAnimator;
  std::shared_ptr<const ItemsTransferData> transferData;
  engine::Ref<GameSession> session;
  bool wasInitialized = false;
};

}  // namespace game
