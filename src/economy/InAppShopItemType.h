#pragma once

#include "engine/base/Enum.h"

namespace game {

/// The kinds of cards in the shop. "NoAds" and "Premium" are also the ids of rewards.
// clang-format off
#define STORE_SHOP_ITEMS(X)                                                                                   \
  X(None, 0) X(Premium, 1) X(NoAds, 2) X(Bundle, 3) X(CashPack, 4) X(TicketsPack, 5) X(GemPack, 6) X(Skins, 7) \
  X(ModularEvent, 8) X(MultiOffer, 9) X(EndlessOffer, 10) X(BankDailyBonus, 11)
// clang-format on
ENGINE_ENUM(InAppShopItemType, STORE_SHOP_ITEMS)

}  // namespace game
