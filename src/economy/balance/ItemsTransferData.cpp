#include "economy/balance/ItemsTransferData.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/data/Records.h"

namespace game {

void ItemsTransferData::ItemIconByType::Describe(engine::Fields<ItemIconByType>& fields) {
  fields.Add<&ItemIconByType::type>("type").Add<&ItemIconByType::icon>("icon").Add<&ItemIconByType::floorIcon>(
      "floorIcon");
}

void ItemsTransferData::Describe(engine::Fields<ItemsTransferData>& fields) {
  fields.Add<&ItemsTransferData::shortDelayBetweenItemsAdd>("shortDelayBetweenItemsAdd")
      .Add<&ItemsTransferData::longDelayBetweenItemsAdd>("longDelayBetweenItemsAdd")
      .Add<&ItemsTransferData::boxFlightDuration>("boxFlightDuration")
      .Add<&ItemsTransferData::flightYAddition>("flightYAddition")
      .Add<&ItemsTransferData::flightCurveY>("flightCurveY")
      .Add<&ItemsTransferData::flightCurveXZ>("flightCurveXZ")
      .Add<&ItemsTransferData::itemsIcons>("itemsIcons")
      .Add<&ItemsTransferData::singleOnlyItems>("singleOnlyItems");
}

void ItemsTransferData::FillRemoteBalance(const std::string& priceSettings) {
  std::vector<float> values;
  std::string problem;
  if (!engine::FromJson(priceSettings, values, &problem) || values.empty()) {
    if (problem.empty()) problem = "the list is empty";
    return engine::LogError("Exception filling transfer items discounts: {}", problem);
  }
  minPiceInResources = static_cast<int>(engine::RoundHalfEven(values.front()));
  resourcesPricesDiscounts.assign(values.begin() + 1, values.end());
}

const ItemsTransferData::ItemIconByType* ItemsTransferData::GetItemInfo(TransferableItemType type) const {
  const auto found = std::ranges::find(itemsIcons, type, &ItemIconByType::type);
  return found == itemsIcons.end() ? nullptr : &*found;
}

engine::SpriteRef ItemsTransferData::GetItemIcon(TransferableItemType type) const {
  const ItemIconByType* info = GetItemInfo(type);
  return info ? info->icon : engine::SpriteRef();
}

}  // namespace game
