/*
 * Makes the component and config types of this namespace known to the engine, each under a text
 * name. It is one flat list without conditions, so a call registers everything at once.
 */
#include "player/PlayerTypes.h"

#include "engine/data/ConfigTypes.h"
#include "player/AIMovement.h"
#include "player/CameraController.h"
#include "player/CharacterCarryHandler.h"
#include "player/CharacterItemsHolder.h"
#include "player/CharacterTransport.h"
#include "player/Input2DListener.h"
#include "player/ItemHolderVisualizer.h"
#include "player/ItemsHoldersInteractionHandler.h"
#include "player/ItemToCarry.h"
#include "player/Orienting.h"
#include "player/PileAnimationHandler.h"
#include "player/PlayerAnimator.h"
#include "player/PlayerCharacter.h"
#include "player/PlayerCleaningHandler.h"
#include "player/PlayerData.h"
#include "player/PlayerMovement.h"
#include "player/TargetAmountHolder.h"
#include "player/VirtualCameraZone.h"

namespace player {

// A new component of this folder needs its header above and a line here. The names are plain
// strings that happen to equal the class names: renaming a class leaves its string as it was, and
// the two have to be kept in step by hand.
void RegisterPlayerTypes() {
  engine::RegisterComponent<AIMovement>("AIMovement");
  // Registered in its own right, besides `PlayerAnimator`, which derives from it.
  engine::RegisterComponent<BaseMovementAnimator>("BaseMovementAnimator");
  engine::RegisterComponent<CameraController>("CameraController");
  engine::RegisterComponent<CharacterCarryHandler>("CharacterCarryHandler");
  engine::RegisterComponent<CharacterItemsHolder>("CharacterItemsHolder");
  engine::RegisterComponent<CharacterTransport>("CharacterTransport");
  engine::RegisterComponent<FollowDirection>("FollowDirection");
  engine::RegisterComponent<Input2DListener>("Input2DListener");
  engine::RegisterComponent<ItemHolderVisualizer>("ItemHolderVisualizer");
  engine::RegisterComponent<ItemsHolderBase>("ItemsHolderBase");
  engine::RegisterComponent<ItemsHoldersInteractionHandler>("ItemsHoldersInteractionHandler");
  engine::RegisterComponent<ItemToCarry>("ItemToCarry");
  engine::RegisterComponent<LookAt>("LookAt");
  engine::RegisterComponent<PileAnimationHandler>("PileAnimationHandler");
  engine::RegisterComponent<PlayerAnimator>("PlayerAnimator");
  engine::RegisterComponent<PlayerCharacter>("PlayerCharacter");
  engine::RegisterComponent<PlayerCleaningHandler>("PlayerCleaningHandler");
  engine::RegisterComponent<PlayerMovement>("PlayerMovement");
  engine::RegisterComponent<TargetAmountHolder>("TargetAmountHolder");
  engine::RegisterComponent<VirtualCameraZone>("VirtualCameraZone");
  // The only config in the list, which is why it goes through a different call than the
  // components.
  engine::RegisterConfig<PlayerData>("PlayerData");
}

}  // namespace player
