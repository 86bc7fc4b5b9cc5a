/*
 * Sends the endless offer's events to the publisher. ReportShown picks the source of a showing and
 * records the product in the save data, and its result feeds the later ReportSale calls for that
 * gift. Free gifts are left out of the sale events, though ReportTaken still reports them with
 * their own reward type.
 */
#include "features/endless_offer/Reports.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "features/endless_offer/EndlessOfferService.h"
#include "kit/Kit.h"

namespace game::endless_offer {

namespace {

kit::Publisher& Publisher() { return kit::Kit::Get().publisher; }

std::int64_t GemsIn(const Gift& gift) {
  const float* gems = gift.rewards.Find("Gem");
  // Halves go to the even neighbour, so 2.5 gems count as 2. A gift without gems counts as 0.
  return gems ? static_cast<std::int64_t>(engine::RoundHalfEven(*gems)) : 0;
}

}  // namespace

void ReportSale(const char* name, const Gift& gift, Source source) {
  if (gift.IsFree()) return;
  const auto minutes =
      static_cast<std::int64_t>(engine::RoundHalfEven(The<EndlessOfferService>().TimeLeft().TotalMinutes()));
  Publisher().TrackTagged(name, gift.productId, {static_cast<std::int64_t>(source), minutes, GemsIn(gift)},
                          {"endless_Offer"});
}

Source ReportShown(const Gift& gift) {
  auto& offer = The<EndlessOfferService>();
  if (gift.IsFree()) return Source::Popup_Alert;
  // A product's first showing gives Ingame_Screen_Offer and saves its id, so the next showing
  // finds the id and gives Popup_Alert.
  const bool isKnown = std::ranges::count(offer.Record().shownProducts, gift.productId) > 0;
  const Source source = isKnown ? Source::Popup_Alert : Source::Ingame_Screen_Offer;
  if (!isKnown) offer.Edit([&](EndlessOfferSaveData& record) { record.shownProducts.push_back(gift.productId); });
  // The exchange sets the flag and returns its old value, so the product list and
  // "offer_available" go out only while the flag was still false. Every id in the list is followed
  // by a comma, the last one too.
  if (!std::exchange(offer.wasSeen, true)) {
    std::string products;
    for (const Gift& each : offer.Data().chain.gifts) products += each.IsFree() ? "" : each.productId + ",";
    Publisher().Track("offers", {}, {products});
    ReportSale("offer_available", gift, source);
  }
  ReportSale("offer_shown", gift, source);
  return source;
}

void ReportReady(int step) { Publisher().Track("endless_reward_available", {step, 0}); }

void ReportTaken(int step, const Gift& gift) {
  Publisher().Track("endless_reward_get", {step, 0},
                    {gift.IsFree() ? R"({"rewardType":"Free"})" : R"({"rewardType":"IAP"})"});
}

}  // namespace game::endless_offer
