/*
 * Takes the player from hotel to hotel and saves the game along the way. `LoadHotel` lets requests
 * in one at a time and repeats `TryOpen` until some hotel opens; `Open` closes the old session,
 * loads and sets up the new one, then announces it. `_isOpen` tells whether `Session` is in use:
 * it is set late in opening and cleared first in closing, and both saving and closing depend on
 * it. Timed saves, pauses and the end of the game share `PutIntoPreferences`.
 */
#include "hotel/HotelsController.h"

#include "core/CloudPlayerPrefs.h"
#include "core/GameStateService.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "core/TimeService.h"
#include "economy/Wallet.h"
#include "economy/progress/GameData.h"
#include "economy/progress/SaveTimes.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/prefs/Preferences.h"
#include "engine/scene/Scene.h"
#include "engine/tween/Tween.h"
#include "hotel/CustomSceneManager.h"
#include "hotel/Feature.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelContent.h"
#include "hotel/LoaderScreen.h"
#include "hotel/Retry.h"
#include "hotel/hud/Ads.h"
#include "hotel/money/Bills.h"
#include "ui/Feedback.h"
#include "ui/MessagePopup.h"
#include "ui/SoundData.h"
#include "ui/SoundService.h"
#include "ui/UIController.h"

namespace game {

namespace {

using engine::Ref;

const Saved<bool> kWasNewHotelVisited{"WasNewHotelVisited"};
const Saved<bool> kWasSeasonalReset{"WasHalloweenReset"};
// Holds a hotel's number, and 0 once that hotel is being opened. The stored key differs from the
// constant's name; under another key, existing values would no longer be found.
const Saved<int> kAwaitedHotel{"NotLoadedLevel"};

constexpr float kAutoSaveTime = 3;
constexpr double kLongestStart = 60;  // real seconds that `openHotel` may take

engine::App& App() { return engine::App::Get(); }
std::string NameOf(HotelId hotel) { return std::string(engine::ToName(hotel)); }

/// Throws when the work takes too long: nobody shall look at the loading screen for ever.
engine::Task<> InTime(engine::Task<> work) {
  // Work that starts at 100 is given up once the clock has passed 160.
  const double end = App().time.realNow + kLongestStart;
  if (!work.IsDone()) co_await engine::Until([&] { return work.IsDone() || App().time.realNow > end; });
  if (!work.IsDone()) throw std::runtime_error("it takes too long");
  // The work is done by now; awaiting it passes on an exception that it ended with.
  co_await work;
}

/// Fades the loading screen in, and waits until it covers everything.
engine::Task<> ShowLoader() {
  const engine::Completion<bool> isShown;
  const auto data = std::make_shared<LoaderScreen::LoaderScreenData>();
  // The callback holds a copy of `isShown`, and setting the copy also ends the wait on the
  // original below.
  data->onShown = [isShown] { isShown.Set(true); };
  const auto open = [data](ScreenBase& screen) {
    screen.Initialize(data);
    static_cast<LoadingScreen&>(screen).SetLoadingState(false, {}, 0);
  };
  The<UIController>().ScreenManager().Show(game::ScreenType::Loader, open, true);
  co_await isShown;
}

void CloseLoader() { The<UIController>().ScreenManager().CloseScreen(game::ScreenType::Loader); }

}  // namespace

void HotelNews::Add(Listener listener) {
  // Listeners whose owner is gone are removed when another one is added, which keeps the list from
  // growing with each hotel.
  std::erase_if(_listeners, [](const Listener& each) { return each.IsOwnerGone(); });
  _listeners.push_back(std::move(listener));
}

void HotelNews::Raise(GameSession& hotel) const {
  // Goes through a copy, so a listener may add others meanwhile; those are first called the next
  // time. An exception from one listener is logged and the rest still get their call.
  for (const auto listeners = _listeners; const auto& listener : listeners) {
    try {
      listener(hotel);
    } catch (const std::exception& error) {
      engine::LogError("A listener failed while {} opened or closed: {}", NameOf(hotel.hotel), error.what());
    }
  }
}

// --- Saving ---

void HotelsController::PutIntoPreferences() {
  The<GameData>().Save();
  const bool hasHotel = _isOpen && Session && Session->Hotel;
  // While no hotel is open, an empty sum is stored.
  SaveLooseMoney(hasHotel ? Session->Hotel->bills->Loose().Sum() : engine::OrderedMap<Currency, float>());
  SetGameSavedTime(App().clock.UtcNow());
  OnSaved.Raise();
}

void HotelsController::AutoSave() {
  PutIntoPreferences();
  App().preferences.FlushInBackground();
  // The exchange sets the flag at the first failure, so the player is told of it at most once per
  // run.
  if (!App().preferences.HasFailed() || std::exchange(_wasToldOfDisk, true) || !CanAsk<Problem>()) return;
  Ask(Problem{Problem::MessageType::Disk});
}

bool HotelsController::SaveNow() {
  // Refuses before `Initialize` has begun and while modification is switched off. False therefore
  // means either that nothing was written or that the preferences have failed.
  if (!_isReady || !CloudPlayerPrefs::ModificationEnabled) return false;
  PutIntoPreferences();
  CloudPlayerPrefs::Save();
  return !App().preferences.HasFailed();
}

void HotelsController::OnPaused(bool isPaused) {
  if (isPaused) SaveNow();
}

/// At the end of the game, the hotel closes while all its objects still exist. The last save follows in `OnDestroyed`,
/// when everything else has ended.
void HotelsController::OnDisabled() { CloseSession(false); }
void HotelsController::OnDestroyed() { SaveNow(); }

// --- Start ---

engine::Task<> HotelsController::Initialize() {
  _isReady = true;
  // Has to come before the next save, which writes the loose money anew.
  PaySavedLooseMoney();
  The<SoundService>().SetRoot(GetNode().CreateChild("SoundsRoot"));

  const HotelId last = The<GameData>().CurrentHotelId();
  // Falls back to the first hotel if the content of the last one isn't on the device.
  co_await LoadHotel(CheckCanSwitchHotel(last) ? last : HotelId::Hotel_1);
  // Autosaves begin only now: a game that can't be opened must not replace the last good copy.
  engine::CallEvery(*this, kAutoSaveTime, [this] { AutoSave(); });
  The<Wallet>().GrantInitialMoney();
  SetGameSavedTime(App().clock.UtcNow());
  OnInitialized.Raise();
}

// --- From hotel to hotel ---

bool HotelsController::WasNewHotelVisited() { return kWasNewHotelVisited.Get(); }

// Works like numbered tickets: `_nextTurn` is the next to hand out, `_turn` the one being served,
// and they are equal when nothing loads. With both at 5, a request takes 5 and the next one takes
// 6 and waits. Repeating the latest request while it is pending returns at once, without waiting
// for the hotel to open.
engine::Task<> HotelsController::LoadHotel(HotelId hotel) {
  if (_turn != _nextTurn && hotel == _lastRequested) co_return;
  _lastRequested = hotel;
  const int turn = _nextTurn++;
  if (turn != _turn) co_await engine::Until([this, turn] { return turn == _turn; });
  // Ends only when a hotel has opened. If the player declines to retry, the first hotel is tried
  // instead.
  while (!co_await TryOpen(hotel)) {
    const bool isRetried = co_await AskToRetry(hotel != HotelId::Hotel_1, false);
    if (!isRetried) hotel = HotelId::Hotel_1;
  }
  ++_turn;
}

// Turns an exception into false, so that `LoadHotel` can ask the player and still pass its turn on
// in the end.
engine::Task<bool> HotelsController::TryOpen(HotelId hotel) {
  try {
    co_await Open(hotel);
    co_return true;
  } catch (const std::exception& error) {
    engine::LogError("{} can't be opened: {}", NameOf(hotel), error.what());
  }
  co_return false;
}

engine::Task<> HotelsController::Open(HotelId hotel) {
  CurrentState = LoadState::SceneLoad;
  The<GameStateService>().SetState(GameStateType::Loading);
  if (hotel != HotelId::Hotel_1) kWasNewHotelVisited.Set(true);
  if (hotel == AwaitedHotel()) kAwaitedHotel.Set(0);
  SetHotelSound(hotel);
  App().assets.PrepareScene(NameOf(hotel));
  // Skipped at the start of the game, and also on a retry: the failed attempt has already closed
  // the old hotel, and the loader it showed is closed only on success.
  if (_isOpen) {
    PlaySound(SoundType::change_hotel);
    The<UIController>().PopupManager().CloseAll();
    co_await ShowLoader();
    DeinitializeCurrentHotel();
    co_await The<CustomSceneManager>().LoadSceneAsync("TransitionScene", engine::SceneMode::Single);
  }

  const Ref<GameSession> session = co_await LoadSession(hotel);
  App().time.scale = 1;
  CurrentState = LoadState::Init;
  // Must come before `openHotel`, so that the mark for the reset is in place when the hotel is set
  // up.
  CheckFirstSeasonalVisit(hotel);
  co_await InTime(openHotel(*session));
  Ads::Initialize(*session, ServiceLocator<TimeService>::Shared());
  // Assigned only after the setup has succeeded, so a hotel that failed to open is never saved or
  // closed as the open one.
  Session = session;
  _isOpen = true;
  OnHotelLoaded.Raise(*session);
  HotelLoadedReactive.Notify(session);
  TellFeaturesOfHotel(*session);
  CurrentState = LoadState::None;
  CloseLoader();
  The<GameStateService>().SetState(GameStateType::Ingame);
}

/// Loads the scene of a hotel. If the scene of some hotel is loaded already when the game starts, opens that hotel
/// instead.
engine::Task<Ref<GameSession>> HotelsController::LoadSession(HotelId hotel) {
  // Looks for a scene that is already there only while no session has been set, that is, before
  // the first successful opening.
  GameSession* present = Session ? nullptr : App().scenes.FindAnywhere<GameSession>();
  if (present && present->IsInitialized()) present = nullptr;  // left over from a failed attempt to open it
  if (present) hotel = present->GetScene().Find<game::Hotel>()->id;
  GameData& game = The<GameData>();
  game.FillHotelIncome(hotel);
  game.SwitchCurrentHotel(hotel);
  game.SaveHotelLeftTime(hotel, false);
  if (present) co_return Ref<GameSession>(present);
  const auto scene =
      co_await The<CustomSceneManager>().LoadAddressablesSceneAsync(NameOf(hotel), engine::SceneMode::Single);
  GameSession* session = scene->Find<GameSession>();
  if (!session) throw std::runtime_error("its scene needs a node with the component GameSession");
  co_return Ref<GameSession>(session);
}

/// The seasonal hotel starts over when it is seen for the first time.
void HotelsController::CheckFirstSeasonalVisit(HotelId hotel) {
  if (hotel != HotelId::Hotel_Halloween || kWasSeasonalReset.Get()) return;
  SetHotelToReset(hotel);
  kWasSeasonalReset.Set(true);
}

void HotelsController::DeinitializeCurrentHotel() { CloseSession(true); }

void HotelsController::CloseSession(bool isLeft) {
  // Clearing the flag here makes a second call do nothing, for instance when the game ends after
  // the hotel was already closed.
  if (!std::exchange(_isOpen, false) || !Session) return;
  if (isLeft) The<UIController>().PopupManager().DropAll();
  // Listeners are called before the session is deinitialized, so they still find it whole.
  OnHotelClosed.Raise(*Session);
  if (isLeft) The<GameData>().SaveHotelLeftTime(Session->hotel, true);
  Session->Deinitialize();
  Ads::Deinitialize();
  The<SoundService>().HotelCamera = nullptr;
}

void HotelsController::SetHotelSound(HotelId hotel) {
  SoundService& sound = The<SoundService>();
  const SoundType music = The<SoundData>().GetMusicByHotel(hotel);
  // Hotels that share their music don't restart it.
  if (music != sound.GetActiveMusicType()) sound.ChangeBackgroundMusic(music);
}

// --- Content ---

bool HotelsController::CheckCanSwitchHotel(HotelId hotel) const {
  const auto* content = ServiceLocator<HotelContent>::Get();
  return !content || content->IsPackageDownloaded(NameOf(hotel));
}

void HotelsController::TryLoadHotel(HotelId hotel, std::function<void(bool)> completeAction) {
  // Doesn't open the hotel, only makes sure of its content. The action runs at once with true if
  // the content is here, otherwise after the download with its result.
  if (!CheckCanSwitchHotel(hotel)) return Download(hotel, std::move(completeAction)).Detach();
  if (completeAction) completeAction(true);
}

HotelId HotelsController::AwaitedHotel() { return static_cast<HotelId>(kAwaitedHotel.Get()); }

engine::Task<> HotelsController::Download(HotelId hotel, std::function<void(bool)> completeAction) {
  // Stored before the download begins and kept if the player gives up waiting, so the hotel stays
  // the awaited one until `Open` clears it.
  kAwaitedHotel.Set(static_cast<int>(hotel));
  const bool isHere = co_await The<HotelContent>().Download(NameOf(hotel));
  if (completeAction) completeAction(isHere);
}

}  // namespace game
