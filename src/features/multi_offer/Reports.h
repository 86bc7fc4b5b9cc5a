#pragma once

#include <string>

#include "economy/InappPopupOpenEvent.h"

/// Reports to the publisher about the packs.
namespace game::multi_offer {

/// The packs are available from now on. `isSessionStart`: for the first time since this hotel opened, and the feature
/// was already unlocked then.
void ReportStart(bool isSessionStart);
void ReportEnd();
/// "offer_shown" or "offer_closed".
void ReportPopup(const char* name, InappPopupOpenEvent::OpenSource source);
/// "offer_purchase_attempt", "offer_purchase_success" or "offer_purchase_fail".
void ReportSale(const char* name, const std::string& productId);

}  // namespace game::multi_offer
