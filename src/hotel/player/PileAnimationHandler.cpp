/*
 * Computes how a carried stack leans and bobs. Physics steps move a lagging point after the
 * carrier, and frame updates add up the time in which the carrier moved. CalculateItemSlope only
 * reads that state and turns the lag into a position, a tilt and a lift for one item at its
 * height.
 */
#include "hotel/player/PileAnimationHandler.h"

#include <algorithm>
#include <glm/gtx/quaternion.hpp>

#include "engine/App.h"
#include "engine/scene/Node.h"

namespace game {

using engine::vec3;

namespace {

constexpr float kMaxSlope = 4;  // metres that `_floatingPointPosition` lags behind at most
constexpr float kInertia = 0.9f;
constexpr float kRigidFactor = 0.025f;
constexpr float kFloatingPointHeight = 20;  // the bend grows with the cube of the height up to here, and linearly above
constexpr float kMaxBobbingHeight = 3;
constexpr float kFastestStep = 0.1f;

float Bend(float height) {
  // A height of 10 gives 0.125, 20 gives 1 and 30 gives 1.5.
  const float share = height / kFloatingPointHeight;
  return share < 1 ? share * share * share : share;
}

}  // namespace

void PileAnimationHandler::Describe(engine::Fields<PileAnimationHandler>& fields) {
  fields.Add<&PileAnimationHandler::VerticalAmplitude>("VerticalAmplitude")
      .Add<&PileAnimationHandler::HorizontalAmplitudeMax>("HorizontalAmplitudeMax")
      .Add<&PileAnimationHandler::HorizontalAmplitudeMin>("HorizontalAmplitudeMin")
      .Add<&PileAnimationHandler::unitsPerMetre>("unitsPerMetre");
}

void PileAnimationHandler::OnFixedUpdate() {
  const vec3 position = GetNode().Position();
  if (!_inited) {
    // The point starts on the carrier, so there is no lean at first or after Settle.
    _prevPosition = _floatingPointPosition = _floatingPointPositionSmoothed = position;
    _inited = true;
  }
  const float way = glm::distance(_prevPosition, position);
  _passedPath += way;
  // Carriers move once a frame, but a frame has zero, one or two physics steps. So the distance is scaled from the time
  // in which the carrier moved to a single step.
  if (_walkingTime > 0) _lastUpdateSpeed = way * (engine::App::Get().time.fixedStep / _walkingTime);
  // A second step in the same frame finds zero here and keeps the last speed instead of dropping
  // to 0.
  _walkingTime = 0;
  _prevPosition = position;

  const vec3 behind = _floatingPointPosition - position;
  const float distance = glm::length(behind);
  if (distance >= kMaxSlope) _floatingPointPosition = position + behind * (kMaxSlope / distance);
  // The speed carries over, so the point swings past a carrier that stops. With a steady gap of 1
  // metre it tends to 9, which is 0.225 metres a step.
  _speed = (position - _floatingPointPosition + _speed) * kInertia;
  _floatingPointPosition += _speed * kRigidFactor;
  // Takes 80% of the new point and 20% of the previous smoothed one.
  _floatingPointPositionSmoothed = glm::mix(_floatingPointPosition, _floatingPointPositionSmoothed, 0.2f);
}

void PileAnimationHandler::OnUpdate() { _walkingTime += engine::App::Get().time.delta; }

PileAnimationHandler::ItemSlope PileAnimationHandler::CalculateItemSlope(float worldY, float pileHeight) const {
  const vec3 base = GetNode().Position();
  const vec3 lean = (_floatingPointPositionSmoothed - base) * _lean;
  // At 1 unit per metre, a pile 5 high gets halfway from 30 to 2 by default, which is 16; from 10
  // up it gets 2.
  const float amplitude = glm::mix(HorizontalAmplitudeMax, HorizontalAmplitudeMin,
                                   std::clamp(pileHeight * unitsPerMetre * 0.1f, 0.0f, 1.0f));
  const auto offset = [&](float height) { return (1 + amplitude) * Bend(height) * vec3(lean.x, 0, lean.z); };
  const float height = (worldY - base.y) * unitsPerMetre;
  const vec3 here = offset(height);
  // The direction from this height to one unit above it, so each item tilts along the curve.
  // `unitsPerMetre` must not be 0.
  const vec3 up = offset(height + 1) - here + vec3(0, 1 / unitsPerMetre, 0);

  ItemSlope slope;
  slope.position = {base.x + here.x, 0, base.z + here.z};
  // The world direction is turned into this node's space, because the rotation is local.
  slope.rotation = glm::rotation(engine::kUp, glm::inverse(GetNode().Rotation()) * glm::normalize(up));
  // The lift follows the path walked, not time, so it is 0 for a standing carrier. An item at
  // height 5 counts as 3, which with amplitude 1 and full speed gives 0.3 at most.
  slope.verticalOffset = std::min(worldY, kMaxBobbingHeight) * VerticalAmplitude *
                         std::abs(std::sin(2 * _passedPath) * std::min(_lastUpdateSpeed, kFastestStep));
  return slope;
}

}  // namespace game
