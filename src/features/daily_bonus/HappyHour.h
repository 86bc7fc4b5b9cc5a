#pragma once

#include <memory>

#include "engine/task/Task.h"
#include "features/daily_bonus/DailyBonusesData.h"
#include "hotel/hud/RewardedButton.h"
#include "ui/Popup.h"

namespace game {
class GameSession;
class IncomeBooster;
class TopPanel;
}  // namespace game

namespace game::daily_bonus {

/// How he has started it; none while he hasn't.
struct HappyHourStart {
  bool isDoubled = false;
  std::string how;  // "free", "ad_reward" or "hard"
};

/// Some minutes in which every guest pays double.
struct OfferHappyHour {
  float minutes = 0;
  bool canDouble = false;
  using Answer = HappyHourStart;
};

/// Once a day a free booster of the income, for who comes by. It runs only while a hotel is played, and ends with the
/// game.
class DailyIncomeBooster : public engine::Mortal {
 public:
  DailyIncomeBooster();
  ~DailyIncomeBooster() override;

  /// By the day that is saved, and not after one that was taken since the start of the game.
  bool IsDue(const DailyBonus& bonus) const;
  /// The next one comes so many days later at the hour of the bonus; 0: it is due at once.
  void SetNextResetTime(const DailyBonus& bonus, int days) const;
  void Start(const DailyBonus& bonus, const HappyHourStart& start);

 private:
  void Tick(float seconds);
  std::unique_ptr<IncomeBooster> _booster;  // the last one, also when it is over
};

/// When the player comes into a hotel and it is due.
engine::Task<> PresentHappyHour(GameSession& hotel);
/// Whether it is due or not.
engine::Task<> OfferHappyHourNow(GameSession& hotel, DailyBonus bonus);

class DailyBonusPopup : public Popup<OfferHappyHour> {
 public:
  static void Describe(engine::Fields<DailyBonusPopup>& fields);
  void OnCreated() override;
  void Show(const OfferHappyHour& offer) override;
  void Deinitialize() override;

 private:
  engine::Ref<TopPanel> _topPanel;
  engine::Ref<LocalizedText> _duration;
  engine::Ref<engine::Node> _offerView;  // to make it twice as long
  engine::Ref<RewardedButtonWithCurrency> _double;
  engine::Ref<engine::Button> _start;
};

}  // namespace game::daily_bonus
