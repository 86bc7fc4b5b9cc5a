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

/// How the player has started the happy hour; `how` is empty if he hasn't.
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

/// The happy hour: a free income booster once a day. Its time runs only while a hotel is played, and it ends with the
/// game.
class DailyIncomeBooster : public engine::Mortal {
 public:
  DailyIncomeBooster();
  ~DailyIncomeBooster() override;

  /// Goes by the saved date. Never true once a booster was taken in this run of the game.
  bool IsDue(const DailyBonus& bonus) const;
  /// Makes the booster due at the bonus's time of day: today if that is still to come, otherwise `days` later, or
  /// immediately if `days` isn't positive.
  void SetNextResetTime(const DailyBonus& bonus, int days) const;
  void Start(const DailyBonus& bonus, const HappyHourStart& start);

 private:
  void Tick(float seconds);
  std::unique_ptr<IncomeBooster> _booster;  // the latest booster, even if it has run out
};

/// Offers the booster when the player comes into a hotel, if it is due.
engine::Task<> PresentHappyHour(GameSession& hotel);
/// Offers the booster whether it is due or not.
engine::Task<> OfferHappyHourNow(GameSession& hotel, DailyBonus bonus);

class DailyBonusPopup : public Popup<OfferHappyHour> {
 public:
  static void Describe(engine::Fields<DailyBonusPopup>& fields);
  void OnCreated() override;
  void Show(const OfferHappyHour& offer) override;
  void Deinitialize() override;

 private:
  void Begin(const HappyHourStart& start);
  void Launch();

  engine::Ref<TopPanel> _topPanel;
  engine::Ref<LocalizedText> _duration;
  engine::Ref<engine::Node> _offerView;  // the offer to double the booster's time
  engine::Ref<RewardedButtonWithCurrency> _double;
  engine::Ref<engine::Button> _start;
  engine::Ref<engine::Node> _rocket;
};

}  // namespace game::daily_bonus
