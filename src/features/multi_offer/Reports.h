#pragma once

#include <string>

#include "economy/InappPopupOpenEvent.h"

/// What the publisher hears of the packs.
namespace game::multi_offer {

/// `isSessionStart`: the player has known them since an earlier start of the game.
void ReportStart(bool isSessionStart);
void ReportEnd();
/// "offer_shown" or "offer_closed".
void ReportPopup(const char* name, InappPopupOpenEvent::OpenSource source);
/// "offer_purchase_attempt", "offer_purchase_success" or "offer_purchase_fail".
void ReportSale(const char* name, const std::string& productId);

}  // namespace game::multi_offer
