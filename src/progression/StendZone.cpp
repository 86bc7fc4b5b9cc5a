/*
 * Opens the configured popup when an admitted character has filled the ring, and closes it when a
 * character that may use the zone steps off.
 */
#include "progression/StendZone.h"

#include "engine/scene/Node.h"
#include "progression/InteractionWithZone.h"
#include "ui/UIController.h"

namespace progression {

void StendZone::OnTriggerEnter(engine::Collider& other) {
  if (!Admit(other)) return;
  progressTween.Kill();  // the drain
  StartActivate();
}

void StendZone::OnTriggerExit(engine::Collider& other) {
  const auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character || (isForPlayerOnly && !character->IsPlayer())) return;
  StopActivate();
  ui::UIController::Instance->PopupManager().ClosePopup(popupType);
}

void StendZone::OnComplete() {
  RingZone::OnComplete();
  // The popup gets no data, so popupType must name one whose Initialize accepts null.
  ui::UIController::Instance->PopupManager().Show(popupType, [](ui::PopupBase& popup) { popup.Initialize(nullptr); });
}

}  // namespace progression
