#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "features/gift_a_day/RewardsMarathon.h"
#include "hotel/hud/RewardedButton.h"
#include "ui/Popup.h"
#include "ui/UIEventTimer.h"

namespace game {
class RewardCell;
class TopPanel;
}  // namespace game

namespace game::gift_a_day {

/// Shows the gifts of this week. Answered with true once the player has taken today's.
struct ShowGifts {};

/// One of the week's seven gifts.
class DayReward : public engine::Component {
 public:
  int day = 1;
  engine::Ref<LocalizedText> title;
  engine::Ref<engine::Node> taken;
  std::vector<engine::Ref<RewardCell>> rewards;

  static void Describe(engine::Fields<DayReward>& fields);
  /// `today` is the current day in the week of gifts, from 1 to 7; `isTaken`: its gift has been collected.
  void Show(const Rewards& gift, int today, bool isTaken);
  /// Turns today's cell from yellow to green.
  void Take();
  void Double(const Rewards& gift);
  engine::Ref<engine::Node> IconOf(const std::string& reward) const;

 private:
  std::vector<std::string> _names;  // of the rewards in the cells, in the same order
};

/// An extra prize on the bar that counts the gifts taken. A tap shows what it is.
class ProgressRewardIcon : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> number;
  engine::Ref<engine::Node> taken;

  static void Describe(engine::Fields<ProgressRewardIcon>& fields);
  void Show(const Rewards& prize, int step, int progress);
  int Step() const { return _step; }

 private:
  int _step = 0;
};

class RewardsMarathonPopup : public Popup<ShowGifts> {
 public:
  static void Describe(engine::Fields<RewardsMarathonPopup>& fields);
  void OnCreated() override;
  void Show(const ShowGifts& question) override;
  void Deinitialize() override;

  // --- For the lesson ---
  void Say(LocalizationKeys text) const { _text->SetValue(text); }
  engine::Node& ClaimButton() const { return _claim->GetNode(); }
  bool RewardDoubleIsOn() const { return _double->GetNode().IsActive(); }

 private:
  void ShowDays();
  void ShowSteps();
  void ShowProgress(int progress, float seconds);
  engine::Task<> Claim(bool isDoubled);
  void OpenToolTip(const ProgressRewardIcon& step);
  void Withhold(const std::string& reward, float count) const;
  DayReward& Today() const;

  engine::Ref<TopPanel> _topPanel;
  engine::Ref<UIEventTimer> _timer;
  engine::Ref<engine::Text> _calendarValue;
  engine::Ref<engine::Slider> _bar;
  engine::PrefabRef _step;
  engine::Ref<engine::Node> _calendar, _toolTip, _buttons;
  std::vector<engine::Ref<RewardCell>> _toolTipRewards;
  engine::Ref<LocalizedText> _text;
  engine::Ref<engine::Button> _claim;
  engine::Ref<RewardedButton> _double;
  std::vector<engine::Ref<ProgressRewardIcon>> _steps;
  engine::Tween _toolTipEnd;
};

}  // namespace game::gift_a_day
