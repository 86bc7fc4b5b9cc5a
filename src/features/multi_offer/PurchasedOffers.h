#pragma once

#include "core/Saved.h"
#include "economy/store/Goods.h"

namespace game::multi_offer {

/// Which packs the player has bought for good, and what was in them then. Packs that can be bought again are never
/// listed. A list that can't be read is kept aside, and a new one begun.
class PurchasedOffers {
 public:
  void Add(const std::string& productId);
  void SaveRewards(const std::string& productId, const Rewards& rewards);
  bool IsPurchased(const std::string& productId) const;
  Rewards SavedRewardsOf(const std::string& productId) const;

 private:
  struct SavedReward {
    std::string id;
    float count = 0;
    static void Describe(engine::Fields<SavedReward>& fields) {
      fields.Add<&SavedReward::id>("RewardId").Add<&SavedReward::count>("Count");
    }
  };
  struct SavedRewards {
    std::string productId;
    std::vector<SavedReward> rewards;
    static void Describe(engine::Fields<SavedRewards>& fields) {
      fields.Add<&SavedRewards::productId>("ProductId").Add<&SavedRewards::rewards>("Rewards");
    }
  };

  const Saved<std::vector<std::string>> _purchased{"PurchasedSpecialOffers"};
  const Saved<std::vector<SavedRewards>> _rewards{"SpecialOffersSavedRewards"};
};

}  // namespace game::multi_offer
