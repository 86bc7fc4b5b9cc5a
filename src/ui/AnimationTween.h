#pragma once

#include <memory>

#include "engine/base/Enum.h"
#include "engine/scene/Node.h"
#include "engine/tween/Tween.h"

namespace game {

/// The two ends of an animation. `Target` is the look that the piece has in content, and the settings give `Start`. For
/// the kinds "LocalMoveBy" and "LocalRotateBy" it is the other way round.
#define UI_ANIMATION_TARGETS(X) X(None, 0) X(Target, 1) X(Start, 2)
ENGINE_ENUM(AnimationTargetValueType, UI_ANIMATION_TARGETS)

/// Animates one property of a piece between its two end values.
class IAnimationTween {
 public:
  virtual ~IAnimationTween() = default;
  virtual engine::Tween Animate(AnimationTargetValueType type) = 0;
  virtual void ForceSetTargetValue(AnimationTargetValueType type) = 0;
};

/// How a piece appears or disappears. Content names the class by its `kind`.
class TweenSettings {
 public:
  float duration = 0.3f;
  float delay = 0;
  engine::Ease ease = engine::Ease::OutQuad;
  engine::Curve curve;   // replaces the ease when it has keys
  bool inverse = false;  // runs from the end value to the current one

  static void Describe(engine::Fields<TweenSettings>& fields);
  static void DescribeKinds(engine::KindsFor<std::shared_ptr<TweenSettings>>& kinds);
  virtual ~TweenSettings() = default;

  /// Remembers how the piece looks now.
  virtual std::unique_ptr<IAnimationTween> Build(engine::Node& piece) const = 0;
  engine::Tween WithParams(engine::Tween tween) const;
};

class FadeTweenSettings : public TweenSettings {
 public:
  float startValue = 0;
  static void Describe(engine::Fields<FadeTweenSettings>& fields);
  std::unique_ptr<IAnimationTween> Build(engine::Node& piece) const override;
};

class LocalMoveTweenSettings : public TweenSettings {
 public:
  engine::vec2 startValue{0};
  static void Describe(engine::Fields<LocalMoveTweenSettings>& fields);
  std::unique_ptr<IAnimationTween> Build(engine::Node& piece) const override;
};

class LocalMoveByTweenSettings : public TweenSettings {
 public:
  engine::vec2 moveBy{0};
  static void Describe(engine::Fields<LocalMoveByTweenSettings>& fields);
  std::unique_ptr<IAnimationTween> Build(engine::Node& piece) const override;
};

#define UI_ROTATE_MODES(X) X(Fast, 0) X(FastBeyond360, 1) X(WorldAxisAdd, 2) X(LocalAxisAdd, 3)
ENGINE_ENUM(RotateMode, UI_ROTATE_MODES)

class LocalRotateByTweenSettings : public TweenSettings {
 public:
  float angle = 0;
  RotateMode rotateMode = RotateMode::Fast;
  static void Describe(engine::Fields<LocalRotateByTweenSettings>& fields);
  std::unique_ptr<IAnimationTween> Build(engine::Node& piece) const override;
};

class ScaleTweenSettings : public TweenSettings {
 public:
  bool separateAxes = false;
  float startValue = 0;
  engine::vec2 startValues{1};
  static void Describe(engine::Fields<ScaleTweenSettings>& fields);
  std::unique_ptr<IAnimationTween> Build(engine::Node& piece) const override;
};

}  // namespace game
