#pragma once

#include <memory>
#include <string>
#include <vector>

#include "economy/Rewards.h"
#include "engine/ui/Button.h"
#include "ui/LocalizedText.h"
#include "ui/Popup.h"

namespace game {
class CharacterPreview;
class RewardCell;
class TopPanel;

/// Presents what the player has just received, and lets the money fly to its counters. It was granted before. True once
/// it was claimed and has landed.
struct GrantedRewards {
  game::Rewards rewards;
  std::vector<Price> overrideStartValues;  // balances before the grant, where they aren't just less by the reward
  LocalizationKeys titleTextKey;
  std::string infoText;
  engine::PrefabRef crown = {};  // stands above the popup
};

/// A crown that brings the rewards itself.
class RewardsBearer : public engine::Component {
 public:
  virtual void Bring(const std::vector<engine::Ref<RewardCell>>& cells) = 0;
};

class RewardClaimPopup : public Popup<GrantedRewards> {
 public:
  static void Describe(engine::Fields<RewardClaimPopup>& fields);
  void OnCreated() override;
  void Show(const GrantedRewards& rewards) override;
  void Deinitialize() override;

 private:
  using Cells = std::vector<engine::Ref<RewardCell>>;

  Cells ShowRewards();
  void ShowOutfit(Rewards& rewards);
  void PopIn(const Cells& cells);
  float BalanceBefore(Currency currency) const;
  engine::Task<> Claim();
  void FlyToCounters();

  engine::Ref<LocalizedText> _title, _info;
  engine::Ref<engine::Button> _claimButton;
  engine::Ref<engine::Node> _card;
  engine::Ref<CharacterPreview> _outfit;
  engine::Ref<TopPanel> _topPanel;
  std::vector<engine::Ref<engine::Node>> _rows;  // two, with three cells each

  engine::OrderedMap<Currency, engine::Ref<RewardCell>> _cellOf;  // the money
  int _flights = 0;
  bool _wasClaimed = false;
};

}  // namespace game
