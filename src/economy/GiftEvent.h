#pragma once

#include "economy/Rewards.h"
#include "engine/base/Enum.h"

namespace game {

#define ECONOMY_GIFT_NEWS(X) X(Available, 0) X(Opened, 1) X(Taken, 2) X(PrizeTaken, 3)
ENGINE_ENUM(GiftNews, ECONOMY_GIFT_NEWS)

/// News of the gift a day on the hotel's bus, with the numbers from before a gift was taken, and from after it for the
/// prize that comes on top.
struct GiftEvent {
  GiftNews news{};
  int day = 0;   // of the week
  int step = 0;  // this gift's, of thirty
  int inRow = 0;
  bool isDoubled = false;
  Rewards rewards;  // not doubled
};

}  // namespace game
