/*
 * Drives a character's animator through a list of parameters and, if disableOffScreen is set,
 * switches animator and models off while he can't be seen. OnEnabled adds a checker that reports
 * changes of visibility to Checker_OnVisibleStateChanged, and OnUpdate has it look again about
 * once a second. Initialize supplies the hotel, whose camera CheckNow needs.
 */
#include "hotel/player/BaseMovementAnimator.h"

#include "engine/App.h"
#include "engine/model/ModelView.h"
#include "hotel/HotelScene.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/IsItemOnScreenChecker.h"

namespace game {

namespace {

constexpr float kCheckPeriod = 1;  // seconds

}  // namespace

void BaseMovementAnimator::Describe(engine::Fields<BaseMovementAnimator>& fields) {
  fields.Add<&BaseMovementAnimator::animator>("animator")
      .Add<&BaseMovementAnimator::disableOffScreen>("disableOffScreen");
}

void BaseMovementAnimator::OnCreated() {
  if (!animator) animator = GetNode().GetBelow<engine::Animator>(true);
  _speed = AddParameter<AnimatorFloatParameter>("Speed");
}

void BaseMovementAnimator::OnEnabled() {
  if (!disableOffScreen) return;
  if (animator) animator->restsUnseen = true;
  // The checker exists from here until OnDisabled. Elsewhere a null checker means that nothing is
  // to be switched by visibility.
  _checker = GetNode().Add<IsItemOnScreenChecker>();
  _checker->OnVisibleStateChanged.Add(this, &BaseMovementAnimator::Checker_OnVisibleStateChanged);
  CheckNow();
  // An earlier checker may have left the animator and the models switched off, and this one reports only changes.
  Checker_OnVisibleStateChanged(_checker->IsVisible());
}

void BaseMovementAnimator::OnStarted() {
  // Collected here: the character's models exist now, but no carried item is below the node yet.
  for (engine::ModelView* look : GetNode().GetAllBelow<engine::ModelView>(true)) _looks.emplace_back(look);
  // A state reported while the list of models was still empty reached only the animator, so it is
  // applied again.
  if (_checker) Checker_OnVisibleStateChanged(_checker->IsVisible());
}

void BaseMovementAnimator::OnDisabled() {
  if (!_checker) return;
  _checker->OnVisibleStateChanged.Remove(this, &BaseMovementAnimator::Checker_OnVisibleStateChanged);
  engine::Destroy(*_checker);
  _checker = nullptr;
}

void BaseMovementAnimator::OnUpdate() {
  if (!_checker) return;
  if (_currentCheckTime < kCheckPeriod) {
    _currentCheckTime += engine::App::Get().time.delta;
    return;
  }
  _currentCheckTime = 0;
  _checker->CheckState();
}

void BaseMovementAnimator::OnDestroyed() {
  for (const auto& parameter : _parameters) parameter->Dispose();
  _parameters.clear();
}

void BaseMovementAnimator::Initialize(HotelScene& hotel) {
  if (!disableOffScreen) return;
  _hotel = hotel;
  // Without a camera controller there is nothing to check against yet, so the first check waits
  // until the hotel reports that it is initialized.
  if (hotel.cameraController) return CheckNow();
  hotel.OnInitialized.Add(engine::Handler<>(*this, [this] { CheckNow(); }));
}

void BaseMovementAnimator::CheckNow() {
  // OnEnabled and Initialize both end up here, and either may come first. The call that finds
  // checker, hotel and camera all present does the check; an earlier one does nothing.
  if (!_checker || !_hotel || !_hotel->cameraController) return;
  if (engine::Camera* camera = _hotel->cameraController->Camera()) _checker->CheckState(*camera);
}

void BaseMovementAnimator::UpdateAnimator(engine::Animator* newAnimator) {
  animator = newAnimator;
  // The checker reports only changes, so a new animator has to be given the present state here.
  // Null is accepted: the parameters are then told that there is no animator.
  if (_checker && newAnimator) newAnimator->SetEnabled(_checker->IsVisible());
  if (newAnimator) newAnimator->restsUnseen = disableOffScreen;
  for (const auto& parameter : _parameters) {
    parameter->ChangeAnimator(newAnimator);
    parameter->Apply();
  }
}

void BaseMovementAnimator::Checker_OnVisibleStateChanged(bool isVisible) {
  if (animator) animator->SetEnabled(isVisible);
  // Any reported change also puts off the next regular check by a full period.
  _currentCheckTime = 0;
  if (isVisible) {
    // Done after the animator is switched on again, so that it resumes with the parameters' own
    // values. While hidden it gets none from here.
    for (const auto& parameter : _parameters) parameter->Apply();
  }
  for (const auto& look : _looks) {
    // A model may have been destroyed since the list was made in OnStarted, hence the test.
    if (look) look->SetEnabled(isVisible);
  }
}

}  // namespace game
