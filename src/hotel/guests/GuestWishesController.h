#pragma once

#include <memory>
#include <vector>

#include "core/ICondition.h"
#include "economy/TransferableItemType.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"

namespace game {
class Customer;
class GameSession;
class StorageShelf;
struct TargetPointerData;

/// A guest wishes for something, or has got it.
struct GuestWishEvent {
  bool hasStarted = false;
  TransferableItemType targetType = TransferableItemType::None;
  engine::Ref<StorageShelf> targetShelf;  // where the item lies; null once the guest has it
  engine::Ref<Customer> client;
};

/// Now and then a guest who has come to his bed wishes for something from the storage room: one guest at a time.
class GuestWishesController : public engine::Component {
 public:
  std::vector<TransferableItemType> possibleWishItems;
  // ignored from the first prestige on: the player knows wishes by then
  std::shared_ptr<ICondition> wishAppearCondition;
  engine::Event<> OnWishUnlocked;

  static void Describe(engine::Fields<GuestWishesController>& fields);
  void OnUpdate() override;
  void OnDisabled() override;

  void Initialize(GameSession& session);
  /// May give the guest a wish. Ends at once if it doesn't, else a moment after he has got the item and paid.
  engine::Task<> RunWish(engine::Ref<Customer> customer);
  /// Gives the next guest who comes to his bed a wish, and counts the lesson about wishes as completed.
  void ForceSendNextCustomer();
  /// Sets whether the player can take the wished item from its shelf. Does nothing when nobody has a wish.
  void SetShelfOpen(bool isOpen);

  bool IsFree() const { return !_customerWithWish; }
  bool CanShowWish() const { return _canShowWish; }
  /// Whether an open storage room has a shelf with items to wish for.
  bool HasShelf() const { return !ActiveShelves().empty(); }
  /// Where the player has to go next: to the bin if his hands are full, to the shelf, then with the item to the guest.
  /// None when nobody has a wish.
  engine::Node* FindNextPlace() const;
  /// None when nobody has a wish.
  Customer* CustomerWithWish() const { return _customerWithWish.Get(); }
  TransferableItemType WishedType() const { return _wishedType; }

 private:
  void Unlock();
  void PutUpShelves();
  std::vector<engine::Ref<StorageShelf>> ActiveShelves() const;
  bool HasWish() const;
  void BeginWish(Customer& customer);
  void Announce(bool isShown);
  void ShowWish(const TargetPointerData& player) const;
  void Pay(const Customer& customer) const;

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<StorageShelf>> _shelves;
  engine::Ref<Customer> _customerWithWish;
  engine::Ref<StorageShelf> _targetShelf;  // where the wished item lies, until the guest has it
  TransferableItemType _wishedType = TransferableItemType::None;
  bool _canShowWish = false;
  bool _wasTutorialCompleted = false;
  bool _shouldSendCustomerForce = false;
  float _customerSendCooldown = -1;  // seconds since the last wish; below 0 during a wish, and until wishes unlock
};

}  // namespace game
