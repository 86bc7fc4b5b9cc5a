/*
 * Runs the event's goals, from noticing that one is reached to paying its prize, and draws them as
 * a ladder. The record holds two marks for each goal: one that it was announced, one that it was
 * claimed. WatchGoals follows the points and sets the alert, ClaimGoal pays on a tap, and
 * GoalsPart fills in the goals and settles what was left unclaimed. GoalsPage builds the rows,
 * which read their state from the record by index, so the order of goals there must not change
 * while the page exists.
 */
#include "features/live_events/goals/Goals.h"

#include <algorithm>

#include "core/Disposable.h"
#include "core/NumberFormat.h"
#include "economy/Wallet.h"
#include "economy/balance/SkinsConfig.h"
#include "engine/App.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "features/live_events/Reports.h"
#include "hotel/GameSession.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"

namespace game::live_events {

namespace {

// Names the source of the prize both for a claim and for what is owed at the end.
constexpr const char* kPlace = "goal_reward";

std::string NameOf(const Goal& goal) { return "goal " + std::to_string(goal.points); }

void ShowReady() {
  const auto& goals = Events().Record().goals;
  // the days of the heart have no goals: `WatchHearts` sets the alert
  if (Events().IsInProcess() && goals.empty()) return;
  // Outside an event this sets the alert to false, whatever the goals say.
  Events().hasAlert.SetValue(Events().IsInProcess() && std::ranges::any_of(goals, [](const auto& goal) {
                               return !goal.isClaimed && IsReached(goal);
                             }));
}

/// Announces the goals that were reached since the last check.
void Check() {
  // The goals are copied before the edit sets their marks, since afterwards they couldn't be told
  // from those announced earlier.
  std::vector<Goal> reached;
  for (const auto& goal : Events().Record().goals) {
    if (!goal.isFirstTimeReached && IsReached(goal)) reached.push_back(goal.goal);
  }
  if (!reached.empty()) {
    Events().Edit([](ModularEventsSaveData& record) {
      // A mark that is set stays set, so no goal is announced twice.
      for (auto& goal : record.goals) goal.isFirstTimeReached = goal.isFirstTimeReached || IsReached(goal);
    });
    for (const Goal& goal : reached) {
      TellPrize(NameOf(goal), PrizeStep::Earned);
      ReportGoal("goals_reward_available", goal);
    }
  }
  ShowReady();
}

}  // namespace

// Reaching the exact number is enough: 50 points reach a goal of 50.
bool IsReached(const PersonalGoalsInfo& goal) { return Events().VictoryPoints() >= goal.goal.points; }

// Never returns: each round of the outer loop waits for one event and follows it to its end.
engine::Task<> WatchGoals(GameSession&) {
  for (;;) {
    co_await engine::Until([] { return Events().IsInProcess(); });
    int known = -1;
    while (Events().IsInProcess()) {
      if (std::exchange(known, Events().VictoryPoints()) != known) Check();
      co_await engine::NextUpdate();
    }
    // The event is over here, so this takes the alert away.
    ShowReady();
  }
}

/// The prize and the note that it was claimed get into the same save.
void ClaimGoal(std::size_t index) {
  const auto& goals = Events().Record().goals;
  // A wrong index, a second tap or a goal not yet reached changes nothing.
  if (index >= goals.size() || goals[index].isClaimed || !IsReached(goals[index])) return;
  // Copied, because the edit below changes the record that `goals` refers to.
  const Goal goal = goals[index].goal;
  // Worked out before the prizes are handed over, as a costume just received would count as owned
  // and be missing from the window.
  const Rewards prizes = WithoutOwned(goal.prizes);
  Events().Edit([index](ModularEventsSaveData& record) { record.goals[index].isClaimed = true; });
  Hand(prizes, {.place = kPlace}).Detach();
  TellPrize(NameOf(goal), PrizeStep::Paid);
  ReportGoal("goals_reward_get", goal);
  ShowReady();
  // If the player owned everything already, the goal is still claimed, but there is nothing to
  // show.
  if (prizes.IsEmpty()) return;
  Ask(GrantedRewards{.rewards = prizes, .titleTextKey = "ui_title_reward_window_default"_text}, Opening::InsteadOf);
}

EventPart GoalsPart() {
  return {[](LiveEventRecord& event, const EventKind& kind) {
            const auto isKnown = [](const PersonalGoalsInfo& each) { return each.goal.points > 0; };
            // Goals that are already filled in stay as they are, so progress survives even if the
            // event's kind now lists others. Entries with 0 points count as not filled in.
            if (std::ranges::any_of(event.goals, isKnown)) return;
            event.goals.resize(kind.goals.size());
            for (std::size_t i = 0; i < kind.goals.size(); ++i) event.goals[i].goal = kind.goals[i];
          },
          [](LiveEventRecord& event, Owed& owed) {
            for (PersonalGoalsInfo& goal : event.goals) {
              // Only goals that were reached but never claimed are paid here; marking them keeps
              // them from being paid again.
              if (goal.isClaimed || !IsReached(goal)) continue;
              goal.isClaimed = true;
              // Check may not have announced this goal yet, and a prize is told as earned before
              // it is told as paid.
              if (!goal.isFirstTimeReached) TellPrize(NameOf(goal.goal), PrizeStep::Earned);
              TellPrize(NameOf(goal.goal), PrizeStep::Paid);
              ReportGoal("goals_reward_get", goal.goal);
              // Prizes of several goals gather under one place.
              Owe(goal.goal.prizes, owed[kPlace]);
            }
          }};
}

// --- A step ---

void GoalRow::Describe(engine::Fields<GoalRow>& fields) {
  using T = GoalRow;
  fields.Add<&T::_card>("card").Add<&T::_badge>("badge").Add<&T::_prize>("prize");
  fields.Add<&T::_amount>("amount").Add<&T::_points>("points").Add<&T::_number>("number").Add<&T::_check>("check");
  fields.Add<&T::_emblem>("emblem").Add<&T::_collect>("collect");
  fields.Add<&T::_bonus>("bonus").Add<&T::_timer>("timer");
}

void GoalRow::OnCreated() {
  _collect->onClick.Add({*this, [this] { Collect(); }});
}

void GoalRow::Initialize(std::size_t index) {
  _index = index;
  const auto& goal = Events().Record().goals.at(index);
  _points->text = std::to_string(goal.goal.points);
  if (_number) _number->text = std::to_string(index + 1);
  // A claimed goal lists its prizes in full, since a costume won there is now owned and would be
  // filtered out. An unclaimed one shows just what the player would still get.
  const Rewards prizes = goal.isClaimed ? goal.goal.prizes : WithoutOwned(goal.goal.prizes);
  if (prizes.IsEmpty()) return;
  // A row has room for one picture, so only the first prize is shown.
  const auto& [name, count] = *prizes.begin();
  if (const RewardKind* kind = FindReward(name)) {
    _prize->Show(kind->picture(CurrencyPlacementType::BattlePassPopup));
    _amount->text = kind->isOwned ? "" : kind->amount(count);  // a costume is known by its picture
  }
  // The bonus, the timer and the number are optional: a prefab without them leaves the references
  // empty.
  if (_bonus) ShowBonus(prizes);
  if (_timer) _timer->Initialize([] { return Events().TimeLeft(); });
}

/// Shows how much more money the player earns in the costume.
void GoalRow::ShowBonus(const Rewards& prizes) {
  const CharacterSkinData* skin = The<SkinsConfig>().GetSkinData(SkinIn(prizes));
  const bool hasBonus = skin && skin->moneyBoost > 0;
  // The parent is switched, so that whatever frames the text goes with it.
  _bonus->GetNode().Parent()->SetActive(hasBonus);
  if (hasBonus) _bonus->text = "+" + ToShortDecimal(skin->moneyBoost) + "%";
}

void GoalRow::Refresh() {
  const auto& goals = Events().Record().goals;
  if (_index >= goals.size()) return;
  // The two states exclude each other, and a row with neither is still to be reached. So exactly
  // one of the check, the collect button and the emblem is visible.
  const bool isClaimed = goals[_index].isClaimed, isReady = !isClaimed && IsReached(goals[_index]);
  const auto paint = [](const engine::Ref<engine::Image>& image, const char* color, const char* edge) {
    image->color = engine::Color::FromHex(color);
    image->edge = engine::Color::FromHex(edge);
  };
  // A row still to be reached keeps the card colours of its prefab.
  if (isClaimed) paint(_card, "#E2F8E4", "#9BE3A8");
  if (isReady) paint(_card, "#FFF0BE", "#FFB300");
  if (_badge) paint(_badge, isClaimed || isReady ? "#34BC55" : "#FFFFFF", isClaimed || isReady ? "#FFFFFF" : "#D9CBB5");
  if (_number) _number->color = engine::Color::FromHex(isClaimed || isReady ? "#FFFFFF" : "#8A7F92");
  _prize->color.a = isClaimed ? 0.5f : 1;
  _check->SetActive(isClaimed);
  _collect->GetNode().SetActive(isReady);
  _emblem->SetActive(!isClaimed && !isReady);
}

void GoalRow::Collect() {
  PlaySound(SoundType::reward_highlight);
  ClaimGoal(_index);
  // Reads the record again, so the row turns to claimed only if ClaimGoal accepted it.
  Refresh();
}

// --- The ladder ---

void GoalsPage::Describe(engine::Fields<GoalsPage>& fields) {
  using T = GoalsPage;
  fields.Inherit<TabContent>().Add<&T::_row>("row").Add<&T::_grandPrize>("grandPrize").Add<&T::_scroll>("scroll");
  fields.Add<&T::_rows>("rows").Add<&T::_rail>("rail").Add<&T::_sign>("sign").Add<&T::_points>("points");
}

void GoalsPage::OnEnabled() {
  // The rows are built once and kept when the page is enabled again.
  if (_rows->GetAllBelow<GoalRow>(true).empty()) {
    const auto& goals = Events().Record().goals;
    // Runs downwards, so the highest goal becomes the first row: with 3 goals the order is 2, 1,
    // 0. Goal 2 gets the grand prize's prefab.
    for (std::size_t i = goals.size(); i-- > 0;) {
      Create<GoalRow>(i + 1 == goals.size() ? _grandPrize : _row, *_rows).Initialize(i);
    }
    _sign->SetSiblingIndex(static_cast<int>(_rows->Children().size()));  // drawn above the badges
  }
  TabContent::OnEnabled();
  // Put off until the rows can be laid out, and free of the time scale, so that it also works
  // while the game stands still.
  engine::CallAfter(*this, 0, [this] { GoHere(); }).IgnoreTimeScale();
  ReportGoalsOpened();
}

void GoalsPage::UpdateState() {
  for (GoalRow* row : _rows->GetAllBelow<GoalRow>(true)) row->Refresh();
  _points->text = std::to_string(Events().VictoryPoints());
}

/// Scrolls to the player's points, once the page is laid out.
void GoalsPage::GoHere() {
  // Positions and sizes are read below, so the layout must be up to date first.
  engine::App::Get().interface.LayOutNow(GetNode());
  ShowRail();
  const float window = _scroll->GetNode().Need<engine::Rectangle>().Size().y;
  const float sign = -_sign->LocalPosition().y;
  // Puts the sign in the middle of the window as far as the ends allow: a sign 1000 down in a
  // window of 600 gives an offset of 700.
  _scroll->SetOffset(std::clamp(sign - window / 2, 0.0f, _scroll->LargestOffset()));
}

/// Between two steps the rail rises in proportion to the points; the sign at its top keeps clear of the steps' own
/// numbers.
void GoalsPage::ShowRail() {
  constexpr float kClear = 92;
  const auto rows = _rows->GetAllBelow<GoalRow>(true);  // the highest first
  const auto& goals = Events().Record().goals;
  if (rows.empty() || rows.size() != goals.size()) return;
  // Rows run from the highest goal to the lowest, goals the other way: with 5 rows, goal 0 is
  // rows[4].
  const auto heightOf = [&](std::size_t goal) { return rows[rows.size() - 1 - goal]->GetNode().LocalPosition().y; };
  const float bottom = -_rows->Need<engine::Rectangle>().Size().y;
  const auto points = static_cast<float>(Events().VictoryPoints());
  float height = bottom, before = 0;
  for (std::size_t i = 0; i < goals.size(); ++i) {
    const auto needed = static_cast<float>(goals[i].goal.points);
    // With steps at 20 and 60 points, 30 points pass the first in full and give (30 - 20) / 40 =
    // 0.25 of the way to the second. A step that needs no more than the one before counts as
    // passed, which also avoids dividing by zero.
    const float share = needed > before ? std::clamp((points - before) / (needed - before), 0.0f, 1.0f) : 1;
    const float from = height, to = heightOf(i);
    height = from + (to - from) * share;
    if (share < 1) {
      // Keeps 92 above the step already passed and 92 below the next one. Where the steps are too
      // close for both, the distance to the next one wins. Before the first step there is no
      // number below to avoid.
      height = std::min(std::max(height, i > 0 ? from + kClear : from), to - kClear);
      break;
    }
    before = needed;
  }
  // Heights are negative, measured down from the top of the rows, so the rail's length is the
  // difference from the bottom.
  _rail->Need<engine::Rectangle>().SetHeight(height - bottom);
  _sign->SetLocalPosition({_sign->LocalPosition().x, height, 0});
  // The sign goes once the last goal is reached. `back` is valid here, since there are rows and as
  // many goals.
  _sign->SetActive(points < static_cast<float>(goals.back().goal.points));
}

}  // namespace game::live_events
