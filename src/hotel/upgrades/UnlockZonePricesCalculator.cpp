/*
 * Turns the unpaid rest of a level into gems, and spreads the worth of one advert over its parts.
 * Money is valued by the unpaid share of the full price, items by their exchange price. The cost
 * is shared and only read here, so results follow every payment; SetCost must be called before
 * anything is asked.
 */
#include "hotel/upgrades/UnlockZonePricesCalculator.h"

#include <algorithm>
#include <cmath>

#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/balance/GamePrices.h"
#include "engine/base/Math.h"

namespace game {

namespace {

int RoundUp(float value) { return static_cast<int>(std::ceil(value)); }

}  // namespace

void UnlockZonePricesCalculator::SetCost(std::shared_ptr<const game::Cost> cost, float fullPrice) {
  _cost = std::move(cost);
  _fullPrice = fullPrice;
}

float UnlockZonePricesCalculator::GenerateUnlockOfferPriceNotRounded() const {
  if (MoneyLeft() <= 0 || _fullPrice <= 0) return 0;
  const int gems = The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::price_unlock_zone_offer);
  // With 300 left of 1200 and a configured price of 40 gems, this gives 10. Only the first
  // currency counts.
  return MoneyLeft() / _fullPrice * static_cast<float>(gems);
}

int UnlockZonePricesCalculator::GenerateUnlockOfferPrice() const {
  return RoundUp(GenerateUnlockOfferPriceNotRounded());
}

float UnlockZonePricesCalculator::GemsFor(const TransferableItemSet& items) const {
  return items.value > 0 ? The<CurrencyData>().GetTransferItemExchangePrice(items, game::Currency::Gem).value : 0;
}

int UnlockZonePricesCalculator::GenerateGemsPrice() const {
  // Starts from the unrounded value, so rounding up happens once: 2.4 and 1.3 gems make 4, not 3 +
  // 2.
  float gems = GenerateUnlockOfferPriceNotRounded();
  for (const TransferableItemSet& items : _cost->transferItems) gems += GemsFor(items);
  return RoundUp(gems);
}

float UnlockZonePricesCalculator::AdvertWorth() const {
  return static_cast<float>(The<GamePrices>().GetHardPriceForPlacement(HardPricePointType::general_rw_price));
}

int UnlockZonePricesCalculator::GenerateRwDiscount() const {
  constexpr int kStep = 5;
  const int gems = GenerateGemsPrice();
  // Nothing is left that costs gems, so the advert covers it all; this also avoids a division by
  // zero.
  if (gems <= 0) return 100;
  const auto percent = static_cast<float>(engine::RoundHalfEven(AdvertWorth() / static_cast<float>(gems) * 100));
  // Rounds up to steps of 5: an advert worth 10 of 30 gems gives 33 percent, shown as 35.
  return std::clamp(kStep * RoundUp(percent / kStep), 0, 100);
}

/// How much an advert takes off one part of the price (the money, or one kind of item). The parts share the advert's
/// worth in gems, rounded to one decimal.
int UnlockZonePricesCalculator::CalculateDiscountedValue(float total, float gems, int totalGems) const {
  // For 5 items worth 10 of 30 gems in all and an advert worth 10, the share is 3.3 gems, which
  // pays for 1.65 items, rounded up to 2. The result can exceed what is left, so the caller stops
  // at zero.
  const float tenths = gems / static_cast<float>(totalGems) * AdvertWorth() * 10;
  return RoundUp(static_cast<float>(engine::RoundHalfEven(tenths)) / 10 * total / gems);
}

UnlockZonePricesCalculator::DiscountedValues UnlockZonePricesCalculator::GenerateDiscountedValues() const {
  DiscountedValues values;
  const int totalGems = GenerateGemsPrice();
  // More than 0 gems also means that there is a first price to read below.
  if (const int gems = GenerateUnlockOfferPrice(); gems > 0) {
    values.money[_cost->prices[0].currency] = CalculateDiscountedValue(_fullPrice, static_cast<float>(gems), totalGems);
  }
  for (const TransferableItemSet& items : _cost->transferItems) {
    // Items already brought are worth 0 gems, and the discount divides by that worth.
    if (items.value <= 0) continue;
    values.items[items.type] = CalculateDiscountedValue(static_cast<float>(items.value), GemsFor(items), totalGems);
  }
  return values;
}

}  // namespace game
