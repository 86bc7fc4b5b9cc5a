#pragma once

#include "engine/base/Event.h"
#include "hotel/worlds/WorldCamera.h"

namespace game::builder {

/// The camera of the builder world. The player drags it along the hotels. After a swipe it rolls on, and comes to rest
/// at one of its stops.
class BuilderCamera : public WorldCamera {
 public:
  float seenWidth = 20;       // metres across that are always in view
  float seenHeight = 33;      // metres from top to bottom that are always in view: a hotel with its stations
  float rollingTime = 0.25f;  // seconds that a swipe goes on at its speed
  float lerpFactor = 0.6f;    // share of the way to the finger that is covered in a 60th of a second
  float overhang = 3;         // how far it may be pulled past the first and the last stop

  engine::Event<int> OnNewIslandOnFocus;  // index of the stop that is nearest now
  engine::Event<> OnCameraSnappedToTarget;

  static void Describe(engine::Fields<BuilderCamera>& fields);
  void OnLateUpdate() override;

  /// The places where it may rest: x in the world, from left to right.
  void SetStops(std::vector<float> stops) { _stops = std::move(stops); }
  int Focus() const { return _focus; }
  void GlideTo(int stop, float seconds);
  /// Looks down until this place lies above a popup at the bottom of the screen; the player can't move the camera until
  /// `ShowAll`.
  void ShowInUpperPart(const engine::Node& target);
  void ShowAll();
  /// Whether the player may move it.
  void SetMovementState(bool canMove);

 private:
  void Fit() override;
  void OnTouchDown(const Touch2DEvent& touch) override;
  void OnTouchMove(const Touch2DEvent& touch) override;
  void OnTouchUp(const Touch2DEvent& touch) override;
  void LookDown(float distance);
  void MoveTo(float x);
  void RollOut();
  int Nearest(float x) const;

  float _fittedAspect = 0;         // aspect of the screen when the view was last fitted to it
  engine::vec3 _authoredPlace{0};  // of the camera on its rig, as the scene has it
  engine::vec3 _cameraPlace{0};    // the same, adapted to this screen
  float _lookedDown = 0;           // how far `ShowInUpperPart` has moved the camera down from there
  std::vector<float> _stops;
  int _focus = 0;
  int _restingAt = 0;    // the stop where it rests, or to which it is on its way
  float _touchedAt = 0;  // where the camera was when the finger came down; while it rests, the place of its stop
  bool _canMove = true;
  bool _isTouched = false, _isDragged = false, _isGliding = false;
  float _groundStart = 0, _groundNow = 0;  // x of the ground under the finger
  float _velocity = 0;                     // metres a second
};

}  // namespace game::builder
