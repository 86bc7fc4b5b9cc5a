#pragma once

#include <string>
#include <vector>

#include "economy/TransferableItemType.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Ease.h"

namespace game {

/// How carried items fly and look, from content/config/ItemsTransferData.json.
struct ItemsTransferData {
  struct ItemIconByType {
    TransferableItemType type = TransferableItemType::None;
    engine::SpriteRef icon;       // in the interface
    engine::SpriteRef floorIcon;  // on zones and in the cells of popups
    static void Describe(engine::Fields<ItemIconByType>& fields);
  };

  float shortDelayBetweenItemsAdd = 0.05f;
  float longDelayBetweenItemsAdd = 0.5f;  // also the time after which a person at an empty shelf gets a new item
  float boxFlightDuration = 0.2f;
  float flightYAddition = 1;  // metres that an item rises before it falls into place
  engine::Curve flightCurveY;
  engine::Ease flightCurveXZ = engine::Ease::OutQuad;
  std::vector<ItemIconByType> itemsIcons;
  std::vector<TransferableItemType> singleOnlyItems;  // a character carries at most one of each

  // From the remote configuration.
  int minPiceInResources = 0;                   // the fewest items that a discount leaves to bring
  std::vector<float> resourcesPricesDiscounts;  // fractions of the items that must still be brought

  static void Describe(engine::Fields<ItemsTransferData>& fields);
  /// Reads a list of numbers: first `minPiceInResources`, then the discounts. A list that can't be read changes
  /// nothing.
  void FillRemoteBalance(const std::string& priceSettings);

  /// Empty when there is none.
  engine::SpriteRef GetItemIcon(TransferableItemType type) const;
  const ItemIconByType* GetItemInfo(TransferableItemType type) const;
};

}  // namespace game
