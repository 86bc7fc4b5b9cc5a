/*
 * Runs a list of DynamicElements as one sequence, each with its own delay. The elements are
 * initialized on enabling and deinitialized on disabling, so a run belongs between the two.
 * Whether a run ends by itself or is completed early, it passes through Ended, which clears the
 * handle and tells the listeners.
 */
#include "ui/DynamicElementsSequence.h"

#include <algorithm>

namespace game {

using TargetValue = AnimationTargetValueType;

void DynamicElementsSequence::DynamicElementDelay::Describe(engine::Fields<DynamicElementDelay>& fields) {
  fields.Add<&DynamicElementDelay::animationTween>("animationTween").Add<&DynamicElementDelay::delay>("delay");
}

void DynamicElementsSequence::Describe(engine::Fields<DynamicElementsSequence>& fields) {
  using T = DynamicElementsSequence;
  fields.Add<&T::_commonDelay>("commonDelay").Add<&T::_dynamicElementDelays>("dynamicElementDelays");
  fields.Add<&T::_sequenceType>("sequenceType").Add<&T::_listsAll>("listsAll");
}

void DynamicElementsSequence::OnCreated() {
  if (_listsAll) UpdateAllDynamicElements();
}

/// Not in `OnCreated`: while a node is being created, nothing below it has its position yet.
void DynamicElementsSequence::OnEnabled() {
  for (const auto& entry : _dynamicElementDelays) {
    if (entry.animationTween) entry.animationTween->Initialize();
  }
}

void DynamicElementsSequence::OnDisabled() {
  for (const auto& entry : _dynamicElementDelays) {
    if (entry.animationTween) entry.animationTween->Deinitialize();
  }
}

void DynamicElementsSequence::CompleteSequence() {
  if (!IsAnimating()) return;
  // Works on a copy of the handle, because completing calls Ended, which resets the member during
  // the call.
  const engine::Tween run = *_animationSequence;
  run.Complete();
}

void DynamicElementsSequence::Ended() {
  // Reset before the event, so that a listener can start the next run from its handler without
  // having it wiped afterwards.
  _animationSequence.reset();
  OnAnimationComplete.Raise(*this);
}

void DynamicElementsSequence::RunSequence(TargetValue type) {
  CompleteSequence();
  // With nothing to animate the end is reported at once, so that a caller waiting for the event
  // isn't left hanging.
  if (_dynamicElementDelays.empty()) return OnAnimationComplete.Raise(*this);
  engine::Sequence sequence;
  for (const auto& entry : _dynamicElementDelays) {
    if (!entry.animationTween) continue;
    // Puts each element at the opposite end right away, so that it doesn't stand in its final
    // state until its delay is over. A delay of 0.2 with a common one of 0.1 starts it after 0.3.
    entry.animationTween->ForceSetTargetValue(type == TargetValue::Target ? TargetValue::Start : TargetValue::Target);
    sequence.Join(entry.animationTween->Animate(type).Delay(entry.delay + _commonDelay));
  }
  sequence.Link(*this).OnComplete([this] { Ended(); });
  _animationSequence = sequence;
}

void DynamicElementsSequence::UpdateAllDynamicElements() {
  for (DynamicElement* element : GetNode().GetAllBelow<DynamicElement>(true)) {
    if (element->ElementType() != _sequenceType) continue;
    // Elements already listed keep their entry and its delay; new ones are added with a delay of
    // 0.
    if (std::ranges::find(_dynamicElementDelays, element, [](const auto& entry) {
          return entry.animationTween.Get();
        }) == _dynamicElementDelays.end()) {
      _dynamicElementDelays.push_back({*element, 0});
    }
  }
  std::erase_if(_dynamicElementDelays, [](const auto& entry) { return !entry.animationTween; });
}

}  // namespace game
