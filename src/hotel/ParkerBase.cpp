/*
 * Connects a post for hired staff to its upgrader and passes the "car served" signal from the post
 * to the hired `Parker` and on to its animator.
 */
#include "hotel/ParkerBase.h"

#include "engine/anim/Animator.h"
#include "engine/scene/Node.h"
#include "hotel/Hallway.h"
#include "progression/BaseUpgrader.h"
#include "startup/GameData.h"
#include "startup/GameSession.h"

namespace hotel {

void Parker::Describe(engine::Fields<Parker>& fields) { fields.Add<&Parker::animator>("animator"); }

// An animator that is already assigned wins; otherwise one is searched for below this node.
void Parker::OnCreated() {
  if (!animator) animator = GetNode().GetBelow<engine::Animator>(true);
}

void Parker::SetCarServed() {
  if (animator) animator->SetTrigger("CarServed");
}

void ParkerBase::Describe(engine::Fields<ParkerBase>& fields) {
  fields.Inherit<BaseObject>().Add<&ParkerBase::waitPoint>("waitPoint").Add<&ParkerBase::upgrader>("upgrader");
}

void ParkerBase::Initialize(startup::GameSession& session, Hallway* parent) {
  startup::GameData& game = *session.GameData;
  const auto upgrade = std::make_shared<progression::BaseUpgrader::BaseUpgradeData>();
  upgrade->target = *this;
  // A post has only two levels here: 1 when its id is unlocked in the game data, else 0.
  upgrade->level = game.IsUnlockedItem(id) ? 1 : 0;
  upgrade->costs = game.GetRoomUnlockData(id);
  upgrader->ApartmentZone = parent;
  upgrader->Initialize(upgrade);
}

// Searched anew at each call, so a later hire is found without registration. Callers must expect
// null.
Parker* ParkerBase::Parker() const { return waitPoint ? waitPoint->GetBelow<hotel::Parker>() : nullptr; }

void ParkerBase::SetCarServed() {
  if (hotel::Parker* hired = Parker()) hired->SetCarServed();
}

}  // namespace hotel
