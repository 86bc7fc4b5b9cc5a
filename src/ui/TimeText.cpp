/*
 * Writes a time span as minutes and seconds below an hour, and otherwise as its two largest units
 * with localized names.
 */
#include "ui/TimeText.h"

#include <fmt/core.h>

#include <algorithm>

#include "engine/base/Math.h"
#include "ui/LocalizedText.h"

namespace game {

namespace {

constexpr std::int64_t kHour = 3600, kDay = 24 * kHour;

std::string Part(std::int64_t number, LocalizationKeys unit) {
  return std::to_string(number) + LocalizedText::GetLocalizedText(unit);
}

std::string Join(std::int64_t large, LocalizationKeys largeUnit, std::int64_t small, LocalizationKeys smallUnit) {
  return Part(large, largeUnit) + (small > 0 ? " " + Part(small, smallUnit) : "");
}

}  // namespace

std::string ToTimeText(engine::TimeSpan time) {
  // Rounded before the form is chosen, so 3599.6 s counts as a full hour and never shows as
  // "60:00".
  const auto all = static_cast<std::int64_t>(engine::RoundHalfEven(std::max(time.TotalSeconds(), 0.0)));
  if (all < kHour) return fmt::format("{}:{:02}", all / 60, all % 60);
  if (all < kDay) {
    return Join(all / kHour, "halloween_popup_time_hours"_text, all / 60 % 60, "halloween_popup_time_min"_text);
  }
  // 187200 s are 52 hours, which gives 2 days and 4 hours.
  return Join(all / kDay, "halloween_popup_time_days"_text, all / kHour % 24, "halloween_popup_time_hours"_text);
}

}  // namespace game
