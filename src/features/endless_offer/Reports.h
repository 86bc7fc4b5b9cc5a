#pragma once

#include "economy/InappPopupOpenEvent.h"

/// Reports to the publisher about the endless offer.
namespace game::endless_offer {
struct Gift;

using Source = InappPopupOpenEvent::OpenSource;

/// Returns the source to pass to the later reports about this gift.
Source ReportShown(const Gift& gift);
/// `name` is what happened, such as "offer_closed" or "offer_purchase_attempt". Free gifts are not reported.
void ReportSale(const char* name, const Gift& gift, Source source);
/// The first gift can be taken now.
void ReportReady(int step);
void ReportTaken(int step, const Gift& gift);

}  // namespace game::endless_offer
