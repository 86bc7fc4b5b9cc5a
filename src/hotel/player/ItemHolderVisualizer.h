#pragma once

#include <vector>

#include "hotel/player/CharacterItemsHolder.h"

namespace game {

/// A holder that can show a sign over itself, for somebody who carries items.
class IItemHolderVisualSetter {
 public:
  virtual ~IItemHolderVisualSetter() = default;
  virtual void SetVisuals(bool active) = 0;
};

/// Makes the holders near a carrier show their signs while they could take items from it. Needs a collider on its node.
class ItemHolderVisualizer : public engine::Component {
 public:
  static void Describe(engine::Fields<ItemHolderVisualizer>& fields);
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  struct Near {
    engine::Ref<engine::Collider> collider;
    engine::Ref<ItemsHolderBase> holder;
    void SetVisuals(bool active) const;
  };
  bool ShouldVisualize(const ItemsHolderBase& holder) const;

  engine::Ref<CharacterItemsHolder> _characterItemsHolder;
  std::vector<ItemsHolderType> _typesToActivate;
  std::vector<Near> _visualizers;
};

}  // namespace game
