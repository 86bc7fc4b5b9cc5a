/*
 * Collects the items a level costs through a holder placed on the zone. SetCost leads to
 * FillZoneCost, which loads the holder on first need; when it arrives, OnHolderLoaded runs
 * FillZoneCost again with the cost of that moment. The holder counts for itself, and
 * TakeOverCounts copies its counts into the saved cost when an item lands or Settle is called.
 * Between uses the holder stays alive under the floor, until Deinitialize lets it go.
 */
#include "hotel/upgrades/UnlockZoneTransferableItemsReceiver.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "economy/balance/RoomUpgradeData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/tween/Tween.h"
#include "hotel/GameSession.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/upgrades/UnlockZone.h"

namespace game {

namespace {

constexpr float kDepthWhileHidden = 100;  // metres below the zone, out of everybody's reach and sight

}  // namespace

void UnlockZoneTransferableItemsReceiver::Initialize(GameSession& session, UnlockZone& zone) {
  // With the switch off, the zone stays unset, and SetCost then returns at once, so no holder is
  // ever loaded.
  if (Remote().enableResourcesZoneUnlock == 0) return;
  _session = session;
  _unlockZone = zone;
}

void UnlockZoneTransferableItemsReceiver::SetCost(std::shared_ptr<game::Cost> cost) {
  if (!_unlockZone) return;
  // Before the cost is exchanged, so that items in the air count towards the old level and not the
  // new one.
  Settle();
  _cost = std::move(cost);
  FillZoneCost();
}

void UnlockZoneTransferableItemsReceiver::FillZoneCost() {
  if (_cost->IsZeroResources()) return PutAway();
  if (!_amountholder) return LoadHolder();
  if (_isShown) Show();
  RefreshItems();
}

void UnlockZoneTransferableItemsReceiver::LoadHolder() {
  // A second SetCost during loading must not create a second holder.
  if (std::exchange(_isLoading, true)) return;
  engine::App::Get().assets.Instantiate(The<RoomUpgradeData>().unlockZoneItemsReceiver.Key(),
                                        _unlockZone->GetNode().Parent(),
                                        {*this, [this](engine::Node* instance) { OnHolderLoaded(instance); }});
}

void UnlockZoneTransferableItemsReceiver::OnHolderLoaded(engine::Node* instance) {
  // Reset even if loading failed, so that the next FillZoneCost can try again.
  _isLoading = false;
  if (!instance) return;
  // The zone was let go while the holder was loading, so nobody would use or remove it.
  if (!_unlockZone) return engine::Destroy(*instance);
  _amountholder = instance->Need<TargetAmountHolder>();
  LayOnZone();
  _amountholder->Initialize(*_session);
  _amountholder->ItemFlightEnded.Add(this, &UnlockZoneTransferableItemsReceiver::Holder_ItemFlightEnded);
  _amountholder->OnItemsCountUpdated.Add(this, &UnlockZoneTransferableItemsReceiver::Holder_OnItemsCountUpdated);
  // Starts out of reach; FillZoneCost brings it up only if the zone is shown and items are due.
  PutAway();
  FillZoneCost();
}

void UnlockZoneTransferableItemsReceiver::LayOnZone() {
  engine::Node& node = _amountholder->GetNode();
  node.SetPosition(_unlockZone->GetNode().Position());
  node.SetRotation(_unlockZone->GetNode().Rotation());
  node.SetLocalScale(1);
}

void UnlockZoneTransferableItemsReceiver::PutAway() {
  if (!_amountholder) return;
  // Back to the zone first, so that repeated calls don't sink it deeper each time.
  LayOnZone();
  _amountholder->GetNode().SetPosition(_amountholder->GetNode().Position() - engine::kUp * kDepthWhileHidden);
}

void UnlockZoneTransferableItemsReceiver::Show() {
  // Remembered even without a holder, so that one which loads later appears by itself.
  _isShown = true;
  if (_amountholder && !_cost->IsZeroResources()) LayOnZone();
}

void UnlockZoneTransferableItemsReceiver::Hide() {
  _isShown = false;
  PutAway();
}

// --- What has been brought ---

void UnlockZoneTransferableItemsReceiver::Holder_ItemFlightEnded(ItemToCarry&) {
  // The cost is updated before the event, so listeners already read the new amounts.
  TakeOverCounts();
  OnPriceChanged.Raise();
}

void UnlockZoneTransferableItemsReceiver::TakeOverCounts() {
  const auto left = _amountholder->GetItemsLeft();
  for (TransferableItemSet& set : _cost->transferItems) {
    const int* count = left.Find(set.type);
    // A kind that the holder no longer lists is fully brought, and a surplus doesn't make the
    // amount negative.
    set.value = count ? std::max(*count, 0) : 0;
  }
  The<GameData>().Dirty();
}

void UnlockZoneTransferableItemsReceiver::Settle() {
  if (HasItemsInAir()) TakeOverCounts();
}

bool UnlockZoneTransferableItemsReceiver::HasItemsInAir() const {
  return _amountholder && _amountholder->HasItemsInTransition();
}

bool UnlockZoneTransferableItemsReceiver::IsTransferInProgress() const {
  return _amountholder && (_amountholder->CurrentInteractionObject() || _amountholder->HasItemsInTransition());
}

// True without a holder as well; whether items are due at all is told by the cost.
bool UnlockZoneTransferableItemsReceiver::IsFilled() const { return !_amountholder || _amountholder->IsFilled(); }

void UnlockZoneTransferableItemsReceiver::RefreshItems() {
  if (!_amountholder) return;
  _amountholder->ClearItems();
  _amountholder->SetTargetItems(_cost->transferItems);
}

void UnlockZoneTransferableItemsReceiver::Clear() {
  if (_amountholder) _amountholder->ClearItems();
}

void UnlockZoneTransferableItemsReceiver::Deinitialize() {
  // Settle needs the cost and the holder, and Hide reads the zone's position, so both come before
  // the references are cleared.
  Settle();
  Hide();
  _unlockZone = nullptr;
  if (!_amountholder) return;
  // The holder outlives this call for a moment, and its late events must not reach the receiver
  // any more.
  _amountholder->ItemFlightEnded.Remove(this, &UnlockZoneTransferableItemsReceiver::Holder_ItemFlightEnded);
  _amountholder->OnItemsCountUpdated.Remove(this, &UnlockZoneTransferableItemsReceiver::Holder_OnItemsCountUpdated);
  // The node is captured on its own because the member is cleared right below. Ignoring the time
  // scale lets the removal happen even while the game is paused.
  engine::CallAfter(*_amountholder, 1, [node = engine::Ref(_amountholder->GetNode())] {
    Destroy(*node);
  }).IgnoreTimeScale();
  // A later Initialize and SetCost will load a new holder.
  _amountholder = nullptr;
}

}  // namespace game
