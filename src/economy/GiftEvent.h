#pragma once

#include "economy/Rewards.h"
#include "engine/base/Enum.h"

namespace game {

#define ECONOMY_GIFT_NEWS(X) X(Available, 0) X(Opened, 1) X(Taken, 2) X(PrizeTaken, 3)
ENGINE_ENUM(GiftNews, ECONOMY_GIFT_NEWS)

/// News of the daily gift, on the hotel's event bus. `day`, `step` and `inRow` describe this gift. With `PrizeTaken`,
/// the news of an extra prize that came with it, they already describe the next gift.
struct GiftEvent {
  GiftNews news{};
  int day = 0;   // from 1 to 7; after a missed day, 1 again
  int step = 0;  // the number of the gift in a round of thirty
  int inRow = 0;
  bool isDoubled = false;
  Rewards rewards;  // the amounts before doubling
};

}  // namespace game
