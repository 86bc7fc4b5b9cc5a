/*
 * Holds the one registered root of the interface and switches touches, camera layers and a full
 * fade for the rest of the game. OnCreated settles which instance stays, OnEnabled keeps it across
 * scenes, and Initialize then sets the starting state. Both fades go through Fade, which works on
 * the alpha of one shared group.
 */
#include "ui/UIController.h"

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "ui/Input2DListener.h"

namespace game {

void UIController::Describe(engine::Fields<UIController>& fields) {
  using T = UIController;
  fields.Add<&T::_inputManager>("inputManager").Add<&T::_popupManager>("popupManager");
  fields.Add<&T::_screenManager>("screenManager").Add<&T::_uiCamera>("uiCamera");
  fields.Add<&T::_upgradeLayerMask>("upgradeLayerMask").Add<&T::_defaultLayerMask>("defaultLayerMask");
  fields.Add<&T::_touchBlocker>("touchBlocker").Add<&T::_fade>("fade");
}

void UIController::OnCreated() {
  // The first instance wins; one that comes with a later scene removes its own node and never
  // registers.
  if (ServiceLocator<UIController>::IsRegistered()) return engine::Destroy(GetNode());
  ServiceLocator<UIController>::Register(*this);
}

void UIController::OnEnabled() { engine::App::Get().scenes.Keep(GetNode()); }

void UIController::Initialize() {
  WasInitialized = true;
  _touchBlocker->SetActive(false);
  _fade->alpha = 0;
  _fade->GetNode().SetActive(false);
  // The cast is unchecked, so the screen of type Loader has to be a LoadingScreen.
  _screenManager->Show(
      ScreenType::Loader, [](ScreenBase& screen) { static_cast<LoadingScreen&>(screen).SetLoadingState(false, {}, 0); },
      true);
}

void UIController::SetAllTouchState(bool areEnabled) {
  const auto* cover = _touchBlocker->GetBelow<engine::TouchTarget>(true);
  // A finger that rests on the blocker is handed to the input manager before the blocker goes,
  // while it can still be asked whether it is held.
  if (areEnabled && cover && cover->IsHeld()) _inputManager->TakeHeldTouch();
  _touchBlocker->SetActive(!areEnabled);
}
void UIController::SetGameTouchState(bool isEnabled) { _inputManager->SetTouchesBlocked(!isEnabled); }

void UIController::SetIsUpgrade(bool isUpgrade) {
  // The masks count layers from 0, but the camera's bits for them start at 16: a mask of 5 turns
  // on bits 16 and 18.
  _uiCamera->layers = static_cast<unsigned>(isUpgrade ? _upgradeLayerMask : _defaultLayerMask) << 16;
  _screenManager->ScreensCanvas()->GetNode().Need<engine::Group>().blocksTouches = !isUpgrade;
}

void UIController::ShowFade(float timeShow, std::function<void()> shownAction) {
  _fade->GetNode().SetActive(true);
  Fade(1, timeShow, std::move(shownAction));
}

void UIController::HideFade(float timeHide, std::function<void()> hideAction) {
  Fade(0, timeHide, [this, hideAction = std::move(hideAction)] {
    // The node is switched off before the action runs, so an action that calls ShowFade again
    // isn't undone by it.
    _fade->GetNode().SetActive(false);
    if (hideAction) hideAction();
  });
}

// Begins at the present alpha, so there is no jump if the fade is only partly shown, and runs
// while game time is paused.
void UIController::Fade(float alpha, float seconds, std::function<void()> done) {
  auto tween =
      engine::TweenFloat([this] { return _fade->alpha; }, [this](float now) { _fade->alpha = now; }, alpha, seconds);
  tween.IgnoreTimeScale().Link(*this);
  if (done) tween.OnComplete(std::move(done));
}

}  // namespace game
