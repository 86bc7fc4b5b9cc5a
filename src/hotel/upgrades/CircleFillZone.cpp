/*
 * Fills a ring while a character stands in the zone, and raises `OnActivated` when it is full.
 * `characters` holds those inside. Normally entering starts the filling; with
 * `useOnlyWhenStopped`, entering only records the character and `OnUpdate` starts and stops it.
 * `_wasActivated` then prevents a refill until the last one leaves.
 */
#include "hotel/upgrades/CircleFillZone.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "hotel/player/PlayerCharacter.h"
#include "hotel/player/PlayerMovement.h"
#include "hotel/upgrades/InteractionWithZone.h"

namespace game {

void CircleFillZone::Describe(engine::Fields<CircleFillZone>& fields) {
  fields.Inherit<RingZone>().Add<&CircleFillZone::useOnlyWhenStopped>("useOnlyWhenStopped");
}

void CircleFillZone::OnTriggerEnter(engine::Collider& other) {
  InteractionWithZone* character = Admit(other);
  if (!character) return;
  if (!IsActivated) progressTween.Kill();  // stops the ring from emptying
  characters.emplace_back(character);
  if (!useOnlyWhenStopped && !IsActivated) StartActivate();
}

void CircleFillZone::OnTriggerExit(engine::Collider& other) {
  auto* character = other.GetNode().Get<InteractionWithZone>();
  const auto it = std::ranges::find(characters, engine::Ref(character));
  if (!character || it == characters.end() || (isForPlayerOnly && !character->IsPlayer())) return;
  characters.erase(it);
  // Others still inside keep the ring going.
  if (!characters.empty()) return;
  if (IsActivated) StopActivate();
  _wasActivated = false;
}

void CircleFillZone::OnUpdate() {
  if (!useOnlyWhenStopped) return;
  const bool isSomebodyStill = std::ranges::any_of(characters, [](const auto& character) {
    // A character without a player never counts as still, so in this mode only a player can fill
    // the ring.
    const PlayerCharacter* player = character ? character->Player() : nullptr;
    return player && !player->movement->IsActiveMoving();
  });
  if (isSomebodyStill && !IsActivated && !_wasActivated) StartActivate();
  if (!isSomebodyStill && IsActivated) StopActivate();
}

void CircleFillZone::OnComplete() {
  OnActivated.Raise();
  _wasActivated = true;
}

}  // namespace game
