/*
 * Mirrors the newest entry of the hotel's target list: each change of the list shows or hides the
 * button and sets its icon, and a click goes to that entry's action.
 */
#include "hotel/hud/TargetPointingControllerUI.h"

#include "core/ServiceLocator.h"
#include "engine/ui/Button.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/hud/TargetPointer.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/PlayerCharacter.h"

namespace game {

void TargetPointingControllerUI::OnCreated() {
  // Without a hotel or a target list, the button simply stays hidden.
  GetNode().SetActive(false);
  const auto* session = ServiceLocator<GameSession>::Get();
  if (session && session->Hotel) _targets = session->Hotel->GetNode().Get<TargetPointer>();
  if (!_targets) return;
  _targets->OnTargetUpdated.Add(this, &TargetPointingControllerUI::TargetPointer_OnTargetUpdated);
  GetNode().Need<engine::Button>().onClick.Add(this, &TargetPointingControllerUI::OnClick);
  // Catches up with targets announced before this button subscribed.
  TargetPointer_OnTargetUpdated();
}

void TargetPointingControllerUI::TargetPointer_OnTargetUpdated() {
  const TargetPointer::Target* newest = _targets->Newest();
  GetNode().SetActive(newest != nullptr);
  if (newest) icon->Show(newest->announced.sprite);
}

void TargetPointingControllerUI::OnClick() {
  TargetPointer::Target* target = _targets->Newest();
  if (!target) return;
  const auto& player = The<GameSession>().Hotel->playerCharacter;
  const bool hasItems = player && player->carryHandler->holder->CurrentBoxesCount() > 0;
  // The exchange returns the old flag, so the first click finds false and reports `IsFirstClick`
  // as true; later ones report false.
  const TargetPointerData data{!std::exchange(target->wasClicked, true), hasItems};
  // Works on a copy, since the action may withdraw its own target and so erase the entry that
  // holds it.
  if (const auto act = target->announced.clickAction) act(data);
  The<GameEventSystem>().Emit(PlayerClickToTargetPointerEvent{});
}

}  // namespace game
