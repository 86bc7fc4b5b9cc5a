/*
 * Reacts to characters that enter or leave a room's floor: it tells a player which room he is in,
 * and switches the room's camera node on and off. Room state and camera are handled apart, so a
 * zone without a camera still reports the room.
 */
#include "hotel/player/VirtualCameraZone.h"

#include "engine/scene/Scene.h"
#include "hotel/BaseObject.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/upgrades/InteractionWithZone.h"

namespace game {

void VirtualCameraZone::Describe(engine::Fields<VirtualCameraZone>& fields) {
  fields.Inherit<ActivateZone>().Add<&VirtualCameraZone::virtualCamera>("virtualCamera");
}

void VirtualCameraZone::SetLinkedObject(BaseObject* object) { linkedObject = object; }

void VirtualCameraZone::OnTriggerEnter(engine::Collider& other) {
  const auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character || (isForPlayerOnly && !character->IsPlayer())) return;
  UpdatePlayerState(*character, true);
  ActivateZone::OnTriggerEnter(other);
}

void VirtualCameraZone::OnTriggerExit(engine::Collider& other) {
  const auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character) return;
  UpdatePlayerState(*character, false);
  ActivateZone::OnTriggerExit(other);
}

void VirtualCameraZone::UpdatePlayerState(const InteractionWithZone& character, bool entered) {
  // Characters without a `PlayerCharacter` are passed over here, though the base class still hears
  // of them.
  if (PlayerCharacter* player = character.Player()) player->SetInRoomState(linkedObject.Get(), entered);
}

void VirtualCameraZone::StartActivate() {
  if (!virtualCamera) return;
  if (const auto* rig = GetScene().Find<CameraController>(true)) {
    // Takes over the targets of the main camera at each activation, so the room's camera follows
    // the same ones; without a `CameraController` it keeps those it has.
    virtualCamera->follow = rig->virtualCamera->follow;
    virtualCamera->lookAt = rig->virtualCamera->lookAt;
  }
  virtualCamera->GetNode().SetActive(true);
}

void VirtualCameraZone::StopActivate() {
  if (!virtualCamera) return;
  virtualCamera->GetNode().SetActive(false);
  OnStopActivate.Raise();
}

}  // namespace game
