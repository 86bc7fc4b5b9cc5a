/*
 * Turns what happens in the grand opening into records for the publisher. Each public function
 * reads the event as it stands at the call, packs the facts into a JSON text and sends it under a
 * fixed name; Describe instead returns a short summary for reports made elsewhere. Nothing is
 * stored here, so the moment of the call decides which stage and how many tokens a record shows.
 * The small helpers keep stage numbers, costs and times alike across the records.
 */
#include "features/grand_opening/Reports.h"

#include <nlohmann/json.hpp>

#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/TransportType.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "kit/Kit.h"

namespace game::grand_opening::reports {

namespace {

using engine::Json;

kit::Publisher& Publisher() { return kit::Kit::Get().publisher; }
int Number() { return Saved<int>("CascadingEventNumberKey").Get(); }
// CurrentStage also serves as an index into the stages of the config, so it counts from 0. Index 0
// gives 2 here, the stage after it when counting from 1, as RewardRecord does.
int StageAhead(const CascadingAwardsService& event) { return event.CurrentStage() + 2; }
/// Zero while the event is switched off, since the store may still deliver the golden track then.
int CostOfStage(const CascadingAwardsService& event) {
  return event.IsEnabled() ? event.Config().stages[event.CurrentStage()].cost : 0;
}
int Flag(bool isSet) { return isSet ? 1 : 0; }

/// "3.00:00:00_5": how long the event lasts, and in which hour since its beginning this happens.
std::string TimeText(const CascadingAwardsService& event) {
  // 1530 minutes are 1 day, 1 hour and 30 minutes, written as "1.01:30:00". With 90 minutes the
  // part for days is left out: "01:30:00".
  const int minutes = Remote().CascadingEventTimeInMinutes, days = minutes / 1440;
  // The cast drops the fraction and the hours count from 1, so 4 hours and 20 minutes after the
  // beginning is hour 5.
  const int hour = static_cast<int>(event.TimePassed().TotalHours()) + 1;
  const std::string front = days > 0 ? fmt::format("{}.", days) : "";
  return fmt::format("{}{:02}:{:02}:00_{}", front, minutes / 60 % 24, minutes % 60, hour);
}

std::string KindText(UpgradeEventType kind, int level) {
  using enum UpgradeEventType;
  // The level matters only for free rooms and for staff, where everything but level 1 counts as
  // the second grade. None stands for tokens without a purchase in the hotel, as when the track is
  // bought. Kinds not listed, such as CascadingEndGame from the paid zones, end up as "other".
  switch (kind) {
    case None: return "hard";
    case Room: return level == 1 ? "room" : "room_grade2";
    case RoomRw: return "room_grade2_rw";
    case RoomHard: return "room_grade2_hc";
    case Zone: return "zone";
    case Toilet: return "toilet";
    case Cleaner:
    case Reception:
    case Parker:
    case PoolCleaner:
    case Barman: return level == 1 ? "worker" : "worker2";
    default: return "other";
  }
}

void TellEvent(const char* name, const CascadingAwardsService& event, const char* source, const char* how) {
  const Json record = {{"source", source},
                       {"cascade", Number()},
                       {"total_stage", event.StageCount()},
                       {"time", TimeText(event)},
                       {"stage", StageAhead(event)},
                       {"total_points", CostOfStage(event)},
                       {"points", event.TokenCount()},
                       {"premium_track", Flag(event.IsTrackBought())},
                       {"how", how}};
  // The whole record travels as one text; the list of numbers stays empty.
  Publisher().Track(name, {}, {record.dump()});
}

std::string TokenRecord(const CascadingAwardsService& event, const std::string& source) {
  return Json{{"total_stage", event.StageCount()},  {"time", TimeText(event)},
              {"stage", StageAhead(event)},         {"points", event.TokenCount()},
              {"total_points", CostOfStage(event)}, {"source", source}}
      .dump();
}

Json RewardRecord(const CascadingAwardsService& event, const RewardItem& item, const game::Rewards& rewards) {
  int cost = 0;
  // Adds up the costs from the first stage to this one: with costs 10, 20 and 30, the reward in
  // slot 2 reports 60.
  for (int slot = 0; slot <= item.slot; ++slot) cost += event.Config().stages[slot].cost;
  // Only the first entry of a bundle is reported, and an empty bundle has an empty type.
  const std::string type = rewards.IsEmpty() ? "" : rewards.begin()->first;
  // An amount is given for currencies and vehicles; any other kind of prize reports 0.
  const bool isCounted = engine::FromName<Currency>(type) || engine::FromName<TransportType>(type);
  return {{"total_stage", event.StageCount()},
          {"time", TimeText(event)},
          {"stage", item.slot + 1},
          {"total_points", cost},
          {"source", nullptr},
          {"premium_unlock", Flag(event.IsTrackBought())},
          {"reward_type", type},
          {"premium", Flag(item.track == Track::Pro)},
          {"reward_amount", isCounted ? static_cast<int>(rewards.begin()->second) : 0}};
}

}  // namespace

std::optional<ReportTraits::Opening> Describe() {
  // Asks the locator and not Event(), because a report may be made when there is no service; the
  // null check has to come before IsEnabled.
  const auto* event = ServiceLocator<CascadingAwardsService>::Get();
  if (!event || !event->IsEnabled()) return std::nullopt;
  return ReportTraits::Opening{event->State() == EventState::InProgress, Number(), StageAhead(*event)};
}

void Started(const CascadingAwardsService& event) {
  // Whole hours: a length of 90 minutes is sent as 1.
  Publisher().Track("cascade_unlock", {Remote().CascadingEventTimeInMinutes / 60, 0},
                    {fmt::format("{}_{}", Number(), event.StageCount())});
  // The first stage opens together with the event, so its reward is reported at once. The event
  // must have at least one reward by now, as front() needs one.
  StageOpened(event, event.Rewards().front());
}

void Opened(const CascadingAwardsService& event) { TellEvent("cascade_open", event, "user", ""); }
void Ended(const CascadingAwardsService& event) { TellEvent("cascade_end", event, "", "time"); }

void StageOpened(const CascadingAwardsService& event, const RewardItem& item) {
  Publisher().Track("cascade_reward_available", {}, {RewardRecord(event, item, event.ContentOf(item)).dump()});
}

void TokensAdded(const CascadingAwardsService& event, UpgradeEventType kind, int level, int count) {
  // The second number is the total after the gain, so this has to be called before the event adds
  // the tokens. With 7 tokens and 5 more it sends 5 and 12, while "points" in the record still
  // says 7.
  Publisher().Track("points_income", {count, event.TokenCount() + count}, {TokenRecord(event, KindText(kind, level))});
}

void StageSkipped(const CascadingAwardsService& event) {
  const Json record = {{"total_stage", event.StageCount()},
                       {"time", TimeText(event)},
                       {"stage", StageAhead(event)},
                       {"premium_unlock", Flag(event.IsTrackBought())}};
  // Sends the tokens at hand and the tokens needed as they are at the call.
  Publisher().Track("skip_stage", {event.TokenCount(), event.NeededTokens()}, {record.dump()});
}

void TrackBought(const CascadingAwardsService& event) {
  Publisher().Track("cascade_premium_unlock", {Number(), event.CurrentStage()},
                    {TokenRecord(event, KindText(UpgradeEventType::None, 0))});
}

void Taken(const CascadingAwardsService& event, const RewardItem& item, const game::Rewards& paid, bool isAtEnd) {
  // Built from what was really paid, while StageOpened describes the content the event names for
  // the item.
  Json record = RewardRecord(event, item, paid);
  record["end_popup"] = Flag(isAtEnd);
  // Derived from the cost in the item: a cost of 0 means that the stage was reached without paying
  // to skip.
  record["skip_points"] = Flag(item.skipedCost > 0);
  record["skip_hard"] = item.skipedCost;
  Publisher().Track("cascade_reward_get", {}, {record.dump()});
}

}  // namespace game::grand_opening::reports
