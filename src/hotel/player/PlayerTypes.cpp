/*
 * Makes the player-side component classes known to the engine, each under a string name, and then
 * hands over to `RegisterPlayerRewards`. It keeps no state: one call to `RegisterPlayerTypes` does
 * it all.
 */
#include "hotel/player/PlayerTypes.h"

#include "hotel/player/AIMovement.h"
#include "hotel/player/CameraController.h"
#include "hotel/player/CharacterCarryHandler.h"
#include "hotel/player/CharacterItemsHolder.h"
#include "hotel/player/CharacterPreview.h"
#include "hotel/player/CharacterTransport.h"
#include "hotel/player/ItemHolderVisualizer.h"
#include "hotel/player/ItemToCarry.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/Joystick.h"
#include "hotel/player/Orienting.h"
#include "hotel/player/PileAnimationHandler.h"
#include "hotel/player/PlayerAnimator.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerCleaningHandler.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/player/PlayerRewards.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/player/VirtualCameraZone.h"

namespace game {

// The strings are written out by hand and equal the class names letter for letter. Nothing in the
// compiler ties the two together, so renaming a class leaves its string as it was.
void RegisterPlayerTypes() {
  engine::RegisterComponent<AIMovement>("AIMovement");
  engine::RegisterComponent<BaseMovementAnimator>("BaseMovementAnimator");
  engine::RegisterComponent<CameraController>("CameraController");
  engine::RegisterComponent<CharacterCarryHandler>("CharacterCarryHandler");
  engine::RegisterComponent<CharacterItemsHolder>("CharacterItemsHolder");
  engine::RegisterComponent<CharacterPreview>("CharacterPreview");
  engine::RegisterComponent<CharacterTransport>("CharacterTransport");
  engine::RegisterComponent<FollowDirection>("FollowDirection");
  engine::RegisterComponent<ItemHolderVisualizer>("ItemHolderVisualizer");
  // Base and derived class are registered separately: `TargetAmountHolder` below inherits from
  // this one and still has its own entry, since the template argument names one exact class.
  engine::RegisterComponent<ItemsHolderBase>("ItemsHolderBase");
  engine::RegisterComponent<ItemsHoldersInteractionHandler>("ItemsHoldersInteractionHandler");
  engine::RegisterComponent<ItemToCarry>("ItemToCarry");
  engine::RegisterComponent<Joystick>("Joystick");
  engine::RegisterComponent<LookAt>("LookAt");
  engine::RegisterComponent<PileAnimationHandler>("PileAnimationHandler");
  engine::RegisterComponent<PlayerAnimator>("PlayerAnimator");
  engine::RegisterComponent<PlayerCharacter>("PlayerCharacter");
  engine::RegisterComponent<PlayerCleaningHandler>("PlayerCleaningHandler");
  engine::RegisterComponent<PlayerMovement>("PlayerMovement");
  engine::RegisterComponent<TargetAmountHolder>("TargetAmountHolder");
  engine::RegisterComponent<VirtualCameraZone>("VirtualCameraZone");
  // Rewards have no entry above; they go through a function of their own instead of
  // `RegisterComponent`.
  RegisterPlayerRewards();
}

}  // namespace game
