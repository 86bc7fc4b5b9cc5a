/*
 * Turns events of the offer into reports for the publisher. Most go through Send, which adds the
 * tag, and the time left is read from MultiOfferService at the moment of the report.
 */
#include "features/multi_offer/Reports.h"

#include "core/ServiceLocator.h"
#include "economy/store/Purchases.h"
#include "features/multi_offer/MultiOfferService.h"
#include "kit/Kit.h"

namespace game::multi_offer {

namespace {

// The fraction is dropped: 90.9 minutes give 90, and less than one minute gives 0.
std::int64_t MinutesLeft() { return static_cast<std::int64_t>(The<MultiOfferService>().TimeLeft().TotalMinutes()); }

void Send(const char* name, const std::string& productId, std::vector<std::int64_t> numbers) {
  kit::Kit::Get().publisher.TrackTagged(name, productId, std::move(numbers), {"MultiOffer"});
}

}  // namespace

void ReportStart(bool isSessionStart) {
  Send("offer_available", "", {isSessionStart, MinutesLeft(), 0});
  std::string products;
  for (const auto& pack : The<MultiOfferService>().Data().activeOffers) {
    // Packs "a" and "b" for money give "a,b"; a pack for an advert isn't listed.
    if (pack.type == MultiOfferData::PackType::IAP) products += (products.empty() ? "" : ",") + pack.productId;
  }
  kit::Kit::Get().publisher.Track("offers", {}, {products});
}

void ReportEnd() { Send("offer_unavailable", "", {0, 0}); }

void ReportPopup(const char* name, InappPopupOpenEvent::OpenSource source) {
  Send(name, "", {static_cast<std::int64_t>(source), MinutesLeft(), 0});
}

void ReportSale(const char* name, const std::string& productId) {
  // The source is fixed, so a sale is always reported as coming from the popup.
  const auto source = static_cast<std::int64_t>(InappPopupOpenEvent::OpenSource::Multi_offer_popup);
  Send(name, productId, {source, MinutesLeft(), The<Purchases>().GetProductCurrencyReward(productId, Currency::Gem)});
}

}  // namespace game::multi_offer
