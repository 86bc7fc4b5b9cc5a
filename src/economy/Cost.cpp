/*
 * Does the arithmetic on prices and carried items and writes them as text for the log and for
 * labels. Most operations on a cost change only its prices.
 */
#include "economy/Cost.h"

#include <fmt/core.h>

#include <algorithm>

#include "core/NumberFormat.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/base/Math.h"

namespace game {

void Price::Add(const Price& other) {
  // Amounts in different currencies have no common sum, so the price is left unchanged and the
  // caller gets an error.
  if (other.currency != currency) throw std::logic_error("Different currency");
  value += other.value;
}

std::string Price::ToString() const { return fmt::format("{} = {}", engine::ToName(currency), value); }

std::string Price::ToPriceString(bool useZero) const { return value == 0 && !useZero ? "Free" : ToFormatNumber(value); }

TransferableItemSet operator*(const TransferableItemSet& set, float factor) {
  // 5 items times 0.5 are 2.5 and become 2; 7 times 0.5 are 3.5 and become 4.
  return {set.type, static_cast<int>(engine::RoundHalfEven(static_cast<float>(set.value) * factor))};
}

void TransferableItemSet::Add(const TransferableItemSet& other) {
  if (other.type != type) throw std::logic_error("Different transferable item type");
  value += other.value;
}

std::string TransferableItemSet::ToString() const { return fmt::format("{} = {}", engine::ToName(type), value); }

std::string TransferableItemSet::ToPriceString(bool useZero) const {
  return value == 0 && !useZero ? "Free" : ToFormatNumber(value);
}

bool Cost::IsZero() const {
  // An empty list passes all_of, so a cost without prices and items counts as zero.
  return IsZeroResources() && std::ranges::all_of(prices, [](const Price& price) { return price.value <= 0; });
}

bool Cost::IsZeroResources() const {
  // The remote switch only makes the items count as brought; they stay in `transferItems`.
  return std::ranges::all_of(transferItems, [](const TransferableItemSet& set) { return set.value <= 0; }) ||
         Remote().enableResourcesZoneUnlock == 0;
}

float Cost::MaxValue() const {
  if (prices.empty()) throw std::logic_error("the cost has no price");
  return std::ranges::max(prices, {}, &Price::value).value;
}

Cost Cost::CreateWithValue(float value) const {
  Cost copy = *this;
  copy.SetAllPrice(value);
  return copy;
}

Cost Cost::UpTo(float value) const {
  Cost copy = *this;
  // Only lowers prices: with a limit of 10, prices of 4 and 25 become 4 and 10.
  for (Price& price : copy.prices) price.value = std::min(price.value, value);
  return copy;
}

void Cost::SetAllPrice(float value) {
  for (Price& price : prices) price.value = value;
}

Cost Cost::Times(float factor) const {
  Cost copy = *this;
  for (Price& price : copy.prices) price.value *= factor;
  return copy;
}

void Cost::Decrease(float value) {
  for (Price& price : prices) price.value = std::max(0.0f, price.value - value);
}

// Adds up each currency before subtracting, so the limit of 0 applies to the sum: prices of 30 and
// 20 dollars minus 40 leave a single price of 10. A currency that only `other` has ends up here
// with a price of 0.
void Cost::Decrease(const Cost& other) {
  engine::OrderedMap<Currency, float> sums;
  for (const Price& price : prices) sums[price.currency] += price.value;
  for (const Price& price : other.prices) sums[price.currency] -= price.value;
  prices.clear();
  for (const auto& [currency, sum] : sums) prices.push_back({currency, std::max(0.0f, sum)});
}

std::string Cost::ToString() const {
  std::string text;
  for (const Price& price : prices) text += (text.empty() ? "" : ",") + price.ToString();
  return text;
}

std::string Cost::ToPriceString(bool useZero, bool appendItems) const {
  std::string text;
  for (const Price& price : prices) text += price.ToPriceString(useZero) + ", ";
  if (appendItems) {
    for (const TransferableItemSet& set : transferItems) text += set.ToPriceString(useZero) + ", ";
  }
  // Takes out the last comma but leaves the space after it: "5, 20, " becomes "5, 20 ". The size
  // check keeps an empty text, from a cost with nothing to list, away from the subtraction.
  if (text.size() >= 3) text.erase(text.size() - 2, 1);
  return text;
}

}  // namespace game
