#pragma once

#include "economy/TransferableItemType.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// One thing that can be carried, at the root of its node.
class ItemToCarry : public engine::Component {
 public:
  TransferableItemType ItemType = TransferableItemType::None;

  static void Describe(engine::Fields<ItemToCarry>& fields) { fields.Add<&ItemToCarry::ItemType>("type"); }
  void OnCreated() override;

  /// Of its first collider, which is a box. Stacks go by the height.
  engine::vec3 ItemSize() const;

 private:
  engine::Ref<engine::Collider> _collider;
};

}  // namespace game
