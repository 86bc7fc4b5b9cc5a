#include "features/live_events/Reports.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "core/ServerTimeService.h"
#include "economy/CurrencyEvents.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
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
  if (record.type == ModularEventType::Valentine) {
    const int tokens = CountIn(record.won, "Token");
    const auto hours = static_cast<std::int64_t>(std::ceil(Events().TimeLeft().TotalHours()));
    return Send("valentine_end", {hours, record.lotteryProgress},
                {{"number", extra["number"]},
                 {"qualification", tokens > 0 ? 1 : 0},
                 {"token", tokens},
                 {"bot1", 0},
                 {"bot2", 0},
                 {"bot3", 0}});
  }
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

void ReportToolsGot(int tools, int before, const char* source) {
  engine::Json extra = Extra();
  extra["place"] = Place();
  extra["source"] = source;
  extra["time"] = EventTime();
  Send("weapon_get", {tools, before}, extra);
}

// --- The days of the heart ---

namespace {

std::int64_t Balance(Currency currency) {
  return static_cast<std::int64_t>(engine::RoundHalfEven(The<Wallet>().GetValue(currency)));
}

}  // namespace

void ReportHearts(const char* name, std::vector<std::int64_t> numbers, engine::Json extra) {
  if (!extra.contains("progress_stage")) extra["progress_stage"] = Events().Record().lotteryProgress;
  extra["number"] = Extra()["number"];
  extra["time"] = EventTime();
  Send(name, std::move(numbers), extra);
}

void ReportOpenedHearts(const char* name) {
  Send(name, {Balance(Currency::LotteryTicket), Balance(Currency::Heart)},
       {{"source", 1}, {"number", Extra()["number"]}, {"time", EventTime()}});
}

void ReportWheelInfo() {
  const auto& record = Events().Record();
  const auto hours = static_cast<std::int64_t>(std::ceil((record.end - record.start).TotalHours()));
  kit::Kit::Get().publisher.Track("lottery_info_open", {record.lotteryProgress}, {std::to_string(hours)});
}

void ReportHeartMoney(const CurrencyChangeEvent& change) {
  const auto round = [](float value) { return static_cast<std::int64_t>(engine::RoundHalfEven(value)); };
  const std::vector<std::int64_t> numbers = {round(std::abs(change.amount)), round(change.amountBefore)};
  const bool isGain = change.amount > 0;
  if (numbers[0] == 0) return;
  if (change.currency == Currency::Heart && isGain) ReportHearts("valentine_heart_income", numbers);
  if (change.currency != Currency::LotteryTicket) return;
  if (!isGain) return ReportHearts("valentine_tickets_outcome", numbers);
  ReportHearts("valentine_tickets_income", numbers,
               {{"progress_stage", Events().Record().lotteryProgress},
                {"weapons", Events().Tools()},
                {"source", change.source}});
}

}  // namespace game::live_events
