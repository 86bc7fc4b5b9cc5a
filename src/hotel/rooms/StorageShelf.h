#pragma once

#include <string>

#include "engine/assets/Assets.h"
#include "hotel/player/ItemsHolderBase.h"

namespace game {

/// An endless source of one kind of item. Once the item is taken, another appears after a short while, as long as
/// somebody who takes them stands by.
class StorageShelf final : public ItemsHolderBase {
 public:
  static void Describe(engine::Fields<StorageShelf>& fields) { fields.Inherit<ItemsHolderBase>(); }
  void OnCreated() override;
  void OnUpdate() override;
  void OnExitPileTrigger(ItemsHolderBase& holder) override;

  /// The prefab of a kind of item.
  static std::string ItemPath(TransferableItemType type);

 private:
  void MakeItem();

  engine::AssetHandle<engine::Prefab> _itemAsset;
  float _currentTime = -1;  // seconds to the next item; below 0 when none is due
};

}  // namespace game
