#pragma once

#include <string>

#include "economy/InAppShopItemType.h"

namespace game {

/// Packs of hotel money came before the player by themselves.
struct SoftOfferPopupShowEvent {
  std::string showTrigger;
};

/// Every special offer has had its turn.
struct OffersEndedEvent {};

/// A button that sells something can now be seen.
struct InappButtonShowEvent {
  InAppShopItemType inappType = InAppShopItemType::None;
  std::string id;  // of the product, where the kind doesn't tell
};

}  // namespace game
