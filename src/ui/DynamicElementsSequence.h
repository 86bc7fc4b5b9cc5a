#pragma once

#include "ui/DynamicElement.h"

namespace game {

/// Animates several pieces, each after its own delay. A sequence of type `Show` shows them by a run towards `Target`,
/// and hides them by one towards `Start`. A sequence of type `Hide` hides them by a run towards `Target`.
class DynamicElementsSequence : public engine::Component {
 public:
  struct DynamicElementDelay {
    engine::Ref<DynamicElement> animationTween;
    float delay = 0;
    static void Describe(engine::Fields<DynamicElementDelay>& fields);
  };

  engine::Event<DynamicElementsSequence&> OnAnimationComplete;

  static void Describe(engine::Fields<DynamicElementsSequence>& fields);
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  DynamicSequenceType SequenceType() const { return _sequenceType; }
  /// The run in progress, so that callers can add tweens to it; null when there is none.
  engine::Sequence* AnimationSequence() { return _animationSequence ? &*_animationSequence : nullptr; }
  bool IsAnimating() const { return _animationSequence && _animationSequence->IsPlaying(); }

  /// Completes a run in progress first, which raises `OnAnimationComplete` for it.
  void RunSequence(AnimationTargetValueType type);
  /// Jumps to the end of the run in progress, and raises `OnAnimationComplete`.
  void CompleteSequence();
  /// Adds all elements of the sequence's own type on this node and below, and removes those that are destroyed.
  /// `"listsAll"` in content does this at creation.
  void UpdateAllDynamicElements();

 private:
  void Ended();

  float _commonDelay = 0;
  std::vector<DynamicElementDelay> _dynamicElementDelays;
  DynamicSequenceType _sequenceType = DynamicSequenceType::Show;
  bool _listsAll = false;
  std::optional<engine::Sequence> _animationSequence;
};

}  // namespace game
