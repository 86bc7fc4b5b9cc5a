/*
 * Shows the week of gifts and the bar of extra prizes, and lets the player take today's gift,
 * doubled if he chooses that button. Show fills the cells and the bar from RewardsMarathon, which
 * holds the record and the rewards. Claim reads what it needs from that record, has the gift
 * granted, and then plays the result through the same cells and bar. An extra prize is handed to a
 * popup of its own.
 */
#include "features/gift_a_day/MarathonPopup.h"

#include <algorithm>

#include "core/Today.h"
#include "engine/App.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Rectangle.h"
#include "hotel/GameSession.h"
#include "hotel/hud/Ads.h"
#include "hotel/hud/MoneyCounter.h"
#include "hotel/hud/RewardCell.h"
#include "hotel/hud/RewardClaimPopup.h"
#include "hotel/hud/TopPanel.h"
#include "kit/Kit.h"
#include "ui/Feedback.h"
#include "ui/PopIn.h"
#include "ui/PrizeState.h"

namespace game::gift_a_day {

namespace {

constexpr auto kPlace = CurrencyPlacementType::RewardsMarathon;
constexpr float kToolTipSeconds = 3;

void Hop(engine::Node& node) {
  engine::Sequence hop;
  hop.Append(engine::ScaleTo(node, 1.4f, 0.3f)).Append(engine::ScaleTo(node, 1, 0.3f)).Link(node);
}

/// Fills as many cells as there are rewards, and hides the others.
void Fill(const std::vector<engine::Ref<RewardCell>>& cells, const Rewards& rewards) {
  // Rewards and cells are walked together, so rewards beyond the last cell are not shown.
  auto next = rewards.begin();
  for (const auto& cell : cells) {
    const bool isUsed = next != rewards.end();
    cell->GetNode().SetActive(isUsed);
    if (!isUsed) continue;
    cell->Initialize(next->first, next->second, kPlace);
    ++next;
  }
}

}  // namespace

// --- A day ---

void DayReward::Describe(engine::Fields<DayReward>& fields) {
  using T = DayReward;
  fields.Add<&T::day>("day").Required().Add<&T::title>("title").Add<&T::taken>("taken").Add<&T::rewards>("rewards");
}

void DayReward::Show(const Rewards& gift, int today, bool isTaken) {
  title->SetValue("ui_day"_text, LocalizedText::NumberParams{day});
  Fill(rewards, gift);
  // Kept in the order in which Fill hands out the cells, because IconOf uses a name's position as
  // the index of its cell.
  _names.clear();
  for (const auto& [name, count] : gift) _names.push_back(name);
  // With today at 3, day 2 is taken and day 4 lies ahead; day 3 is ready until its gift has been
  // taken.
  const bool isOver = day < today || (day == today && isTaken);
  ShowState(GetNode().Need<engine::Image>(), isOver         ? PrizeState::Taken
                                             : day == today ? PrizeState::Ready
                                                            : PrizeState::Ahead);
  taken->SetActive(isOver);
}

void DayReward::Double(const Rewards& gift) {
  // Works on a copy, so the caller's rewards stay single. The names and their order do not change,
  // so _names still fits the cells.
  Rewards doubled = gift;
  for (auto& [name, count] : doubled) count *= 2;
  Fill(rewards, doubled);
  for (const auto& cell : rewards) Hop(cell->GetNode());
}

void DayReward::Take() {
  ShowState(GetNode().Need<engine::Image>(), PrizeState::Taken);
  // The mark follows the change of colour by half a second, so that the two are seen one after the
  // other.
  engine::CallAfter(*this, 0.5f, [this] {
    taken->SetActive(true);
    Hop(*taken);
  });
}

engine::Ref<engine::Node> DayReward::IconOf(const std::string& reward) const {
  // A reward whose position lies past the last cell gets the node of the whole day instead.
  const auto place = std::ranges::find(_names, reward) - _names.begin();
  return place < std::ssize(rewards) ? engine::Ref(rewards[place]->IconRoot()) : engine::Ref(GetNode());
}

// --- An extra prize ---

void ProgressRewardIcon::Describe(engine::Fields<ProgressRewardIcon>& fields) {
  using T = ProgressRewardIcon;
  fields.Add<&T::icon>("icon").Add<&T::number>("number").Add<&T::taken>("taken");
}

void ProgressRewardIcon::Show(const Rewards& prize, int step, int progress) {
  _step = step;
  // Only the first reward is pictured; the tooltip shows the others. An empty prize leaves the
  // icon as it was.
  if (!prize.IsEmpty()) icon->Show(FindReward(prize.begin()->first)->picture(kPlace));
  number->text = std::to_string(step);
  const bool isTaken = step <= progress;
  ShowState(GetNode().Need<engine::Image>(), isTaken ? PrizeState::Taken : PrizeState::Ahead);
  taken->SetActive(isTaken);
}

// --- The popup ---

void RewardsMarathonPopup::Describe(engine::Fields<RewardsMarathonPopup>& fields) {
  using T = RewardsMarathonPopup;
  fields.Inherit<PopupBase>().Add<&T::_topPanel>("topPanel").Add<&T::_timer>("timer").Add<&T::_bar>("bar");
  fields.Add<&T::_calendarValue>("calendarValue").Add<&T::_step>("step").Add<&T::_toolTip>("toolTip");
  fields.Add<&T::_toolTipRewards>("toolTipRewards").Add<&T::_buttons>("buttons").Add<&T::_text>("text");
  fields.Add<&T::_claim>("claim").Add<&T::_double>("double").Add<&T::_calendar>("calendar");
}

void RewardsMarathonPopup::OnCreated() {
  PopupBase::OnCreated();
  _claim->onClick.Add({*this, [this] { Claim(false).Detach(); }});
  _double->onClick.Add({*this, [this](SimpleButton&) { Claim(true).Detach(); }});
}

void RewardsMarathonPopup::Show(const ShowGifts&) {
  The<RewardsMarathon>().Tell(GiftNews::Opened);
  _topPanel->Initialize(The<GameSession>());
  _topPanel->EnableCurrencyCounters(false);
  // Passed as a function, so that the remaining time can be worked out again while the popup is
  // open.
  _timer->Initialize([] { return Tomorrow() - Now(kGiftDay); });
  const auto& marathon = The<RewardsMarathon>();
  _double->Initialize(nullptr, Ads::AD_DAILY_MARATHON);
  // The lesson reads this node's state through RewardDoubleIsOn to choose its text, so the state
  // must be set here even when doubling is not possible.
  _double->GetNode().SetActive(marathon.CanDouble());
  if (marathon.CanDouble()) kit::Kit::Get().publisher.TrackRewardedOfferShown(Ads::AD_DAILY_MARATHON);
  // ShowSteps must run before ShowProgress, which marks the icons that ShowSteps creates. The
  // duration of 0 puts the bar in place without a visible run.
  ShowDays();
  ShowSteps();
  ShowProgress(marathon.Record().MarathonProgressValue, 0);
}

void RewardsMarathonPopup::Deinitialize() { _topPanel->Deinitialize(); }

void RewardsMarathonPopup::ShowDays() {
  const auto& marathon = The<RewardsMarathon>();
  for (DayReward* day : GetNode().GetAllBelow<DayReward>(true)) {
    // Today's gift is shown as not taken; Claim changes the cell later through Take.
    day->Show(marathon.GiftOf(day->day), marathon.Record().CurrentRewardDay, false);
  }
}

void RewardsMarathonPopup::ShowSteps() {
  const float width = _bar->GetNode().Need<engine::Rectangle>().Size().x;
  for (const auto& prize : The<RewardsMarathon>().Data().steps) {
    auto& step = Create<ProgressRewardIcon>(_step, _bar->GetNode());
    // Places run from the middle of the bar. With a bar 600 wide and an icon 60 wide, prize 30
    // sits at 570 - 300 = 270, so its right edge meets the bar's end at 300, and prize 15 sits at
    // 285 - 300 = -15.
    const float part = static_cast<float>(prize.day) / kSteps;
    auto& place = step.GetNode().Need<engine::Rectangle>();
    // aligns the last icon with the end of the bar
    place.SetPosition({part * (width - place.Size().x / 2) - width / 2, 0});
    // The handler keeps a reference to the icon, which is valid because the button sits on the
    // icon's own node.
    step.GetNode().Need<engine::Button>().onClick.Add({*this, [this, &step] { OpenToolTip(step); }});
    // Progress 0 is only a start; ShowProgress sets the real state of each icon.
    step.Show(The<RewardsMarathon>().PrizeOf(prize.day), prize.day, 0);
    _steps.emplace_back(step);
  }
}

void RewardsMarathonPopup::ShowProgress(int progress, float seconds) {
  _calendarValue->text = fmt::format("{}/{}", progress, kSteps);
  // The bar runs from its present value to the new share, such as 15 / 30 = 0.5, while the number
  // above and the icons below change at once.
  engine::TweenFloat(_bar->Value(), static_cast<float>(progress) / kSteps, seconds, [this](float now) {
    _bar->SetValue(now);
  }).Link(*_bar);
  for (const auto& step : _steps) step->Show(The<RewardsMarathon>().PrizeOf(step->Step()), step->Step(), progress);
}

DayReward& RewardsMarathonPopup::Today() const {
  for (DayReward* day : GetNode().GetAllBelow<DayReward>(true)) {
    // Each cell carries its day from the prefab's fields, so one of them must match the record, or
    // Today throws.
    if (day->day == The<RewardsMarathon>().Record().CurrentRewardDay) return *day;
  }
  throw std::runtime_error("the popup has no cell for today's gift");
}

engine::Task<> RewardsMarathonPopup::Claim(bool isDoubled) {
  auto& marathon = The<RewardsMarathon>();
  // Both buttons lead here, and a press when no gift is due must not grant another one.
  if (!marathon.IsDue()) co_return;
  DayReward& today = Today();
  // The step, the cell and isFirst are read before the gift is granted, since granting it moves
  // the record on: afterwards the gift would no longer count as the first.
  const int step = marathon.Record().MarathonProgressValue + 1;
  const bool isFirst = marathon.IsFirst();
  if (isDoubled) today.Double(marathon.GiftOf(today.day));
  // Must come before the claim, so that the counters already know what to hold back when the money
  // arrives.
  for (const auto& [name, count] : marathon.PrizeOf(step)) Withhold(name, count);
  const Rewards prize = marathon.Claim(isDoubled, [&today](const std::string& name) { return today.IconOf(name); });
  AnswerWith(true);
  // The prize's popup waits until this one has closed, even if the player closes it before the progress is shown.
  if (!prize.IsEmpty()) Ask(GrantedRewards{.rewards = prize, .titleTextKey = "ui_title_reward_window_default"_text});
  for (const auto& button : _buttons->Children()) button->SetActive(false);  // the empty row keeps the card's height
  _text->SetValue("tutorial_marathon_step_2"_text);
  PlaySound(SoundType::reward_highlight);
  today.Take();
  co_await engine::Seconds(1.5);
  PlaySound(SoundType::arrival_points);
  ShowProgress(step, 0.5f);
  Hop(*_calendar);
  if (isFirst) {  // a new player has as long as he likes to read that the next gift comes tomorrow
    // Added only now, 1.5 seconds after the claim, so the press that took the gift does not close
    // the popup. Later gifts close it by themselves one second after the progress is shown.
    engine::App::Get().interface.onPressed.Add({*this, [this](engine::TouchTarget*) { Close(); }});
    co_return;
  }
  co_await engine::Seconds(1);
  Close();
}

/// Keeps an extra prize out of this popup's money counter: the prize has a popup of its own, which counts it up.
void RewardsMarathonPopup::Withhold(const std::string& reward, float count) const {
  // A reward that is no currency, or whose currency has no counter in the panel, needs no holding
  // back.
  const auto currency = engine::FromName<Currency>(reward);
  MoneyCounter* counter = currency ? _topPanel->CounterOf(*currency) : nullptr;
  if (counter) counter->Withhold(count);
}

/// Opens below the bar, so that the title stays visible.
void RewardsMarathonPopup::OpenToolTip(const ProgressRewardIcon& step) {
  Fill(_toolTipRewards, The<RewardsMarathon>().PrizeOf(step.Step()));
  _toolTip->SetActive(true);
  engine::vec3 place = _toolTip->Position();
  // Only the horizontal place follows the icon; the height stays as laid out in the popup.
  place.x = step.GetNode().Position().x;
  _toolTip->SetPosition(place);
  _toolTip->SetLocalScale(0.0f);
  engine::ScaleTo(*_toolTip, 1, 0.15f);
  PlaySound(SoundType::tooltip_open);
  // Ends the countdown of an earlier tap. With taps at 0 and 2 seconds the tooltip closes at 5;
  // without this the first countdown would hide it at 3.
  _toolTipEnd.Kill();
  _toolTipEnd = engine::CallAfter(*this, kToolTipSeconds, [this] { _toolTip->SetActive(false); });
}

}  // namespace game::gift_a_day
