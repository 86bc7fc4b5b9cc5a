#pragma once

#include "hotel/player/ItemsHolderBase.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class PileAnimationHandler;

/// The stack in the hands of somebody who walks. That of the player takes items only while he stands.
class CharacterItemsHolder : public ItemsHolderBase {
 public:
  int maxBoxesCount = 5;
  std::vector<ItemsHolderType> itemsToGiveOnRun;  // holders that get their items from a running carrier, too
  std::function<bool()> IsStopped = [] { return true; };

  static void Describe(engine::Fields<CharacterItemsHolder>& fields);
  void OnCreated() override;
  void OnFixedUpdate() override;
  void OnItemWasGiven(ItemToCarry& item) override;

  int MaxItemsCount() const { return maxBoxesCount; }
  void SetMaxItems(int items) { maxBoxesCount = items; }
  /// Moves the stack to these places on a vehicle (one pile on each), or back into the hands when there are none.
  void PutStackOn(const std::vector<engine::Ref<engine::Node>>& places);

 protected:
  void InitFlightHandler() override;
  engine::vec3 GetItemLocalPosition(const ItemToCarry& item) override;
  void OnItemFlightEnded(ItemToCarry& item) override;

 private:
  /// The pile of the item at this index: on a vehicle with two places, items go to each in turn.
  int PileOf(std::size_t index) const { return _secondPlace ? static_cast<int>(index % 2) : 0; }
  bool CanAdd(TransferableItemType type) const;
  void PlayFeedback() const;
  void ShowFirstLanding(ItemToCarry& item);

  engine::Ref<engine::ParticleSystem> _pileVfx;
  engine::Ref<PileAnimationHandler> _animationHandler;
  engine::Ref<engine::Node> _secondPlace;
  engine::vec3 _hands{0};      // local place of the stack when its carrier is on foot
  int _startItemsCount = 0;    // items offered in the current transfer
  int _currentItemsCount = 0;  // items in the current transfer that haven't landed yet
  bool _isPlayer = false;
};

}  // namespace game
