#pragma once

#include "engine/camera/Camera.h"
#include "hotel/upgrades/ActivateZone.h"

namespace game {

/// The floor of a room: while somebody stands on it, the room's own camera looks on, and the character knows where it
/// is.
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
