/*
 * Adds balances, a countdown, alert marks and its own music to the inherited popup frame, and
 * keeps the HUD's mark current. The same two tests, for a spin and for a purchase, decide both
 * kinds of marks: the tabs follow each wallet change after `Show`, while `WatchHearts` asks again
 * every second. `Deinitialize` undoes what `Show` set up and gives the hotel its music back.
 */
#include "features/live_events/HeartPopup.h"

#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "features/live_events/Reports.h"
#include "features/live_events/wheel/WheelPopups.h"
#include "hotel/GameSession.h"
#include "hotel/hud/TopPanel.h"
#include "ui/SoundData.h"
#include "ui/SoundService.h"

namespace game::live_events {

namespace {

bool CanSpin() { return The<live_events::Wheel>().Tickets() >= The<live_events::Wheel>().Data().spinPrice; }

void ChangeMusic(SoundType music) {
  if (auto* sounds = ServiceLocator<SoundService>::Get()) sounds->ChangeBackgroundMusic(music);
}

}  // namespace

void HeartPopup::Describe(engine::Fields<HeartPopup>& fields) {
  using T = HeartPopup;
  fields.Inherit<EventPopup>().Add<&T::_balances>("balances").Add<&T::_wheelAlert>("wheelAlert");
  fields.Add<&T::_time>("time").Add<&T::_shopAlert>("shopAlert").Add<&T::_closedWhileTurning>("closedWhileTurning");
}

void HeartPopup::OnCreated() {
  EventPopup::OnCreated();
  // The wheel reports the start and the end of a turn through one event, so the same handler dims
  // and locks the groups and later restores them to full alpha.
  Wheel().OnTurning.Add({*this, [this](bool isTurning) {
                           for (const auto& group : _closedWhileTurning) {
                             group->isInteractable = !isTurning;
                             group->alpha = isTurning ? 0.5f : 1;
                           }
                         }});
}

void HeartPopup::Show(const ShowEvent& question) {
  _balances->Initialize(The<GameSession>());
  _balances->EnableCurrencyCounters(false);
  The<Wallet>().OnChange.Add({*this, [this](Currency, float) {
                                ShowAlerts();
                                Wheel().ShowPrices();
                              }});
  // Called once by hand, because the subscription above reacts only to later changes.
  ShowAlerts();
  _time->Initialize([] { return Events().TimeLeft(); });
  ChangeMusic(SoundType::lottery_music);
  EventPopup::Show(question);
}

void HeartPopup::Deinitialize() {
  EventPopup::Deinitialize();
  StopAsking<MissingTickets>();  // nobody shall pay for tickets of an event that is over
  StopAsking<PossiblePrizes>();
  _balances->Deinitialize();
  // The session can be gone by the time the popup closes; the music is then left as it is.
  if (const auto* hotel = ServiceLocator<GameSession>::Get()) {
    ChangeMusic(The<SoundData>().GetMusicByHotel(hotel->hotel));
  }
}

void HeartPopup::ShowAlerts() const {
  _wheelAlert->SetActive(CanSpin());
  _shopAlert->SetActive(CanAffordAnything());
}

engine::Task<> WatchHearts(GameSession& hotel) {
  LiveEvents& events = Events();
  The<GameEventSystem>().Listener.Add({hotel, [&events](const IEvent& evt) {
                                         const auto* change = evt.As<CurrencyChangeEvent>();
                                         if (change && events.IsInProcess()) ReportHeartMoney(*change);
                                       }});
  for (;;) {
    const auto kind = events.Kind();
    // During a hunt this loop leaves `hasAlert` untouched.
    if (kind && !kind->IsHunt() && events.IsInProcess()) {
      events.hasAlert.SetValue(CanSpin() || CanAffordAnything());
    }
    co_await engine::Seconds(1);
  }
}

}  // namespace game::live_events
