#pragma once

#include "engine/base/Enum.h"

namespace game {

/// Names are keys of balances and of remote documents; numbers are stored in saves. `None` is 17, not 0.
// clang-format off
#define UI_CURRENCIES(X)                                                                                               \
  X(Dollar, 0) X(Ticket, 1) X(Token, 2) X(SpookyDollar, 3) X(Gem, 4) X(Dollar2, 5) X(Dollar3, 6) X(Dollar4, 7)         \
  X(Dollar5, 8) X(Dollar6, 9) X(Dollar7, 10) X(Dollar8, 11) X(EventToolCockroach, 12) X(EventToolHalloween, 13)        \
  X(EventPointsCockroach, 14) X(EventPointsHalloween, 15) X(Dollar9, 16) X(None, 17) X(EventPointsThanksgiving, 18)    \
  X(EventToolThanksgiving, 19) X(EventToolChristmas, 20) X(EventPointsChristmas, 21) X(Dollar10, 22) X(Heart, 23)      \
  X(EventPointValentine, 24) X(EventToolValentine, 25) X(LotteryTicket, 26) X(Dollar11, 27)                            \
  X(CockRoachVictoryPoints, 28)
// clang-format on
ENGINE_ENUM(Currency, UI_CURRENCIES)

}  // namespace game
