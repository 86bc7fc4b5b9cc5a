/*
 * Ties a popup to a ring on the floor: entering starts the ring, a full ring opens the popup, and
 * leaving stops the ring and closes the popup.
 */
#include "hotel/upgrades/StendZone.h"

#include "core/ServiceLocator.h"
#include "engine/scene/Node.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "ui/OpensPopup.h"
#include "ui/UIController.h"

namespace game {

void StendZone::OnTriggerEnter(engine::Collider& other) {
  if (!Admit(other)) return;
  progressTween.Kill();  // stops the ring from emptying
  StartActivate();
}

void StendZone::OnTriggerExit(engine::Collider& other) {
  const auto* character = other.GetNode().Get<InteractionWithZone>();
  // In a player-only zone, others walking out must not close the player's popup.
  if (!character || (isForPlayerOnly && !character->IsPlayer())) return;
  StopActivate();
  The<UIController>().PopupManager().ClosePopup(popupType);
}

void StendZone::OnComplete() {
  RingZone::OnComplete();
  OpenPopup(popupType);
}

}  // namespace game
