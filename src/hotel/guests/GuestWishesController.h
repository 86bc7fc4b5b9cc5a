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
  engine::Ref<StorageShelf> targetShelf;  // none once he has it
  engine::Ref<Customer> client;
};

/// Now and then a guest who has come to his bed wishes for something from the storage room: one guest at a time.
class GuestWishesController : public engine::Component {
 public:
  std::vector<TransferableItemType> possibleWishItems;
  std::shared_ptr<ICondition> wishAppearCondition;  // whoever has raised the hotel's prestige knows them
  engine::Event<> OnWishUnlocked;

  static void Describe(engine::Fields<GuestWishesController>& fields);
  void OnUpdate() override;
  void OnDisabled() override;

  void Initialize(GameSession& session);
  /// Ends at once for a guest without a wish, else a moment after he has got it and paid.
  engine::Task<> RunWish(engine::Ref<Customer> customer);
  /// The next guest who comes to his bed has a wish, and with this the lesson about them is known.
  void ForceSendNextCustomer();
  /// Whether the player can take what is wished for from its shelf. Nothing happens when nobody has a wish.
  void SetShelfOpen(bool isOpen);

  bool IsFree() const { return !_customerWithWish; }
  bool CanShowWish() const { return _canShowWish; }
  /// In a storage room that is open.
  bool HasShelf() const { return !ActiveShelves().empty(); }
  /// With full hands to the bin, then to the shelf, and with the thing to the guest; none when nobody has a wish.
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
  engine::Ref<StorageShelf> _targetShelf;  // until he has it
  TransferableItemType _wishedType = TransferableItemType::None;
  bool _canShowWish = false;
  bool _wasTutorialCompleted = false;
  bool _shouldSendCustomerForce = false;
  float _customerSendCooldown = -1;  // seconds since the last wish; below 0 while that doesn't count
};

}  // namespace game
