/*
 * Runs a world that lies over the open hotel, from loading its scene to going back or travelling
 * on. `OpenWorld` moves the game from `Ingame` to `Map`, loads the scene and hands the session to
 * `Initialize`, which calls the derived `Begin`. `Close` returns to the hotel below, while
 * `CloseMap` may load another one; the popups for stats and the seasonal hotel lead there too.
 * Much of this goes on after a wait, so the code checks again whether the world and the game state
 * are still as expected.
 */
#include "hotel/worlds/WorldAbove.h"

#include "core/GameStateService.h"
#include "core/Saved.h"
#include "core/ServiceLocator.h"
#include "economy/ReactiveData.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/base/Log.h"
#include "engine/render/Renderer.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Group.h"
#include "hotel/CustomSceneManager.h"
#include "hotel/GameEventsService.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/HotelStats.h"
#include "hotel/HotelsController.h"
#include "hotel/Retry.h"
#include "hotel/SpecialHotelsService.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/tutorial/TutorialService.h"
#include "hotel/worlds/SpecialHotelPopup.h"
#include "ui/Input2DListener.h"
#include "ui/Popup.h"

namespace game {

namespace {

constexpr double kCoverSeconds = 0.45;   // until the cover screen hides the hotel
constexpr double kPrepareSeconds = 0.2;  // without a cover screen: time for most of the scene to load

Saved<int> ShownKey(HotelId hotel) {
  // The hotel's number is part of the key, so changing the values of `HotelId` would mix up what
  // players have saved.
  return Saved<int>("GetLocationUnlockShown_" + std::to_string(static_cast<int>(hotel)));
}

PopupManager& Popups() { return The<UIController>().PopupManager(); }

/// Hides the world's balances while a popup is open. Popups show balances of their own, which would half cover these in
/// some window sizes.
void RestBelowPopups(engine::Group& balances) {
  // Asks the manager instead of using the arguments: when one of two popups closes, the balances
  // have to stay hidden.
  const auto follow = [&balances](PopupType, bool) {
    constexpr float kSeconds = 0.1f;
    // A popup that closes right after opening would otherwise leave two tweens pulling at the same
    // alpha.
    engine::KillTweensOf(balances);
    engine::TweenFloat(balances.alpha, Popups().IsAnyOpen() ? 0.0f : 1.0f, kSeconds, [&balances](float now) {
      balances.alpha = now;
    }).Link(balances);
  };
  follow(PopupType::None, false);  // a popup may be open already
  Popups().OnPopupStateChanged.Add({balances, follow});
}

void ReturnToHotel(GameSession& hotel, const std::string& scene) {
  The<ReactiveData>().IsMapOpened.SetValue(false);
  The<GameStateService>().SetState(GameStateType::Ingame);
  ShowHud(hotel);
  // The world may have failed before its scene was loaded, and then there is nothing to unload.
  if (engine::App::Get().scenes.Find(scene)) The<CustomSceneManager>().UnloadScene(scene).Detach();
}

}  // namespace

// --- Coming ---

engine::Task<> OpenWorld(GameSession& hotel, std::string scene, std::function<void(WorldAbove&)> prepare,
                         ScreenType cover) {
  const auto isShowRunning = [] {
    return The<GameEventsService>().CurrentEventType() == GameEventType::UnlockZoneShow;
  };
  // All touches are off during a camera show, so the player couldn't use the world.
  if (isShowRunning()) co_await engine::Until([isShowRunning] { return !isShowRunning(); });
  // Checked after the wait, during which the state may have changed. As the state becomes `Map`
  // before the next wait, a second call ends here too.
  if (The<GameStateService>().CurrentState() != GameStateType::Ingame) co_return;
  Popups().CloseAll();
  The<GameStateService>().SetState(GameStateType::Map);
  The<ReactiveData>().IsMapOpened.SetValue(true);
  // Starts before the pause below, so that the pause is used for loading.
  engine::App::Get().assets.PrepareScene(scene);
  if (cover != ScreenType::None) The<UIController>().ScreenManager().Show(cover);
  co_await engine::RealSeconds(cover == ScreenType::None ? kPrepareSeconds : kCoverSeconds);
  try {
    const auto made = co_await The<CustomSceneManager>().LoadSceneAsync(scene, engine::SceneMode::Additive);
    auto* world = made->Find<WorldAbove>();
    if (!world) throw std::runtime_error("its scene needs a component derived from WorldAbove");
    // Set before `Initialize`, because `Close` needs the name to unload the scene if `Begin`
    // throws.
    world->_scene = scene;
    if (prepare) prepare(*world);
    world->Initialize(hotel);
    co_return;
  } catch (const std::exception& error) {
    engine::LogError("{} can't be opened: {}", scene, error.what());
    auto* world = engine::App::Get().scenes.FindAnywhere<WorldAbove>();
    // `Close` works with the session, so it can be used only if `Initialize` got as far as storing
    // it. Otherwise the hotel is restored directly.
    world && world->_session ? world->Close() : ReturnToHotel(hotel, scene);
  }
  // Reached only after a failure, as success returns above. It stands behind the handler because
  // C++ allows no `co_await` inside one. Both ways back have set the state to `Ingame`, which the
  // new attempt needs.
  if (co_await AskToRetry(true, false)) co_await OpenWorld(hotel, scene, prepare, cover);
}

void WorldAbove::Initialize(GameSession& session) {
  // The session and the flag come before `Begin`: if that throws, `Close` finds both and can undo
  // the rest.
  _session = session;
  _isOpen = true;
  // Something may have opened a popup while the scene was loading.
  Popups().CloseAll();
  Popups().SetPopupCreationAllowed(false);
  Begin();
}

engine::Task<> WorldAbove::ShowScreen(ScreenType type, std::shared_ptr<ScreenBase::ScreenData> data) {
  // The world can be destroyed during the wait, after which `this` must not be touched; the
  // reference tells.
  const engine::Ref self(*this);
  co_await engine::App::Get().renderer.Prepare();  // until then the hotel or the cover screen stays visible
  if (!self || !self->_isOpen) co_return;
  self->_session->Hotel->worldCamera->GetNode().SetActive(false);
  self->Camera().mapCamera->GetNode().SetActive(true);
  const auto open = [self, data](ScreenBase& made) {
    if (!self) return;  // the player left before the screen was made
    made.Initialize(data);
    // A lesson may have begun before this screen was there, when `LetOnlyAnswer` couldn't reach
    // it.
    made.CanvasGroup()->isInteractable = !self->_onlyItem;
    RestBelowPopups(made.GetNode().Find("TopPanel")->Need<engine::Group>());
  };
  The<UIController>().ScreenManager().Show(type, open);
}

// --- Going ---

void WorldAbove::Deinitialize() {
  // Makes the rest run once. `Close` comes through here first, and `OnDisabled` calls it again
  // when the scene goes.
  if (!std::exchange(_isOpen, false)) return;
  SetTouches(true);
  // When the game ends, the UI may be gone before the world.
  if (ServiceLocator<UIController>::IsRegistered()) Popups().SetPopupCreationAllowed(true);
  End();
}

// `Deinitialize` comes first, so that `End` runs while the scene is still loaded. The camera is
// switched back on here because `ShowScreen` turned it off.
void WorldAbove::Close() {
  Deinitialize();
  _session->Hotel->worldCamera->GetNode().SetActive(true);
  Popups().CloseAll();
  ReturnToHotel(*_session, _scene);
}

void WorldAbove::CloseMap(HotelId nextHotel, bool needReload, std::function<void()> declineSwitchAction) {
  const auto go = [this, nextHotel, needReload, declineSwitchAction](bool isHere) {
    if (!isHere) {
      if (declineSwitchAction) declineSwitchAction();
      return;
    }
    The<SpecialHotelsService>().StartHotel(nextHotel);  // the time of a seasonal one begins now
    // For the hotel below, closing the world is enough. A new prestige passes `needReload`, so
    // that even this hotel is loaded again.
    if (nextHotel == _session->hotel && !needReload) return Close();
    The<ReactiveData>().IsMapOpened.SetValue(false);
    The<GameStateService>().SetState(GameStateType::Loading);  // nothing else may open before the loading begins
    OnTravel(nextHotel);
    The<HotelsController>().LoadHotel(nextHotel).Detach();  // this also unloads the world's scene
  };
  const engine::Handler<bool> answer(*this, go);
  The<HotelsController>().TryLoadHotel(nextHotel, [answer](bool isHere) { answer(isHere); });
}

void WorldAbove::SetTouches(bool areFree) {
  // Acts only on a change: while nothing is blocked, `SetTouches(true)` compares false with false
  // and returns. `Deinitialize` can therefore call it each time without freeing touches that this
  // world hasn't blocked.
  if (_areTouchesBlocked == !areFree || !ServiceLocator<UIController>::IsRegistered()) return;
  _areTouchesBlocked = !areFree;
  The<UIController>().SetAllTouchState(areFree);
  The<UIController>().InputManager().SetTouchesBlocked(!areFree);
}

void WorldAbove::LetOnlyAnswer(MapClickableItem* item) {
  _onlyItem = item;
  Camera().isHeld = item != nullptr;
  if (const auto screen = The<UIController>().ScreenManager().ActiveScreen()) {
    screen->CanvasGroup()->isInteractable = !item;
  }
}

// --- Hotels ---

engine::Task<bool> WorldAbove::ShowStats(HotelId hotel) {
  // The popup holds on to this callback, so it has to check whether the world still exists.
  const auto update = [self = engine::Ref(*this)] {
    if (self) self->OnStatsChanged();
  };
  // Declining the prestige leads back to the stats, so the loop goes round again. Any other answer
  // ends it, with true for a trip or a prestige.
  while (true) {
    const auto next = co_await Ask(HotelStats{hotel, update}, Opening::InsteadOf);
    if (next == HotelStats::Answer::Travel) CloseMap(hotel, false);
    if (next != HotelStats::Answer::Prestige) co_return next == HotelStats::Answer::Travel;
    if (!co_await OfferPrestige(hotel)) continue;
    CloseMap(hotel, true);
    co_return true;
  }
}

engine::Task<> WorldAbove::ShowSpecialHotel(bool comesByItself) {
  const HotelId hotel = co_await Ask(SpecialHotelVisit{comesByItself}, Opening::InsteadOf);
  if (hotel != HotelId::None) CloseMap(hotel, false);
}

bool WorldAbove::GetLocationUnlockShown(HotelId hotel) { return ShownKey(hotel).Get() == 1; }
void WorldAbove::SetLocationUnlockShown(HotelId hotel) { ShownKey(hotel).Set(1); }

// Looking also saves: hotels that the player must have seen already are marked as shown on the
// way.
HotelId WorldAbove::FindNewHotel() {
  const GameData& game = The<GameData>();
  const bool wasTaught = The<TutorialService>().WasTutorialCompleted(TutorialStateNew::SecondHotelShow);
  if (wasTaught && HotelsController::WasNewHotelVisited()) SetLocationUnlockShown(HotelId::Hotel_2);
  const HotelId newest = game.GetUnlockedHotels().back();
  // a seasonal hotel is no news: the player started it himself
  if (SpecialHotelsService::WasHotelStarted(newest)) return HotelId::None;
  if (newest == game.CurrentHotelId()) SetLocationUnlockShown(newest);
  // Having played there counts as having seen it: a hotel above level 0 is no news even if it was
  // never marked.
  const bool isNew = !GetLocationUnlockShown(newest) && game.GetHotelLevel(newest, false) == 0;
  return isNew ? newest : HotelId::None;
}

}  // namespace game
