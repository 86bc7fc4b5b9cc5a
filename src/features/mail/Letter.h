#pragma once

#include "hotel/hud/RewardClaimPopup.h"

namespace game::mail {

/// The envelope out of which the rewards fly.
class Letter : public RewardsBearer {
 public:
  static void Describe(engine::Fields<Letter>&) {}
  void Bring(const std::vector<engine::Ref<RewardCell>>& cells) override;

 private:
  void DropIn();
  void LetOut(RewardCell& cell, float delay);
};

}  // namespace game::mail
