/*
 * Plugs the offers into the rest of the game: it registers their config, components, popups, shop
 * card and services, and lets the services follow a hotel when it opens. Two hooks work the other
 * way: FindDiscount tells the shop whether a running special offer makes a card cheaper, and
 * DescribePacks lists the packs of hotel money for the reports. Both look their service up without
 * requiring it and return an empty result if there is none.
 */
#include "core/LowerCase.h"
#include "economy/ReportTraits.h"
#include "economy/store/ShopCards.h"
#include "engine/data/ConfigTypes.h"
#include "features/offers/soft/SoftOfferPopup.h"
#include "features/offers/special/ConstantOffers.h"
#include "features/offers/special/OfferButtons.h"
#include "features/offers/special/OfferReports.h"
#include "features/offers/special/SpecialOffers.h"
#include "features/offers/special/UniversalOfferPopup.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"

/// What is offered to the player for gems and for real money, and when.
namespace game::offers {
namespace {

engine::Task<> Open(GameSession& hotel) {
  if (!hotel.Hotel) co_return;  // some tests open a session without a hotel
  The<SoftOfferService>().Follow(hotel);
  The<SpecialOffers>().Follow(hotel);
  The<ConstantOffers>().Follow(hotel);
  co_return;
}

/// For the reports.
engine::OrderedMap<std::string, std::vector<int>> DescribePacks() {
  const auto whole = [](float value) { return static_cast<int>(engine::RoundHalfEven(value)); };
  engine::OrderedMap<std::string, std::vector<int>> packs;
  // Before a hotel has opened for the first time there are no amounts yet, so the map stays empty
  // then, too.
  const auto* service = ServiceLocator<SoftOfferService>::Get();
  if (!service || !service->HasOffers()) return packs;
  for (const SoftOfferSize size : kSoftOfferSizes) {
    const SoftOffer offer = service->Find(size);
    // An entry is keyed by the size in lower case and holds amount, 0, full price and discount in
    // percent: 5000 for 50 gems at a fifth off gives {5000, 0, 50, 20}. Rounding is needed because
    // a share times 100 may land just below the whole number, which a plain cast would cut down.
    packs[ToLower(engine::ToName(size))] = {whole(offer.reward.value), 0, whole(offer.basePrice),
                                            whole(offer.discount * 100)};
  }
  return packs;
}

/// While a special offer runs, the shop's card of the same kind is cheaper, too.
std::optional<ShopDiscount> FindDiscount(InAppShopItemType type) {
  const auto* offers = ServiceLocator<SpecialOffers>::Get();
  const auto* running = offers ? offers->ActiveSettings() : nullptr;
  if (!running || running->inappShopBinding != type) return std::nullopt;
  ProductOffer offer = offers->MakeOffer(running->offerType);
  // Set before the offer is copied into the callback below, so that its reports carry the shop as
  // their source. The callback owns that copy and doesn't depend on the special offer still
  // running.
  offer.source = InappPopupOpenEvent::OpenSource::Shop;
  return ShopDiscount{offer.productId, offer.discount, offer.timeLeft,
                      [offer](const char* what) { ReportPopup(what, offer); }};
}

}  // namespace

void Register(Feature& feature) {
  engine::RegisterConfig<SpecialOffersData>("SpecialOffersData");
  engine::RegisterComponent<SoftOfferCell>("SoftOfferCell");
  engine::RegisterComponent<SoftOfferCard>("SoftOfferCard");
  RegisterPopup<SoftOfferPopup>("SoftOfferPopup", "Popups/SoftOffers");
  engine::RegisterComponent<SpecialOfferButton>("SpecialOfferButton");
  engine::RegisterComponent<ConstantOfferButton>("ConstantOfferButton");
  RegisterPopup<UniversalOfferPopup>("UniversalOfferPopup", "Popups/UniversalOffer");
  PopupManager::Register(PopupType::NoAdsPopup, "Popups/NoAdverts");
  PopupManager::Register(PopupType::PremiumPackPopup, "Popups/Premium");
  RegisterShopCard({.type = InAppShopItemType::CashPack, .prefab = "Popups/SoftOfferCard"});
  findShopDiscount = FindDiscount;
  ReportTraits::softOffers = DescribePacks;
  feature.Service<SoftOfferService>();
  feature.Service<SpecialOffers>();
  // Its constructor reads the data of SpecialOffers, so that service has to be there first.
  feature.Service<ConstantOffers>();
  feature.WhenHotelOpens(Open);

  // Makes a command bound to one type. The type is captured by value, because the command is run
  // after this function has returned.
  const auto launch = [](SpecialOfferType type) { return [type] { The<SpecialOffers>().LaunchNewOffer(type); }; };
  feature.ForDevelopers({{"FinishOffer", [] { The<SpecialOffers>().FinishOffer(); }}});
  feature.ForDevelopersInHotel({{"LaunchNewOffer", launch(SpecialOfferType::None)},
                                {"LaunchVIP10", launch(SpecialOfferType::vip_10)},
                                {"LaunchNoADS15", launch(SpecialOfferType::noads_15)},
                                {"RestartOffers", [] { The<SpecialOffers>().RestartOffers(); }}});
}

}  // namespace game::offers
