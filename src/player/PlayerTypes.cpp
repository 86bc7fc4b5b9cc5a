#include "player/PlayerTypes.h"

#include "engine/data/ConfigTypes.h"
#include "player/AIMovement.h"
#include "player/CameraController.h"
#include "player/CharacterTransport.h"
#include "player/Input2DListener.h"
#include "player/Orienting.h"
#include "player/PlayerAnimator.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerCleaningHandler.h"
#include "player/PlayerData.h"
#include "player/PlayerMovement.h"
#include "player/VirtualCameraZone.h"

namespace player {

void RegisterPlayerTypes() {
  engine::RegisterComponent<AIMovement>("AIMovement");
  engine::RegisterComponent<BaseMovementAnimator>("BaseMovementAnimator");
  engine::RegisterComponent<CameraController>("CameraController");
  engine::RegisterComponent<CharacterTransport>("CharacterTransport");
  engine::RegisterComponent<FollowDirection>("FollowDirection");
  engine::RegisterComponent<Input2DListener>("Input2DListener");
  engine::RegisterComponent<LookAt>("LookAt");
  engine::RegisterComponent<PlayerAnimator>("PlayerAnimator");
  engine::RegisterComponent<PlayerCharacter>("PlayerCharacter");
  engine::RegisterComponent<PlayerCleaningHandler>("PlayerCleaningHandler");
  engine::RegisterComponent<PlayerMovement>("PlayerMovement");
  engine::RegisterComponent<VirtualCameraZone>("VirtualCameraZone");
  engine::RegisterConfig<PlayerData>("PlayerData");
}

}  // namespace player
