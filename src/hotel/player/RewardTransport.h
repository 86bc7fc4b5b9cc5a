/*
 * Declares the reward for a lent vehicle: it keeps the kind itself and stores the time in the
 * inherited `Count`, so code that knows just `RewardBase` can copy, show and claim it.
 */
#pragma once

#include "economy/RewardBase.h"
#include "economy/TransportType.h"

namespace game {

/// A vehicle for so many seconds; for ever when it is shown with none.
class RewardTransport : public RewardBase {
 public:
  // The member has the name of its type and hides it inside the class, hence `game::` where the
  // type is meant.
  game::TransportType TransportType = game::TransportType::None;

  RewardTransport(game::TransportType type, float seconds) : TransportType(type) { Count = seconds; }
  std::shared_ptr<RewardBase> Clone() const override { return std::make_shared<RewardTransport>(*this); }
  std::string GetCountWithFormat(bool isMinutes, float count) const override;
  void ClaimReward(Wallet&, PlayerTransportController* transport, PlayerSkinController*, const std::string&) override;
  bool HasSameType(const RewardBase& other) const override;
  engine::SpriteRef GetRewardSprite(CurrencyPlacementType placement) const override;
  // Built from the kind alone, so 60 and 300 seconds of the same vehicle share one id.
  std::string GetBaseRewardID() const override { return std::string(engine::ToName(TransportType)); }
  std::string GetRewardName() const override { return GetBaseRewardID(); }
  std::string GetRewardDescription() const override;
  int ShowPriority() const override { return 6; }
};

}  // namespace game
