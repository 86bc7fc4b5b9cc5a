#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"
#include "hotel/player/CharacterItemsHolder.h"

namespace game {

class CharacterTransport;
class PlayerAnimator;
class PlayerMovement;

/// Connects the stack that the player's character carries with the character's movement and animation.
class CharacterCarryHandler : public engine::Component {
 public:
  engine::Ref<CharacterItemsHolder> holder;

  static void Describe(engine::Fields<CharacterCarryHandler>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;

  void Initialize(GameSession& gameSession, PlayerAnimator* animator, PlayerMovement& movement);
  void SetMaxItemsCount(int items) { holder->SetMaxItems(items); }
  /// Puts what is carried on the vehicle, or back into the hands when there is none.
  void SetTransport(CharacterTransport* transport);

  const engine::OrderedMap<TransferableItemType, int>& ItemsInHands() const { return _itemsInHands; }

 private:
  void Holder_OnItemsCountUpdated(int amount);
  void Holder_OnTargetsUpdated();
  void UpdateItemsInHands();
  bool DelayElapsed(ItemsHolderType type) const;

  engine::OrderedMap<TransferableItemType, int> _itemsInHands;
  engine::Ref<PlayerAnimator> _animator, _transportAnimator;
  float _tableInCollisionTime = -1;  // seconds; below 0 while no table is in reach
};

}  // namespace game
