/*
 * Keeps the HUD button in step with the piggy bank service. State changes go to CheckState, which
 * shows or hides the button, while changes of gems either start a flight or set the number at
 * once. A refused step sends a gem on a second flight, whose landing makes it shatter. ShowGems is
 * where both the flight and the direct updates end.
 */
#include "features/piggy_bank/PiggyBankButton.h"

#include "core/NumberFormat.h"
#include "core/ServiceLocator.h"
#include "economy/OfferEvents.h"
#include "engine/App.h"
#include "engine/ui/Button.h"
#include "hotel/hud/TileTray.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerService.h"
#include "ui/Feedback.h"
#include "ui/VfxService.h"

namespace game::piggy_bank {

namespace {

constexpr engine::vec2 kArc{200, 300};  // least and greatest distance that a gem first flies up, and also sideways
constexpr float kIconSeconds = 0.12f;

PiggyBankService& Service() { return The<PiggyBankService>(); }

}  // namespace

// --- A gem on its way ---

void GemFlight::Describe(engine::Fields<GemFlight>& fields) {
  fields.Inherit<CounterMoneyFlightHandler>().Add<&GemFlight::_landingSound>("landingSound");
}

void GemFlight::FlyFromPlayer(int before, int now) {
  MoneyFlightInfo info{.useCurrentWindow = true, .scale = 0.65f};
  // Without a player the flight has no start point set here.
  if (auto* player = The<PlayerService>().Player()) info.flightStartPoint = player->GetNode();
  CreateFlight(Currency::Gem, static_cast<float>(before), static_cast<float>(now), info, 1);
}

engine::vec2 GemFlight::CalculateFlyAwayPosition(engine::vec2 start, engine::vec2 offset) {
  engine::Random& random = engine::App::Get().effectsRandom;
  const float side = random.Range(0.0f, 1.0f) > 0.5f ? 1.0f : -1.0f;
  // For example, a draw of 0.3 chooses the negative side, and distances of 240 and 280 then add
  // (-240, 280) to the start and its offset.
  return start + offset + engine::vec2(side * random.Range(kArc.x, kArc.y), random.Range(kArc.x, kArc.y));
}

void GemFlight::AddSound(engine::Sequence& sequence, float firstArrival) {
  PlaySound(SoundType::open_upgrade);
  // Sound and event come with the first arrival; Shatter depends on this call for its timing.
  sequence.InsertCall(firstArrival, [this] {
    PlaySound(_landingSound);
    OnLanded.Raise();
  });
}

// --- The button ---

void PiggyBankButton::Describe(engine::Fields<PiggyBankButton>& fields) {
  using T = PiggyBankButton;
  fields.Add<&T::_icon>("icon").Add<&T::_amount>("amount").Add<&T::_counter>("counter").Add<&T::_fullRoot>("fullRoot");
  fields.Add<&T::_timer>("timer").Add<&T::_flight>("flight").Add<&T::_failFlight>("failFlight");
}

void PiggyBankButton::OnCreated() {
  // Without the service nothing is connected, and the handlers below, which all need it, never
  // run.
  if (!ServiceLocator<PiggyBankService>::IsRegistered()) return;
  GetNode().Need<engine::Button>().onClick.Add(
      {*this, [] { Service().Open(PiggyBankService::Source::Popup_Alert).Detach(); }});
  _flight->Initialize([this](float gems) { ShowGems(static_cast<int>(gems)); });
  _failFlight->OnLanded.Add(this, &PiggyBankButton::Shatter);
  Service().OnStateChanged.Add({*this, [this](PiggyBankState) { CheckState(); }});
  Service().Bank().OnGemsChanged.Add(this, &PiggyBankButton::Bank_OnGemsChanged);
  Service().Bank().OnRefused.Add(this, &PiggyBankButton::Bank_OnRefused);
  CheckState();
}

void PiggyBankButton::CheckState() {
  GetNode().SetActive(Service().IsRunning());
  if (!Service().IsRunning()) return;
  _timer->Initialize([] { return Service().TimeLeft(); });
  _timer->GetNode().SetActive(Service().State() != PiggyBankState::LastChance);  // would only show "0:00"
  ShowGems(Service().Bank().Gems());
  // The flag is set only when the event can be sent. If the event system isn't registered yet, a
  // later state change tries again.
  if (kWasButtonTold.Get() || !ServiceLocator<GameEventSystem>::IsRegistered()) return;
  kWasButtonTold.Set(true);
  The<GameEventSystem>().Emit(InappButtonShowEvent{InAppShopItemType::None, Service().Bank().Kind().inapp});
}

void PiggyBankButton::Bank_OnGemsChanged(int before, int now) {
  // Only a gain on a visible button is worth a flight. Otherwise the flight is ended first,
  // because its callback writes the same number, and the present amount is shown directly.
  if (now > before && IsActive()) {
    TileTray::CallOut(GetNode());
    return _flight->FlyFromPlayer(before, now);
  }
  _flight->Deinitialize();
  ShowGems(now);
}

void PiggyBankButton::Bank_OnRefused() {
  if (!IsActive()) return;
  TileTray::CallOut(GetNode());
  // Nothing is gained, so the flight counts from 0 to 0, and its landing only triggers Shatter.
  _failFlight->FlyFromPlayer(0, 0);
}

void PiggyBankButton::ShowGems(int gems) {
  // This follows the number passed in, which during a flight may lag behind the bank; ShowIcon
  // asks the bank itself.
  const bool isFull = gems >= Service().Bank().Kind().maxBorder;
  _amount->text = ToFormatNumber(static_cast<float>(gems));
  _counter->SetActive(!isFull);
  _fullRoot->SetActive(isFull);
  ShowIcon();
}

void PiggyBankButton::ShowIcon() {
  const PiggyBankFillState state = Service().Bank().FillState();
  const auto* look = Service().Bank().Data().FindLook(state);
  // The state is remembered only if it has a look. An unchanged state returns here, so that gems
  // within the same range don't make the icon pulse.
  if (!look || std::exchange(_lastState, state) == state) return;
  engine::Node& icon = _icon->GetNode();
  // A change may still be running. The new one starts from the scale reached so far and ends at 1,
  // with the sprite swapped at the smallest size.
  engine::KillTweensOf(icon);
  engine::Sequence change;
  change.Append(engine::ScaleTo(icon, 0.7f, kIconSeconds));
  change.AppendCall([this, sprite = look->hudIcon] { _icon->Initialize(sprite); });
  change.Append(engine::ScaleTo(icon, 1, kIconSeconds)).Link(icon);
}

void PiggyBankButton::Shatter() {
  if (auto* effects = ServiceLocator<VfxService>::Get()) {
    effects->PlayVfx(VfxType::GemShatterVfx, GetNode(), _fullRoot->Position());
  }
  // A shake still running is finished first, so that the next doesn't take a shifted position as
  // its resting place.
  engine::CompleteTweensOf(*_fullRoot);
  engine::ShakePosition(*_fullRoot, 0.25f, 11, 50).Delay(0.05f);
}

}  // namespace game::piggy_bank
