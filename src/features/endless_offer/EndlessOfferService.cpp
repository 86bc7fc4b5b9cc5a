/*
 * Runs the offer: begins and ends it by server time, keeps the player's step, and grants gifts.
 * `Update` checks once a second whether to call `Begin` or `End`, and both save the record before
 * they change `IsActive`, so subscribers find the new state. A free gift goes through `TakeFree`;
 * a paid one is noted by `Buy` and granted when the store calls `HandOver`. Both ways meet in
 * `Pay`, and `MoveOn` then saves the next step and raises `OnTaken`. `PresentOffers` waits on
 * `isNew` to open the popup by itself.
 */
#include "features/endless_offer/EndlessOfferService.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Deadline.h"
#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServerTimeService.h"
#include "economy/OfferEvents.h"
#include "economy/ReactiveData.h"
#include "economy/TransportType.h"
#include "economy/balance/HotelsData.h"
#include "economy/store/Cashier.h"
#include "features/endless_offer/Reports.h"
#include "hotel/ConditionTracker.h"
#include "hotel/GameSession.h"
#include "hotel/HotelsController.h"
#include "hotel/Moments.h"
#include "hotel/money/GivenBooster.h"
#include "hotel/money/NextPrice.h"
#include "ui/Feedback.h"
#include "ui/Popup.h"

namespace game::endless_offer {

namespace {

constexpr SoftRounding kMoney = {.least = 200, .to = 10, .isUp = true};

/// A gift that the player set out to buy, as it was shown to him. Earlier releases saved the fields below in place of
/// `rewards`.
struct Promise : Gift {
  std::vector<Price> money;
  float boosterMinutes = 0, vehicleMinutes = 0;
  TransportType vehicle = TransportType::None;

  static void Describe(engine::Fields<Promise>& fields) {
    using T = Promise;
    fields.Inherit<Gift>().Add<&T::money>("money").Add<&T::boosterMinutes>("boosterMinutes");
    fields.Add<&T::vehicle>("vehicle").Add<&T::vehicleMinutes>("vehicleMinutes");
  }
  // The copy keeps only the `Gift` part. A promise with `rewards` is returned as it is; an older
  // one is rebuilt from its fields, where a booster replaces money and a vehicle replaces both.
  Gift ToGift() const {
    Gift gift = *this;
    if (!gift.rewards.IsEmpty()) return gift;
    gift.rewards = ToRewards(money);
    if (boosterMinutes > 0) gift.rewards = {{"income_booster", boosterMinutes}};
    if (vehicle != TransportType::None) gift.rewards = {{std::string(engine::ToName(vehicle)), vehicleMinutes}};
    return gift;
  }
};

const Saved<EndlessOfferSaveData> kRecord{"EndlessOfferSaveData"};
const Saved<std::vector<Promise>> kPromised{"EndlessOfferPromised"};

/// The gift as the player would get it in the open hotel.
Gift ForHotel(Gift gift) {
  const Rewards all = InMoney(gift.rewards, NextPrice(The<GameSession>()), kMoney);
  gift.rewards = WithoutOwned(all);
  if (gift.rewards.IsEmpty()) gift.rewards = all;  // the player owns all of it, and there is no substitute
  return gift;
}

}  // namespace

void EndlessOfferSaveData::Describe(engine::Fields<EndlessOfferSaveData>& fields) {
  using T = EndlessOfferSaveData;
  // These texts name the fields in the saved data, and some differ from the members. Renaming one
  // would lose that value for existing players.
  fields.Add<&T::offerIsActive>("OfferIsActive").Add<&T::isHolderActive>("IsOfferHolderActive");
  fields.Add<&T::isUnlocked>("EndlessOfferUnlocked").Add<&T::isFirstOpen>("IsFirstOpen");
  fields.Add<&T::finish>("EndlessOfferFinishDateTime").Add<&T::type>("EndlessOfferType");
  fields.Add<&T::currentStep>("CurrentRewardStep").Add<&T::shownProducts>("ShowedIAPs");
}

EndlessOfferService::EndlessOfferService() : _data(EndlessOfferData::Read()), _record(kRecord.Get()) {
  if (!ServiceLocator<Cashier>::IsRegistered()) return;  // some tests have no cashier
  // An offer saved as running goes on only if the configuration still has it active. It then
  // counts as new, so the popup is offered again after each start of the game.
  isNew = _data.isActive && _record.offerIsActive;
  IsActive.SetValue(isNew);
  engine::CallEvery(*this, 1, [this] { Update(); }).IgnoreTimeScale();
  _testStart = The<ReactiveData>().StartEndlessOfferWithCheat.Subscribe({this, &EndlessOfferService::BeginForTest});
}

// The record is changed only through here, so that memory and the saved copy agree.
void EndlessOfferService::Edit(const std::function<void(EndlessOfferSaveData&)>& change) {
  change(_record);
  kRecord.Set(_record);
}

// --- When ---

engine::TimeSpan EndlessOfferService::TimeLeft() const {
  // Zero, not negative, between the finish and the `Update` that ends the offer.
  return std::max(_record.finish - ServerNow(), engine::TimeSpan());
}

void EndlessOfferService::Update() {
  // Beginning and ending both depend on the server's time, so neither happens until it is certain.
  if (!The<ServerTimeService>().IsCertain()) return;
  if (IsActive.Value()) {
    // The greatest length the running offer can have: its minutes, or the whole window when it
    // runs to the window's end.
    const auto longest = _data.minutes > 0 || !_data.window ? engine::TimeSpan::FromMinutes(_data.minutes)
                                                            : _data.window->finish - _data.window->start;
    if (IsOver(_record.finish, ServerNow(), longest)) End();
    return;
  }
  // the window closed while no offer was running: one last offer follows
  const bool hasLastChance = _record.isHolderActive && _data.minutes > 0;
  // The last chance needs `minutes`, as an offer with 0 would finish at the window's end, which
  // has passed. It comes only once: it ends after the window, and `End` then clears
  // `isHolderActive`.
  if (_data.isActive && _data.window && IsUnlocked() && (_data.IsOpen(ServerNow()) || hasLastChance)) Begin();
}

bool EndlessOfferService::IsUnlocked() {
  if (_record.isUnlocked) return true;
  // The tracker is made at the first question and kept until its condition is met. From then on
  // the saved flag answers, even if the condition changes.
  if (!_unlockTracker) {
    _unlockTracker = ConditionTracker::CreateNewTracker(
        The<HotelsController>(), The<HotelsData>().GetUnlockConditionByFeature(FeatureType::EndlessOffer));
  }
  if (_unlockTracker && !_unlockTracker->IsFulFilled()) return false;
  if (const auto ending = std::exchange(_unlockTracker, nullptr)) ending->Deinitialize();
  Edit([](EndlessOfferSaveData& record) { record.isUnlocked = true; });
  return true;
}

void EndlessOfferService::Begin() {
  Edit([this](EndlessOfferSaveData& record) {
    record.offerIsActive = record.isHolderActive = record.isFirstOpen = true;
    record.finish = _data.FinishOfOfferBegunAt(ServerNow());
    record.type = _data.type;
    record.currentStep = 1;
    record.shownProducts.clear();
  });
  isNew = true;
  wasSeen = wasAnnounced = false;
  IsActive.SetValue(true);
}

void EndlessOfferService::End() {
  Edit([this](EndlessOfferSaveData& record) {
    record.offerIsActive = false;
    // Leaves only the lambda; `Edit` still saves. While the window is open `isHolderActive` stays
    // set, and `Update` can begin the chain anew a second later.
    if (_data.window && ServerNow() < _data.window->finish) return;
    record.isHolderActive = false;
    record.type = EndlessOfferType::None;
  });
  isNew = false;
  IsActive.SetValue(false);
  StopAsking<ShowEndlessOffer>();
}

/// For developers: shows the running offer, or begins one in a window that lasts until the end of tomorrow.
void EndlessOfferService::BeginForTest() {
  if (IsActive.Value()) {
    Ask(ShowEndlessOffer{}, Opening::Once);
    return;
  }
  // Begun at 15:00, the window ends at 23:59 on the next day: midnight today plus two days less a
  // minute. `Begin` is called directly, so neither the unlock condition nor the configured dates
  // are asked.
  _data.window = {ServerNow(),
                  ServerNow().Midnight() + engine::TimeSpan::FromDays(2) - engine::TimeSpan::FromMinutes(1)};
  Begin();
}

// --- Gifts ---

Gift EndlessOfferService::GiftAt(int place) const {
  // The saved step is folded before the place is added, as it may come from a longer chain. With 6
  // gifts repeating from 3, step 5 and place 3 give step 8, which `At` folds to 4.
  return ForHotel(_data.chain.At(_data.chain.Fold(_record.currentStep) + place));
}

void EndlessOfferService::TakeFree(const Gift& gift) {
  // The current first gift is tested too: the chain may have moved on to a paid gift since this
  // one was shown.
  if (!IsActive.Value() || !gift.IsFree() || !GiftAt(0).IsFree()) return;
  // Paid before moving on, as `Pay` reports the current step.
  Pay(gift);
  MoveOn();
}

engine::Task<bool> EndlessOfferService::Buy(Gift gift) {
  // Saved before the store is asked, so a purchase that completes after a restart still brings
  // what was shown. There is one promise for each product, and a new attempt replaces the old one.
  auto promised = kPromised.Get();
  FindOrAddRow<&Promise::productId>(promised, gift.productId) = {gift};
  kPromised.Set(promised);
  co_return co_await The<Cashier>().Buy(gift.productId) == Sale::Bought;
}

/// The store may bring a purchase that the game has forgotten.
Gift EndlessOfferService::FindBought(const std::string& productId) const {
  // Has to stay in a local variable, as `promise` points into it.
  const auto promised = kPromised.Get();
  if (const Promise* promise = FindRow<&Promise::productId>(promised, productId)) return promise->ToGift();
  if (const Gift* gift = FindRow<&Gift::productId>(_data.chain.gifts, productId)) return ForHotel(*gift);
  throw std::runtime_error("no gift is known for the product " + productId);
}

void EndlessOfferService::HandOver(const std::string& productId) {
  Pay(FindBought(productId));
  // A purchase may arrive after the offer has ended or begun again. The gift is granted all the
  // same, but the step changes only if this product is still first.
  if (IsActive.Value() && GiftAt(0).productId == productId) MoveOn();
}

void EndlessOfferService::Pay(const Gift& gift) {
  PlaySound(SoundType::arrival_points);
  std::string place = gift.IsFree() ? "endless_free" : gift.productId;
  if (gift.rewards.Contains("income_booster")) place = GivenBooster::kOfChain;
  Hand(gift.rewards, {.place = place, .from = flightStart, .iconScale = 1.5f}).Detach();
  ReportTaken(_data.chain.Fold(_record.currentStep), gift);
}

void EndlessOfferService::MoveOn() {
  Edit([this](EndlessOfferSaveData& record) {
    // The inner fold repairs a step from a longer chain, the outer one wraps past the end: with 6
    // gifts repeating from 3, step 6 becomes 7 and then 3. The step is saved before `OnTaken`,
    // whose listeners ask for the gifts at their new places.
    record.currentStep = _data.chain.Fold(_data.chain.Fold(record.currentStep) + 1);
  });
  OnTaken.Raise();
}

// --- Showing it to the player ---

engine::Task<> PresentOffers(GameSession& hotel) {
  auto& offer = The<EndlessOfferService>();
  for (;;) {
    co_await engine::Until([&offer] { return offer.isNew; });
    // The flag belongs to the service, so entering another hotel doesn't announce the same offer
    // twice.
    if (!std::exchange(offer.wasAnnounced, true)) {
      The<GameEventSystem>().Emit(InappButtonShowEvent{InAppShopItemType::EndlessOffer, "endless_offer"});
    }
    const Turn turn = co_await Moments::Next(hotel, GameEventType::EndlessOfferPopup, hotel);
    // Asked again after the wait for a turn: meanwhile the player may have opened the popup
    // himself or the offer may have ended, and both clear `isNew`. `turn` is held until the popup
    // is done.
    if (std::exchange(offer.isNew, false)) {
      co_await Ask(ShowEndlessOffer{InappPopupOpenEvent::OpenSource::Popup_Alert}, Opening::Once);
    }
  }
}

}  // namespace game::endless_offer
