/*
 * Leaves the hiring of an attendant to an upgrader, and passes the news of a served car on to
 * whoever then stands below the wait point.
 */
#include "hotel/rooms/ParkerBase.h"

#include "core/ServiceLocator.h"
#include "economy/progress/HotelData.h"
#include "engine/anim/Animator.h"
#include "engine/scene/Node.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Hallway.h"
#include "hotel/rooms/ServicePoint.h"
#include "hotel/upgrades/BaseUpgrader.h"

namespace game {

void Parker::Describe(engine::Fields<Parker>& fields) { fields.Add<&Parker::animator>("animator"); }

void Parker::OnCreated() {
  if (!animator) animator = GetNode().GetBelow<engine::Animator>(true);
}

void Parker::SetCarServed() {
  if (animator) animator->SetTrigger("CarServed");
}

void ParkerBase::Describe(engine::Fields<ParkerBase>& fields) {
  fields.Inherit<BaseObject>().Add<&ParkerBase::waitPoint>("waitPoint").Add<&ParkerBase::upgrader>("upgrader");
}

void ParkerBase::Initialize(GameSession&, Hallway* parent) {
  // Set before Initialize, so that the upgrader already knows its hallway when it starts.
  upgrader->ApartmentZone = parent;
  upgrader->Initialize(SavedUpgrade(*this));
}

// Looked up anew on each call, so somebody hired later is found without any notice.
Parker* ParkerBase::Parker() const { return waitPoint ? waitPoint->GetBelow<game::Parker>() : nullptr; }

void ParkerBase::SetCarServed() {
  if (game::Parker* hired = Parker()) hired->SetCarServed();
}

}  // namespace game
