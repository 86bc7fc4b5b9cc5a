#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// A length of time in ticks of 100 nanoseconds.
struct TimeSpan {
  std::int64_t ticks = 0;

  static constexpr std::int64_t kTicksPerSecond = 10'000'000;
  static constexpr TimeSpan FromSeconds(double seconds) {
    return {static_cast<std::int64_t>(seconds * static_cast<double>(kTicksPerSecond))};
  }
  static constexpr TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static constexpr TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static constexpr TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

  constexpr double TotalSeconds() const { return static_cast<double>(ticks) / static_cast<double>(kTicksPerSecond); }
  constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
  constexpr double TotalHours() const { return TotalSeconds() / 3600; }
  constexpr double TotalDays() const { return TotalSeconds() / 86400; }

  friend constexpr auto operator<=>(const TimeSpan&, const TimeSpan&) = default;
  friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.ticks + b.ticks}; }
  friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.ticks - b.ticks}; }
};

/// A calendar date with time of day, without a zone: the code that keeps one knows whether it is local or universal.
/// The default is the earliest date, which stands for "never".
struct Date {
  std::int64_t ticks = 0;  // since 0001-01-01 00:00:00

  struct Civil {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
  };

  static Date From(const Civil& civil);
  static Date From(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    return From(Civil{year, month, day, hour, minute, second});
  }
  Civil ToCivil() const;

  /// Ticks since 1970-01-01 00:00:00; negative before it.
  std::int64_t UnixTicks() const;
  static Date FromUnixTicks(std::int64_t ticks);

  Date Midnight() const { return {ticks - ticks % TimeSpan::FromDays(1).ticks}; }
  /// 0 is Sunday.
  int DayOfWeek() const { return static_cast<int>((ticks / TimeSpan::FromDays(1).ticks + 1) % 7); }

  /// "2026-12-25T18:30:00", with up to 7 digits of a second where there are any.
  std::string ToText() const;
  /// The same with the offset of its zone behind it: "2026-12-25T18:30:00+02:00". "Never" has none.
  std::string ToText(TimeSpan offset) const;
  /// Reads a text with or without an offset. One that has an offset ("Z", "+02:00") gives the same moment in the zone
  /// of `offset`.
  static std::optional<Date> Parse(std::string_view text, TimeSpan offset = {});

  friend constexpr auto operator<=>(const Date&, const Date&) = default;
  friend constexpr Date operator+(Date date, TimeSpan span) { return {date.ticks + span.ticks}; }
  friend constexpr Date operator-(Date date, TimeSpan span) { return {date.ticks - span.ticks}; }
  friend constexpr TimeSpan operator-(Date a, Date b) { return {a.ticks - b.ticks}; }
};

}  // namespace engine
