#pragma once

#include <optional>
#include <string>
#include <vector>

#include "economy/Rewards.h"
#include "engine/base/Date.h"

namespace game {
struct TessomGameConfig;
}

namespace game::endless_offer {

#define ENDLESS_OFFER_TYPES(X) X(None, 0) X(Christmas, 1)
ENGINE_ENUM(EndlessOfferType, ENDLESS_OFFER_TYPES)

/// One gift in the chain, free or for real money.
struct Gift {
  std::string productId;  // empty: free
  Rewards rewards;

  static void Describe(engine::Fields<Gift>& fields);
  bool IsFree() const { return productId.empty(); }
};

/// The gifts come one after another; after the last one the chain goes on with `firstRepeated`, without end.
struct Chain {
  std::vector<Gift> gifts;
  int firstRepeated = 1;  // counted from 1, like the steps

  static void Describe(engine::Fields<Chain>& fields);
  /// Maps any step to one of this chain, even a step that was saved when the chain was longer.
  int Fold(int step) const;
  const Gift& At(int step) const { return gifts.at(static_cast<std::size_t>(Fold(step) - 1)); }
  /// Throws when the chain isn't valid.
  void Check() const;
};

/// The chain from content/config/EndlessOffer.json, which a server may replace, and the times at which it is offered,
/// which are remote values.
struct EndlessOfferData {
  struct Window {
    engine::Date start, finish;  // local
  };

  EndlessOfferType type = EndlessOfferType::Christmas;
  Chain chain;
  bool isActive = false;
  std::optional<Window> window;  // none when its dates can't be read: it stays closed
  int minutes = 0;               // how long one offer lasts; 0: to the end of the window

  static void Describe(engine::Fields<EndlessOfferData>& fields);
  static EndlessOfferData Read();
  /// An invalid remote chain is ignored; the current one stays.
  void FillRemote(const TessomGameConfig& remote);

  bool IsOpen(engine::Date now) const { return isActive && window && window->start < now && now < window->finish; }
  engine::Date FinishOfOfferBegunAt(engine::Date now) const;
};

}  // namespace game::endless_offer
