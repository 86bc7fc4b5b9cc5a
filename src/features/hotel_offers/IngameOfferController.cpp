/*
 * Offers the player a gift of money whose size follows the prices in the hotel. OnUpdate counts
 * the time since the last offer and the last purchase; when enough has passed, or the player runs
 * out of money, CheckCanShow looks for a place and GetWorth for a price. Show then puts up the
 * offer, or moves the present one, and stepping on its zone starts OfferMoney, which asks the
 * player and pays. The members _offer, _reward and _look describe the one offer that stands, and
 * _isAsking keeps it in place while the question is open.
 */
#include "features/hotel_offers/IngameOfferController.h"

#include <cmath>

#include "core/GameEventSystem.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyData.h"
#include "economy/ModularEventConfig.h"
#include "economy/ReactiveData.h"
#include "economy/Wallet.h"
#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Random.h"
#include "engine/model/ModelLibrary.h"
#include "engine/model/ModelView.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/OfferPopup.h"
#include "hotel/money/Bills.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/rooms/StorageRoom.h"
#include "hotel/upgrades/BaseUpgrader.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"
#include "hotel/upgrades/Upgraders.h"
#include "ui/Feedback.h"

namespace game::hotel_offers {

namespace {

constexpr float kStep = 50;  // amounts are multiples of it

/// The price that the last money gift was based on, for a time when nothing is for sale, or only wings.
const Saved<engine::OrderedMap<Currency, float>> kLastWorth{"LastSavedRewardByType"};
const Saved<float> kLastWorthOfOldReleases{"LastSavedIngameReward"};

// Changes the entry of one currency and writes the whole map back, so the prices known for other
// currencies stay.
void SaveWorth(const Price& worth) {
  auto byCurrency = kLastWorth.Get();
  byCurrency[worth.currency] = worth.value;
  kLastWorth.Set(byCurrency);
}

/// The storage room opens by itself, with the first thing that uses its goods.
bool OpensByItself(const BaseUpgrader& item) { return dynamic_cast<const StorageRoom*>(item.LinkedObject()); }

/// Points for the bar of a live event, for players who take part in it.
int CountEventPoints() {
  // Zero also tells OfferMoney to send no points.
  const auto& event = The<ReactiveData>().ActiveModularEventConfig.Value();
  return event && TakesPartInEvent() ? event->eventPointsCountInOffers : 0;
}

}  // namespace

void IngameOfferController::Describe(engine::Fields<IngameOfferController>& fields) {
  fields.Add<&IngameOfferController::offerSpawnCondition>("offerSpawnCondition");
}

const IngameOfferData::IngameOfferInfo& IngameOfferController::Settings() const {
  // The hotel must have an entry in the offer data, since the result is used without a check.
  return *The<IngameOfferData>().FindHotel(_session->hotel);
}

void IngameOfferController::Initialize(GameSession& session) {
  _session = session;
  // This node has to hang directly below the one with the HotelOffersController.
  _offers = GetNode().Parent()->Need<HotelOffersController>();
  // The old value has no currency, so it is taken to be in that of the present hotel. It is
  // forgotten afterwards, which makes this happen once, and it is carried over even if offers are
  // switched off below.
  if (kLastWorthOfOldReleases.IsSet()) {
    SaveWorth({The<HotelsData>().GetCurrencyByHotel(session.hotel), kLastWorthOfOldReleases.Get()});
    kLastWorthOfOldReleases.Forget();
  }
  // Leaves before _isOpen is set and before anything is followed, so neither time nor events bring
  // an offer.
  if (Remote().areInstantOffersEnabled == 0) return;
  FollowPlayer();
  for (const auto& look : Settings().moneyIconByMoneyOfferAmount) engine::App::Get().models.Find(look.model);
  // The condition counts only before the first prestige; later, or without a condition, offers are
  // open at once.
  if (!offerSpawnCondition || The<GameData>().GetHotelPrestige(session.hotel) > 0) {
    _isOpen = true;
    return;
  }
  offerSpawnCondition->Initialize();
  // Read once now, because the condition may already hold; the subscription covers the case that
  // it comes true later.
  _isOpen = offerSpawnCondition->IsTrue();
  offerSpawnCondition->OnConditionFullfiled.Add({*this, [this](ICondition&) { _isOpen = true; }});
}

void IngameOfferController::OnDisabled() {
  // The session is set at the beginning of Initialize, so a component disabled before that leaves
  // the condition alone.
  if (offerSpawnCondition && _session) offerSpawnCondition->Deinitialize();
}

void IngameOfferController::FollowPlayer() {
  The<GameEventSystem>().Listener.Add({*this, [this](const IEvent& evt) {
                                         const auto* bought = evt.As<ItemUpgradeEvent>();
                                         // Forced upgrades and the storage room are no choice of
                                         // the player, so they don't restart the wait after a
                                         // purchase.
                                         if (bought && !bought->force && !OpensByItself(*bought->item))
                                           _sinceUpgrade = 0;
                                         const auto* stopped = evt.As<OnCharacterStoppedAddingMoneyEvent>();
                                         // Someone who has just run out of money gets an offer
                                         // without the wait after purchases, but the pause since
                                         // the last offer still holds.
                                         if (stopped && stopped->moneyEnded && _isOpen && IsRested()) CheckCanShow();
                                       }});
}

// --- When ---

bool IngameOfferController::IsRested() const { return _sinceOffer >= Settings().moneyRwOfferCooldown; }

void IngameOfferController::OnUpdate() {
  if (!_isOpen || !ServiceLocator<GameSession>::IsRegistered()) return;
  // Both times grow only while offers are open, so time before that doesn't count towards the
  // waits.
  _sinceOffer += engine::App::Get().time.delta;
  _sinceUpgrade += engine::App::Get().time.delta;
  // Say the pause is 60 seconds, the wait after a purchase 20 and the forced limit 180. An offer
  // then comes after 60 seconds if nothing was bought in the last 20, and a player who buys
  // something every 10 seconds gets it after 180. Until one is shown, the check repeats at each
  // update.
  const bool isIdle = IsRested() && _sinceUpgrade >= Settings().upgradesBuyDelay;
  if (isIdle || _sinceOffer >= Settings().moneyRwOfferForceShowCooldown) CheckCanShow();
}

/// Shows a new offer, or moves the current one nearer to the player.
void IngameOfferController::CheckCanShow() {
  if (_isAsking || !_offers->IsQuiet()) return;
  OfferPlace* place = _offers->FindPlace(_offer.Get());
  if (!place) return;
  if (_offer) {
    const engine::vec3 player = _session->Hotel->playerCharacter->GetNode().Position();
    // Positive when the new place is nearer. With the offer 30 metres away and the place 10, the
    // gain is 20, and the offer moves only if the setting is below that.
    const float gain =
        glm::distance(player, _offer->GetNode().Position()) - glm::distance(player, place->GetNode().Position());
    if (_offer->GetNode().Parent() == &place->GetNode() || gain <= Settings().minDistanceBetweenSpots) return;
  }
  // Without any known price in this currency there is nothing to base a gift on, so no offer
  // appears.
  if (const auto worth = GetWorth()) Show(*place, *worth);
}

// --- What ---

/// The price of the most expensive thing for sale except wings, or else the last such price.
std::optional<Price> IngameOfferController::GetWorth() const {
  const Currency currency = The<HotelsData>().GetCurrencyByHotel(_session->hotel);
  if (const float price = FindHighestPrice(*_session->Hotel); price > 0) {
    // Saved at each look, so the fallback below holds the latest price found.
    SaveWorth({currency, price});
    return Price{currency, price};
  }
  const auto known = kLastWorth.Get();
  // Kept by currency: a price from a hotel with another currency is no help here.
  const float* last = known.Find(currency);
  return last ? std::optional(Price{currency, *last}) : std::nullopt;
}

void IngameOfferController::Show(OfferPlace& place, const Price& worth) {
  const GameData& game = The<GameData>();
  const HotelId hotel = _session->hotel;
  const float scaler =
      The<IngameOfferData>().GetHotelScaler(hotel, game.GetHotelPrestige(hotel), game.GetHotelLevel(hotel, false));
  // Rounded up to a full step: 1000 scaled by 0.33 is 330, which becomes 350. A positive price
  // therefore gives at least 50.
  _reward = {worth.currency, std::ceil(worth.value * scaler / kStep) * kStep};
  // Chosen by the price itself, before scaling and rounding.
  _look = &Settings().GetMoneyOfferByMoneyAmount(worth.value);
  // Has to be read before the old offer is let go; a mere move makes no sound.
  const bool isNew = !_offer;
  // The member is emptied before the old offer hides, so it doesn't refer to one that is on its
  // way out.
  if (_offer) std::exchange(_offer, nullptr)->Hide();
  _offer = _offers->Place(place);
  auto& heap = *_offer->scaleRoot->GetBelow<engine::ModelView>(true);
  heap.GetNode().SetActive(true);
  heap.SetModel(_look->model);
  heap.SetColors({{"paper", The<CurrencyData>().GetCurrencyColor(worth.currency)}});
  _offer->Show();
  // The callback can't wait for the answer, so the task runs on by itself.
  _offer->zone->OnActivated.Add({*this, [this] { OfferMoney().Detach(); }});
  // A move restarts the waits just like a new offer.
  _sinceOffer = 0;
  if (isNew) PlaySound(SoundType::appear_new_bonus);
  // OfferShown is the state that HotelOffersController listens for to time its pause between
  // offers.
  ReportOffer(OfferKind::MoneyOffer, RewardOfferState::OfferShown, _reward.value);
}

engine::Task<> IngameOfferController::OfferMoney() {
  // Sets the mark and reads its old value in one step, so stepping on the zone again while the
  // popup is open does nothing.
  if (std::exchange(_isAsking, true)) co_return;
  // Read before the question, so the points paid are those the popup promised, even if the event
  // ends meanwhile.
  const int eventPoints = CountEventPoints();
  const bool isTaken = co_await Ask(HotelOffer{.kind = OfferKind::MoneyOffer,
                                               .title = _look->text,
                                               .text = "instant_offer_body"_text,
                                               .reward = "+" + _reward.ToPriceString(true),
                                               .currency = _reward.currency,
                                               .picture = _look->icon,
                                               .eventPoints = eventPoints,
                                               .amount = _reward.value});
  _isAsking = false;
  // After a refusal the offer stays where it is and can be stepped on again.
  if (!isTaken) co_return;
  const Hotel& hotel = *_session->Hotel;
  // Taken after the answer, so the money falls from where the player is now.
  const engine::vec3 over = hotel.playerCharacter->GetNode().Position() + 0.6f * engine::kUp;
  _session->Hotel->bills->DropFixedMoney(
      {.price = _reward, .from = over, .source = MoneySourceTarget::Instant_Offer, .collectDelay = 0.5f, .force = 2},
      engine::App::Get().random.Range(12, 18));
  if (_offer) std::exchange(_offer, nullptr)->Hide();
  // The pause before the next offer counts from the payment, not from when this one appeared.
  _sinceOffer = 0;
  if (eventPoints > 0) The<ReactiveData>().AddEventPoints.Notify({eventPoints, over, "instant_rv"});
}

}  // namespace game::hotel_offers
