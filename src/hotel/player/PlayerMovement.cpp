/*
 * Moves the character by the joystick. Touch events only store a direction on the screen;
 * OnLateUpdate turns it into world space, eases the actual direction towards it, moves the
 * controller, and then feeds the resulting speed to the animators and turns the figure. Touches
 * count only while the game state is Ingame. SetTransport and UpdateAnimator swap clips or
 * animators and carry the parameter values across.
 */
#include "hotel/player/PlayerMovement.h"

#include <algorithm>

#include "core/GameStateService.h"
#include "engine/App.h"
#include "engine/camera/Camera.h"
#include "engine/scene/Scene.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/PlayerAnimator.h"
#include "ui/Input2DListener.h"

namespace game {

using engine::vec2;
using engine::vec3;

namespace {

constexpr float kFallSpeed = 5 * 0.98f;
constexpr float kFullWalk = 4;         // metres a second at which the animation shows a full walk, for any top speed
constexpr float kBraking = 30;         // how fast the character stops after the release, per second
// smooths the pace of the animation: how much of the last pace is kept per 60th of a second
constexpr float kKeptPace = 0.8f;
constexpr float kTurningSpeed = 1080;  // degrees a second; slow enough for the player to see even a half turn

}  // namespace

void PlayerMovement::Describe(engine::Fields<PlayerMovement>& fields) {
  fields.Add<&PlayerMovement::controller>("controller")
      .Add<&PlayerMovement::rotationSpeed>("rotationSpeed")
      .Add<&PlayerMovement::toMeters>("toMeters");
}

void PlayerMovement::Initialize(Input2DListener& input, GameStateService& gameState, PlayerAnimator* animator) {
  _input = input;
  _gameState = gameState;
  input.onTouchDown.Add(this, &PlayerMovement::Input_onTouchDown);
  input.onTouchUp.Add(this, &PlayerMovement::Input_onTouchUp);
  input.onTouchMove.Add(this, &PlayerMovement::Input_onTouchMove);
  _anim = animator;
  // Remembered so that SetTransport can return to these clips when the character leaves a vehicle.
  if (animator) _defaultController = animator->animator->controller;
  if (!controller) controller = GetNode().Need<engine::CharacterController>();
  if (const auto* rig = GetScene().Find<CameraController>(true)) _mainCamera = rig->camera;
}

void PlayerMovement::OnDestroyed() {
  if (!_input) return;
  _input->onTouchDown.Remove(this, &PlayerMovement::Input_onTouchDown);
  _input->onTouchUp.Remove(this, &PlayerMovement::Input_onTouchUp);
  _input->onTouchMove.Remove(this, &PlayerMovement::Input_onTouchMove);
}

bool PlayerMovement::IsInGame() const { return _gameState && _gameState->CurrentState() == GameStateType::Ingame; }

void PlayerMovement::Input_onTouchDown(const Touch2DEvent& touch) {
  _isActiveMoving = IsInGame();
  if (_isActiveMoving) _pointTouch = touch.TouchPoint();
}

void PlayerMovement::Input_onTouchMove(const Touch2DEvent& touch) {
  _isActiveMoving = IsInGame();
  if (!_isActiveMoving) return;
  const vec2 way = touch.TouchPoint() - _pointTouch;
  // A zero vector can't be normalized, so it is handled apart. Dividing here scales the speed:
  // with `toMeters` at 100 the direction has length 0.01, and a MaxSpeed of 400 gives 4 metres a
  // second.
  _inDirection = way == vec2(0) ? vec2(0) : glm::normalize(way) / toMeters;
}

void PlayerMovement::ReleaseJoystick() {
  _inDirection = vec2(0);
  _isActiveMoving = false;
}

vec3 PlayerMovement::ToWorld(vec2 onScreen) const {
  vec3 ahead = _mainCamera ? _mainCamera->GetNode().Forward() : engine::kForward;
  // Without its height the camera's view gives a heading on the floor, so pushing the joystick up
  // moves the character away from the camera and not into the ground.
  ahead.y = 0;
  return engine::LookRotation(ahead) * vec3(onScreen.x, 0, onScreen.y);
}

void PlayerMovement::OnLateUpdate() {
  if (!_input) return;
  const float delta = engine::App::Get().time.delta;
  // After the release the larger rate applies, so with the default `rotationSpeed` of 10 stopping
  // uses 30. In a frame of 1/60 s that closes half of the gap, against a sixth while steering. The
  // clamp below keeps a long frame from overshooting.
  const float change = _inDirection == vec2(0) ? std::max(kBraking, rotationSpeed) : rotationSpeed;
  _direction = glm::mix(_direction, ToWorld(_inDirection), glm::clamp(change * delta, 0.0f, 1.0f));
  // Falling has a constant speed and is added outside the product with `_maxSpeed`, so faster
  // characters don't fall faster.
  const vec3 fall = controller->IsGrounded() ? vec3(0) : vec3(0, -kFallSpeed, 0);
  controller->Move((fall + _direction * _maxSpeed) * delta);

  // The exponent makes the smoothing independent of the frame rate: a frame of 1/60 s keeps 0.8 of
  // the last pace, one of 1/30 s keeps 0.64, the same as two short ones.
  _currentSpeed = glm::mix(Speed(), _currentSpeed, std::pow(kKeptPace, delta * 60));
  if (_anim) _anim->Move(_currentSpeed / kFullWalk);
  if (_transportAnimator) _transportAnimator->Move(_currentSpeed / kFullWalk);
  // Near rest the figure keeps its heading, since the direction has almost faded out by then.
  if (_currentSpeed > 0.1f) GetNode().TurnTowards(_direction, kTurningSpeed * delta);
}

void PlayerMovement::SetTransport(CharacterTransport* transport) {
  _transportAnimator = transport ? transport->transportAnimator.Get() : nullptr;
  if (!_anim) return;
  engine::Animator& animator = *_anim->animator;
  // Copied by value before the controller changes, so that the values can be written back into the
  // new clips' parameters below.
  const AnimatorParams params = animator.Parameters();
  const bool hasOwnClips = transport && !transport->playerController.empty();
  animator.SetController(hasOwnClips ? transport->playerController : _defaultController);
  CopyAnimatorParams(params, animator);
}

void PlayerMovement::UpdateAnimator(PlayerAnimator* animator) {
  const AnimatorParams params = _anim ? _anim->animator->Parameters() : AnimatorParams{};
  _anim = animator;
  if (!animator) return;
  _defaultController = animator->animator->controller;
  CopyAnimatorParams(params, *animator->animator);
}

void CopyAnimatorParams(const AnimatorParams& from, engine::Animator& to) {
  using Kind = engine::Animator::Kind;
  // Runs over a copy, because the setters write to the animator meanwhile. Parameters are matched
  // by hash; one that only one side has is passed over.
  for (const auto& parameter : AnimatorParams(to.Parameters())) {
    const auto it = std::ranges::find(from, parameter.hash, &engine::Animator::Parameter::hash);
    if (it == from.end()) continue;
    if (it->kind == Kind::Bool) to.SetBool(it->hash, it->value != 0);
    if (it->kind == Kind::Int) to.SetInt(it->hash, static_cast<int>(it->value));
    if (it->kind == Kind::Float) to.SetFloat(it->hash, static_cast<float>(it->value));
  }
}

}  // namespace game
