/*
 * Passes the cleaning state on to a CleanerAnimator, and does nothing if the worker has another
 * animator.
 */
#include "hotel/staff/CleaningWorker.h"

#include "hotel/staff/WorkerAnimators.h"

namespace game {

void CleaningWorker::SetCleaning(bool isCleaning) {
  if (auto* animator = dynamic_cast<CleanerAnimator*>(movement->anim.Get())) animator->SetCleaningState(isCleaning);
}

}  // namespace game
