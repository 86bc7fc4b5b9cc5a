/*
 * Keeps the current amounts and discounts of the packs and decides when a popup offers them. A
 * loop renews everything when the period ends, while RefreshSoftOffers changes only the amounts;
 * both go through GenerateNewOffers, which saves and then tells the listeners. Game events pass
 * through Listen and CheckPopup to OfferPopup, which waits for its moment, checks again, asks the
 * player and sets the pause before the next popup. New amounts need an open hotel, since they
 * follow its prices.
 */
#include "features/offers/soft/SoftOfferService.h"

#include <algorithm>

#include "core/Deadline.h"
#include "core/EnumText.h"
#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/OfferEvents.h"
#include "economy/Rewards.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/CostsAndRewards.h"
#include "engine/App.h"
#include "features/offers/soft/SoftOfferPopup.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/Moments.h"
#include "hotel/money/NextPrice.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"

namespace game::offers {

namespace {

constexpr SoftRounding kMoney = {.least = 0, .to = 50, .isUp = true};

const Saved<SoftOfferService::SaveData> kCurrentOffer{"CurrentSoftOffer"};

/// The highest price among the upgrades that are for sale now.
float HighestNextPrice(const Hotel& hotel) {
  float highest = 0;
  for (const auto& upgrader : hotel.UpgradableObjects) {
    // Skips whatever can't be bought now. The level is the index of the next cost, so a level
    // equal to the number of costs means that nothing is left to buy.
    if (!upgrader->GetNode().IsActive() || !upgrader->LinkedObject() || !upgrader->CanUpgrade()) continue;
    const auto price = GetRoomUnlockDataRemote(upgrader->Id());
    if (!price || upgrader->Level() >= std::ssize(price->costs)) continue;
    const auto& prices = price->costs[upgrader->Level()].prices;
    if (!prices.empty()) highest = std::max(highest, prices.front().value);
  }
  // Stays 0 when nothing is for sale, and then even a player with 0 money isn't short of it in
  // LacksMoney.
  return highest;
}

}  // namespace

// Halves go to the even number: 5 gems at 0.5 off make 2.5 and cost 2. The lower limit keeps a
// pack from being free: 1 gem at 0.5 off still costs 1.
int SoftOffer::ToPay() const {
  return std::max(static_cast<int>(engine::RoundHalfEven(basePrice - basePrice * discount)), 1);
}

void SoftOfferService::SaveData::Describe(engine::Fields<SaveData>& fields) {
  fields.Add<&SaveData::currentRewards>("currentRewards").Add<&SaveData::currentDiscounts>("currentDiscounts");
  fields.Add<&SaveData::endTimeTicks>("endTimeTicks");
  fields.Add<&SaveData::nextPopupAvailableTimeTicks>("nextPopupAvailableTimeTicks");
}

// --- The packs ---

SoftOfferService::SoftOfferService() {
  // Read first, so that a remote document that can't be used leaves the built-in values in place.
  _data.FillRemote(TessomGameConfig());  // the built-in documents
  _data.FillRemote(Remote());
  _offer = kCurrentOffer.Get();
  _endTime = engine::Date::FromUnixTicks(std::atoll(_offer.endTimeTicks.c_str()));
  // 0 means that no pause was set yet, as on the first start. This call also saves, so `_endTime`
  // must have been read by now, or the saved end of the period would be overwritten.
  if (_offer.nextPopupAvailableTimeTicks == 0) ClosePopupFor(_data.timings.cooldownAfterStart);
}

void SoftOfferService::Follow(GameSession& hotel) {
  // A popup still waiting when the last hotel closed never gets its turn, and its mark would block
  // the popup here for good.
  _isPopupDue = false;
  Renew(hotel, *this).Detach();
  The<GameEventSystem>().Listener.Add({hotel, [this](const IEvent& evt) { Listen(evt); }});
}

engine::Task<> SoftOfferService::Renew(GameSession&, SoftOfferService& self) {
  for (;;) {
    if (self._offer.currentRewards.IsEmpty() || self.IsPeriodOver()) self.GenerateNewOffers(false);
    co_await engine::RealSeconds(1);
  }
}

bool SoftOfferService::IsPeriodOver() const {
  return IsOver(_endTime, Now(), engine::TimeSpan::FromSeconds(Remote().SoftOfferUpdateTime));
}

// The price comes from the documents and not from the save, so a new price counts at once, while
// amount and discount stay until they are generated again. A pack without a saved discount is sold
// at full price.
SoftOffer SoftOfferService::Find(SoftOfferSize size) const {
  const auto* rewards = _offer.currentRewards.Find(size);
  const float* discount = _offer.currentDiscounts.Find(size);
  return {rewards && !rewards->empty() ? rewards->front() : Price{}, _data.Find(size).price.value,
          discount ? *discount : 0};
}

engine::TimeSpan SoftOfferService::LeftTime() const { return _endTime - Now(); }

void SoftOfferService::GenerateNewOffers(bool generateOnlySoftPrices) {
  const auto& hotel = The<GameSession>();
  const Price next = NextPrice(hotel);
  for (const auto& pack : _data.packs) {
    _offer.currentRewards[pack.size] = {InMoney(pack.multiplier, next, kMoney)};
  }
  if (!generateOnlySoftPrices) {
    GenerateDiscounts();
    _endTime = Now() + engine::TimeSpan::FromSeconds(Remote().SoftOfferUpdateTime);
  }
  Save();
  // Listeners may read the offers but mustn't call RefreshSoftOffers, which would raise this event
  // again without end.
  OnOffersUpdated.Raise();
}

void SoftOfferService::GenerateDiscounts() {
  _offer.currentDiscounts.Clear();
  for (const auto& pack : _data.packs) {
    // Each pack draws once, and its chances are added up: with 0.5 and 0.3, a draw of 0.6 is above
    // 0.5 but within 0.8 and takes the second discount, while 0.9 takes none. A draw of 0 takes
    // none either, so an entry with chance 0 can't win.
    const float drawn = engine::App::Get().random.Unit();
    float sum = 0;
    const auto hit = std::ranges::find_if(pack.discounts, [&](const auto& discount) {
      sum += discount.chance;
      return drawn != 0 && drawn <= sum;
    });
    if (hit != pack.discounts.end()) _offer.currentDiscounts[pack.size] = hit->part;
  }
}

void SoftOfferService::Save() const {
  // `_offer` still has the text it was loaded with; the current end is in `_endTime`, so the copy
  // gets it here.
  SaveData data = _offer;
  data.endTimeTicks = std::to_string(_endTime.UnixTicks());
  kCurrentOffer.Set(data);
}

// --- Coming by themselves ---

void SoftOfferService::Listen(const IEvent& evt) {
  const float gems = The<Wallet>().GetValue(Currency::Gem);
  if (evt.As<ShowUpgradeUnlockEvent>()) {
    CheckPopup("not_enough_money", gems);
  } else if (const auto* change = evt.As<CurrencyChangeEvent>()) {
    if (change->currency == Currency::Gem && change->amount > 0) CheckPopup("hard_income", gems + change->amount);
  } else if (evt.As<UpgradeCompleteByHardEvent>()) {
    CheckPopup("upgrade_complete_by_hard", gems);
  }
}

bool SoftOfferService::LacksMoney(float gems) const {
  const auto& hotel = The<GameSession>();
  const float money = The<Wallet>().GetValue(The<HotelsData>().GetCurrencyByHotel(hotel.hotel));
  // With a highest price of 1000 and a count of 2, less than 2000 is a shortage. Having exactly
  // `minGemsForTrigger` gems isn't enough.
  return gems > static_cast<float>(_data.timings.minGemsForTrigger) &&
         money < HighestNextPrice(*hotel.Hotel) * _data.timings.softUpgradesCountForTrigger;
}

void SoftOfferService::CheckPopup(const std::string& trigger, float gems) {
  if (!ServiceLocator<GameSession>::IsRegistered()) return;  // on the way to another hotel
  const bool isOpen = Remote().softOfferPopupEnabled != 0 && Now().UnixTicks() >= _offer.nextPopupAvailableTimeTicks;
  if (!isOpen || _isPopupDue || The<GameEventsService>().IsBusy() || !LacksMoney(gems)) return;
  // Set before the task starts, so that later triggers can't line up a second popup.
  _isPopupDue = true;
  OfferPopup(The<GameSession>(), *this, trigger).Detach();
}

// `trigger` is taken by value, because the task outlives its caller's string. `turn` is held to
// the end, so the pause in Moments begins only after the answer. Leaving early sets no cooldown,
// and the next trigger may try again.
engine::Task<> SoftOfferService::OfferPopup(GameSession& hotel, SoftOfferService& self, std::string trigger) {
  const Turn turn = co_await Moments::Next(hotel, GameEventType::OfferPopup, self);
  self._isPopupDue = false;
  // the player is no longer short of money, or has too few gems
  if (!self.LacksMoney(The<Wallet>().GetValue(Currency::Gem))) co_return;
  The<GameEventSystem>().Emit(SoftOfferPopupShowEvent{std::move(trigger)});
  const bool wasBought = co_await Ask(ShowSoftOffers());
  self.ClosePopupFor(wasBought ? self._data.timings.cooldownAfterAccept : self._data.timings.cooldownAfterDecline);
}

void SoftOfferService::ClosePopupFor(int seconds) {
  // Kept as a point in time and not as a remainder, so the pause also runs while the game is
  // closed.
  _offer.nextPopupAvailableTimeTicks = (Now() + engine::TimeSpan::FromSeconds(seconds)).UnixTicks();
  Save();
}

}  // namespace game::offers
