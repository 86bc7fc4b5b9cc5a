#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

class ItemsHolderBase;

/// The reach of a holder, beside a collider of the layer "ItemHolder": holders that come into it are offered items.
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
