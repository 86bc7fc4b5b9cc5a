#pragma once

#include "ui/DynamicElement.h"

namespace game {

/// Lets several pieces come or go, each after its own delay. Run towards `Target` it shows them, towards `Start` it
/// takes them back.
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
  /// The run in progress, to put more into it; none before the first and after the end.
  engine::Sequence* AnimationSequence() { return _animationSequence ? &*_animationSequence : nullptr; }
  bool IsAnimating() const { return _animationSequence && _animationSequence->IsPlaying(); }

  /// A run in progress is completed first, with its announcement.
  void RunSequence(AnimationTargetValueType type);
  /// Jumps to the end of the run in progress and announces it.
  void CompleteSequence();
  /// Lists all elements of its own type on this node and below, and drops those that are gone. In content:
  /// `"listsAll"`.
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
