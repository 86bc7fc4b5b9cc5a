/*
 * Turns numbers into short display texts such as "1.5K". `Scale` picks the unit, `TenthsOf` rounds
 * to one decimal, and the public functions differ in whether they round to nearest, down or up
 * beforehand. All tenths are written with the shared `decimalMark`.
 */
#include "core/NumberFormat.h"

#include <fmt/core.h>

#include <cmath>
#include <cstdint>
#include <cstdlib>

#include "engine/base/Math.h"

namespace game {

namespace {

std::string decimalMark = ".";

// Halves go to the even neighbour: 2.5 gives "2" and 3.5 gives "4".
std::string ToWhole(float value) { return fmt::format("{}", static_cast<std::int64_t>(engine::RoundHalfEven(value))); }

struct Scaled {
  float value;
  const char* suffix;
};

// The unit is chosen before rounding, so 999950 becomes 999.95 with "K" and is shown as "1000K".
Scaled Scale(float value) {
  const float size = std::abs(value);
  if (size >= 1e9f) return {value / 1e9f, "B"};
  if (size >= 1e6f) return {value / 1e6f, "M"};
  if (size >= 1e3f) return {value / 1e3f, "K"};
  return {value, ""};
}

/// The value of the last digit shown: 100 in "1.5K".
double ShownStep(float value) {
  const float size = std::abs(value);
  return size >= 1e9f ? 1e8 : size >= 1e6f ? 1e5 : size >= 1e3f ? 100 : 1;
}

/// The number in tenths, rounded, from its first 7 digits: any further digits of a float are noise.
std::int64_t TenthsOf(float size) {
  const std::string text = fmt::format("{:.6e}", size);  // "1.234567e+02"
  std::int64_t digits = std::strtoll((text.substr(0, 1) + text.substr(2, 6)).c_str(), nullptr, 10);
  // For 123.4567 the digits are 1234567 and the exponent is 2, so 3 digits are surplus: (1234567 +
  // 500) / 1000 = 1235 tenths, or 123.5.
  int surplus = 5 - std::atoi(text.c_str() + 9);
  // Below 0.01 the result rounds to 0 anyway, and a tiny number would make the unit too large for
  // the integer.
  if (surplus > 7) return 0;
  for (; surplus < 0; ++surplus) digits *= 10;
  const auto unit = static_cast<std::int64_t>(std::pow(10, surplus));
  return (digits + unit / 2) / unit;
}

}  // namespace

std::string ToShortDecimal(float value) {
  // Written as a negation so that NaN takes this way too, along with sizes that have no use for
  // tenths.
  if (!(std::abs(value) < 1e12f)) return fmt::format("{:.0f}", value);
  const std::int64_t tenths = TenthsOf(std::abs(value));
  std::string text = value < 0 && tenths > 0 ? "-" : "";
  // A whole part of zero is left out: 0.5 gives ".5", and 0 gives an empty text.
  if (tenths >= 10) text += std::to_string(tenths / 10);
  if (tenths % 10) text += decimalMark + std::to_string(tenths % 10);
  return text;
}

std::string ToFormatNumber(float value, bool keepsTenths) {
  const auto [scaled, suffix] = Scale(value);
  if (!*suffix) return ToWhole(value);
  // Judged after rounding, so 1.04K counts as whole and becomes "1.0K" if tenths are kept.
  const bool isWhole = TenthsOf(std::abs(scaled)) % 10 == 0;
  return ToShortDecimal(scaled) + (keepsTenths && isWhole ? decimalMark + "0" : "") + suffix;
}

std::string ToFormatNumber(int value, bool keepsTenths) {
  return ToFormatNumber(static_cast<float>(value), keepsTenths);
}

std::string ToFormatNumberWithoutDotAfterThousand(float value) {
  const auto [scaled, suffix] = Scale(value);
  if (!*suffix) return ToWhole(value);
  return (scaled > 100 ? ToWhole(scaled) : ToShortDecimal(scaled)) + suffix;
}

// Rounds down, so a balance doesn't look larger than it is: 1999 gives "1.9K". From 100 units on
// tenths are dropped, and 123456 gives "123K".
std::string ToFormatBalance(float value, bool keepsTenths) {
  const bool hasTenths = value < 1e3f || Scale(value).value < 100;
  const double step = ShownStep(value) * (hasTenths ? 1 : 10);
  return ToFormatNumber(static_cast<float>(std::floor(value / step) * step), keepsTenths && hasTenths);
}

// Rounds up, so a price doesn't look lower than it is: 1901 gives "2K".
std::string ToFormatPrice(float value, bool keepsTenths) {
  const double step = ShownStep(value);
  return ToFormatNumber(static_cast<float>(std::ceil(value / step) * step), keepsTenths);
}

std::string SecondsToMinutes(float value, bool toInt, bool addMinString) {
  const float minutes = value / 60;
  return (toInt ? ToWhole(minutes) : ToShortDecimal(minutes)) + (addMinString ? " min" : "");
}

std::string SecondsToMinutes(int value, bool toInt, bool addMinString) {
  return SecondsToMinutes(static_cast<float>(value), toInt, addMinString);
}

int RoundToMultiple(int value, int multiple) {
  const int lower = value / multiple * multiple;
  const int upper = lower + multiple;
  // A tie goes down: 15 to a multiple of 10 gives 10, while 16 gives 20. `multiple` must not be 0.
  return value - lower > upper - value ? upper : lower;
}

std::string ToDiscount(float part) { return "-" + ToWhole(part * 100) + "%"; }

void SetDecimalMark(std::string_view mark) { decimalMark = mark; }

std::string_view DecimalMark() { return decimalMark; }

}  // namespace game
