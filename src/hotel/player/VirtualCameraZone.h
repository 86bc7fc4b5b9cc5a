#pragma once

#include "engine/camera/Camera.h"
#include "hotel/upgrades/ActivateZone.h"

namespace game {

/// The floor of a room: while the player stands on it, the room's own camera, if it has one, is switched on, and the
/// character knows which room he is in.
class VirtualCameraZone : public ActivateZone {
 public:
  engine::Ref<engine::VirtualCamera> virtualCamera;

  static void Describe(engine::Fields<VirtualCameraZone>& fields);

  void SetLinkedObject(BaseObject* object);

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void StartActivate() override;
  void StopActivate() override;

 private:
  void UpdatePlayerState(const InteractionWithZone& character, bool entered);
};

}  // namespace game
