#include "features/grand_opening/Reports.h"

#include <fmt/core.h>

#include "core/Saved.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/App.h"
#include "engine/data/Records.h"
#include "features/grand_opening/CascadingAwardsService.h"
#include "kit/Kit.h"

namespace game::grand_opening::reports {

namespace {

/// Field by field what the publisher knows; each report leaves out what it doesn't tell.
struct Record {
  engine::OrderedMap<std::string, int> numbers;
  engine::OrderedMap<std::string, std::string> texts;

  std::string ToText() const {
    std::string text;
    for (const auto& [name, value] : numbers) text += fmt::format("{}\"{}\":{}", text.empty() ? "" : ",", name, value);
    for (const auto& [name, value] : texts) {
      text += fmt::format("{}\"{}\":{}", text.empty() ? "" : ",", name, engine::ToJson(value));
    }
    return "{" + text + "}";
  }
};

kit::Publisher& Publisher() { return kit::Kit::Get().publisher; }
int Number() { return Saved<int>("CascadingEventNumberKey").Get(); }

/// "3.00:00:00_5": how long the event lasts, and in which of its hours this happens.
std::string TimeText(const CascadingAwardsService& event) {
  const int minutes = Remote().CascadingEventTimeInMinutes, days = minutes / 1440;
  const auto length = engine::TimeSpan::FromMinutes(minutes);
  const int hour = static_cast<int>((length - event.TimeLeft()).TotalHours()) + 1;
  const std::string front = days > 0 ? fmt::format("{}.", days) : "";
  return fmt::format("{}{:02}:{:02}:00_{}", front, minutes / 60 % 24, minutes % 60, hour);
}

Record Start(const CascadingAwardsService& event) {
  return {{{"total_stage", event.StageCount()}}, {{"time", TimeText(event)}}};
}

std::string KindText(UpgradeEventType kind, int level) {
  using enum UpgradeEventType;
  if (kind == None) return "hard";
  if (kind == Room) return level == 1 ? "room" : "room_grade2";
  if (kind == RoomRw) return "room_grade2_rw";
  return kind == RoomHard ? "room_grade2_hc" : "other";
}

void ReportEvent(const char* name, const CascadingAwardsService& event, const char* source, const char* how) {
  Record record = Start(event);
  record.numbers["cascade"] = Number();
  record.numbers["stage"] = event.CurrentStage() + 2;
  record.numbers["points"] = event.TokenCount();
  record.numbers["total_points"] = event.NeededTokens();
  record.numbers["premium_track"] = event.IsTrackBought();
  record.texts["source"] = source;
  record.texts["how"] = how;
  Publisher().Track(name, {}, {record.ToText()});
}

Record Describe(const CascadingAwardsService& event, const RewardItem& item) {
  Record record = Start(event);
  int cost = 0;
  for (int slot = 0; slot <= item.slot; ++slot) cost += event.Config().stages[slot].cost;
  record.numbers["stage"] = item.slot + 1;
  record.numbers["total_points"] = cost;
  record.numbers["premium_unlock"] = event.IsTrackBought();
  record.numbers["premium"] = item.track == Track::Pro;
  const auto& rewards = event.Config().stages[item.slot].On(item.track);
  record.texts["reward_type"] = rewards.IsEmpty() ? "" : rewards.begin()->first;
  record.numbers["reward_amount"] = rewards.IsEmpty() ? 0 : static_cast<int>(rewards.begin()->second);
  return record;
}

}  // namespace

void Started(const CascadingAwardsService& event) {
  const std::string text = fmt::format("{}_{}", Number(), event.StageCount());
  Publisher().Track("cascade_unlock", {Remote().CascadingEventTimeInMinutes / 60, 0}, {text});
}

void Opened(const CascadingAwardsService& event) { ReportEvent("cascade_open", event, "user", ""); }
void Ended(const CascadingAwardsService& event) { ReportEvent("cascade_end", event, "", "time"); }

void StageOpened(const CascadingAwardsService& event, const RewardItem& item) {
  Publisher().Track("cascade_reward_available", {}, {Describe(event, item).ToText()});
}

void TokensAdded(const CascadingAwardsService& event, UpgradeEventType kind, int level, int count) {
  Record record = Start(event);
  record.numbers["stage"] = event.CurrentStage() + 2;
  record.numbers["points"] = event.TokenCount();
  record.texts["source"] = KindText(kind, level);
  Publisher().Track("points_income", {count, event.TokenCount() + count}, {record.ToText()});
}

void StageSkipped(const CascadingAwardsService& event) {
  Record record = Start(event);
  record.numbers["stage"] = event.CurrentStage() + 2;
  record.numbers["premium_unlock"] = event.IsTrackBought();
  Publisher().Track("skip_stage", {event.TokenCount(), event.NeededTokens()}, {record.ToText()});
}

void TrackBought(const CascadingAwardsService& event) {
  Record record = Start(event);
  record.texts["source"] = KindText(UpgradeEventType::None, 0);
  Publisher().Track("cascade_premium_unlock", {Number(), event.CurrentStage()}, {record.ToText()});
}

void Taken(const CascadingAwardsService& event, const RewardItem& item, bool isAtEnd) {
  Record record = Describe(event, item);
  record.numbers["end_popup"] = isAtEnd;
  record.numbers["skip_points"] = item.skipedCost > 0;
  record.numbers["skip_hard"] = item.skipedCost;
  Publisher().Track("cascade_reward_get", {}, {record.ToText()});
}

}  // namespace game::grand_opening::reports
