#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/daily_bonus/DailyBank.h"
#include "hotel/hud/RewardedButton.h"
#include "ui/UIEventTimer.h"

namespace game::daily_bonus {

/// One daily offer of the shop. Its button says what to do now.
class DailyRewardBankCell : public engine::Component {
 public:
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Text> amount, advertsLeft;
  engine::Ref<engine::Button> free;
  engine::Ref<RewardedButton> advert;
  engine::Ref<UIEventTimer> timer;
  engine::Ref<engine::Node> dot;

  static void Describe(engine::Fields<DailyRewardBankCell>& fields);
  void OnCreated() override;
  void OnUpdate() override;
  void Initialize(const DailyBonus& reward);
  bool IsFree() const { return _state == BankRewardState::Free; }

 private:
  void UpdateView();
  void Claim(bool wasWatched);

  DailyBonus _reward;
  BankRewardState _state = BankRewardState::Waiting;
};

/// The shop's card with all daily offers.
class DailyRewardBankCard : public engine::Component {
 public:
  engine::Ref<engine::Node> cells;
  engine::PrefabRef cell;

  static void Describe(engine::Fields<DailyRewardBankCard>& fields);
  void OnCreated() override;
  /// Null when all free gifts are taken.
  DailyRewardBankCell* FreeItem() const;
};

}  // namespace game::daily_bonus
