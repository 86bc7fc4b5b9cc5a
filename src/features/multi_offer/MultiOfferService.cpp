/*
 * Runs the life of the offer. RunOffer waits for the feature to be unlocked, then goes round
 * between CanBegin and IsOver, and sets IsActive, on which the daily popup and the skin check
 * rely. A Simple offer ends by its date or when all is bought; an EventBased one lasts as long as
 * its event. Purchases arrive through the cashier's callback, which saves the contents before it
 * lists the product, and RewardsOf prefers those saved contents.
 */
#include "features/multi_offer/MultiOfferService.h"

#include <algorithm>

#include "core/Deadline.h"
#include "core/GameEventSystem.h"
#include "core/ServerTimeService.h"
#include "economy/ModularEventConfig.h"
#include "economy/OfferEvents.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/SkinsConfig.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "features/multi_offer/Reports.h"
#include "hotel/GameSession.h"
#include "hotel/Moments.h"
#include "hotel/Unlocked.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerSkinController.h"
#include "ui/Popup.h"

namespace game::multi_offer {

namespace {

using Type = MultiOfferData::MultiOfferType;

/// Holds the midnight before the offer was last shown, in ticks. Saved on this device only: each device shows the offer
/// once a day.
constexpr const char* kLastShowKey = "MultiOfferLastShowTime";

// The text is the same throughout one day of the device, so a test for equality is enough to tell
// whether the day has changed.
std::string Midnight() { return std::to_string(engine::App::Get().clock.DeviceNow().Midnight().ticks); }

engine::Task<> ShowToday(GameSession& hotel) {
  auto& preferences = engine::App::Get().preferences;
  if (preferences.GetText(kLastShowKey) == Midnight()) co_return;
  const Turn turn = co_await Moments::Next(hotel, GameEventType::MultiOfferPopup, hotel);
  // The turn may come much later, when the offer has ended. The day then isn't marked as used.
  if (!The<MultiOfferService>().IsActive.Value()) co_return;
  // Midnight is worked out anew, as the wait may have crossed into another day. Saved before the
  // popup is asked for, so the day counts even if the app is closed while it is open.
  preferences.SetText(kLastShowKey, Midnight());
  co_await Ask(ShowMultiOffer{InappPopupOpenEvent::OpenSource::App_Start}, Opening::Once);
}

}  // namespace

MultiOfferService::MultiOfferService() : _data(MultiOfferData::Read()) {
  if (!ServiceLocator<Cashier>::IsRegistered()) return;  // some tests have no cashier
  The<Cashier>().onPurchaseComplete.Add(this, &MultiOfferService::Cashier_OnPurchaseComplete);
  // The function holds a bare `this`, so it may be called only while this service exists.
  The<PlayerService>().SkinController().isOnOffer = [this](PlayerSkinType skin) { return IsSkinOffered(skin); };
}

// Negative once the end has passed. A Simple offer is measured against the server's clock.
engine::TimeSpan MultiOfferService::TimeLeft() const {
  if (_data.activeType == Type::Simple) return _data.finishTime - ServerNow();
  return The<ReactiveData>().EventEndDateTime.Value() - Now();
}

/// A dated offer needs a clock that is certain; one that belongs to an event waits until the player has taken part in
/// the event.
bool MultiOfferService::CanBegin() const {
  if (IsOver()) return false;
  if (_data.activeType == Type::Simple) return The<ServerTimeService>().IsCertain();
  return TakesPartInEvent();
}

// An offer that belongs to an event needs both: an event in process, and that event being of the
// linked type. A type that is neither Simple nor EventBased is over from the start.
bool MultiOfferService::IsOver() const {
  if (_data.activeType == Type::Simple) return TimeLeft().ticks <= 0 || IsEverythingPurchased();
  const auto& events = The<ReactiveData>();
  return _data.activeType != Type::EventBased || !events.ModularEventInProcess.Value() ||
         events.ProcessedModularEventType.Value() != _data.linkedEventType;
}

// Only packs for money count. One that can be bought again never counts as purchased, so it keeps
// a Simple offer open until its date. Without a pack for money the answer is true at once.
bool MultiOfferService::IsEverythingPurchased() const {
  return std::ranges::all_of(_data.activeOffers, [this](const MultiOfferData::Pack& pack) {
    return pack.type != MultiOfferData::PackType::IAP || _purchased.IsPurchased(pack.productId);
  });
}

// A reward matters here only if its name is that of a skin bundle; others, and products that the
// store doesn't find, are passed over.
bool MultiOfferService::IsSkinOffered(PlayerSkinType skin) const {
  return IsActive.Value() && std::ranges::any_of(_data.activeOffers, [&](const MultiOfferData::Pack& pack) {
           const Product* product = The<Purchases>().Find(pack.productId);
           return product && std::ranges::any_of(product->rewards, [skin](const auto& reward) {
                    const auto type = engine::FromName<SkinsBundleType>(reward.first);
                    const SkinBundleData* bundle = type ? The<SkinsConfig>().GetSkinBundle(*type) : nullptr;
                    return bundle && std::ranges::count(bundle->skins, skin);
                  });
         });
}

Rewards MultiOfferService::RewardsOf(const MultiOfferData::Pack& pack) const {
  // Asked first, because the store may list other contents by now than those the player bought.
  if (_purchased.IsPurchased(pack.productId)) return _purchased.SavedRewardsOf(pack.productId);
  if (pack.type == MultiOfferData::PackType::Rewarded) return _data.rvRewards;
  const Product* product = The<Purchases>().Find(pack.productId);
  return product ? game::RewardsOf(*product) : Rewards();
}

/// Runs before anything is granted, so that the saved contents are those that the player saw.
void MultiOfferService::Cashier_OnPurchaseComplete(std::string productId, bool isRestored) {
  const Product* product = The<Purchases>().Find(productId);
  if (!product || product->inAppType != InAppShopItemType::MultiOffer) return;
  // A restored purchase doesn't touch the saved contents, since today's product may differ from
  // the one bought then.
  if (!isRestored) _purchased.SaveRewards(productId, game::RewardsOf(*product));
  _purchased.Add(productId);
}

engine::Task<> RunOffer(GameSession& hotel) {
  if (Remote().IsMultiOfferEnabled != 1) co_return;
  const std::int64_t frame = engine::App::Get().time.frame;
  co_await Unlocked(hotel, FeatureType::MultiOffer);
  auto& offer = The<MultiOfferService>();
  // Still the same frame means that the wait above ended at once, so the feature was unlocked
  // already.
  bool wasKnown = engine::App::Get().time.frame == frame;
  while (true) {
    co_await engine::Until([&offer] { return offer.IsActive.Value() || offer.CanBegin(); });
    // The exchange lets only the first start carry true. If IsActive is already set when the loop
    // begins, no second start is reported.
    if (!offer.IsActive.Value()) ReportStart(std::exchange(wasKnown, false));
    offer.IsActive.SetValue(true);
    The<GameEventSystem>().Emit(InappButtonShowEvent{InAppShopItemType::MultiOffer, ""});
    // Detached, so that the loop can watch for the end while the popup waits for its turn or is
    // open.
    ShowToday(hotel).Detach();
    co_await engine::Until([&offer] { return offer.IsOver(); });
    offer.IsActive.SetValue(false);
    ReportEnd();
    StopAsking<ShowMultiOffer>();
  }
}

}  // namespace game::multi_offer
