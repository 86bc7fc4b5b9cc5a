/*
 * Runs a cabin as a small state machine: empty, busy for a set time, then empty again or out of
 * resource until items are brought. Changes go through SetState, and StateInfo_OnChangeState does
 * the work that follows: looks, visit count, request for items, then the events. The frame update
 * ends a visit, and the resource holder's count ends a shortage. The kinds at the end add only
 * their own looks through ShowState.
 */
#include "hotel/BaseCabin.h"

#include "engine/App.h"
#include "engine/anim/Animator.h"
#include "engine/camera/Camera.h"
#include "hotel/Events.h"
#include "hotel/Hotel.h"
#include "player/ItemsHoldersInteractionHandler.h"
#include "player/Orienting.h"
#include "player/TargetAmountHolder.h"
#include "staff/SupplyEvents.h"
#include "startup/GameSession.h"

namespace hotel {

void BaseCabin::Describe(engine::Fields<BaseCabin>& fields) {
  fields.Add<&BaseCabin::insidePoint>("insidePoint")
      .Add<&BaseCabin::indicatorRoot>("indicatorRoot")
      .Add<&BaseCabin::resourceHolder>("resourceHolder")
      .Add<&BaseCabin::resourceTarget>("resourceTarget");
}

void BaseCabin::Initialize(startup::GameSession& session, float busyTime, int customersToEndResource,
                           engine::Camera* gameCamera, State startState, player::TransferableItemType itemType) {
  _session = session;
  _busyTime = _currentBusyTime = busyTime;
  _customersToResource = _customersTillResourceEndLeft = customersToEndResource;
  resourceHolder->itemType = itemType;
  resourceHolder->Initialize(session);
  // The holder takes no items until AskForResource opens it, and it closes again once the cabin is
  // empty.
  resourceHolder->interactionHandler->SetInteractionState(false);
  resourceHolder->OnItemsCountUpdated.Add(this, &BaseCabin::Holder_OnItemsCountUpdated);
  if (gameCamera) player::AddFollowing(*indicatorRoot, gameCamera->GetNode(), false);
  indicatorRoot->SetActive(false);
  resourceTarget->SetActive(false);
  // Added before the start state is set, so that change can pass through the same handler as later
  // ones.
  _stateInfo.OnChangeState.Add(this, &BaseCabin::StateInfo_OnChangeState);
  session.Hotel->OnInitialized.Add(engine::Handler<>(*this, [this, startState] { SetState(startState); }));
}

void BaseCabin::Deinitialize() { _stateInfo.OnChangeState.Remove(this, &BaseCabin::StateInfo_OnChangeState); }

void BaseCabin::OnUpdate() {
  if (CurrentState() != State::Busy) return;
  _currentBusyTime -= engine::App::Get().time.delta;
  if (_currentBusyTime > 0) return;
  // Wound up again here, so the next visit starts with the full time.
  _currentBusyTime = _busyTime;
  // The visit was counted when it began. With customersToEndResource at 2, the first visit leaves
  // 1 and ends in Empty, the second leaves 0 and ends in OutOfResource.
  SetState(_customersTillResourceEndLeft <= 0 ? State::OutOfResource : State::Empty);
}

void BaseCabin::Holder_OnItemsCountUpdated(int count) {
  // Items that arrive in another state change nothing here, and neither does a count of zero.
  if (count > 0 && CurrentState() == State::OutOfResource) SetState(State::Empty);
}

void BaseCabin::StateInfo_OnChangeState(State previous, State current) {
  ShowState(previous, current);
  if (current == State::Busy) --_customersTillResourceEndLeft;
  if (current == State::OutOfResource) AskForResource();
  if (current == State::Empty) {
    // Only a refill restores the count; an ordinary Busy to Empty change keeps what is left of it.
    if (previous == State::OutOfResource) _customersTillResourceEndLeft = _customersToResource;
    resourceTarget->SetActive(false);
    indicatorRoot->SetActive(false);
    resourceHolder->interactionHandler->SetInteractionState(false);
  }
  // Raised after the count and the switches are up to date, so handlers see the cabin as it is in
  // the new state.
  OnStateChanged.Raise(*this, current);
  TellSuppliers(previous, current);
}

void BaseCabin::AskForResource() {
  resourceTarget->SetActive(true);
  indicatorRoot->SetActive(true);
  // Starts from nothing so that the indicator pops up each time; OutBack overshoots the full size
  // a little before it settles.
  indicatorRoot->SetLocalScale(0);
  engine::ScaleTo(*indicatorRoot, 1, 0.25f).With(engine::Ease::OutBack);
  resourceHolder->ClearItems();
  resourceHolder->interactionHandler->SetInteractionState(true);
}

void BaseCabin::TellSuppliers(State previous, State current) {
  const bool isEmptied = current == State::OutOfResource;
  if (!isEmptied && current != State::Empty) return;
  // The zone hears only of a shortage that begins or ends, while the supply event below also goes
  // out after an ordinary visit. Busy to Empty thus sends Full alone, and OutOfResource to Empty
  // sends both.
  if (isEmptied || previous == State::OutOfResource) {
    const bool isPlayer = resourceHolder->LastHolderType == player::ItemsHolderType::Player;
    _session->Events->Emit(
        ZoneStateEvent{.isSpecial = true, .isAlertActive = isEmptied, .player = isPlayer, .type = Type});
  }
  const auto state = isEmptied ? staff::SupplyItemState::Empty : staff::SupplyItemState::Full;
  _session->Events->Emit(staff::OnSupplyItemStateChanged{state, resourceHolder});
}

// --- Kinds ---

void ToiletCabin::Describe(engine::Fields<ToiletCabin>& fields) {
  fields.Inherit<BaseCabin>().Add<&ToiletCabin::animator>("animator").Add<&ToiletCabin::redStripe>("redStripe");
}

void ToiletCabin::ShowState(State previous, State current) {
  if (current == State::Busy || previous == State::Busy) animator->SetTrigger("OpenDoor");
  // A stripe still waiting from an earlier change must not appear after the state has moved on.
  _stripeDelay.Kill();
  if (current == State::OutOfResource && previous == State::Busy) {
    _stripeDelay = engine::CallAfter(*redStripe, 1.1f, [stripe = redStripe] { stripe->SetActive(true); });
  } else {
    redStripe->SetActive(current == State::OutOfResource);
  }
}

void VendingCabin::Describe(engine::Fields<VendingCabin>& fields) {
  fields.Inherit<BaseCabin>().Add<&VendingCabin::cans>("cans");
}

void VendingCabin::ShowState(State, State current) {
  // While the cabin is busy the cans stay as they were.
  if (current == State::Empty || current == State::OutOfResource) cans->SetActive(current == State::Empty);
}

}  // namespace hotel
