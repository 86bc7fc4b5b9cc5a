/*
 * Turns the life of a special offer into tracking calls to the publisher. Reports about a single
 * offer go through `Send`, which passes the product id, a list of numbers and the prefixed offer
 * name as a tag; the sequence is tracked directly. The numbers carry no names, so their order is
 * part of each report.
 */
#include "features/offers/special/OfferReports.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/store/Purchases.h"
#include "features/offers/special/SpecialOffers.h"
#include "kit/Kit.h"

namespace game::offers {

namespace {

std::string Prefixed(std::string_view offer) { return fmt::format("special_offer_{}", offer); }

void Send(const std::string& name, std::string_view offer, const std::string& productId,
          std::vector<std::int64_t> numbers) {
  kit::Kit::Get().publisher.TrackTagged(name, productId, std::move(numbers), {Prefixed(offer)});
}

std::int64_t GemsIn(const std::string& productId) {
  return The<Purchases>().GetProductCurrencyReward(productId, Currency::Gem);
}

// Rounds half to even, so 2.5 minutes give 2 and 3.5 give 4. An offer that runs out behind its
// open popup has negative time left, which is sent as 0.
std::int64_t MinutesOf(engine::TimeSpan left) {
  return std::max<std::int64_t>(static_cast<std::int64_t>(engine::RoundHalfEven(left.TotalMinutes())), 0);
}

}  // namespace

void ReportSequence(const std::vector<SpecialOfferType>& sequence) {
  std::string names;
  for (const SpecialOfferType type : sequence) names += (names.empty() ? "" : ",") + Prefixed(engine::ToName(type));
  kit::Kit::Get().publisher.Track("offers", {}, {names});
}

void ReportStart(const SpecialOffers& offers, SpecialOfferType type, bool isSessionStart) {
  const auto* settings = offers.Data().GetSpecialOfferSettings(type);
  if (!settings) return;
  // `OfferLeftTime` belongs to the running offer, so at a session start `type` must be that one.
  // An offer of 1440 minutes resumed with 90 left sends 90.
  const std::int64_t minutes = isSessionStart ? MinutesOf(offers.OfferLeftTime()) : settings->activePeriod;
  Send("offer_available", engine::ToName(type), settings->productID,
       {isSessionStart, minutes, GemsIn(settings->productID)});
}

void ReportEnd(SpecialOfferType type, const std::string& productId, bool wasBought) {
  Send("offer_unavailable", engine::ToName(type), productId, {wasBought ? 2 : 1});
}

void ReportPopup(const std::string& name, const ProductOffer& offer) {
  if (!offer.timeLeft) return;
  Send(name, offer.name, offer.productId,
       {static_cast<std::int64_t>(offer.source), MinutesOf(offer.timeLeft()), GemsIn(offer.productId)});
}

}  // namespace game::offers
