#pragma once

#include "economy/InappPopupOpenEvent.h"

/// What the publisher hears of the chain.
namespace game::endless_offer {
struct Gift;

using Source = InappPopupOpenEvent::OpenSource;

/// Says which source the later reports of this sight have.
Source ReportShown(const Gift& gift);
/// "offer_closed", "offer_unavailable", "offer_purchase_attempt", "offer_purchase_success" or "offer_purchase_fail".
/// Nothing is told of free gifts.
void ReportSale(const char* name, const Gift& gift, Source source);
/// The first gift can be taken now.
void ReportReady(int step);
void ReportTaken(int step, const Gift& gift);

}  // namespace game::endless_offer
