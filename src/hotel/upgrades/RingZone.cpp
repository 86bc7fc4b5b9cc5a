/*
 * Passes a zone's progress on to its ring, if it has one, and runs it back to zero when activation
 * stops.
 */
#include "hotel/upgrades/RingZone.h"

namespace game {

void RingZone::StopActivate() {
  ActivateZone::StopActivate();
  progressTween = engine::TweenFloat(progress, 0, progress / currentTimeToActivate, [this](float now) {
                    OnActivateProgress(now);
                  }).Link(*this);
}

void RingZone::OnActivateProgress(float now) {
  ActivateZone::OnActivateProgress(now);
  if (indicator) indicator->SetProgress(now);
}

}  // namespace game
