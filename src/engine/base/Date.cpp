/*
 * Converts between ticks, calendar fields and text, leaving the calendar arithmetic to
 * std::chrono. Parsing eats the text from the front: each helper removes what it recognises, so
 * the calls must follow the order of the text, and anything left over at the end makes it invalid.
 */
#include "engine/base/Date.h"

#include <fmt/core.h>

#include <chrono>
#include <cstdlib>

namespace engine {

namespace {

constexpr std::int64_t kTicksPerDay = 86400 * TimeSpan::kTicksPerSecond;
// Days from 0001-01-01 to 1970-01-01, in ticks: the distance between our zero and that of
// std::chrono.
constexpr std::int64_t kUnixEpoch = 719162 * kTicksPerDay;

/// Takes exactly `digits` digits from the front of `text`.
std::optional<int> TakeNumber(std::string_view& text, std::size_t digits) {
  if (text.size() < digits) return std::nullopt;
  int value = 0;
  for (char c : text.substr(0, digits)) {
    if (c < '0' || c > '9') return std::nullopt;
    value = value * 10 + (c - '0');
  }
  text.remove_prefix(digits);
  return value;
}

bool TakeSign(std::string_view& text, char sign) {
  if (text.empty() || text[0] != sign) return false;
  text.remove_prefix(1);
  return true;
}

// ".25" gives 2 * 1,000,000 + 5 * 100,000 = 2,500,000 ticks. After seven digits the unit is 0, so
// further ones are taken but add nothing.
std::int64_t TakeFraction(std::string_view& text) {
  if (!TakeSign(text, '.')) return 0;
  std::int64_t ticks = 0;
  std::int64_t unit = TimeSpan::kTicksPerSecond / 10;
  while (!text.empty() && text[0] >= '0' && text[0] <= '9') {
    ticks += (text[0] - '0') * unit;
    unit /= 10;
    text.remove_prefix(1);
  }
  return ticks;
}

/// "+02:00" or "Z"
std::optional<TimeSpan> TakeOffset(std::string_view& text) {
  if (TakeSign(text, 'Z')) return TimeSpan();
  const bool isWest = TakeSign(text, '-');
  if (!isWest && !TakeSign(text, '+')) return std::nullopt;
  const auto hours = TakeNumber(text, 2);
  const auto minutes = TakeSign(text, ':') ? TakeNumber(text, 2) : std::nullopt;
  if (!hours || !minutes) return std::nullopt;
  return TimeSpan::FromMinutes((isWest ? -1 : 1) * (*hours * 60 + *minutes));
}

}  // namespace

// Doesn't check the time of day: hour 24 simply gives the next midnight. `Parse` checks its fields
// before it calls this.
Date Date::From(const Civil& civil) {
  using namespace std::chrono;
  const sys_days day = year(civil.year) / month(static_cast<unsigned>(civil.month)) / civil.day;
  const std::int64_t seconds = civil.hour * 3600LL + civil.minute * 60LL + civil.second;
  return {kUnixEpoch + day.time_since_epoch().count() * kTicksPerDay + seconds * TimeSpan::kTicksPerSecond};
}

Date::Civil Date::ToCivil() const {
  using namespace std::chrono;
  // Whole days since year 1. The division rounds towards zero, so this and the remainder below are
  // right only for ticks that aren't negative.
  const std::int64_t dayNumber = ticks / kTicksPerDay;
  const year_month_day day{sys_days{days{dayNumber - kUnixEpoch / kTicksPerDay}}};
  const int second = static_cast<int>(ticks % kTicksPerDay / TimeSpan::kTicksPerSecond);
  // Second 66600 of the day is 66600 / 3600 = 18 hours and 1110 % 60 = 30 minutes.
  return {static_cast<int>(day.year()), static_cast<int>(static_cast<unsigned>(day.month())),
          static_cast<int>(static_cast<unsigned>(day.day())), second / 3600, second / 60 % 60, second % 60};
}

std::int64_t Date::UnixTicks() const { return ticks - kUnixEpoch; }

Date Date::FromUnixTicks(std::int64_t ticks) { return {ticks + kUnixEpoch}; }

std::string Date::ToText() const {
  const Civil c = ToCivil();
  std::string text =
      fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", c.year, c.month, c.day, c.hour, c.minute, c.second);
  if (const auto fraction = ticks % TimeSpan::kTicksPerSecond) {
    text += fmt::format(".{:07}", fraction);
    // ".2500000" becomes ".25". The fraction isn't 0 here, so a digit always remains behind the
    // point.
    text.erase(text.find_last_not_of('0') + 1);
  }
  return text;
}

std::string Date::ToText(TimeSpan offset) const {
  if (*this == Date()) return ToText();
  // The sign is written separately, because half an hour west is "-00:30" and an hour of 0 can't
  // carry it.
  const int minutes = std::abs(static_cast<int>(offset.TotalMinutes()));
  return ToText() + fmt::format("{}{:02}:{:02}", offset < TimeSpan() ? '-' : '+', minutes / 60, minutes % 60);
}

std::optional<Date> Date::Parse(std::string_view text, TimeSpan offset) {
  Civil c;
  const auto take = [&text](int& into, std::size_t digits, char before) {
    if (before && !TakeSign(text, before)) return false;
    const auto number = TakeNumber(text, digits);
    into = number.value_or(0);
    return number.has_value();
  };
  if (!take(c.year, 4, 0) || !take(c.month, 2, '-') || !take(c.day, 2, '-')) return std::nullopt;
  // A date alone means midnight, but once anything follows it, the time must be complete down to
  // the seconds.
  if (!text.empty() && (!take(c.hour, 2, 'T') || !take(c.minute, 2, ':') || !take(c.second, 2, ':')))
    return std::nullopt;
  const std::int64_t fraction = TakeFraction(text);
  const std::chrono::year_month_day day{std::chrono::year(c.year), std::chrono::month(static_cast<unsigned>(c.month)),
                                        std::chrono::day(static_cast<unsigned>(c.day))};
  const auto written = TakeOffset(text);
  // `ok` knows the length of each month, leap years included: 2026-02-29 is refused.
  if (!text.empty() || !day.ok() || c.year < 1 || c.hour > 23 || c.minute > 59 || c.second > 59) return std::nullopt;
  const Date date{From(c).ticks + fraction};
  // 18:30+02:00 is 16:30 universal; with an `offset` of one hour the result is 17:30. Without a
  // written offset the date stays as read.
  return written ? date - *written + offset : date;
}

}  // namespace engine
