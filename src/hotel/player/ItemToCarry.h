#pragma once

#include "economy/TransferableItemType.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// Marks the root node of an item that can be carried.
class ItemToCarry : public engine::Component {
 public:
  TransferableItemType ItemType = TransferableItemType::None;

  static void Describe(engine::Fields<ItemToCarry>& fields) { fields.Add<&ItemToCarry::ItemType>("type"); }
  void OnCreated() override;

  /// The size of its first collider, which is a box. Its height is the space that the item takes in a stack.
  engine::vec3 ItemSize() const;

 private:
  engine::Ref<engine::Collider> _collider;
};

}  // namespace game
