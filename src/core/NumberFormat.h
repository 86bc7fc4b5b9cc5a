#pragma once

#include <string>
#include <string_view>

namespace game {

/// "950", "1.5K", "12.3M", "2B": how counters, prices and rewards are shown, with at most one decimal place.
/// `keepsTenths` is for numbers that are counting up or down on the screen ("2.0B"): without the zero the text would
/// jump sideways at each whole number.
std::string ToFormatNumber(float value, bool keepsTenths = false);
std::string ToFormatNumber(int value, bool keepsTenths = false);
/// The same, but without a decimal place when three digits come before it: "123K".
std::string ToFormatNumberWithoutDotAfterThousand(float value);
/// A balance is rounded down and a price up, so that whatever looks affordable is affordable.
std::string ToFormatBalance(float value, bool keepsTenths = false);
std::string ToFormatPrice(float value, bool keepsTenths = false);

/// "1.5", or "2" with `toInt`; with " min" behind it when asked for. Zero without `toInt` has no digits at all.
std::string SecondsToMinutes(float value, bool toInt, bool addMinString);
std::string SecondsToMinutes(int value, bool toInt, bool addMinString);

/// Rounds a positive value to the nearest multiple; halves go down. The multiple must be above 0.
int RoundToMultiple(int value, int multiple);

/// At most one decimal place, halves away from zero; a zero before or after the decimal mark is left out: ".5", "2".
std::string ToShortDecimal(float value);

/// The fraction that is taken off a price: "-20%" for 0.2.
std::string ToDiscount(float part);

/// The decimal mark of the player's language. "." until it is set.
void SetDecimalMark(std::string_view mark);
std::string_view DecimalMark();

}  // namespace game
