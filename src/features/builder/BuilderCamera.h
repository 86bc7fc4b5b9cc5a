#pragma once

#include "engine/base/Event.h"
#include "hotel/worlds/WorldCamera.h"

namespace game::builder {

/// Slides along the hotels under one thumb. It rolls out after a swipe, and comes to rest before one of its stops.
class BuilderCamera : public WorldCamera {
 public:
  float seenWidth = 20;       // at least
  float seenHeight = 33;      // at least: a hotel with its stations
  float rollingTime = 0.25f;  // seconds that a swipe goes on at its speed
  float lerpFactor = 0.6f;    // of the way to the finger, each frame
  float overhang = 3;         // how far it may be pulled past the first and the last stop

  engine::Event<int> OnNewIslandOnFocus;  // the stop that is nearest now
  engine::Event<> OnCameraSnappedToTarget;

  static void Describe(engine::Fields<BuilderCamera>& fields);
  void OnLateUpdate() override;

  /// From left to right, in the world.
  void SetStops(std::vector<float> stops) { _stops = std::move(stops); }
  int Focus() const { return _focus; }
  void GlideTo(int stop, float seconds);
  /// Looks so far down that this place lies above a card from below; the player can't move it until all is shown again.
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

  float _fittedAspect = 0;         // of the screen
  engine::vec3 _authoredPlace{0};  // of the camera on its rig
  engine::vec3 _cameraPlace{0};    // the same in this screen
  float _lookedDown = 0;           // from there
  std::vector<float> _stops;
  int _focus = 0;
  int _restingAt = 0;    // the stop where it rests, or to which it is on its way
  float _touchedAt = 0;  // where it was when the finger came; at rest that stop
  bool _canMove = true;
  bool _isTouched = false, _isDragged = false, _isGliding = false;
  float _groundStart = 0, _groundNow = 0;  // under the finger
  float _velocity = 0;                     // a second
};

}  // namespace game::builder
