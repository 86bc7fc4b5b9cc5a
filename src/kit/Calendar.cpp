/*
 * Works out the weekly event for a given universal time and expresses it as remote values. Next
 * finds the start of the week's event, then names it after the first season that contains this
 * start, or else from the rotating list. RemoteValues builds on Next and adds the values of the
 * current switches. Nothing is remembered between calls, so the same schedule and time give the
 * same result.
 */
#include "kit/Calendar.h"

#include <fmt/core.h>

#include <algorithm>

namespace kit {

namespace {

constexpr std::string_view kEnd = "{end}";

std::string ToRemoteDate(engine::Date date) {
  const auto civil = date.ToCivil();
  return fmt::format("{:02}.{:02}.{} {:02}:{:02}", civil.day, civil.month, civil.year, civil.hour, civil.minute);
}

}  // namespace

void Calendar::Season::Describe(engine::Fields<Season>& fields) {
  using T = Season;
  fields.Add<&T::fromMonth>("fromMonth").Required().Add<&T::fromDay>("fromDay").Required();
  fields.Add<&T::toMonth>("toMonth").Required().Add<&T::toDay>("toDay").Required();
  fields.Add<&T::event>("event").Add<&T::values>("values");
}

bool Calendar::Season::Contains(engine::Date day) const {
  const auto civil = day.ToCivil();
  // Month and day become one number that can be compared. From 20 December to 10 January gives
  // 1220 and 110; as the start is larger, 5 January (105) is inside by the second test.
  const int now = civil.month * 100 + civil.day, from = fromMonth * 100 + fromDay, to = toMonth * 100 + toDay;
  return from <= to ? from <= now && now <= to : from <= now || now <= to;
}

engine::Date Calendar::Season::EndAfter(engine::Date day) const {
  const int year = day.ToCivil().year;
  // Tries the end in the same year first. For a season that ends on 10 January, 28 December is
  // already past it, so the end moves to the next year.
  const auto end = engine::Date::From(year, toMonth, toDay, 23, 59);
  return end < day ? engine::Date::From(year + 1, toMonth, toDay, 23, 59) : end;
}

void Calendar::Describe(engine::Fields<Calendar>& fields) {
  using T = Calendar;
  fields.Add<&T::weekday>("weekday").Add<&T::hour>("hour").Add<&T::days>("days");
  fields.Add<&T::seasons>("seasons").Add<&T::otherwise>("otherwise").Add<&T::switches>("switches");
}

Calendar::Event Calendar::Next(engine::Date universalTime) const {
  // Days back to the last starting weekday; adding 7 keeps the number from being negative. Tuesday
  // (2) with a start on Thursday (4) gives 5.
  const int daysSince = (universalTime.DayOfWeek() - weekday + 7) % 7;
  engine::Date start =
      universalTime.Midnight() - engine::TimeSpan::FromDays(daysSince) + engine::TimeSpan::FromHours(hour);
  // On the starting day before the hour, last week's event may still be running, so that one is
  // tried first.
  if (start > universalTime) start = start - engine::TimeSpan::FromDays(7);
  // More than a week would make an event overlap the next one.
  const auto length = engine::TimeSpan::FromDays(std::clamp(days, 1, 7));
  if (start + length <= universalTime) start = start + engine::TimeSpan::FromDays(7);

  Event event{.start = start, .finish = start + length};
  // Judged by the start and not by the current time, so a running event keeps its name when its
  // season ends.
  const auto season = std::ranges::find_if(seasons, [start](const Season& each) { return each.Contains(start); });
  if (season != seasons.end()) {
    event.name = season->event;
  } else if (!otherwise.empty()) {
    // Starts lie seven days apart, so this number grows by one from week to week. With three
    // names, week 100 takes index 1. Weeks inside seasons count as well.
    const auto week = start.ticks / engine::TimeSpan::FromDays(7).ticks;
    event.name = otherwise[static_cast<std::size_t>(week) % otherwise.size()];
  }
  return event;
}

engine::OrderedMap<std::string, std::string> Calendar::RemoteValues(engine::Date universalTime) const {
  engine::OrderedMap<std::string, std::string> values;
  const auto switchOn = [&values](const std::string& event) {
    if (!event.empty()) values["EnableEvent" + event] = "1";
  };
  for (const Season& season : seasons) switchOn(season.event);
  for (const std::string& event : otherwise) switchOn(event);
  const Event event = Next(universalTime);
  if (!event.name.empty()) {
    values["StartTimeEvent" + event.name] = ToRemoteDate(event.start);
    values["FinishTimeEvent" + event.name] = ToRemoteDate(event.finish);
  }
  for (const Season& season : switches) {
    // Switches go by the current time, and a later one overwrites an earlier value with the same
    // key.
    if (!season.Contains(universalTime)) continue;
    const std::string end = ToRemoteDate(season.EndAfter(universalTime));
    for (const auto& [key, value] : season.values) {
      const auto place = value.find(kEnd);
      values[key] = place == std::string::npos ? value : std::string(value).replace(place, kEnd.size(), end);
    }
  }
  return values;
}

}  // namespace kit
