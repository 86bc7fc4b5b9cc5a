#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

class ItemsHolderBase;

/// Offers the items of its holder to other holders that come into reach. Needs a collider of the layer "ItemHolder" on
/// its node.
class ItemsHoldersInteractionHandler : public engine::Component {
 public:
  static void Describe(engine::Fields<ItemsHoldersInteractionHandler>&) {}
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

  void Initialize(ItemsHolderBase& holder);
  /// Whether others can exchange anything with the holder.
  void SetInteractionState(bool isInteractible);
  ItemsHolderBase* Holder() const { return _holder.Get(); }

 private:
  engine::Ref<ItemsHolderBase> _holder;
  engine::Ref<engine::Collider> _collider;
};

}  // namespace game
