/*
 * Collects the cards that features register in one list, kept for the whole run, and filters and
 * orders a copy of it at each call.
 */
#include "economy/store/ShopCards.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/store/Purchases.h"

namespace game {

namespace {

std::vector<ShopCard>& Cards() {
  static std::vector<ShopCard> cards;
  return cards;
}

}  // namespace

void RegisterShopCard(ShopCard card) { Cards().push_back(std::move(card)); }

std::vector<ShopCard> ShopCardsNow() {
  std::vector<ShopCard> shown;
  std::ranges::copy_if(Cards(), std::back_inserter(shown), [](const ShopCard& card) { return card.isShown(); });
  const auto& order = The<Purchases>().inAppsOrderInShop;
  // A type missing from the order gives its end, which compares as the greatest.
  std::ranges::stable_sort(shown, {}, [&](const ShopCard& card) { return std::ranges::find(order, card.type); });
  return shown;
}

bool HasShopGift() {
  return std::ranges::any_of(Cards(), [](const ShopCard& card) { return card.hasGift(); });
}

}  // namespace game
