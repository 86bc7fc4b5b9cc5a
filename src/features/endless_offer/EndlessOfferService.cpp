#include "features/endless_offer/EndlessOfferService.h"

#include <algorithm>
#include <cmath>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServerTimeService.h"
#include "core/TimeService.h"
#include "economy/OfferEvents.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/store/Cashier.h"
#include "features/endless_offer/Reports.h"
#include "hotel/ConditionTracker.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/Moments.h"
#include "hotel/money/IncomeBooster.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerTransportController.h"
#include "ui/Feedback.h"
#include "ui/Popup.h"

namespace game::endless_offer {

namespace {

constexpr float kLeastMoney = 200, kRoundedTo = 10;
constexpr float kBoosterDelay = 0.75f;  // until it has been seen what was taken

const Saved<EndlessOfferSaveData> kRecord{"EndlessOfferSaveData"};
/// Gifts that the player went to pay for, as he saw them.
const Saved<std::vector<Gift>> kPromised{"EndlessOfferPromised"};

engine::Date Now() { return The<ServerTimeService>().CurrentTime(); }

/// So many times what the next thing in this hotel costs, in its own money.
Price InHotelMoney(const Price& price) {
  if (price.currency != Currency::Dollar) return price;
  const GameSession& session = The<GameSession>();
  const float base = session.Hotel ? session.Hotel->CalculateMaxPrice() : 0;
  const auto amount = static_cast<float>(engine::RoundHalfEven(std::max(base * price.value, kLeastMoney)));
  return {The<HotelsData>().GetCurrencyByHotel(session.hotel), std::ceil(amount / kRoundedTo) * kRoundedTo};
}

Gift InHotelMoney(Gift gift) {
  for (Price& price : gift.money) price = InHotelMoney(price);
  return gift;
}

}  // namespace

void EndlessOfferSaveData::Describe(engine::Fields<EndlessOfferSaveData>& fields) {
  using T = EndlessOfferSaveData;
  fields.Add<&T::offerIsActive>("OfferIsActive").Add<&T::isHolderActive>("IsOfferHolderActive");
  fields.Add<&T::isUnlocked>("EndlessOfferUnlocked").Add<&T::isFirstOpen>("IsFirstOpen");
  fields.Add<&T::finish>("EndlessOfferFinishDateTime").Add<&T::type>("EndlessOfferType");
  fields.Add<&T::currentStep>("CurrentRewardStep").Add<&T::shownProducts>("ShowedIAPs");
}

EndlessOfferService::EndlessOfferService() : _data(EndlessOfferData::Read()), _record(kRecord.Get()) {
  if (!ServiceLocator<Cashier>::IsRegistered()) return;  // nothing is sold here
  isNew = _data.isActive && _record.offerIsActive;
  IsActive.SetValue(isNew);
  engine::CallEvery(*this, 1, [this] { Update(); }).IgnoreTimeScale();
  _testStart = The<ReactiveData>().StartEndlessOfferWithCheat.Subscribe({this, &EndlessOfferService::BeginForTest});
  The<TimeService>().SubscribeOnUpdate({*this, [this](float seconds) {
                                          if (_booster) _booster->Tick(seconds);
                                        }});
}

EndlessOfferService::~EndlessOfferService() = default;

void EndlessOfferService::Edit(const std::function<void(EndlessOfferSaveData&)>& change) {
  change(_record);
  kRecord.Set(_record);
}

// --- When ---

engine::TimeSpan EndlessOfferService::TimeLeft() const { return std::max(_record.finish - Now(), engine::TimeSpan()); }

void EndlessOfferService::Update() {
  if (!The<ServerTimeService>().IsCertain()) return;
  if (IsActive.Value()) {
    if (TimeLeft().ticks == 0) End();
    return;
  }
  const bool hasLastChance = _record.isHolderActive && _data.minutes > 0;  // the window closed between two offers
  if (_data.isActive && _data.window && IsUnlocked() && (_data.IsOpen(Now()) || hasLastChance)) Begin();
}

bool EndlessOfferService::IsUnlocked() {
  if (_record.isUnlocked) return true;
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
    record.finish = _data.FinishOfOfferBegunAt(Now());
    record.type = _data.type;
    record.currentStep = 1;
    record.shownProducts.clear();
  });
  isNew = true;
  wasSeen = false;
  IsActive.SetValue(true);
}

void EndlessOfferService::End() {
  Edit([this](EndlessOfferSaveData& record) {
    record.offerIsActive = false;
    if (_data.window && Now() < _data.window->finish) return;
    record.isHolderActive = false;
    record.type = EndlessOfferType::None;
  });
  isNew = false;
  IsActive.SetValue(false);
  StopAsking<ShowEndlessOffer>();
}

/// For the developer tools: at once, until the end of tomorrow.
void EndlessOfferService::BeginForTest() {
  if (IsActive.Value()) {
    Ask(ShowEndlessOffer{}, Opening::Once);
    return;
  }
  _data.window = {Now(), Now().Midnight() + engine::TimeSpan::FromDays(2) - engine::TimeSpan::FromMinutes(1)};
  Begin();
}

// --- Gifts ---

Gift EndlessOfferService::GiftAt(int place) const {
  return InHotelMoney(_data.chain.At(_data.chain.Fold(_record.currentStep) + place));
}

void EndlessOfferService::TakeFree(const Gift& gift) {
  if (!IsActive.Value() || !gift.IsFree() || !GiftAt(0).IsFree()) return;
  Pay(gift);
  MoveOn();
}

engine::Task<bool> EndlessOfferService::Buy(Gift gift) {
  auto promised = kPromised.Get();
  FindOrAddRow<&Gift::productId>(promised, gift.productId) = gift;
  kPromised.Set(promised);
  co_return co_await The<Cashier>().Buy(gift.productId) == Sale::Bought;
}

/// The store may bring a purchase that the game has forgotten.
Gift EndlessOfferService::FindBought(const std::string& productId) const {
  const auto promised = kPromised.Get();
  if (const Gift* gift = FindRow<&Gift::productId>(promised, productId)) return *gift;
  if (const Gift* gift = FindRow<&Gift::productId>(_data.chain.gifts, productId)) return InHotelMoney(*gift);
  throw std::runtime_error("nobody knows what was in " + productId);
}

void EndlessOfferService::HandOver(const std::string& productId) {
  Pay(FindBought(productId));
  if (IsActive.Value() && GiftAt(0).productId == productId) MoveOn();
}

void EndlessOfferService::Pay(const Gift& gift) {
  if (gift.boosterMinutes > 0) {
    StartBooster(gift.boosterMinutes);
  } else if (gift.vehicle != TransportType::None) {
    The<PlayerService>().TransportController().OverrideTransport(gift.vehicle, gift.vehicleMinutes * 60, true);
  } else {
    PlaySound(SoundType::arrival_points);
    const std::string place = gift.IsFree() ? "endless_free" : gift.productId;
    for (const Price& price : gift.money) {
      The<Wallet>().Accrue(price, {.place = place, .from = flightStart, .iconScale = 1.5f});
    }
  }
  ReportTaken(_data.chain.Fold(_record.currentStep), gift);
}

void EndlessOfferService::MoveOn() {
  Edit([this](EndlessOfferSaveData& record) {
    record.currentStep = _data.chain.Fold(_data.chain.Fold(record.currentStep) + 1);
  });
  OnTaken.Raise();
}

/// What is left of the last one comes on top. It ends with the game.
void EndlessOfferService::StartBooster(int minutes) {
  if (_booster && !_booster->IsExpired()) return _booster->AddTime(static_cast<float>(minutes));
  _booster = std::make_unique<IncomeBooster>(static_cast<float>(minutes), "endless_offer", true);
  engine::CallAfter(*_booster, kBoosterDelay, [booster = _booster.get()] { booster->Activate(); });
}

// --- Before the player ---

engine::Task<> PresentOffers(GameSession& hotel) {
  auto& offer = The<EndlessOfferService>();
  for (;;) {
    co_await engine::Until([&offer] { return offer.isNew; });
    The<GameEventSystem>().Emit(InappButtonShowEvent{InAppShopItemType::EndlessOffer, "endless_offer"});
    const Turn turn = co_await Moments::Next(hotel, GameEventType::EndlessOfferPopup, hotel);
    if (std::exchange(offer.isNew, false)) {
      co_await Ask(ShowEndlessOffer{InappPopupOpenEvent::OpenSource::Popup_Alert}, Opening::Once);
    }
  }
}

}  // namespace game::endless_offer
