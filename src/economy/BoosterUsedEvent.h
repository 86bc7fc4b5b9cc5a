#pragma once

#include "economy/balance/IngameOfferData.h"

namespace game {

/// A timed booster has started, or has run out.
struct BoosterUsedEvent {
  TimeLimitedOfferType limitedOfferType = TimeLimitedOfferType::None;
  IngameOfferData::TimeOfferInfo offerInfo;
  bool wasUsed = false;  // true: started; false: ran out
};

}  // namespace game
