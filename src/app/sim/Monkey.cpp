#include "app/sim/Monkey.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "app/sim/WayBack.h"
#include "core/GameStateService.h"
#include "core/ServiceLocator.h"
#include "economy/CurrencyEvents.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/input/Pointer.h"
#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelsController.h"
#include "hotel/guests/VipCustomerController.h"
#include "hotel/hud/Ads.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/rooms/Elevator.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/Upgraders.h"
#include "hotel/worlds/BuilderEvents.h"
#include "ui/OpensPopup.h"
#include "ui/UIController.h"

namespace sim {

using namespace engine;
using game::The;

namespace {

constexpr int kLongestWayOut = 60 * 180;                   // steps to get back to the hotel and walk there
constexpr float kOneStepAway = 0.3f;                       // metres that count as having walked
constexpr float kPull = 0.002f, kPullWhilePaying = 0.03f;  // chance of a pull in each step
constexpr std::size_t kMostFaults = 20;

game::UIController& Interface() { return The<game::UIController>(); }
game::GameSession& Session() { return *The<game::HotelsController>().Session; }
vec2 ScreenSize() { return {App::Get().renderer.Width(), App::Get().renderer.Height()}; }

vec2 ThumbPlace() { return ScreenSize() * vec2(0.5f, 0.25f); }

void Push(Pointer::Event::Kind kind, vec2 pixel) { App::Get().pointer.Push({kind, pixel}); }

void Tap(vec2 pixel) {
  Push(Pointer::Event::Kind::Down, pixel);
  Push(Pointer::Event::Kind::Up, pixel);
}

/// Makes the character walk in this direction. The thumb must be down.
void Drag(float angle) {
  Push(Pointer::Event::Kind::Move, ThumbPlace() + 90.0f * vec2(std::sin(angle), std::cos(angle)));
}

bool IsPaying() {
  const auto player = Session().Hotel->playerCharacter;
  return player && std::ranges::any_of(player->tagsUnderfoot, [](const auto& tag) { return tag && tag->IsPaying(); });
}

template <class List>
auto& AnyOf(List& list, Random& random) {
  return list[random.Range(0, static_cast<int>(std::size(list)))];
}

// --- Tricks ---

void TapAnywhere(Random& random) { Tap(ScreenSize() * vec2(random.Unit(), random.Unit())); }

/// Often taps again before anybody could have read what the first tap opened.
void TapAnyButton(Random& random) {
  const auto buttons = Interface().GetNode().GetAllBelow<Button>();
  if (buttons.empty()) return;
  const vec2 pixel = PixelOf(AnyOf(buttons, random)->GetNode());
  Tap(pixel);
  if (random.Chance(0.5f)) CallAfter(Interface(), random.Range(0.05f, 0.4f), [pixel] { Tap(pixel); }).IgnoreTimeScale();
}

void AskForPopup(Random& random) {
  using enum game::PopupType;
  constexpr game::PopupType kPopups[] = {SettingsPopup, InAppPopup, NoAdsPopup, PremiumPackPopup, SoftOfferPopup};
  game::OpenPopup(AnyOf(kPopups, random));
}

void Travel(Random& random) {
  const auto& open = The<game::GameData>().GetUnlockedHotels();
  The<game::HotelsController>().LoadHotel(AnyOf(open, random)).Detach();
}

void GoUp(Random& random) {
  if (random.Chance(0.5f)) return The<game::GameEventSystem>().Emit(game::ElevatorEntered{});
  The<game::GameEventSystem>().Emit(game::BuilderVisit{});
}

void WatchAdvert(Random& random) {
  if (random.Chance(0.5f)) return game::Ads::ShowRewardedAd("monkey", {});
  game::Ads::ShowInterstitialAd("monkey").Detach();
}

void LetTimePass(Random& random) {
  auto* clock = dynamic_cast<VirtualClock*>(&App::Get().clock);
  if (clock) clock->Skip(TimeSpan::FromSeconds(std::pow(10.0f, random.Range(0.0f, 5.5f))));
}

void LookAway(Random&) {
  App::Get().SetPaused(true);
  App::Get().SetPaused(false);
}

void GetRich(Random& random) {
  using enum game::Currency;
  constexpr game::Currency kMoney[] = {Gem, Token, Dollar, Dollar2, Dollar3};
  The<game::Wallet>().Accrue({AnyOf(kMoney, random), 1000}, {.place = "monkey"});
}

void CallVip(Random&) {
  const auto vips = Session().Hotel->vipController;
  if (vips && vips->CurrentVipState() == game::VipClientState::None) vips->ForceSendVip();
}

void StepOnTag(Random& random) {
  const game::Hotel& hotel = *Session().Hotel;
  const auto zones = hotel.GetNode().GetAllBelow<game::UnlockZone>();
  if (zones.empty() || !hotel.playerCharacter) return;
  const vec3 place = AnyOf(zones, random)->GetNode().Position();
  // A tag from which no way leads back lies in a closed wing.
  if (HasWayBack(hotel, place)) hotel.playerCharacter->GetNode().SetPosition(place);
}

/// Buys everything, but not while a lesson or a camera flight has its turn: no player could buy anything then.
void FinishHotel(Random&) {
  if (!The<game::GameEventsService>().IsBusy()) UnlockAll(*Session().Hotel);
}

struct Trick {
  const char* name;
  int weight;
  void (*play)(Random&);
};
constexpr Trick kTricks[] = {
    {"tap anywhere", 10, TapAnywhere},
    {"tap a button", 20, TapAnyButton},
    {"ask for a popup", 5, AskForPopup},
    {"travel", 2, Travel},
    {"go up", 4, GoUp},
    {"watch an advert", 3, WatchAdvert},
    {"let time pass", 4, LetTimePass},
    {"look away", 3, LookAway},
    {"get rich", 3, GetRich},
    {"call a special guest", 2, CallVip},
    {"step on a tag", 6, StepOnTag},
    {"finish the hotel", 1, FinishHotel},
};

const Trick& ChooseTrick(Random& random) {
  int all = 0;
  for (const Trick& trick : kTricks) all += trick.weight;
  int ticket = random.Range(0, all);
  const Trick* chosen = kTricks;
  while ((ticket -= chosen->weight) >= 0) ++chosen;
  return *chosen;
}

// --- Back to the hotel ---

bool IsFree() {
  return The<game::GameStateService>().CurrentState() == game::GameStateType::Ingame && !OpenPopup() &&
         !FindLessonButton() && !FindStoreButton();
}

std::optional<vec2> FindButtonOut(Random& random) {
  if (const auto store = FindStoreButton()) return store;
  if (const auto lesson = FindLessonButton()) return lesson;
  if (const auto button = FindPopupButton()) {
    const game::PopupBase* popup = OpenPopup();
    const auto close = popup ? PixelOfButton(popup->GetNode(), "Card/CloseButton") : std::nullopt;
    return close && random.Chance(0.7f) ? close : button;
  }
  const auto screen = Interface().ScreenManager().ActiveScreen();
  return screen && IsAboveHotels() ? PixelOfButton(screen->GetNode(), "TopPanel/Close") : std::nullopt;
}

std::string DescribeGame() {
  std::string popups;
  for (const auto& popup : Interface().PopupManager().ActivePopups()) {
    popups += fmt::format(" {}", ToName(popup->PopupType()));
  }
  const auto screen = Interface().ScreenManager().ActiveScreen();
  return fmt::format(
      "in {}, state {}, screen {}, lesson {}, popups [{}]", ToName(The<game::GameData>().CurrentHotelId()),
      ToName(The<game::GameStateService>().CurrentState()), screen ? ToName(screen->ScreenType()) : "none",
      ToName(The<game::TutorialService>().CurrentTutorialState()), popups);
}

}  // namespace

void Monkey::Play(Bot& player) {
  ++_steps;
  if (_aim != Aim::Mischief && ++_lostSteps > kLongestWayOut) {
    Report(_aim == Aim::WayOut ? "can't get back to the hotel" : "the player can't walk");
    return Begin(Aim::Mischief);
  }
  const auto& hotels = The<game::HotelsController>();
  // The two differ while a hotel closes.
  const bool isOpen = game::ServiceLocator<game::GameSession>::Get() == hotels.Session.Get();
  if (!isOpen || !hotels.Session || !hotels.Session->Hotel || !hotels.Session->Hotel->IsInitialized()) return;
  if (_aim == Aim::WayOut) return FindWayOut();
  if (_aim == Aim::Walk) return Walk();
  if (_pullSteps > 0) return Pull();
  if (_random.Chance(IsPaying() ? kPullWhilePaying : kPull)) return BeginPull();
  if (--_untilTrick <= 0) return PlayTrick();
  player.Play();
}

void Monkey::BeginPull() {
  _lastTrick = "pull the player";
  _pullSteps = _random.Range(20, 90);
  _pullAngle = _random.Range(0.0f, 6.28f);
  Push(Pointer::Event::Kind::Down, ThumbPlace());
}

/// Pulls the player on in the same direction, against whatever is in the way, and finally lets go.
void Monkey::Pull() {
  if (--_pullSteps > 0) return Drag(_pullAngle);
  Push(Pointer::Event::Kind::Up, ThumbPlace());
}

void Monkey::PlayTrick() {
  if (_tricksLeft-- <= 0) {
    _lostSteps = 0;
    return Begin(Aim::WayOut);
  }
  // Often the next trick follows at once; sometimes the bot has time to finish what it is doing.
  _untilTrick = static_cast<int>(std::pow(10.0f, _random.Range(0.0f, 3.2f)));
  const Trick& trick = ChooseTrick(_random);
  _lastTrick = trick.name;
  LogInfo("The monkey will {}", trick.name);
  trick.play(_random);
}

void Monkey::Begin(Aim aim) {
  _aim = aim;
  _steps = 0;
  if (aim == Aim::Mischief) _tricksLeft = _random.Range(1, 20);
}

void Monkey::FindWayOut() {
  if (_steps % 30 != 0) return;
  if (IsFree()) return Begin(Aim::Walk);
  if (const auto button = FindButtonOut(_random)) Tap(*button);
}

/// Tries one direction after another, each for a second, until the player can walk.
void Monkey::Walk() {
  const auto player = Session().Hotel->playerCharacter;
  const int step = _steps % 60;
  if (step == 1) {
    _start = player->GetNode().Position();
    Push(Pointer::Event::Kind::Down, ThumbPlace());
  } else if (step > 1) {
    Drag(1.3f * static_cast<float>(_steps / 60));
  } else {
    Push(Pointer::Event::Kind::Up, ThumbPlace());
    if (distance(player->GetNode().Position(), _start) > kOneStepAway) return Begin(Aim::Mischief);
    if (!IsFree()) Begin(Aim::WayOut);
  }
}

void Monkey::CountMoney() {
  const auto events = game::ServiceLocator<game::GameEventSystem>::Shared();
  const auto* wallet = game::ServiceLocator<game::Wallet>::Get();
  if (!wallet) return;
  const bool isNewHotel = events != _events;
  for (const EnumEntry& entry : TableOf(game::Currency()).Entries()) {
    const auto currency = static_cast<game::Currency>(entry.value);
    const double before = _balance[currency], now = wallet->GetValue(currency);
    const double expected = std::max(0.0, before + _heard[currency]);
    const double rounding = 0.51 + now * 1e-6;
    if (now < 0 || now < expected - rounding || (now > expected + rounding && !isNewHotel && _events)) {
      Report(fmt::format("{} {} became {} and not {}", before, entry.name, now, expected));
    }
    _balance[currency] = now;
  }
  _heard.clear();
  if (!isNewHotel) return;
  _events = events;
  if (!_events) return;
  _events->Listener.Add(Handler<const game::IEvent&>([this](const game::IEvent& evt) {
    if (const auto* change = evt.As<game::CurrencyChangeEvent>()) _heard[change->currency] += change->amount;
  }));
}

void Monkey::Report(std::string fault) {
  fault = fmt::format("second {:.0f}, after '{}': {}, {}", App::Get().time.now, _lastTrick, fault, DescribeGame());
  LogWarning("{}", fault);
  if (_faults.size() < kMostFaults) _faults.push_back(std::move(fault));
}

}  // namespace sim
