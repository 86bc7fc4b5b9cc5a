#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "economy/InAppShopItemType.h"
#include "engine/base/Date.h"
#include "engine/base/Event.h"

namespace game {

/// The shop is a list of cards, and any feature may bring one: a prefab 1002 units wide, whose component fills it when
/// it is created.
struct ShopCard {
  InAppShopItemType type = InAppShopItemType::None;  // decides its position; the target of `scrollShop`
  std::string prefab;
  std::function<bool()> isShown = [] { return true; };   // asked each time the shop opens
  std::function<bool()> hasGift = [] { return false; };  // if so, the shop's button shows a dot
};

/// Call it in the `Register` of the feature that brings the card.
void RegisterShopCard(ShopCard card);
/// In the order of the catalogue; cards of the same type in order of registration, other types last.
std::vector<ShopCard> ShopCardsNow();
/// Whether any card has a gift.
bool HasShopGift();
/// Scrolls to the first card of a type; set while the shop is open.
inline engine::Handler<InAppShopItemType> scrollShop;

/// A product that is sold at a discount for a while, on the shop card of its type.
struct ShopDiscount {
  std::string productId;
  float discount = 0;  // 0.2: a fifth less
  std::function<engine::TimeSpan()> timeLeft;
  std::function<void(const char* what)> report;  // call it with "offer_shown", "offer_purchase_attempt" and so on
};
/// Set by the feature that runs such offers.
inline std::function<std::optional<ShopDiscount>(InAppShopItemType)> findShopDiscount;

}  // namespace game
