#pragma once

#include "hotel/player/ItemsHolderBase.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class PileAnimationHandler;

/// The stack in the hands of somebody who walks. It takes items only while its carrier stands.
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
  /// Where the stack stands from now on, as two piles when there are two places; in the hands without any.
  void PutStackOn(const std::vector<engine::Ref<engine::Node>>& places);

 protected:
  void InitFlightHandler() override;
  engine::vec3 GetItemLocalPosition(const ItemToCarry& item) override;
  void OnItemFlightEnded(ItemToCarry& item) override;

 private:
  /// Which pile the item at this index lies on: they take turns.
  int PileOf(std::size_t index) const { return _secondPlace ? static_cast<int>(index % 2) : 0; }
  bool CanAdd(TransferableItemType type) const;
  void PlayFeedback() const;
  void ShowFirstLanding(ItemToCarry& item);

  engine::Ref<engine::ParticleSystem> _pileVfx;
  engine::Ref<PileAnimationHandler> _animationHandler;
  engine::Ref<engine::Node> _secondPlace;
  engine::vec3 _hands{0};      // where the stack stands on foot, seen from here
  int _startItemsCount = 0;    // offered in the running receive
  int _currentItemsCount = 0;  // and not landed yet
  bool _isPlayer = false;
};

}  // namespace game
