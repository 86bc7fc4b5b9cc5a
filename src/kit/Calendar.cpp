#include "kit/Calendar.h"

#include <fmt/core.h>

#include <algorithm>

namespace kit {

namespace {

std::string ToRemoteDate(engine::Date date) {
  const auto civil = date.ToCivil();
  return fmt::format("{:02}.{:02}.{} {:02}:{:02}", civil.day, civil.month, civil.year, civil.hour, civil.minute);
}

}  // namespace

void Calendar::Season::Describe(engine::Fields<Season>& fields) {
  using T = Season;
  fields.Add<&T::fromMonth>("fromMonth").Required().Add<&T::fromDay>("fromDay").Required();
  fields.Add<&T::toMonth>("toMonth").Required().Add<&T::toDay>("toDay").Required();
  fields.Add<&T::event>("event").Required();
}

bool Calendar::Season::Contains(engine::Date day) const {
  const auto civil = day.ToCivil();
  const int now = civil.month * 100 + civil.day, from = fromMonth * 100 + fromDay, to = toMonth * 100 + toDay;
  return from <= to ? from <= now && now <= to : from <= now || now <= to;
}

void Calendar::Describe(engine::Fields<Calendar>& fields) {
  using T = Calendar;
  fields.Add<&T::weekday>("weekday").Add<&T::hour>("hour").Add<&T::days>("days");
  fields.Add<&T::seasons>("seasons").Add<&T::otherwise>("otherwise");
}

Calendar::Event Calendar::Next(engine::Date universalTime) const {
  const int daysSince = (universalTime.DayOfWeek() - weekday + 7) % 7;
  engine::Date start =
      universalTime.Midnight() - engine::TimeSpan::FromDays(daysSince) + engine::TimeSpan::FromHours(hour);
  if (start > universalTime) start = start - engine::TimeSpan::FromDays(7);
  const auto length = engine::TimeSpan::FromDays(std::clamp(days, 1, 7));
  if (start + length <= universalTime) start = start + engine::TimeSpan::FromDays(7);

  Event event{.start = start, .finish = start + length};
  const auto season = std::ranges::find_if(seasons, [start](const Season& each) { return each.Contains(start); });
  if (season != seasons.end()) {
    event.name = season->event;
  } else if (!otherwise.empty()) {
    const auto week = start.ticks / engine::TimeSpan::FromDays(7).ticks;
    event.name = otherwise[static_cast<std::size_t>(week) % otherwise.size()];
  }
  return event;
}

engine::OrderedMap<std::string, std::string> Calendar::RemoteValues(engine::Date universalTime) const {
  const Event event = Next(universalTime);
  if (event.name.empty()) return {};
  return {{"EnableEvent" + event.name, "1"},
          {"StartTimeEvent" + event.name, ToRemoteDate(event.start)},
          {"FinishTimeEvent" + event.name, ToRemoteDate(event.finish)}};
}

}  // namespace kit
