#include "features/offers/special/OfferReports.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/store/Purchases.h"
#include "features/offers/special/SpecialOffers.h"
#include "kit/Kit.h"

namespace game::offers {

namespace {

std::string NameOf(SpecialOfferType type) { return "special_offer_" + std::string(engine::ToName(type)); }

void Send(const std::string& name, SpecialOfferType type, const std::string& productId,
          std::vector<std::int64_t> numbers) {
  kit::Kit::Get().publisher.TrackTagged(name, productId, std::move(numbers), {NameOf(type)});
}

std::int64_t GemsIn(const std::string& productId) {
  return The<Purchases>().GetProductCurrencyReward(productId, Currency::Gem);
}

std::int64_t MinutesLeft(const SpecialOffers& offers) {
  return std::max<std::int64_t>(static_cast<std::int64_t>(engine::RoundHalfEven(offers.OfferLeftTime().TotalMinutes())),
                                0);
}

}  // namespace

void ReportSequence(const std::vector<SpecialOfferType>& sequence) {
  std::string names;
  for (const SpecialOfferType type : sequence) names += (names.empty() ? "" : ",") + NameOf(type);
  kit::Kit::Get().publisher.Track("offers", {}, {names});
}

void ReportStart(const SpecialOffers& offers, SpecialOfferType type, bool isSessionStart) {
  const auto* settings = offers.Data().GetSpecialOfferSettings(type);
  if (!settings) return;
  const std::int64_t minutes = isSessionStart ? MinutesLeft(offers) : settings->activePeriod;
  Send("offer_available", type, settings->productID, {isSessionStart, minutes, GemsIn(settings->productID)});
}

void ReportEnd(SpecialOfferType type, const std::string& productId, bool wasBought) {
  Send("offer_unavailable", type, productId, {wasBought ? 2 : 1});
}

void ReportPopup(const std::string& name, SpecialOfferType type, InappPopupOpenEvent::OpenSource source) {
  const auto& offers = The<SpecialOffers>();
  const auto* settings = offers.Data().GetSpecialOfferSettings(type);
  if (!settings) return;
  const std::int64_t minutes = offers.ActiveOfferType() == type ? MinutesLeft(offers) : 0;
  Send(name, type, settings->productID, {static_cast<std::int64_t>(source), minutes, GemsIn(settings->productID)});
}

}  // namespace game::offers
