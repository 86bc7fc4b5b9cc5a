/*
 * Mirrors the state of the player's vehicle override in the HUD's transport notification, once at
 * the start and then at each `TransportStateChangedEvent`. The HUD gets functions rather than
 * numbers, so progress and time can be read afresh.
 */
#include "hotel/hud/TransportUiController.h"

#include "core/ServiceLocator.h"
#include "hotel/hud/HudScreen.h"
#include "hotel/player/PlayerService.h"
#include "hotel/player/PlayerTransportController.h"

namespace game {

void TransportUiController::OnStarted() {
  const auto* players = ServiceLocator<PlayerService>::Get();
  if (!players || !ServiceLocator<GameEventSystem>::IsRegistered()) return;
  The<GameEventSystem>().Listener.Add(this, &TransportUiController::Events_Listener);
  // The override may have begun before this listener existed, and no event would tell of it.
  if (players->TransportController().IsOverrideInUse()) Show(true);
}

void TransportUiController::Events_Listener(const IEvent& evt) {
  if (const auto* change = evt.As<TransportStateChangedEvent>()) Show(change->wasUsed);
}

void TransportUiController::Show(bool isInUse) {
  auto& hud = GetNode().Need<HudScreen>();
  // A repeated event with the same state changes nothing.
  if (hud.IsNotificationSet(NotificationType::Transport) == isInUse) return;
  const auto vehicles = engine::Ref(The<PlayerService>().TransportController());
  hud.UpdateNotificationState(
      NotificationType::Transport, [vehicles] { return vehicles->GetOverrideProgress(); },
      [vehicles] { return vehicles->GetOverrideTime(); }, {}, isInUse);
}

}  // namespace game
