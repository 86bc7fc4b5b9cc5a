#pragma once

#include "features/offers/special/SpecialOffersData.h"

/// Reports to the publisher about special offers.
namespace game::offers {
class SpecialOffers;

void ReportSequence(const std::vector<SpecialOfferType>& sequence);
/// `isSessionStart`: the offer has been running since an earlier start of the game.
void ReportStart(const SpecialOffers& offers, SpecialOfferType type, bool isSessionStart);
void ReportEnd(SpecialOfferType type, const std::string& productId, bool wasBought);
/// "offer_shown", "offer_closed", "offer_purchase_attempt", "offer_purchase_success" or "offer_purchase_fail". Offers
/// that are always for sale aren't reported.
void ReportPopup(const std::string& name, const ProductOffer& offer);

}  // namespace game::offers
