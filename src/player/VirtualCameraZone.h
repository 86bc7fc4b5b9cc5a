#pragma once

#include "engine/camera/Camera.h"
#include "progression/ActivateZone.h"

namespace player {

/// The floor of a room: while somebody stands on it, the room's own camera looks on, and the character knows where it
/// is.
class VirtualCameraZone : public progression::ActivateZone {
 public:
  engine::Ref<engine::VirtualCamera> virtualCamera;

  static void Describe(engine::Fields<VirtualCameraZone>& fields);

  void SetLinkedObject(hotel::BaseObject* object);

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void StartActivate() override;
  void StopActivate() override;

 private:
  void UpdatePlayerState(const progression::InteractionWithZone& character, bool entered);
};

}  // namespace player
