#pragma once

#include "economy/balance/IngameOfferData.h"

namespace game {

/// A booster for some time was taken, or has run out.
struct BoosterUsedEvent {
  TimeLimitedOfferType limitedOfferType = TimeLimitedOfferType::None;
  IngameOfferData::TimeOfferInfo offerInfo;
  bool wasUsed = false;  // taken
};

}  // namespace game
