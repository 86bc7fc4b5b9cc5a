/*
 * Caches the first collider found below the item, so that its size times its node's local scale
 * can be asked later; zero without one.
 */
#include "hotel/player/ItemToCarry.h"

#include "engine/physics/Physics.h"
#include "engine/scene/Node.h"

namespace game {

void ItemToCarry::OnCreated() { _collider = GetNode().GetBelow<engine::Collider>(true); }

engine::vec3 ItemToCarry::ItemSize() const {
  return _collider ? _collider->size * _collider->GetNode().LocalScale() : engine::vec3(0);
}

}  // namespace game
