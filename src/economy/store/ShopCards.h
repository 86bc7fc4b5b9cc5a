#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "economy/InAppShopItemType.h"
#include "engine/base/Date.h"
#include "engine/base/Event.h"

namespace game {

/// The shop is a list of cards, and any feature may bring one: a prefab 1002 wide, whose component fills it by itself
/// when it is created.
struct ShopCard {
  InAppShopItemType type = InAppShopItemType::None;  // its place in the shop, and the section that leads to it
  std::string prefab;
  std::function<bool()> isShown = [] { return true; };   // asked each time the shop opens
  std::function<bool()> hasGift = [] { return false; };  // there is something to take: the way into the shop gets a dot
};

/// In the `Register` of the feature.
void RegisterShopCard(ShopCard card);
/// In the order of the catalogue; cards of the same type in order of registration, other types last.
std::vector<ShopCard> ShopCardsNow();
/// On any of them.
bool HasShopGift();
/// Leads to the first card of a type; set while the shop is open.
inline engine::Handler<InAppShopItemType> scrollShop;

/// A product that is sold for less for a while, on the shop's card of its kind.
struct ShopDiscount {
  std::string productId;
  float discount = 0;  // 0.2: a fifth less
  std::function<engine::TimeSpan()> timeLeft;
  std::function<void(const char* what)> report;  // "offer_shown", and whatever becomes of it
};
/// Set by who runs such offers.
inline std::function<std::optional<ShopDiscount>(InAppShopItemType)> findShopDiscount;

}  // namespace game
