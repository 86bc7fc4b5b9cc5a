#pragma once

#include "features/offers/special/SpecialOffersData.h"

/// What the publisher hears of special offers.
namespace game::offers {
class SpecialOffers;

void ReportSequence(const std::vector<SpecialOfferType>& sequence);
/// `isSessionStart`: it runs since an earlier start of the game.
void ReportStart(const SpecialOffers& offers, SpecialOfferType type, bool isSessionStart);
void ReportEnd(SpecialOfferType type, const std::string& productId, bool wasBought);
/// "offer_shown", "offer_closed", "offer_purchase_attempt", "offer_purchase_success" or "offer_purchase_fail". Nothing
/// is told of what is always for sale.
void ReportPopup(const std::string& name, const ProductOffer& offer);

}  // namespace game::offers
