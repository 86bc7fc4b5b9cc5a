#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "ui/Cost.h"
#include "ui/LocalizedText.h"
#include "ui/PopupBase.h"
#include "ui/RewardBase.h"

namespace startup {
class GameSession;
}

namespace ui {

class RewardCell;
class TopPanel;

/// Presents what the player has just received, and lets the money fly to its counters. It was granted before.
class RewardClaimPopup : public PopupBase {
 public:
  struct RewardClaimPopupData : PopupData {
    std::function<void()> onClaim;  // once, after the flights
    engine::Ref<startup::GameSession> session;
    std::vector<Price> overrideStartValues;  // balances before the grant, where they aren't just less by the reward
    engine::OrderedMap<std::string, std::shared_ptr<RewardBase>> rewardList;
    LocalizationKeys titleTextKey = LocalizationKeys::None;
    std::string infoText;
  };

  static void Describe(engine::Fields<RewardClaimPopup>& fields);
  void OnCreated() override;
  void Initialize(const std::shared_ptr<PopupData>& data) override;
  void Deinitialize() override;

 private:
  void ShowRewards();
  void PopIn(const std::vector<engine::Ref<RewardCell>>& cells);
  float BalanceBefore(Currency currency) const;
  engine::Task<> Claim();
  void FlyToCounters();
  void RunOnClaim();

  engine::Ref<LocalizedText> _title, _info;
  engine::Ref<engine::Button> _claimButton;
  engine::Ref<TopPanel> _topPanel;
  std::vector<engine::Ref<engine::Node>> _rows;  // two, with three cells each

  std::shared_ptr<RewardClaimPopupData> _popupData;
  engine::OrderedMap<RewardBase*, engine::Ref<RewardCell>> _cellOf;
  int _flights = 0;
  bool _wasClaimed = false;
};

}  // namespace ui
