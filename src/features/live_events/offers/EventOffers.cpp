/*
 * Moves a chain of discounted products along: one offer runs, a pause follows, then the next step
 * begins, until the chain or the event ends. What runs, what is scheduled and what was shown stand
 * in the event's record, while `isRunning` and `isNew` only tell the HUD and the popup about it.
 * `Update` moves the chain by time, and the cashier's callback moves it at once after a purchase.
 * Terms come from the chain that the hunts share, product and picture from the kit of the current
 * kind of event.
 */
#include "features/live_events/offers/EventOffers.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Deadline.h"
#include "core/NumberFormat.h"
#include "core/ServerTimeService.h"
#include "economy/balance/RemoteRows.h"
#include "economy/store/Cashier.h"
#include "economy/store/Goods.h"
#include "economy/store/ProductOffer.h"
#include "engine/ui/Button.h"
#include "features/live_events/Invitation.h"
#include "features/live_events/offers/ToolPacks.h"
#include "hotel/GameSession.h"
#include "hotel/Moments.h"

namespace game::live_events {

namespace {

const OfferChain& Chain() { return Events().Data().offers; }

const EventOffer* Find(EventOfferStep step) { return FindRow<&EventOffer::step>(Chain().offers, step); }

/// Null in the days of the heart, which have no such offers.
const EventKit* FindKit(EventOfferStep step) {
  const auto kind = Events().Kind();
  return kind ? kind->kits.Find(step) : nullptr;
}

/// In the colours of the event.
OfferLook LookOf(const EventKind& kind, const EventKit& kit) {
  const AwningColors& colors = Awning::ColorsOf(kind.look);
  return {.title = kind.offerTitle,
          .text = kind.offerText,
          .awning = kind.look,
          .outline = colors.line,
          .rays = engine::Mix(colors.cloth, {}, 0.8f),
          .raysEdge = engine::Mix(colors.cloth, {}, 0.35f),
          .picture = kit.picture};
}

ProductOffer OfferOf(const EventKind& kind, const EventKit& kit, const EventOffer& offer,
                     std::function<engine::TimeSpan()> timeLeft) {
  using enum InappPopupOpenEvent::OpenSource;
  return {.name = std::string(engine::ToName(offer.step)),
          .productId = kit.product,
          .look = LookOf(kind, kit),
          .timeLeft = std::move(timeLeft),
          .discount = offer.discount,
          .usualProductId = offer.usualProduct,
          .source = Modular_event_offer_popup,
          .purchaseSource = Modular_event_offer_popup};
}

}  // namespace

EventOffers::EventOffers() {
  auto* cashier = ServiceLocator<Cashier>::Get();
  if (!cashier) return;  // some tests have no cashier
  // Only the product of the running offer moves the chain to `ifBought`. If the purchase arrives
  // when the offer is already over, the chain has gone on with `ifNot` and stays there. `FindKit`
  // needs no check here, because `Running` has already found the kit.
  cashier->onPurchaseComplete.Add({*this, [this](const std::string& productId, bool) {
                                     const EventOffer* running = Running();
                                     if (running && FindKit(running->step)->product == productId) End(true);
                                   }});
}

// An offer counts as running while the event is in process and the step has both a kit and a row
// in the chain. The end time isn't checked here, so an offer that has run out still counts until
// `Update` ends it.
const EventOffer* EventOffers::Running() const {
  const EventOfferStep step = Events().Record().offer.step;
  return Events().IsInProcess() && FindKit(step) ? Find(step) : nullptr;
}

// Stays at zero, rather than going negative, between the end of the offer and the `Update` that
// clears it.
engine::TimeSpan EventOffers::TimeLeft() const {
  return Running() ? std::max(Events().Record().offer.end - ServerNow(), engine::TimeSpan()) : engine::TimeSpan();
}

// An offer must be running, since the result of `Running` is used unchecked. Clearing `isNew`
// first keeps `PresentEventOffers` from opening the popup again after the player has opened it
// from the HUD.
engine::Completion<bool> EventOffers::Show() {
  isNew = false;
  const EventOffer& offer = *Running();
  return Ask(OfferOf(*Events().Kind(), *FindKit(offer.step), offer, [this] { return TimeLeft(); }), Opening::Once);
}

engine::Task<> ShowAllOffers(ModularEventType type) {
  const auto kind = Events().Data().Find(type);
  for (const EventOffer& offer : Chain().offers) {
    const EventKit* kit = kind->kits.Find(offer.step);
    // Steps that this kind doesn't sell are left out. The timer is a constant second, as no real
    // offer stands behind the popup.
    if (kit) co_await Ask(OfferOf(*kind, *kit, offer, [] { return engine::TimeSpan::FromSeconds(1); }));
  }
}

// --- From one to the next ---

void EventOffers::Update() {
  const LiveEventRecord& event = Events().Record();
  const auto minutes = engine::TimeSpan::FromMinutes;
  // At most one change per call. After an offer without a follower both `offer` and `nextOffer`
  // are empty but `shownOffers` isn't, so no branch applies and the chain rests for the remainder
  // of the event.
  if (const EventOffer* running = Running()) {
    if (IsOver(event.offer.end, ServerNow(), minutes(running->minutes))) End(false);
  } else if (event.nextOffer.step != EventOfferStep::None) {
    if (IsOver(event.nextOffer.start, ServerNow(), minutes(Chain().pause))) Begin(event.nextOffer.step);
  } else if (event.shownOffers.empty() && Events().HasBegunToPlay()) {
    // If `Begin` refuses, `shownOffers` stays empty and the next call tries again.
    Begin(Chain().first);
  }
  // Set after the changes above, so that the HUD learns of a new or ended offer in the same call.
  isRunning.SetValue(Running() != nullptr);
}

void EventOffers::Begin(EventOfferStep step) {
  const EventOffer* offer = Find(step);
  if (!Events().IsInProcess() || !offer || !FindKit(step) || !ServiceLocator<Cashier>::IsRegistered()) return;
  Events().Edit([&](ModularEventsSaveData& record) {
    record.nextOffer = {};
    // An offer doesn't outlast its event: one of 180 minutes that begins 60 minutes before the
    // event's end runs for 60.
    record.offer = {step, std::min(ServerNow() + engine::TimeSpan::FromMinutes(offer->minutes), record.end)};
    AddOnce(record.shownOffers, step);
  });
  // A player who is reading the invitation isn't interrupted: he finds the offer on the HUD.
  isNew = !The<UIController>().PopupManager().FindOpen<InvitationPopup>();
}

// Needs a running offer. `ended` and `follower` point into the chain's data, not into the record,
// so clearing the record's offer below leaves them valid.
void EventOffers::End(bool wasBought) const {
  const EventOffer& ended = *Running();
  EventOfferStep next = wasBought ? ended.ifBought : ended.ifNot;
  const EventOffer* follower = Find(next);
  const bool wasShown = follower && !follower->canBeRepeated && Contains(Events().Record().shownOffers, next);
  // Instead of a follower that was shown and can't be repeated, the ended offer comes again. If
  // step 2 leads back to step 1, and step 1 can't be repeated, step 2 follows itself.
  if (wasShown) next = ended.step;
  const engine::Date start = ServerNow() + engine::TimeSpan::FromMinutes(Chain().pause);
  Events().Edit([&](ModularEventsSaveData& record) {
    record.offer = {};
    if (start <= record.end) record.nextOffer = {start, next};  // after the end of the event no offer follows
  });
}

engine::Task<> RunEventOffers(GameSession&) {
  for (;;) {
    The<EventOffers>().Update();
    co_await engine::RealSeconds(1);
  }
}

engine::Task<> PresentEventOffers(GameSession& hotel) {
  auto& offers = The<EventOffers>();
  // Asked again once the turn has come: during the wait the offer may have ended, or the player
  // may have opened it from the HUD.
  const auto isDue = [&offers] { return offers.isNew && offers.Running(); };
  for (;;) {
    co_await engine::Until([isDue] { return isDue() && The<Moments>().HasComeForEvent(); });
    Turn turn = co_await The<GameEventsService>().TryShowEvent(GameEventType::ModularOfferPopup, hotel);
    if (!isDue() || !The<Moments>().ArePopupsApart()) continue;
    turn = The<Moments>().AsOffer(std::move(turn));
    co_await offers.Show();
  }
}

// --- On the HUD ---

void EventOfferButton::Describe(engine::Fields<EventOfferButton>& fields) {
  fields.Inherit<TimedTile>().Add<&EventOfferButton::_discount>("discount");
}

void EventOfferButton::OnCreated() {
  auto* offers = ServiceLocator<EventOffers>::Get();
  if (!offers) return;
  GetNode().Need<engine::Button>().onClick.Add({*this, [offers] {
                                                  // The tile may still be visible just after the offer
                                                  // has ended, and `Show` needs a running one.
                                                  if (offers->Running()) offers->Show();
                                                }});
  Follow(offers->isRunning, [offers] { return offers->TimeLeft(); });
}

void EventOfferButton::OnEnabled() {
  const auto* offers = ServiceLocator<EventOffers>::Get();
  const EventOffer* running = offers ? offers->Running() : nullptr;
  // Written whenever the tile is enabled, because the next offer may have another discount.
  if (running) _discount->SetValue(ToDiscount(running->discount));
}

// --- In the store ---

void RegisterEventTools() {
  // Showing and granting use the same function, but each asks at its own moment: goods shown as
  // tools are granted as gems if the event ends in between.
  const auto find = [](const std::string& count) { return ToolsOrTheirWorth(Cells({count}).Whole(0)); };
  RegisterGoods("EventTools", {.show = find, .grant = [find](const std::string& count, const std::string& productId) {
                                 for (const auto& [name, amount] : find(count)) {
                                   Grant(name, amount, {.place = "iap_" + productId});
                                 }
                               }});
}

}  // namespace game::live_events
