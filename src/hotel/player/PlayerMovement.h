#pragma once

#include <vector>

#include "engine/anim/Animator.h"
#include "engine/physics/Physics.h"
#include "ui/Touch2DEvent.h"

namespace engine {
class Camera;
}
namespace game {
class GameStateService;

class CharacterTransport;
class Input2DListener;
class PlayerAnimator;

/// Steers the character with a floating joystick: the finger's direction from where it went down, as the camera sees
/// it. Any distance gives full speed.
class PlayerMovement : public engine::Component {
 public:
  static constexpr engine::LatePhase kLatePhase = engine::LatePhase::Movement;

  engine::Ref<engine::CharacterController> controller;
  float rotationSpeed = 10;  // how fast the direction follows the joystick, per second
  float toMeters = 100;      // how many units of `MaxSpeed` make a metre a second

  static void Describe(engine::Fields<PlayerMovement>& fields);

  void Initialize(Input2DListener& input, GameStateService& gameState, PlayerAnimator* animator);
  void OnLateUpdate() override;
  void OnPaused(bool) override { ReleaseJoystick(); }
  void OnDestroyed() override;

  /// Switches the character to the clips for this vehicle, or back to its own, and keeps the animator's parameters.
  void SetTransport(CharacterTransport* transport);
  void UpdateAnimator(PlayerAnimator* animator);

  /// The joystick is held.
  bool IsActiveMoving() const { return _isActiveMoving; }

  float MaxSpeed() const { return _maxSpeed; }
  void SetMaxSpeed(float speed) { _maxSpeed = speed; }
  /// The speed at which the character really moves, in metres a second; exactly 0 at rest.
  float Speed() const { return glm::length(controller->Velocity()); }

 private:
  void Input_onTouchDown(const Touch2DEvent& touch);
  void Input_onTouchMove(const Touch2DEvent& touch);
  void Input_onTouchUp(const Touch2DEvent&) { ReleaseJoystick(); }
  void ReleaseJoystick();
  bool IsInGame() const;
  engine::vec3 ToWorld(engine::vec2 onScreen) const;

  engine::Ref<Input2DListener> _input;
  engine::Ref<GameStateService> _gameState;
  engine::Ref<PlayerAnimator> _anim, _transportAnimator;
  engine::Ref<engine::Camera> _mainCamera;
  std::string _defaultController;
  engine::vec2 _pointTouch{0};
  engine::vec2 _inDirection{0};  // on the screen: to the right, and up
  engine::vec3 _direction{0};
  float _currentSpeed = 0;
  float _maxSpeed = 0;
  bool _isActiveMoving = false;
};

using AnimatorParams = std::vector<engine::Animator::Parameter>;
/// Copies the parameters of an animator to another one, or to the same after it was given other clips. Triggers are
/// left out.
void CopyAnimatorParams(const AnimatorParams& from, engine::Animator& to);

}  // namespace game
