/*
 * Runs one special offer at a time and keeps it in the save, so that it goes on across hotels and
 * starts of the game. `Rotate` looks once a second: with no offer it waits for the pause to pass
 * and calls `Launch`, otherwise it ends an offer that is over or already owned. `Launch` waits for
 * a turn among the game's events, chooses a type and hands it to `Present`, which starts the offer
 * and shows its popup. `Start` and `FinishCurrentOffer` are where an offer begins and ends; they
 * update memory, save and reports before they raise the event.
 */
#include "features/offers/special/SpecialOffers.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Deadline.h"
#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "economy/OfferEvents.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/store/Cashier.h"
#include "economy/store/Purchases.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "features/offers/special/ConstantOffers.h"
#include "features/offers/special/OfferReports.h"
#include "features/offers/special/UniversalOfferPopup.h"
#include "hotel/GameSession.h"
#include "hotel/Moments.h"
#include "hotel/Unlocked.h"

namespace game::offers {

namespace {

using OpenSource = InappPopupOpenEvent::OpenSource;
using Types = std::vector<SpecialOfferType>;

// Saved as the next show time, this is a moment just before 1970, so the pause counts as long
// past. `Launch` sets it before its waits: if the hotel closes before the offer has started, the
// next `Rotate` tries again without a new pause.
constexpr std::int64_t kAtTheNextChance = -1;

const Saved<SpecialOffers::CurrentSpecialOfferInfo> kCurrentOffer{"CurrentOfferInfo"};
const Saved<Types> kUsedOffers{"UsedOffers"};
const Saved<Types> kLastShownOffers{"LastShownOffers"};
const Saved<std::string> kNextOfferShowTime{"NextOfferShowTime"};

void SetNextShowTime(std::int64_t ticks) { kNextOfferShowTime.Set(std::to_string(ticks)); }
void ScheduleNext(int minutes) { SetNextShowTime((Now() + engine::TimeSpan::FromMinutes(minutes)).UnixTicks()); }
bool IsNextDue(int pauseMinutes) {
  const auto next = engine::Date::FromUnixTicks(std::atoll(kNextOfferShowTime.Get().c_str()));
  return IsOver(next, Now(), engine::TimeSpan::FromMinutes(pauseMinutes));
}

/// Erases what is saved about present and past offers.
void ForgetOffers() {
  // Clears the save but not the members of `SpecialOffers`. The constructor therefore calls this
  // before it reads them, and `RestartOffers` empties its lists itself.
  kCurrentOffer.Forget();
  kUsedOffers.Forget();
  kLastShownOffers.Forget();
  SetNextShowTime(kAtTheNextChance);
}

/// Testers start each offer by hand, in the order of the sequence, from the first one again after each start of the
/// game. An offer is over when its popup closes.
bool IsTested() { return Remote().specialOffersDebugOn == 1; }

}  // namespace

void SpecialOffers::CurrentSpecialOfferInfo::Describe(engine::Fields<CurrentSpecialOfferInfo>& fields) {
  using T = CurrentSpecialOfferInfo;
  fields.Add<&T::type>("type").Add<&T::id>("id").Add<&T::endTime>("endTime");
}

SpecialOffers::SpecialOffers() {
  engine::App::Get().assets.Read("SpecialOffersData", _data);
  // Later sources overwrite earlier ones: the asset, then the built-in documents, then the remote
  // ones. Where a remote document is invalid, the built-in values stay in force.
  _data.FillRemoteBalance(TessomGameConfig());  // the built-in documents
  _data.FillRemoteBalance(Remote());
  if (IsTested()) ForgetOffers();
  _current = kCurrentOffer.Get();
  _usedOffers = kUsedOffers.Get();
  _lastShownOffers = kLastShownOffers.Get();
  if (auto* cashier = ServiceLocator<Cashier>::Get()) {
    cashier->onPurchaseComplete.Add({*this, [this](const std::string& id, bool) { CheckPurchase(id).Detach(); }});
  }
  ReportSequence(_data.offersSequence);
}

InAppShopItemType SpecialOffers::GetOfferInappType(SpecialOfferType type) const {
  const auto* settings = _data.GetSpecialOfferSettings(type);
  const Product* product = settings ? The<Purchases>().Find(settings->productID) : nullptr;
  return product ? product->inAppType : InAppShopItemType::None;
}

// Zero when no offer runs, and negative once the running one is over; `CheckSavedOffer` uses the
// negative part to tell how long ago that was.
engine::TimeSpan SpecialOffers::OfferLeftTime() const {
  if (_current.type == SpecialOfferType::None) return {};
  return {_current.endTime - Now().UnixTicks()};
}

ProductOffer SpecialOffers::MakeOffer(SpecialOfferType type, const std::string& productId) const {
  ProductOffer offer{.name = std::string(engine::ToName(type)), .productId = productId};
  if (const OfferLook* look = _data.GetVisualScheme(type)) {
    offer.look = *look;
  } else {
    engine::LogError("No look is set for the special offer {}", offer.name);
  }
  const auto* settings = _data.GetSpecialOfferSettings(type);
  if (!settings) return offer;
  // One look can serve several types, so a title of the offer's own replaces the title of the
  // look.
  if (settings->key) offer.look.title = settings->key;
  offer.productId = settings->productID;
  // Tells the time of the running offer, whatever `type` is, and holds `this`, so the result must
  // not be used after this object is gone. A type without settings returns above and has no
  // `timeLeft`, which keeps it out of `ReportPopup`.
  offer.timeLeft = [this] { return OfferLeftTime(); };
  offer.discount = settings->discountValue;
  offer.usualProductId = settings->GetDefaultProductId();
  return offer;
}

engine::Completion<bool> SpecialOffers::ShowOfferPopup(OpenSource source, OpenSource purchaseSource) const {
  ProductOffer offer = MakeOffer(_current.type);
  offer.source = source;
  offer.purchaseSource = purchaseSource;
  return Ask(std::move(offer));
}

bool SpecialOffers::IsCurrentOver() const {
  const auto* settings = ActiveSettings();
  return IsOver(engine::Date::FromUnixTicks(_current.endTime), Now(),
                engine::TimeSpan::FromMinutes(settings ? settings->activePeriod : 0));
}

// --- Which is next ---

bool SpecialOffers::CanShowOffer(SpecialOfferType type) const {
  // Kinds other than Premium and NoAds can be bought again and again, so they pass. So does type
  // `None`, which has no product.
  const InAppShopItemType kind = GetOfferInappType(type);
  const bool isConstant = kind == InAppShopItemType::Premium || kind == InAppShopItemType::NoAds;
  return !isConstant || The<ConstantOffers>().MayBuy(kind);
}

Types SpecialOffers::Candidates(bool isNewPass) const {
  Types candidates;
  for (const SpecialOfferType type : _data.offersSequence) {
    const auto* settings = _data.GetSpecialOfferSettings(type);
    if (!settings || !The<Purchases>().Find(settings->productID)) continue;  // there is no product to sell
    // Under test a type counts once even if it can be repeated, so the tester walks through the
    // whole sequence. A new pass lifts only the `wasShown` rule; a used type that can't be
    // repeated stays out.
    const bool wasUsed = (IsTested() || !settings->canBeRepeated) && Contains(_usedOffers, type);
    const bool wasShown = !isNewPass && Contains(_lastShownOffers, type);
    if (!wasUsed && !wasShown && CanShowOffer(type)) candidates.push_back(type);
  }
  return candidates;
}

/// A new pass through the sequence doesn't begin with the last offer of the old one, unless there is no other.
SpecialOfferType SpecialOffers::ChooseOfferType() {
  const Types rest = Candidates(false);
  if (!rest.empty()) return rest.front();
  const Types anew = Candidates(true);
  if (anew.empty()) return SpecialOfferType::None;
  const auto previous = _lastShownOffers.empty() ? SpecialOfferType::None : _lastShownOffers.back();
  _lastShownOffers.clear();
  const auto other = std::ranges::find_if(anew, [previous](SpecialOfferType type) { return type != previous; });
  // With vip_10 and skit_20 left and vip_10 shown last, this gives skit_20, and vip_10 follows
  // because the new pass hasn't shown it yet. If vip_10 is the only candidate, the search finds no
  // other and it comes again.
  return other == anew.end() ? previous : *other;
}

// --- From one to the next ---

void SpecialOffers::Follow(GameSession& hotel) {
  if (!IsTested()) Rotate(hotel, *this).Detach();
}

engine::Task<> SpecialOffers::Rotate(GameSession& hotel, SpecialOffers& self) {
  co_await Unlocked(hotel, self._data.offersUnlockCondition);
  // Must come before the loop, which would end an old offer in the usual way and make the player
  // wait for a full pause.
  self.CheckSavedOffer();
  for (;;) {
    const bool isOwned = !self.CanShowOffer(self._current.type);  // a pass or a piggy bank may contain it, too
    if (self._current.type == SpecialOfferType::None) {
      if (IsNextDue(self._data.nextOfferCooldown)) co_await Launch(hotel, self);
    } else if (isOwned || self.IsCurrentOver()) {
      self.FinishCurrentOffer(isOwned);
      // `FinishCurrentOffer` has already scheduled the next offer, which holds if the game is
      // closed during this wait. The call below then moves the pause to its later start.
      co_await engine::Until([] { return !The<UIController>().PopupManager().FindOpen<UniversalOfferPopup>(); });
      ScheduleNext(self._data.nextOfferCooldown);  // the pause begins when the player has closed the popup
    }
    co_await engine::RealSeconds(1);
  }
}

/// Ends a saved offer that can't be bought any more, or was over long before this start.
void SpecialOffers::CheckSavedOffer() {
  if (_current.type == SpecialOfferType::None) return;
  const engine::TimeSpan left = OfferLeftTime(), pause = engine::TimeSpan::FromMinutes(_data.nextOfferCooldown);
  // With a pause of 60 minutes, an offer that ended 30 minutes ago is left to `Rotate`, which ends
  // it and starts the pause now. One that ended 60 or more minutes ago has used up its pause while
  // the game was away.
  const bool isGone = left.ticks <= -pause.ticks || !CanShowOffer(_current.type);
  if (isGone) {
    engine::LogInfo("Offer {} is no longer available", engine::ToName(_current.type));
    FinishCurrentOffer(false);
    // Overwrites the pause that `FinishCurrentOffer` has just scheduled, so the order of these two
    // calls matters.
    SetNextShowTime(Now().UnixTicks());
  } else if (left.ticks > 0 && !std::exchange(_isStartReported, true)) {
    ReportStart(*this, _current.type, true);
  }
}

engine::Task<> SpecialOffers::Launch(GameSession& hotel, SpecialOffers& self) {
  SetNextShowTime(kAtTheNextChance);
  if (self.Candidates(true).empty()) {
    The<GameEventSystem>().Emit(OffersEndedEvent{});
    co_await engine::Until([&self] { return !self.Candidates(true).empty(); });
  }
  const Turn turn = co_await Moments::Next(hotel, GameEventType::SpecialOfferShow, self);
  // The type is chosen after the wait for the turn, because a purchase meanwhile may have removed
  // a candidate. `turn` lives to the end of this task, so it is held until the popup has closed.
  co_await Present(hotel, self, self.ChooseOfferType());
}

engine::Task<> SpecialOffers::Present(GameSession&, SpecialOffers& self, SpecialOfferType type) {
  const auto* settings = self._data.GetSpecialOfferSettings(type);
  if (!settings) co_return;  // no offer was left when the turn came
  self.Start(*settings);
  co_await self.ShowOfferPopup(OpenSource::First_Unlock, OpenSource::Special_offer_popup);
}

void SpecialOffers::Start(const SpecialOfferSettings& settings) {
  const SpecialOfferType type = settings.offerType;
  const engine::Date end = Now() + engine::TimeSpan::FromMinutes(settings.activePeriod);
  _current = {type, settings.productID, end.UnixTicks()};
  // The order counts here, as `ChooseOfferType` takes the last entry for the previous offer;
  // `_usedOffers` is only searched.
  _lastShownOffers.push_back(type);
  AddOnce(_usedOffers, type);
  kCurrentOffer.Set(_current);
  kLastShownOffers.Set(_lastShownOffers);
  kUsedOffers.Set(_usedOffers);
  _isStartReported = true;
  ReportStart(*this, type, false);
  // Comes last because listeners read the new state: `SpecialOfferButton` asks for
  // `ActiveSettings` at once.
  OnOfferStateChanged.Raise(type, true);
}

void SpecialOffers::FinishCurrentOffer(bool wasBought) {
  // Emptied before anything else, so listeners find no running offer, and a second call for the
  // same offer, say after a purchase that `Rotate` notices too, returns without another report.
  const CurrentSpecialOfferInfo ended = std::exchange(_current, {});
  if (ended.type == SpecialOfferType::None) return;
  kCurrentOffer.Forget();
  ScheduleNext(_data.nextOfferCooldown);
  ReportEnd(ended.type, ended.id, wasBought);
  OnOfferStateChanged.Raise(ended.type, false);
}

/// Ends the offer when its product was bought anywhere. A server may have replaced the product since the offer began.
engine::Task<> SpecialOffers::CheckPurchase(std::string productId) {
  co_await engine::NextUpdate();  // first the sale is reported, with the time that was left
  const auto* settings = ActiveSettings();
  if (settings && settings->productID == productId) FinishCurrentOffer(true);
}

// --- For developers ---

void SpecialOffers::LaunchNewOffer(SpecialOfferType type) { LaunchNow(The<GameSession>(), *this, type).Detach(); }

engine::Task<> SpecialOffers::LaunchNow(GameSession& hotel, SpecialOffers& self, SpecialOfferType type) {
  GameEventsService& events = The<GameEventsService>();
  if (events.IsEventSheduled(GameEventType::SpecialOfferShow, self)) co_return;
  const Turn turn = co_await events.TryShowEvent(GameEventType::SpecialOfferShow, self);
  if (type == SpecialOfferType::None) type = self.ChooseOfferType();
  if (type == SpecialOfferType::None) co_return The<GameEventSystem>().Emit(OffersEndedEvent{});
  // The running offer is ended only when there is another to take its place.
  self.FinishCurrentOffer(false);
  co_await Present(hotel, self, type);
  if (IsTested()) self.FinishCurrentOffer(false);
}

void SpecialOffers::RestartOffers() {
  ForgetOffers();
  _lastShownOffers.clear();
  _usedOffers.clear();
  LaunchNewOffer(SpecialOfferType::None);
}

}  // namespace game::offers
