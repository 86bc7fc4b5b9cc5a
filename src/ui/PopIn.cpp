/*
 * Scales the active children up from nothing, one after another: by default the third active one
 * starts after 0.12 seconds.
 */
#include "ui/PopIn.h"

#include "engine/tween/Tween.h"

namespace game {

void PopIn(engine::Node& parent, float delay, float seconds, float between) {
  for (const auto& child : parent.Children()) {
    if (!child->IsActiveSelf()) continue;
    child->SetLocalScale(0.0f);
    engine::ScaleTo(*child, 1, seconds).Delay(delay).With(engine::Ease::OutBack);
    delay += between;
  }
}

}  // namespace game
