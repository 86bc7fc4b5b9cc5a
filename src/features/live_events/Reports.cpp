/*
 * Gathers the state of the running event and sends it to the publisher, mostly through `Send`, as
 * a name, whole numbers and one JSON text. Points, tools, place and time are read at the moment of
 * the call, so it matters when a caller reports. What may have changed by then, such as an earlier
 * balance, comes in as an argument. The reports leave the event as it is, except that
 * `ReportCatch` marks the first catch in the record.
 */
#include "features/live_events/Reports.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "core/ServerTimeService.h"
#include "economy/CurrencyEvents.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "features/live_events/goals/Goals.h"
#include "features/live_events/ranking/Ranking.h"
#include "kit/Kit.h"

namespace game::live_events {

namespace {

int Place() { return The<ReactiveData>().PlayerPlaceInLeaderBoard.Value(); }

// How often this type of event has been shown, by the count in the record; 0 when the type has no
// entry yet.
int Number() {
  const auto& record = Events().Record();
  const int* number = record.shownEventTypesCount.Find(record.type);
  return number ? *number : 0;
}
engine::Json Name() { return engine::ToName(Events().Record().type); }

// The publisher takes a list of texts; the whole JSON object goes in as its single element.
void Send(const char* name, std::vector<std::int64_t> numbers, const engine::Json& extra) {
  kit::Kit::Get().publisher.Track(name, std::move(numbers), {extra.dump()});
}

void AddRivals(engine::Json& extra) {
  for (const auto& [name, kind] : {std::pair("bot1", RivalKind::Follows), std::pair("bot2", RivalKind::Answers),
                                   std::pair("bot3", RivalKind::Plans)}) {
    extra[name] = The<Ranking>().CountRivals(Events().Record(), kind);
  }
}

// A prize that isn't there counts as 0, and a fraction is cut off, not rounded: 2.9 gives 2.
int CountIn(const Rewards& prizes, const char* name) {
  const float* count = prizes.Find(name);
  return count ? static_cast<int>(*count) : 0;
}

}  // namespace

// The first number isn't capped by the second: 97.5 hours after the start of an event of 96 hours
// this gives "98_96".
std::string EventTime() {
  const auto& record = Events().Record();
  const auto hours = [&](engine::Date until) { return std::ceil((until - record.start).TotalHours()); };
  return fmt::format("{}_{}", hours(ServerNow()), hours(record.end));
}

void ReportStart() {
  engine::Json extra = {{"name", Name()}, {"number", Number()}};
  AddRivals(extra);
  Send("hunt_start", {static_cast<std::int64_t>(std::ceil(Events().TimeLeft().TotalHours()))}, extra);
}

void ReportEnd() {
  const auto& record = Events().Record();
  if (record.type == ModularEventType::Valentine) {
    // Without an entry in `exchanged` there is no final report for this kind.
    if (record.exchanged.IsEmpty()) return;
    const int tokens = CountIn(record.won, "Token");
    engine::Json extra = {{"number", Number()}, {"qualification", tokens > 0 ? 1 : 0}, {"token", tokens}};
    AddRivals(extra);
    // Negative for a player who comes back an hour or more after the end.
    const double hours = std::ceil((record.end - ServerNow()).TotalHours());
    return Send("valentine_end", {static_cast<std::int64_t>(hours), record.lotteryProgress}, extra);
  }
  // A place outside all bands gives no band, and then an empty prize, so gems and tokens are
  // reported as 0. `WithoutOwned` goes by what the player owns at this moment.
  const PlaceBand* band = Ranking::FindBand(record, record.place);
  const Rewards prize = band ? WithoutOwned(band->prizes) : Rewards();  // the prizes of goals have their own reports
  engine::Json extra = {{"name", Name()},
                        {"number", Number()},
                        {"qualification", Events().VictoryPoints() > 0 ? 1 : 0},
                        {"hard", CountIn(prize, "Gem")},
                        {"token", CountIn(prize, "Token")},
                        {"skin", engine::ToName(SkinIn(prize))}};
  AddRivals(extra);
  Send("hunt_end", {record.place, Events().VictoryPoints()}, extra);
}

void ReportRankingOpened() {
  Send("hunt_open", {Place()},
       {{"source", "user"},
        {"name", Name()},
        {"number", Number()},
        {"time", EventTime()},
        {"points", Events().VictoryPoints()},
        {"weapons", Events().Tools()}});
}

void ReportGoalsOpened() {
  const auto& goals = Events().Record().goals;
  if (goals.empty()) return;
  // The search stops before the last goal, so `next` can always be dereferenced; this needs the
  // check for an empty list above. With goals at 10, 30 and 60, the first two reached and 45
  // points, `next` is the goal of 60, `from` is 30 and the stage is 3. With exactly 30 points
  // nothing is sent.
  const auto next = std::find_if_not(goals.begin(), goals.end() - 1, IsReached);  // the last one, once all are reached
  const int from = next == goals.begin() ? 0 : std::prev(next)->goal.points;
  if (Events().VictoryPoints() == from) return;  // the player hasn't begun the next one
  Send("goals_open", {Place()},
       {{"name", Name()},
        {"number", Number()},
        {"time", EventTime()},
        {"stage", next - goals.begin() + 1},
        {"points", Events().VictoryPoints()},
        {"reward_points", next->goal.points}});
}

void ReportGoal(const char* name, const Goal& goal) {
  // Also guards `begin()` below. Type and amount come from the first prize alone, while `SkinIn`
  // is asked about the prizes as a whole.
  if (goal.prizes.IsEmpty()) return;
  const auto& [type, amount] = *goal.prizes.begin();
  Send(name, {Place(), std::ranges::count_if(Events().Record().goals, IsReached)},
       {{"name", Name()},
        {"number", Number()},
        {"time", EventTime()},
        {"points", Events().VictoryPoints()},
        {"type_reward", SkinIn(goal.prizes) == PlayerSkinType::None ? type : "skin"},
        {"amount", static_cast<std::int64_t>(engine::RoundHalfEven(amount))}});
}

void ReportCatch(int pointsBefore) {
  // Sent once per record, ahead of the report of the catch itself; the flag is kept in the record
  // for that.
  if (!Events().Record().wasFirstPointReported) {
    Events().Edit([](ModularEventsSaveData& record) { record.wasFirstPointReported = true; });
    Send("hunt_unlock", {Number()}, {{"time", EventTime()}, {"name", Name()}});
  }
  Send("weapon_spend", {Events().Data().pointsOfCatch, pointsBefore},
       {{"place_new", Place()},
        {"weapons", Events().Tools()},
        {"name", Name()},
        {"number", Number()},
        {"time", EventTime()}});
}

void ReportBarPoints(int points, int before, const std::string& source) {
  Send("weapon_points_get", {points, before},
       {{"name", Name()}, {"number", Number()}, {"place", Place()}, {"source", source}, {"weapons", Events().Tools()}});
}

void ReportToolsGot(int tools, int before, const char* source) {
  Send("weapon_get", {tools, before},
       {{"place", Place()}, {"name", Name()}, {"number", Number()}, {"source", source}, {"time", EventTime()}});
}

// The current number of tools is passed on as the number before the gain, so this must be called
// before the new tools are added.
void ReportBarPaid(int size, int before, int tools) {
  kit::Kit::Get().publisher.Track("weapon_points_spend", {size, before});
  ReportToolsGot(tools, Events().Tools(), "points");
}

// --- The days of the heart ---

namespace {

// Halves go to the even neighbour: 2.5 gives 2, and 3.5 gives 4.
std::int64_t Whole(float value) { return static_cast<std::int64_t>(engine::RoundHalfEven(value)); }
std::int64_t Balance(Currency currency) { return Whole(The<Wallet>().GetValue(currency)); }

}  // namespace

void ReportWheelTurn(int progress) {
  Send("valentine_progress_get", {progress}, {{"progress_stage", 0}, {"number", Number()}, {"time", EventTime()}});
}

void ReportHeartsSpent(int price, float before, const std::string& prize, float amount) {
  Send("valentine_heart_outcome", {price, Whole(before)},
       {{"progress_stage", Events().Record().lotteryProgress},
        {"number", Number()},
        {"time", EventTime()},
        {"reward", prize},
        {"amount", Whole(amount)}});
}

void ReportOpenedHearts(const char* name) {
  Send(name, {Balance(Currency::LotteryTicket), Balance(Currency::Heart)},
       {{"source", 1}, {"number", Number()}, {"time", EventTime()}});
}

// Sends the full length of the event, not the time gone by. The text is a bare number instead of
// JSON, so this goes around `Send`.
void ReportWheelInfo() {
  const auto& record = Events().Record();
  const auto hours = static_cast<std::int64_t>(std::ceil((record.end - record.start).TotalHours()));
  kit::Kit::Get().publisher.Track("lottery_info_open", {record.lotteryProgress}, {std::to_string(hours)});
}

void ReportHeartMoney(const CurrencyChangeEvent& change) {
  const std::vector<std::int64_t> numbers = {Whole(std::abs(change.amount)), Whole(change.amountBefore)};
  const bool isGain = change.amount > 0, isTicket = change.currency == Currency::LotteryTicket;
  // Tested after rounding, so a change of 0.4 is not reported. Past this line a change is either
  // of tickets, in both directions, or a gain of hearts.
  if (numbers[0] == 0 || (!isTicket && (change.currency != Currency::Heart || !isGain))) return;
  engine::Json extra = {{"progress_stage", Events().Record().lotteryProgress}};
  if (isTicket && isGain) {
    extra["weapons"] = Events().Tools();
    extra["source"] = change.source;
  }
  extra["number"] = Number();
  extra["time"] = EventTime();
  // The sign is lost in `numbers` and shows only in the name: spending 1 of 3 tickets sends {1, 3}
  // as an outcome.
  Send(!isTicket ? "valentine_heart_income"
       : isGain  ? "valentine_tickets_income"
                 : "valentine_tickets_outcome",
       numbers, extra);
}

}  // namespace game::live_events
