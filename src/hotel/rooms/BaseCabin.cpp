/*
 * Runs one cabin as a small state machine: Empty, Reserved, Busy, and then Empty again or
 * OutOfResource. Reserved and Busy are set from outside; OnUpdate ends Busy when the time is up,
 * and a delivery to resourceHolder ends OutOfResource. A change passes through
 * StateInfo_OnChangeState, which updates looks, counter and holder before it tells listeners and
 * suppliers. Subclasses add their own looks in ShowState.
 */
#include "hotel/rooms/BaseCabin.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/anim/Animator.h"
#include "engine/camera/Camera.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/Orienting.h"
#include "hotel/player/TargetAmountHolder.h"
#include "hotel/staff/SupplyEvents.h"

namespace game {

void BaseCabin::Describe(engine::Fields<BaseCabin>& fields) {
  fields.Add<&BaseCabin::insidePoint>("insidePoint")
      .Add<&BaseCabin::indicatorRoot>("indicatorRoot")
      .Add<&BaseCabin::resourceHolder>("resourceHolder")
      .Add<&BaseCabin::resourceTarget>("resourceTarget");
}

void BaseCabin::Initialize(GameSession& session, float busyTime, int customersToEndResource, engine::Camera* gameCamera,
                           State startState, TransferableItemType itemType) {
  _session = session;
  _busyTime = _currentBusyTime = busyTime;
  _customersToResource = _customersTillResourceEndLeft = customersToEndResource;
  resourceHolder->itemType = itemType;
  resourceHolder->Initialize(session);
  // Closed until AskForResource opens it, so a cabin that still has supplies takes no delivery.
  resourceHolder->interactionHandler->SetInteractionState(false);
  resourceHolder->OnItemsCountUpdated.Add(this, &BaseCabin::Holder_OnItemsCountUpdated);
  if (gameCamera) AddFollowing(*indicatorRoot, gameCamera->GetNode(), true);
  indicatorRoot->SetActive(false);
  resourceTarget->SetActive(false);
  _stateInfo.OnChangeState.Add(this, &BaseCabin::StateInfo_OnChangeState);
  // Being put off, the start state also reaches those who subscribe to OnStateChanged after this
  // call.
  session.Hotel->OnInitialized.Add(engine::Handler<>(*this, [this, startState] { SetState(startState); }));
}

void BaseCabin::Deinitialize() { _stateInfo.OnChangeState.Remove(this, &BaseCabin::StateInfo_OnChangeState); }

void BaseCabin::OnUpdate() {
  if (CurrentState() != State::Busy) return;
  _currentBusyTime -= engine::App::Get().time.delta;
  if (_currentBusyTime > 0) return;
  _currentBusyTime = _busyTime;
  // With 3 guests to a pack the counter falls from 3 to 2, 1 and 0 as they enter, so the first two
  // leave the cabin Empty and the third leaves it OutOfResource.
  SetState(_customersTillResourceEndLeft <= 0 ? State::OutOfResource : State::Empty);
}

void BaseCabin::Holder_OnItemsCountUpdated(int count) {
  if (count > 0 && CurrentState() == State::OutOfResource) SetState(State::Empty);
}

void BaseCabin::StateInfo_OnChangeState(State previous, State current) {
  ShowState(previous, current);
  if (current == State::Busy) --_customersTillResourceEndLeft;
  if (current == State::OutOfResource) AskForResource();
  if (current == State::Empty) {
    // Only a refill restores the counter; after an ordinary guest it keeps its value.
    if (previous == State::OutOfResource) _customersTillResourceEndLeft = _customersToResource;
    resourceTarget->SetActive(false);
    indicatorRoot->SetActive(false);
    resourceHolder->interactionHandler->SetInteractionState(false);
  }
  OnStateChanged.Raise(*this, current);
  TellSuppliers(previous, current);
}

void BaseCabin::AskForResource() {
  resourceTarget->SetActive(true);
  indicatorRoot->SetActive(true);
  indicatorRoot->SetLocalScale(0);
  engine::ScaleTo(*indicatorRoot, 1, 0.25f).With(engine::Ease::OutBack);
  // Leftovers go before the holder opens, so what it then gets is a new delivery.
  resourceHolder->ClearItems();
  resourceHolder->interactionHandler->SetInteractionState(true);
}

void BaseCabin::TellSuppliers(State previous, State current) {
  const bool isEmptied = current == State::OutOfResource;
  if (!isEmptied && current != State::Empty) return;
  // From Busy to Empty only the item state Full goes out; the alert is raised on running out and
  // lowered on the refill.
  if (isEmptied || previous == State::OutOfResource) {
    const bool isPlayer = resourceHolder->LastHolderType == ItemsHolderType::Player;
    The<GameEventSystem>().Emit(
        ZoneStateEvent{.isSpecial = true, .isAlertActive = isEmptied, .player = isPlayer, .type = Type});
  }
  const auto state = isEmptied ? SupplyItemState::Empty : SupplyItemState::Full;
  The<GameEventSystem>().Emit(OnSupplyItemStateChanged{state, resourceHolder});
}

// --- Kinds ---

void ToiletCabin::Describe(engine::Fields<ToiletCabin>& fields) {
  fields.Inherit<BaseCabin>().Add<&ToiletCabin::animator>("animator").Add<&ToiletCabin::redStripe>("redStripe");
}

void ToiletCabin::ShowState(State previous, State current) {
  if (current == State::Busy || previous == State::Busy) animator->SetTrigger("OpenDoor");
  // A stripe still waiting from the last change is cancelled, or it could appear after the refill.
  _stripeDelay.Kill();
  // After a guest the stripe waits 1.1 s from the moment the door is triggered; a cabin that
  // starts without paper shows it at once.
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
  // Reserved and Busy leave the cans as they were.
  if (current == State::Empty || current == State::OutOfResource) cans->SetActive(current == State::Empty);
}

}  // namespace game
