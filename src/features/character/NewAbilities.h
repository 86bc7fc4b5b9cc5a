#pragma once

#include "economy/RewardBase.h"
#include "economy/balance/PlayerData.h"
#include "engine/task/Task.h"

namespace game {
class GameSession;
}
namespace game::character {

/// An ability that came with a level; it is only shown.
class RewardAbility : public RewardBase {
 public:
  PlayerAbilityType ability = PlayerAbilityType::None;
  int level = 1;

  RewardAbility(PlayerAbilityType type, int level) : ability(type), level(level) {}
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardAbility>(*this); }
  std::string GetCountWithFormat(bool, float) const override { return ""; }
  void ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController*, const std::string&) override {}
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType) const override;
  std::string GetBaseRewardID() const override { return std::string(engine::ToName(ability)); }
};

/// "You clean 25% faster", with all that the first levels of the ability add.
std::string DescribeAbility(const PlayerAbilityInfo& ability, int level);

/// Presents the abilities that came between two levels of the character, one after another, and how each one looks in
/// the hotel; then the player is back at his character.
engine::Task<> PresentNewAbilities(GameSession& hotel, int levelBefore, int level);

}  // namespace game::character
