/*
 * Drives the opening and hiding of an interface item through sequences found below its node at
 * creation. OnShow plays the show sequence; OnHide plays one of the two and raises OnClose when it
 * ends, or at once if there is none. The completion handlers are added for a single run and remove
 * themselves.
 */
#include "ui/UiItemBase.h"

#include "engine/ui/Group.h"

namespace game {

void UiItemBase::Describe(engine::Fields<UiItemBase>& fields) {
  fields.Add<&UiItemBase::_canvasGroup>("canvasGroup");
  fields.Add<&UiItemBase::_inverseShowSequenceForHide>("inverseShowSequenceForHide");
}

void UiItemBase::OnCreated() { FindSequences(GetNode()); }

engine::Ref<engine::Group> UiItemBase::CanvasGroup() const {
  return _canvasGroup ? _canvasGroup : engine::Ref<engine::Group>(GetNode().Get<engine::Group>());
}

// Goes depth first, and a later find of the same type replaces an earlier one. Children that are
// inactive at creation are skipped with all below them, so their sequences are never used.
void UiItemBase::FindSequences(const engine::Node& node) {
  for (const auto& component : node.Components()) {
    if (auto* sequence = dynamic_cast<DynamicElementsSequence*>(component.get())) {
      (sequence->SequenceType() == DynamicSequenceType::Show ? _showSequence : _hideSequence) = *sequence;
    }
  }
  for (const auto& child : node.Children()) {
    if (child->IsActiveSelf()) FindSequences(*child);
  }
}

void UiItemBase::OnShow() {
  _isHiding = false;
  if (!_showSequence) return;
  _showSequence->OnAnimationComplete.Add(this, &UiItemBase::ShowSequence_OnAnimationComplete);
  _showSequence->RunSequence(AnimationTargetValueType::Target);
}

void UiItemBase::OnHide() {
  // Only the first call gets past this until OnShow clears the flag, so OnClose isn't raised twice
  // for one hiding.
  if (std::exchange(_isHiding, true)) return;
  // Playing the show sequence back to its start values takes precedence; a separate hide sequence
  // counts only if that is turned off or there is no show sequence.
  if (_inverseShowSequenceForHide && _showSequence) {
    RunHiding(*_showSequence, AnimationTargetValueType::Start);
  } else if (_hideSequence) {
    RunHiding(*_hideSequence, AnimationTargetValueType::Target);
  } else {
    OnClose.Raise(*this);
  }
}

void UiItemBase::RunHiding(DynamicElementsSequence& sequence, AnimationTargetValueType type) {
  // The end of the opening must not be taken for the end of the hiding.
  if (_showSequence) _showSequence->CompleteSequence();
  // Added only now because `sequence` may be the show sequence itself: added earlier, completing
  // the opening would raise OnClose before anything is hidden.
  sequence.OnAnimationComplete.Add(this, &UiItemBase::HideSequence_OnAnimationComplete);
  sequence.RunSequence(type);
}

// An override should call this one, or the handler stays and is added again at the next show.
void UiItemBase::ShowSequence_OnAnimationComplete(DynamicElementsSequence& sequence) {
  sequence.OnAnimationComplete.Remove(this, &UiItemBase::ShowSequence_OnAnimationComplete);
}

void UiItemBase::HideSequence_OnAnimationComplete(DynamicElementsSequence& sequence) {
  // Removed before OnClose is raised, so a listener may show the item again without an old handler
  // in place.
  sequence.OnAnimationComplete.Remove(this, &UiItemBase::HideSequence_OnAnimationComplete);
  OnClose.Raise(*this);
}

}  // namespace game
