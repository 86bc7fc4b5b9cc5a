#pragma once

#include <memory>

#include "economy/Cost.h"
#include "engine/base/OrderedMap.h"

namespace game {
/// What the rest of a level is worth in gems, and how much of it one advert pays.
class UnlockZonePricesCalculator {
 public:
  struct DiscountedValues {
    engine::OrderedMap<game::Currency, int> money;
    engine::OrderedMap<TransferableItemType, int> items;
  };

  /// What is left to pay, and what the money part was before anything was paid.
  void SetCost(std::shared_ptr<const game::Cost> cost, float fullPrice);

  /// The gems for the money that is left to pay.
  float GenerateUnlockOfferPriceNotRounded() const;
  int GenerateUnlockOfferPrice() const;
  /// The gems for all that is left to pay, items included.
  int GenerateGemsPrice() const;
  /// The share that an advert pays, in percent.
  int GenerateRwDiscount() const;
  DiscountedValues GenerateDiscountedValues() const;

 private:
  float MoneyLeft() const { return _cost->prices.empty() ? 0 : _cost->prices[0].value; }
  float GemsFor(const TransferableItemSet& items) const;
  float AdvertWorth() const;
  int CalculateDiscountedValue(float total, float gems, int totalGems) const;

  std::shared_ptr<const game::Cost> _cost;
  float _fullPrice = 0;
};

}  // namespace game
