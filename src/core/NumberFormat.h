#pragma once

#include <string>
#include <string_view>

namespace game {

/// "950", "1.5K", "12.3M", "2B": how counters, prices and rewards are shown. One digit behind the mark at most. What
/// runs keeps its tenths, "2.0B": without them it would jump aside at each whole one.
std::string ToFormatNumber(float value, bool keepsTenths = false);
std::string ToFormatNumber(int value, bool keepsTenths = false);
/// The same, without a digit behind the mark from 100 on: "123K".
std::string ToFormatNumberWithoutDotAfterThousand(float value);
/// What one has, never shown as more than it is, and what something costs, never as less: what looks payable is.
std::string ToFormatBalance(float value, bool keepsTenths = false);
std::string ToFormatPrice(float value, bool keepsTenths = false);

/// "1.5", or "2" with `toInt`; with " min" behind it when asked for. Zero without `toInt` has no digits at all.
std::string SecondsToMinutes(float value, bool toInt, bool addMinString);
std::string SecondsToMinutes(int value, bool toInt, bool addMinString);

/// To the nearest multiple, a tie goes down. The multiple must not be 0.
int RoundToMultiple(int value, int multiple);

/// At most one digit behind the mark, halves away from zero; a zero on either side of the mark is left out.
std::string ToShortDecimal(float value);

/// A part that a price is lower by: "-20%".
std::string ToDiscount(float part);

/// The mark between whole and part in the player's language. "." until it is set.
void SetDecimalMark(std::string_view mark);
std::string_view DecimalMark();

}  // namespace game
