#pragma once

#include <memory>

#include "engine/base/OrderedMap.h"
#include "ui/Cost.h"

namespace startup {
class GameData;
}

namespace progression {

/// What the rest of a level is worth in gems, and how much of it one advert pays.
class UnlockZonePricesCalculator {
 public:
  struct DiscountedValues {
    engine::OrderedMap<ui::Currency, int> money;
    engine::OrderedMap<player::TransferableItemType, int> items;
  };

  explicit UnlockZonePricesCalculator(std::shared_ptr<const startup::GameData> data) : _data(std::move(data)) {}
  /// What is left to pay, and what the money part was before anything was paid.
  void SetCost(std::shared_ptr<const ui::Cost> cost, float fullPrice);

  /// Of the money part.
  float GenerateUnlockOfferPriceNotRounded() const;
  int GenerateUnlockOfferPrice() const;
  /// Of everything.
  int GenerateGemsPrice() const;
  /// The share that an advert pays, in percent.
  int GenerateRwDiscount() const;
  DiscountedValues GenerateDiscountedValues() const;

 private:
  float MoneyLeft() const { return _cost->prices.empty() ? 0 : _cost->prices[0].value; }
  float GemsFor(const ui::TransferableItemSet& items) const;
  float AdvertWorth() const;
  int CalculateDiscountedValue(float total, float gems, int totalGems) const;

  std::shared_ptr<const startup::GameData> _data;
  std::shared_ptr<const ui::Cost> _cost;
  float _fullPrice = 0;
};

}  // namespace progression
