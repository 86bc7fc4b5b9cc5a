/*
 * Passes the cleaning state on to a CleanerAnimator, and does nothing with another animator.
 */
#include "staff/CleaningWorker.h"

#include "staff/WorkerAnimators.h"

namespace staff {

void CleaningWorker::SetCleaning(bool isCleaning) {
  if (auto* animator = dynamic_cast<CleanerAnimator*>(movement->anim.Get())) animator->SetCleaningState(isCleaning);
}

}  // namespace staff
