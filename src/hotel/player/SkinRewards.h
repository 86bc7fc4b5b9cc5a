/*
 * Declares the two skin rewards, one for a single skin and one for a bundle, behind the common
 * `RewardBase` interface. Of the two, just the single skin overrides `UpdateFallbacks` and
 * `GetActualizedReward`, so the exchange of an owned skin for money is worked out there and not
 * for bundles.
 */
#pragma once

#include "economy/RewardBase.h"
#include "economy/balance/SkinsConfig.h"

namespace game {

/// A skin. Who has it already gets money, where that is configured.
class RewardSkin : public RewardBase {
 public:
  // Named like its type, which it hides within the class; that is why the constructor writes
  // `game::PlayerSkinType`.
  game::PlayerSkinType PlayerSkinType;

  explicit RewardSkin(game::PlayerSkinType type) : PlayerSkinType(type) {}
  // Copies the pointer, not the money behind it: original and clone share one `Fallback` until
  // either runs `UpdateFallbacks`, which replaces its own pointer.
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardSkin>(*this); }
  std::string GetCountWithFormat(bool, float) const override;
  void ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController* skins,
                   const std::string& placement) override;
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const override;
  std::string GetBaseRewardID() const override { return std::string(engine::ToName(PlayerSkinType)); }
  void UpdateFallbacks() override;
  std::shared_ptr<RewardBase> GetActualizedReward() override;
  std::string GetRewardName() const override { return GetBaseRewardID(); }
  std::string GetRewardDescription() const override;
  int ShowPriority() const override { return 1; }
};

/// All skins of a bundle.
class RewardSkinsBundle : public RewardBase {
 public:
  SkinsBundleType SkinsBundle;

  explicit RewardSkinsBundle(SkinsBundleType bundle) : SkinsBundle(bundle) {}
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardSkinsBundle>(*this); }
  std::string GetCountWithFormat(bool, float) const override;
  void ClaimReward(Wallet&, PlayerTransportController*, PlayerSkinController* skins, const std::string&) override;
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const override;
  std::string GetBaseRewardID() const override { return std::string(engine::ToName(SkinsBundle)); }
  std::string GetRewardDescription() const override;
  int ShowPriority() const override { return 1; }
};

/// So that reward ids can name skins.
void RegisterSkinRewards();

}  // namespace game
