#pragma once

#include <string>

#include "economy/InAppShopItemType.h"

namespace game {

/// A popup has offered packs of hotel money, without the player asking for it.
struct SoftOfferPopupShowEvent {
  std::string showTrigger;
};

/// No special offer is left that could be shown now.
struct OffersEndedEvent {};

/// A button that sells something can now be seen.
struct InappButtonShowEvent {
  InAppShopItemType inappType = InAppShopItemType::None;
  std::string id;  // of the product; not needed when the type identifies it
};

}  // namespace game
