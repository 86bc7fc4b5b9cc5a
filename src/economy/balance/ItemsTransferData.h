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
  float longDelayBetweenItemsAdd = 0.5f;  // also the time in which an emptied shelf has its next item
  float boxFlightDuration = 0.2f;
  float flightYAddition = 1;  // how far an arc rises first
  engine::Curve flightCurveY;
  engine::Ease flightCurveXZ = engine::Ease::OutQuad;
  std::vector<ItemIconByType> itemsIcons;
  std::vector<TransferableItemType> singleOnlyItems;  // a character carries one of these at most

  // From the remote configuration.
  int minPiceInResources = 0;
  std::vector<float> resourcesPricesDiscounts;

  static void Describe(engine::Fields<ItemsTransferData>& fields);
  /// A list of numbers: the least item count of a price, then the discounts. Keeps what it has when that can't be read.
  void FillRemoteBalance(const std::string& priceSettings);

  /// Empty when there is none.
  engine::SpriteRef GetItemIcon(TransferableItemType type) const;
  const ItemIconByType* GetItemInfo(TransferableItemType type) const;
};

}  // namespace game
