/*
 * Plays all animations of one element together as a single sequence. Initialize builds them from
 * the settings, Animate joins them, and Deinitialize drops them. A new run, a forced value or
 * Deinitialize first completes the run in progress.
 */
#include "ui/DynamicElement.h"

namespace game {

void DynamicElement::Describe(engine::Fields<DynamicElement>& fields) {
  fields.Add<&DynamicElement::_animationsSettings>("animationsSettings");
  fields.Add<&DynamicElement::_elementType>("elementType");
}

void DynamicElement::Initialize() {
  if (!_animationTweens.empty()) return;
  for (const auto& settings : _animationsSettings) _animationTweens.push_back(settings->Build(GetNode()));
}

void DynamicElement::Deinitialize() {
  // Comes before the clearing, as the running sequence was made by the animations that are about
  // to be destroyed.
  CompleteSequence();
  _animationTweens.clear();
}

void DynamicElement::CompleteSequence() {
  if (_tweensSequence.IsPlaying()) _tweensSequence.Complete();
  _tweensSequence = {};
}

engine::Tween DynamicElement::Animate(AnimationTargetValueType type) {
  if (_animationTweens.empty()) return {};
  CompleteSequence();
  engine::Sequence sequence;
  for (const auto& animation : _animationTweens) sequence.Join(animation->Animate(type));
  sequence.Link(*this).Target(GetNode());
  sequence.OnComplete([this] { OnSequenceComplete.Raise(*this); });
  _tweensSequence = sequence;
  return sequence;
}

void DynamicElement::ForceSetTargetValue(AnimationTargetValueType type) {
  // A sequence still running would overwrite the values set here.
  CompleteSequence();
  for (const auto& animation : _animationTweens) animation->ForceSetTargetValue(type);
}

engine::Tween DynamicElement::StartAnimationFromStartValue() {
  ForceSetTargetValue(AnimationTargetValueType::Start);
  return Animate(AnimationTargetValueType::Target);
}

}  // namespace game
