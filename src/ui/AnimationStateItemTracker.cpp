/*
 * Listens to the animator on its own node and, when the configured state is entered or left, walks
 * all descendants and switches those whose names are listed. Both events end in the same walk,
 * with a flag for the direction.
 */
#include "ui/AnimationStateItemTracker.h"

#include <algorithm>

#include "engine/anim/Animator.h"

namespace game {

void AnimationStateItemTracker::Describe(engine::Fields<AnimationStateItemTracker>& fields) {
  using T = AnimationStateItemTracker;
  fields.Add<&T::state>("state").Add<&T::itemsToActivate>("itemsToActivate");
  fields.Add<&T::itemsToDeactivate>("itemsToDeactivate");
}

void AnimationStateItemTracker::OnEnabled() {
  auto& animator = GetNode().Need<engine::Animator>();
  animator.onStateEntered.Add(this, &AnimationStateItemTracker::Entered);
  animator.onStateLeft.Add(this, &AnimationStateItemTracker::Left);
}

void AnimationStateItemTracker::OnDisabled() {
  auto* animator = GetNode().Get<engine::Animator>();
  // The animator is required on enabling but may already be gone here; then there is nothing to
  // unsubscribe from.
  if (!animator) return;
  animator->onStateEntered.Remove(this, &AnimationStateItemTracker::Entered);
  animator->onStateLeft.Remove(this, &AnimationStateItemTracker::Left);
}

void AnimationStateItemTracker::Switch(const std::string& name, bool isEntered) {
  if (name == state) SwitchBelow(GetNode(), isEntered);
}

// Matches by name at any depth and goes on below a matched node too. With "Glow" to activate and
// "Shade" to deactivate, entering turns Glow on and Shade off, and leaving does the reverse. A
// name in both lists counts as one to activate.
void AnimationStateItemTracker::SwitchBelow(engine::Node& node, bool isEntered) {
  for (std::size_t i = 0; i < node.Children().size(); ++i) {
    engine::Node& child = *node.Children()[i];
    if (std::ranges::find(itemsToActivate, child.Name()) != itemsToActivate.end()) {
      child.SetActive(isEntered);
    } else if (std::ranges::find(itemsToDeactivate, child.Name()) != itemsToDeactivate.end()) {
      child.SetActive(!isEntered);
    }
    SwitchBelow(child, isEntered);
  }
}

}  // namespace game
