/*
 * Binds the settings for carried items to their JSON names, takes the discounts on items from a
 * remote list and looks up icons by item type. The remote values have no binding in `Describe`;
 * `FillRemoteBalance` sets them.
 */
#include "economy/balance/ItemsTransferData.h"

#include <algorithm>

#include "economy/balance/Limits.h"
#include "economy/balance/RemoteRows.h"
#include "engine/data/Records.h"

namespace game {

namespace {

// Both ends are allowed: 0.75 leaves three quarters of the items to bring, 1 leaves all of them.
constexpr Limits kPart = {0, 1};  // of a discount: the fraction of the items that must still be brought

}  // namespace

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
  Attempt("Exception filling transfer items discounts: ", [&] {
    const auto values = engine::ParseJson<std::vector<float>>(priceSettings);
    // `front` below needs at least one element.
    if (values.empty()) throw std::runtime_error("the list is empty");
    limits::kExtra.Check(values.front());
    // Starts at 1 because the first number is a count of items, not a fraction. All checks precede
    // the first assignment, so a refused number leaves the old settings whole.
    for (std::size_t i = 1; i < values.size(); ++i) kPart.Check(values[i]);
    // [5, 0.75, 0.5] gives a minimum of 5 and the discounts {0.75, 0.5}. Rounding before the cast
    // turns 2.9 into 3 rather than 2; a half goes to the even neighbour, so 2.5 becomes 2. A list
    // of one number clears the discounts.
    minPiceInResources = static_cast<int>(engine::RoundHalfEven(values.front()));
    resourcesPricesDiscounts.assign(values.begin() + 1, values.end());
  });
}

const ItemsTransferData::ItemIconByType* ItemsTransferData::GetItemInfo(TransferableItemType type) const {
  const auto found = std::ranges::find(itemsIcons, type, &ItemIconByType::type);
  return found == itemsIcons.end() ? nullptr : &*found;
}

engine::SpriteRef ItemsTransferData::GetItemIcon(TransferableItemType type) const {
  // An unlisted type gives an empty reference, so callers need no null check of the row.
  const ItemIconByType* info = GetItemInfo(type);
  return info ? info->icon : engine::SpriteRef();
}

}  // namespace game
