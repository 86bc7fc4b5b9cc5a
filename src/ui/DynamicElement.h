#pragma once

#include "engine/base/Event.h"
#include "ui/AnimationTween.h"

namespace game {

#define UI_SEQUENCE_TYPES(X) X(None, 0) X(Show, 1) X(Hide, 2)
ENGINE_ENUM(DynamicSequenceType, UI_SEQUENCE_TYPES)

/// A piece of the interface that appears or disappears with the animations in its settings.
class DynamicElement : public engine::Component, public IAnimationTween {
 public:
  engine::Event<DynamicElement&> OnSequenceComplete;

  static void Describe(engine::Fields<DynamicElement>& fields);
  void OnCreated() override { Initialize(); }

  const std::vector<std::shared_ptr<TweenSettings>>& AnimationsSettings() const { return _animationsSettings; }
  engine::Node& TargetObject() const { return GetNode(); }
  DynamicSequenceType ElementType() const { return _elementType; }

  /// Remembers how the piece looks; does nothing the second time.
  void Initialize();
  /// Ends the running animation and removes all of them: `Animate` does nothing until the next `Initialize`.
  void Deinitialize();
  /// An empty handle when there is nothing to play.
  engine::Tween Animate(AnimationTargetValueType type) override;
  void ForceSetTargetValue(AnimationTargetValueType type) override;
  engine::Tween StartAnimationFromStartValue();

 private:
  void CompleteSequence();

  std::vector<std::shared_ptr<TweenSettings>> _animationsSettings;
  DynamicSequenceType _elementType = DynamicSequenceType::Show;
  std::vector<std::unique_ptr<IAnimationTween>> _animationTweens;
  engine::Tween _tweensSequence;
};

}  // namespace game
