/*
 * Declares the popup for a hotel's state and saved income. It answers with travel, prestige or
 * nothing, while collecting and buying upgrades happen inside it. The prestige button is reachable
 * from outside, so that a lesson can point at it.
 */
#pragma once

#include <vector>

#include "engine/tween/Tween.h"
#include "engine/ui/Slider.h"
#include "hotel/HotelStats.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"
#include "ui/SimpleButton.h"

namespace game {
class RewardedButtonWithCurrency;
}

namespace game::hotel_stats {

class IncomeUpgradesHandler;

/// How a hotel is doing, and what it has earned while the player was away.
class HotelStatsPopup : public Popup<HotelStats> {
 public:
  static void Describe(engine::Fields<HotelStatsPopup>& fields);
  void OnCreated() override;
  void OnUpdate() override;
  void Show(const HotelStats& stats) override;

  // Covers the 0.4 s delay and the 0.45 s growth in ShowPrestige, 0.85 s together. Raise it if
  // that animation gets longer.
  static constexpr double kPrestigeSeconds = 1;  // until the prestige button has appeared and stopped moving
  engine::Node& PrestigeButtonRoot() const { return _prestigeButton->GetNode(); }

 private:
  void ShowLevel();
  void ShowPrestige();
  void ShowCollectButton();
  void UpdateCurrentIncome();
  void UpdateIncomePerHour(bool isImmediate);
  void UpdateBounce(bool isWaiting);
  void Collect(bool wasAdvert);
  void Answer(HotelStats::Answer answer);
  float Income() const;

  engine::Ref<LocalizedText> _name, _incomeTitle, _incomePerHour, _prestigeCondition;
  engine::Ref<engine::Text> _level, _currentIncome, _maxIncome;
  engine::Ref<engine::Slider> _progress;  // over all prestiges
  // One mark per prestige reached; their number also sets the steps of the progress bar.
  std::vector<engine::Ref<engine::Node>> _prestigeRoots;
  engine::Ref<engine::Node> _currencyIcon, _bouncing, _prestigeRoot, _here;
  engine::Ref<engine::Button> _closeButton, _prestigeButton;
  engine::Ref<SimpleButton> _useHotelButton;
  engine::Ref<RewardedButtonWithCurrency> _collectButton;
  engine::Ref<IncomeUpgradesHandler> _upgrades;

  // The number on the screen at this moment, also halfway through an animation, which the next one
  // starts from.
  float _shownIncomePerHour = 0;
  double _nextUpdate = 0;  // real seconds
  // Alive only while enough income is waiting; UpdateBounce reads the state from it.
  engine::Tween _bounce;
};

}  // namespace game::hotel_stats
