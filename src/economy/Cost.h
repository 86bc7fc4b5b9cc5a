#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "economy/Currency.h"
#include "economy/TransferableItemType.h"
#include "engine/data/Fields.h"

namespace game {

/// An amount of one currency. May be negative.
struct Price {
  Currency currency = Currency::Dollar;
  float value = 0;

  static void Describe(engine::Fields<Price>& fields) {
    fields.Add<&Price::currency>("currency").Add<&Price::value>("value");
  }

  friend Price operator*(Price price, float factor) { return {price.currency, price.value * factor}; }
  friend bool operator==(const Price&, const Price&) = default;
  /// Throws when the currencies differ.
  void Add(const Price& other);
  /// "Dollar = 50": for the log.
  std::string ToString() const;
  /// A short number; "Free" for 0 unless `useZero`.
  std::string ToPriceString(bool useZero = false) const;
};

/// A number of carried items of one kind.
struct TransferableItemSet {
  TransferableItemType type = TransferableItemType::None;
  int value = 0;

  static void Describe(engine::Fields<TransferableItemSet>& fields) {
    fields.Add<&TransferableItemSet::type>("type").Add<&TransferableItemSet::value>("value");
  }

  /// Rounds to the nearest whole number, halves to the even neighbour.
  friend TransferableItemSet operator*(const TransferableItemSet& set, float factor);
  friend bool operator==(const TransferableItemSet&, const TransferableItemSet&) = default;
  /// Throws when the kinds differ.
  void Add(const TransferableItemSet& other);
  std::string ToString() const;
  std::string ToPriceString(bool useZero = false) const;
};

/// What something costs: money, and items to be carried to it.
struct Cost {
  std::vector<Price> prices;
  std::vector<TransferableItemSet> transferItems;

  static void Describe(engine::Fields<Cost>& fields) {
    fields.Add<&Cost::prices>("Price")
        .Add<&Cost::transferItems>("TransferItems")
        .AddWritten<&Cost::IsZero>("IsZero")
        .AddWritten<&Cost::IsZeroResources>("IsZeroResources");
  }

  /// Nothing is left to pay or to bring.
  bool IsZero() const;
  /// No items are left to bring. Always true while the remote value `enableResourcesZoneUnlock` is 0: upgrades then
  /// cost only money.
  bool IsZeroResources() const;
  /// The highest price; throws when there is none.
  float MaxValue() const;

  /// A copy in which every price has this value.
  Cost CreateWithValue(float value) const;
  /// A copy in which no price is higher than this value.
  Cost UpTo(float value) const;
  void SetAllPrice(float value);
  /// The operations below leave items unchanged; subtracting never takes a price below 0.
  Cost Times(float factor) const;
  friend Cost operator*(const Cost& cost, float factor) { return cost.Times(factor); }
  friend Cost operator-(Cost cost, float value) {
    cost.Decrease(value);
    return cost;
  }
  void Decrease(float value);
  /// Subtracts each currency separately; several prices in one currency are merged.
  void Decrease(const Cost& other);

  friend bool operator==(const Cost&, const Cost&) = default;
  std::string ToString() const;
  /// The amounts for a price label, with a space at the end: "1.5K ", or "5, 20 " for two. A zero reads "Free" unless
  /// `useZero`; `appendItems` adds the items that the player must bring.
  std::string ToPriceString(bool useZero = false, bool appendItems = false) const;
};

/// The costs of all levels of one thing.
struct CostData {
  std::string id;
  std::vector<Cost> costs;

  static void Describe(engine::Fields<CostData>& fields) {
    fields.Add<&CostData::id>("Id").Add<&CostData::costs>("costs");
  }
};

}  // namespace game
