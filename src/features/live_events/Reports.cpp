#include "features/live_events/Reports.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "core/ServerTimeService.h"
#include "economy/ReactiveData.h"
#include "kit/Kit.h"

namespace game::live_events {

namespace {

LiveEvents& Events() { return The<LiveEvents>(); }
int Place() { return The<ReactiveData>().PlayerPlaceInLeaderBoard.Value(); }

/// What each of them says first.
engine::Json Extra() {
  const auto& record = Events().Record();
  const int* number = record.shownEventTypesCount.Find(record.type);
  return {{"name", engine::ToName(record.type)}, {"number", number ? *number : 0}};
}

void Send(const char* name, std::vector<std::int64_t> numbers, const engine::Json& extra) {
  kit::Kit::Get().publisher.Track(name, std::move(numbers), {extra.dump()});
}

int CountIn(const Rewards& prizes, const char* name) {
  const float* count = prizes.Find(name);
  return count ? static_cast<int>(*count) : 0;
}

}  // namespace

std::string EventTime() {
  const auto& record = Events().Record();
  const auto hours = [&](engine::Date until) { return std::ceil((until - record.start).TotalHours()); };
  return fmt::format("{}_{}", hours(The<ServerTimeService>().CurrentTime()), hours(record.end));
}

void ReportStart() {
  engine::Json extra = Extra();
  extra["bots"] = Events().Record().rivals.size();
  Send("hunt_start", {static_cast<std::int64_t>(std::ceil(Events().TimeLeft().TotalHours()))}, extra);
}

void ReportEnd() {
  const auto& record = Events().Record();
  engine::Json extra = Extra();
  extra["qualification"] = Events().VictoryPoints() > 0 ? 1 : 0;
  extra["hard"] = CountIn(record.won, "Gem");
  extra["token"] = CountIn(record.won, "Token");
  extra["bots"] = record.rivals.size();
  Send("hunt_end", {record.place, Events().VictoryPoints()}, extra);
}

void ReportOpened(const char* name) {
  engine::Json extra = Extra();
  extra["time"] = EventTime();
  extra["points"] = Events().VictoryPoints();
  extra["weapons"] = Events().Tools();
  Send(name, {Place()}, extra);
}

void ReportGoal(const char* name, const Goal& goal) {
  if (goal.prizes.IsEmpty()) return;
  engine::Json extra = Extra();
  extra["time"] = EventTime();
  extra["points"] = Events().VictoryPoints();
  extra["type_reward"] = goal.prizes.begin()->first;
  extra["amount"] = static_cast<int>(goal.prizes.begin()->second);
  Send(name, {Place(), goal.points}, extra);
}

void ReportCatch(int pointsBefore) {
  engine::Json extra = Extra();
  extra["place_new"] = Place();
  extra["weapons"] = Events().Tools();
  extra["time"] = EventTime();
  Send("weapon_spend", {Events().Data().pointsOfCatch, pointsBefore}, extra);
  if (Events().Record().wasFirstPointReported) return;
  Events().Edit([](ModularEventsSaveData& record) { record.wasFirstPointReported = true; });
  Send("hunt_unlock", {extra["number"].get<int>()}, {{"time", EventTime()}, {"name", extra["name"]}});
}

void ReportBarPoints(int points, int before, const std::string& source) {
  engine::Json extra = Extra();
  extra["place"] = Place();
  extra["source"] = source;
  extra["weapons"] = Events().Tools();
  Send("weapon_points_get", {points, before}, extra);
}

void ReportBarPaid(int size, int before, int tools) {
  Send("weapon_points_spend", {size, before}, engine::Json::object());
  engine::Json extra = Extra();
  extra["place"] = Place();
  extra["source"] = "points";
  extra["time"] = EventTime();
  Send("weapon_get", {tools, Events().Tools()}, extra);
}

}  // namespace game::live_events
