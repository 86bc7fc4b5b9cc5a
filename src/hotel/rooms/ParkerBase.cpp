#include "hotel/rooms/ParkerBase.h"

#include "core/ServiceLocator.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "engine/anim/Animator.h"
#include "engine/scene/Node.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/Hallway.h"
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
  const auto upgrade = std::make_shared<BaseUpgrader::BaseUpgradeData>();
  upgrade->target = *this;
  upgrade->level = The<HotelData>().IsUnlockedItem(id) ? 1 : 0;
  upgrade->costs = GetRoomUnlockData(id);
  upgrader->ApartmentZone = parent;
  upgrader->Initialize(upgrade);
}

Parker* ParkerBase::Parker() const { return waitPoint ? waitPoint->GetBelow<game::Parker>() : nullptr; }

void ParkerBase::SetCarServed() {
  if (game::Parker* hired = Parker()) hired->SetCarServed();
}

}  // namespace game
