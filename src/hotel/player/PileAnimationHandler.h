#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {

/// Bends and bobs the stack above it while its carrier walks. Stands where the stack begins.
class PileAnimationHandler : public engine::Component {
 public:
  struct ItemSlope {
    engine::vec3 position;  // in the world; the height is 0
    engine::quat rotation;  // local
    float verticalOffset;
  };

  float VerticalAmplitude = 1;
  float HorizontalAmplitudeMax = 30;  // for low piles
  float HorizontalAmplitudeMin = 2;   // for high ones
  float unitsPerMetre = 1;            // the larger, the more a pile of the same height bends

  static void Describe(engine::Fields<PileAnimationHandler>& fields);
  void OnFixedUpdate() override;
  void OnUpdate() override;

  /// Straightens the stack after it has jumped here. `lean`: how far it leans from now on; 1 is as far as in the hands.
  void Settle(float lean) {
    _inited = false;
    _lean = lean;
  }
  ItemSlope CalculateItemSlope(float worldY, float pileHeight) const;

 private:
  bool _inited = false;
  float _lean = 1;
  engine::vec3 _prevPosition{0};
  engine::vec3 _floatingPointPosition{0};  // follows the carrier with inertia
  engine::vec3 _floatingPointPositionSmoothed{0};
  engine::vec3 _speed{0};
  float _passedPath = 0;
  float _lastUpdateSpeed = 0;  // metres per physics step
  float _walkingTime = 0;      // seconds in which its carrier could move since the last physics step
};

}  // namespace game
