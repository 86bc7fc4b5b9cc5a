#pragma once

#include <vector>

#include "economy/Cost.h"
#include "engine/base/Enum.h"

namespace game {
struct TessomGameConfig;
}
namespace game::offers {

#define OFFERS_SOFT_SIZES(X) X(None, 0) X(S, 1) X(M, 2) X(L, 3)
ENGINE_ENUM(SoftOfferSize, OFFERS_SOFT_SIZES)

inline constexpr SoftOfferSize kSoftOfferSizes[] = {SoftOfferSize::S, SoftOfferSize::M, SoftOfferSize::L};

/// What the packs of hotel money cost and give, and when they are offered. All of it comes from remote documents.
struct SoftOfferData {
  struct Discount {
    float chance = 0;
    float part = 0;  // taken off the price: 0.2 is a fifth
  };
  struct Pack {
    SoftOfferSize size = SoftOfferSize::None;
    float multiplier = 0;  // money in the pack, as a multiple of `NextPrice`
    Price price;           // without a discount
    std::vector<Discount> discounts;
  };
  struct Timings {
    int cooldownAfterDecline = 0, cooldownAfterAccept = 0, cooldownAfterStart = 0;  // seconds
    float softUpgradesCountForTrigger = 0;  // a player who can pay for this many upgrades isn't short of money
    int minGemsForTrigger = 0;              // a player with no more gems than this can't buy a pack
    static void Describe(engine::Fields<Timings>& fields);
  };

  std::vector<Pack> packs;
  Timings timings;

  SoftOfferData();
  const Pack& Find(SoftOfferSize size) const;

  /// An invalid document leaves the current values, and the other documents are still read.
  void FillRemote(const TessomGameConfig& config);
};

}  // namespace game::offers
