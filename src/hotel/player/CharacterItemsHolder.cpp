/*
 * Stacks the items that a carrier takes, in one pile or alternately in two, and makes the stack
 * lean as he moves. CanAdd and GiveCondition decide what may come and go. InitFlightHandler starts
 * the count of a transfer, OnItemFlightEnded counts it down, and OnFixedUpdate places the landed
 * items anew at each physics step.
 */
#include "hotel/player/CharacterItemsHolder.h"

#include <algorithm>
#include <array>

#include "core/Collections.h"
#include "core/Geometry.h"
#include "core/ServiceLocator.h"
#include "economy/balance/ItemsTransferData.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "hotel/player/PileAnimationHandler.h"
#include "hotel/player/PlayerCharacter.h"
#include "ui/Feedback.h"

namespace game {

using engine::vec3;

namespace {

constexpr float kLeanOnVehicle = 0.4f;  // so that a high stack never touches the rider

}  // namespace

void CharacterItemsHolder::Describe(engine::Fields<CharacterItemsHolder>& fields) {
  fields.Inherit<ItemsHolderBase>()
      .Add<&CharacterItemsHolder::maxBoxesCount>("maxBoxesCount")
      .Add<&CharacterItemsHolder::itemsToGiveOnRun>("itemsToGiveOnRun");
}

void CharacterItemsHolder::OnCreated() {
  ItemsHolderBase::OnCreated();
  AdditemCondition = [this](TransferableItemType type) { return CanAdd(type); };
  // IsStopped is looked up at each call, so a condition assigned after creation takes effect here
  // too.
  GiveCondition = [this](ItemsHolderType type) { return IsStopped() || Contains(itemsToGiveOnRun, type); };
  _isPlayer = GetNode().GetAbove<PlayerCharacter>() != nullptr;
  _animationHandler = GetNode().GetBelow<PileAnimationHandler>(true);
  _pileVfx = GetNode().GetBelow<engine::ParticleSystem>(true);
  // Has to be read before PutStackOn first moves the stack, or the way back into the hands would
  // be lost.
  _hands = itemsRoot->LocalPosition();
}

void CharacterItemsHolder::PutStackOn(const std::vector<engine::Ref<engine::Node>>& places) {
  // A scale tween still running would go on changing the stack after it has moved.
  engine::KillTweensOf(*itemsRoot);
  itemsRoot->SetParent(places.empty() ? &GetNode() : places[0].Get());
  Reset(*itemsRoot);
  if (places.empty()) itemsRoot->SetLocalPosition(_hands);
  _secondPlace = places.size() > 1 ? places[1].Get() : nullptr;
  if (_animationHandler) _animationHandler->Settle(places.empty() ? 1 : kLeanOnVehicle);
}

// Refuses while the stack is full or the carrier moves. Types listed in singleOnlyItems are also
// refused while one of the same type is carried.
bool CharacterItemsHolder::CanAdd(TransferableItemType type) const {
  if (CurrentBoxesCount() >= maxBoxesCount || !IsStopped()) return false;
  const auto& singles = transferData->singleOnlyItems;
  if (!Contains(singles, type)) return true;
  return std::ranges::none_of(currentItems, [&](const auto& item) { return item->ItemType == type; });
}

void CharacterItemsHolder::InitFlightHandler() {
  _startItemsCount = _currentItemsCount = static_cast<int>(itemsForAdding.size());
  ItemsHolderBase::InitFlightHandler();
}

// Finds the top of the pile that the new item will join, leaving out the item itself, as it may be
// in the list already. With two places and three other items 0.5 high, the piles measure 1.0 and
// 0.5; the new index is 3, so it goes on the second pile at 0.5.
vec3 CharacterItemsHolder::GetItemLocalPosition(const ItemToCarry& newItem) {
  std::array<float, 2> heights{};
  std::size_t index = 0;
  for (const auto& item : currentItems) {
    if (item != &newItem) heights[PileOf(index++)] += item->ItemSize().y;
  }
  const int pile = PileOf(index);
  return vec3(0, heights[pile], 0) + (pile == 0 ? vec3(0) : itemsRoot->ToLocal(_secondPlace->Position()));
}

void CharacterItemsHolder::OnItemFlightEnded(ItemToCarry& item) {
  ItemsHolderBase::OnItemFlightEnded(item);
  // Must be read before the tweens are killed, since afterwards nothing tells that the scaling was
  // cut short.
  const bool wasScaling = engine::IsTweened(*itemsRoot);
  engine::KillTweensOf(*itemsRoot);
  --_currentItemsCount;
  // True for the first landing only: of 3 items offered, 2 are then left, and 3 - 2 = 1.
  if (_startItemsCount - _currentItemsCount == 1) ShowFirstLanding(item);
  PlayFeedback();
  if (!itemsForAdding.empty() || HasItemsInTransition() || _currentItemsCount > 0) return;
  // Brings the stack back to full size after the last landing, if a tween was cut off or the stack
  // is still squeezed.
  if (wasScaling || itemsRoot->LocalScale().y < 1) {
    engine::ScaleTo(*itemsRoot, 1, 0.35f).With(engine::Ease::OutBack).Delay(0.1f).Link(*this);
  }
  _startItemsCount = 0;
}

void CharacterItemsHolder::ShowFirstLanding(ItemToCarry& item) {
  if (!_pileVfx) return;
  _pileVfx->GetNode().SetPosition(item.GetNode().Position());
  engine::PlayParticles(_pileVfx->GetNode());
}

void CharacterItemsHolder::OnItemWasGiven(ItemToCarry& item) {
  ItemsHolderBase::OnItemWasGiven(item);
  PlayFeedback();
}

void CharacterItemsHolder::PlayFeedback() const {
  if (!_isPlayer) return;
  Vibrate(HapticType::LightImpact);
  PlaySound(SoundType::object_transfer);
}

void CharacterItemsHolder::OnFixedUpdate() {
  if (!_animationHandler || currentItems.empty()) return;
  const vec3 base = _animationHandler->GetNode().Position();
  const std::array<vec3, 2> aside{vec3(0), _secondPlace ? _secondPlace->Position() - base : vec3(0)};
  std::array<float, 2> heights{base.y, base.y};
  // Takes all items to be as high as the last one: 4 items with a last one of 0.3 give 1.2.
  const float pileHeight = currentItems.back()->ItemSize().y * static_cast<float>(currentItems.size());
  for (std::size_t i = 0; i < currentItems.size(); ++i) {
    ItemToCarry& item = *currentItems[i];
    engine::Node& node = item.GetNode();
    // Leaves a flying or tweened item to its own animation. The items after it also wait, because
    // their height depends on those below.
    if (Contains(itemsInTransition, &item) || engine::IsTweened(node)) return;
    const int pile = PileOf(i);
    // The slope is asked for as if the item stood in the first pile; the offset of its real pile
    // is added back below.
    const auto slope = _animationHandler->CalculateItemSlope(node.Position().y - aside[pile].y, pileHeight);
    node.SetPosition(aside[pile] + vec3(slope.position.x, heights[pile] + slope.verticalOffset, slope.position.z));
    node.SetLocalRotation(slope.rotation);
    heights[pile] += item.ItemSize().y;
  }
}

}  // namespace game
