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

/// Presents what the player has just been granted, and lets the money fly to its counters. Answers true once he has
/// claimed it and the money has landed.
struct GrantedRewards {
  game::Rewards rewards;
  std::vector<Price> overrideStartValues;  // balances before the grant, where subtracting the reward would be wrong
  LocalizationKeys titleTextKey;
  std::string infoText;
  engine::PrefabRef crown = {};  // a decoration on top of the popup
};

/// A crown that animates the arrival of the rewards itself.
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

  engine::OrderedMap<Currency, engine::Ref<RewardCell>> _cellOf;  // only rewards that are money
  int _flights = 0;
  bool _wasClaimed = false;
};

}  // namespace game
