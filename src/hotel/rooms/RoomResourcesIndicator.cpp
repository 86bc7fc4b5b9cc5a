/*
 * Fills the sign about missing supplies from the RoomUpgrader of the room above it, and follows
 * its changes while the sign is enabled.
 */
#include "hotel/rooms/RoomResourcesIndicator.h"

#include <algorithm>

#include "hotel/rooms/Room.h"
#include "hotel/upgrades/RoomUpgrader.h"

namespace game {

void RoomResourcesIndicator::Describe(engine::Fields<RoomResourcesIndicator>& fields) {
  using T = RoomResourcesIndicator;
  fields.Add<&T::_percentText>("percentText").Add<&T::_water>("water").Add<&T::_energy>("energy");
  fields.Add<&T::_upright>("upright");
}

void RoomResourcesIndicator::OnEnabled() {
  const auto* room = GetNode().GetAbove<Room>();
  if (!room || !room->roomUpgrader) return;
  // The inverse of the parent's scale: 4 becomes 0.25, and the product is 1.
  _upright->SetLocalScale(1.0f / _upright->Parent()->Scale());
  _room = room->roomUpgrader;
  _room->OnResourcesStateChanged.Add(this, &RoomResourcesIndicator::UpdateResources);
  // The event reports later changes only, so the present state is shown by hand.
  UpdateResources(_room->SufficientResources);
}

void RoomResourcesIndicator::OnDisabled() {
  if (_room) _room->OnResourcesStateChanged.Remove(this, &RoomResourcesIndicator::UpdateResources);
}

void RoomResourcesIndicator::UpdateResources(bool isSufficient) {
  if (isSufficient) return;  // the sign keeps its text while it fades out
  const auto lacks = [this](SupplyType type) { return std::ranges::count(_room->NeededRes, type) > 0; };
  _water->SetActive(lacks(SupplyType::Water));
  _energy->SetActive(lacks(SupplyType::Electricity));
  // A coefficient of 0.7 gives (1 - 0.7) * 100, shown as "-30%".
  const int less = static_cast<int>(engine::RoundHalfEven((1 - _room->IncomeDecreaseCoeff) * 100));
  _percentText->text = "-" + std::to_string(less) + "%";
}

}  // namespace game
