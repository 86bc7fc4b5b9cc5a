/*
 * Runs a rest zone from the arrival of a guest to his release. Guests wait in a line until both a
 * free place and an unclaimed item on the shelf exist; then a coroutine of his own takes each one
 * to the shelf, past the pay point and to his place. Later steps follow from state changes of the
 * place: when it turns Dirty, the guest goes back to the CustomersController and the cleaner, if
 * hired, gets a target. The shelf count is saved at each change and decides what suppliers are
 * told. Initialize has to come first, since it sets the session that the rest relies on.
 */
#include "hotel/rooms/RestingRoomController.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "engine/App.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/money/StackOfMoney.h"
#include "hotel/player/ItemsHoldersInteractionHandler.h"
#include "hotel/player/Orienting.h"
#include "hotel/rooms/PoolShelf.h"
#include "hotel/rooms/StorageShelf.h"
#include "hotel/staff/CleanerBasePoint.h"
#include "hotel/staff/CleanerUpgrader.h"
#include "hotel/staff/Events.h"
#include "hotel/staff/PoolCleaner.h"
#include "hotel/staff/SupplyEvents.h"
#include "hotel/upgrades/RoomUpgrader.h"

namespace game {

namespace {

constexpr float kPayDistance = 0.5f;

engine::vec3 OnFloor(engine::vec3 place) { return {place.x, 0, place.z}; }

}  // namespace

void RestingRoomController::Describe(engine::Fields<RestingRoomController>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&RestingRoomController::sunBeds>("sunBeds")
      .Add<&RestingRoomController::queuePoints>("queuePoints")
      .Add<&RestingRoomController::maxQueue>("maxQueue")
      .Add<&RestingRoomController::towelsShelf>("towelsShelf")
      .Add<&RestingRoomController::upgrader>("upgrader")
      .Add<&RestingRoomController::moneyStack>("moneyStack")
      .Add<&RestingRoomController::payPoint>("payPoint")
      .Add<&RestingRoomController::moneySourcePlacement>("moneySourcePlacement")
      .Add<&RestingRoomController::holder>("holder")
      .Add<&RestingRoomController::poolCleaner>("poolCleaner")
      .Add<&RestingRoomController::shelfEmptyRoot>("shelfEmptyRoot")
      .Add<&RestingRoomController::targetItemType>("targetItemType");
}

// --- Start ---

void RestingRoomController::Initialize(GameSession& session) {
  // Set before anything else: ResetSavedProgress and FillStartTowels reach the saved count through
  // Towels(), which reads the hotel from the session.
  _session = session;
  if (needReset) ResetSavedProgress();
  OpenStack(*moneyStack, *this, *upgrader, moneySourcePlacement, session);
  upgrader->OnItemLevelChanged.Add(engine::Handler<int, bool>(*this, [this](int, bool) { AskForItems(); }));
  upgrader->Initialize(SavedUpgrade(*this));

  const UseParams use = FillStartParams();
  // Halves go to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4. The same whole number is
  // used for the payments and for the ClientServedEvent.
  _poolUseReward = static_cast<int>(engine::RoundHalfEven(use.reward));
  towelsShelf->itemType = targetItemType;
  towelsShelf->ItemsGeneratedByOneItem = use.itemsInPack;
  towelsShelf->ZoneAnalyticsType = Kind();
  towelsShelf->Initialize(session);
  towelsShelf->OnItemsCountUpdated.Add(this, &RestingRoomController::TowelsShelf_OnItemsCountUpdated);
  if (session.Hotel->worldCamera) AddFollowing(*shelfEmptyRoot, session.Hotel->worldCamera->GetNode(), true);
  FillStartTowels();

  for (const auto& place : sunBeds) {
    place->Initialize(session, use.seconds);
    place->OnStateChanged.Add(this, &RestingRoomController::Sunbed_OnStateChanged);
  }
  session.Hotel->OnInitialized.Add(engine::Handler<>(*this, [this] {
    // The flag goes up before the call, because AskForItems returns at once while it is false.
    // OnUpdate waits for it too.
    _wasHotelInitialized = true;
    AskForItems();
  }));
  The<GameEventSystem>().Listener.Add(this, &RestingRoomController::Events_Listener);
  poolCleaner->Initialize(session);
}

UpgradeEventType RestingRoomController::Kind() const { return upgrader->upgradeEventType; }

RestingRoomController::UseParams RestingRoomController::FillStartParams() const {
  using enum UpgradeEventType;
  const RemoteData& balance = The<RemoteData>();
  switch (Kind()) {
    case FireZone: return {GetServiceUseReward(FireZone), balance.fireplaceUseDuration, balance.logsForOneLog};
    case StoneGarden: return {GetServiceUseReward(StoneGarden), balance.gardenPlaceUseDuration, balance.matForOneMat};
    // A kind without a case of its own gets the pool's reward and the sunbed's duration.
    default: return {GetServiceUseReward(Pool), balance.sunbedUseDuration, balance.towelsForOneTowel};
  }
}

Saved<int> RestingRoomController::Towels() const {
  // The key holds both the object's id and the hotel, so equal ids in two hotels keep separate
  // counts.
  return Saved<int>("SavedItems_" + id + "_" + std::string(engine::ToName(_session->hotel)));
}

bool RestingRoomController::IsCleanedByPlayer() const { return upgrader && upgrader->IsUnlocked(); }

void RestingRoomController::ResetSavedProgress() {
  BaseObject::ResetSavedProgress();
  Towels().Set(0);
}

void RestingRoomController::FillStartTowels() {
  engine::Assets& assets = engine::App::Get().assets;
  // Capped by what the shelf holds now: 12 saved items on a shelf for 8 give 8 clones.
  const int saved = std::min(Towels().Get(), towelsShelf->MaxItemsCount());
  std::vector<ItemToCarry*> items;
  for (int i = 0; i < saved; ++i) {
    engine::Node& item = assets.Clone(*assets.ReadPrefab(StorageShelf::ItemPath(targetItemType)), GetNode());
    items.push_back(&item.Need<ItemToCarry>());
  }
  towelsShelf->ForceAddItems(items);
}

// --- The shelf ---

void RestingRoomController::TowelsShelf_OnItemsCountUpdated(int amount) {
  shelfEmptyRoot->SetActive(amount == 0);
  Towels().Set(amount);
  AskForItems();
}

/// Calls suppliers until the shelf is full.
void RestingRoomController::AskForItems() {
  // Called after each change of the count or the level and once when the hotel is ready, so calls
  // that come too early are dropped without loss.
  if (!_wasHotelInitialized || !upgrader->IsUnlocked()) return;
  const int amount = towelsShelf->CurrentBoxesCount();
  const bool isFull = amount >= towelsShelf->MaxItemsCount();
  if (amount == 0) {
    The<GameEventSystem>().Emit(ZoneStateEvent{.isSpecial = true, .isAlertActive = true, .type = Kind()});
  }
  // A partly filled shelf reports Empty as well: with 3 of 8 items isFull is false. Only a shelf
  // with no items at all also raises the alert above.
  The<GameEventSystem>().Emit(
      OnSupplyItemStateChanged{isFull ? SupplyItemState::Full : SupplyItemState::Empty, towelsShelf});
}

// --- Guests ---

/// Without a hired cleaner, nobody is sent to wait for a place that is in use: it would have to be cleaned first.
bool RestingRoomController::CanSendCustomer() const {
  const bool hasKeeper = poolCleaner->Cleaner() != nullptr;
  const auto places = std::ranges::count_if(
      sunBeds, [hasKeeper](const auto& place) { return hasKeeper ? place->IsUnlocked() : place->IsFree(); });
  // The line must stay shorter than the number of places counted. With 3 unlocked places, 1 of
  // them free, a single guest may wait without a cleaner, but up to 3 with one, if the line has
  // room.
  return upgrader->IsUnlocked() && _customersQueue.Length() < places && _customersQueue.HasRoom();
}

void RestingRoomController::SendCustomerToPool(Customer& customer) {
  _customersQueue.Add(customer);
  SendNextToPlace();
}

void RestingRoomController::OnUpdate() {
  if (!_wasHotelInitialized) return;
  for (const auto& place : sunBeds) {
    // The guest was destroyed on his way here.
    if (place->CurrentState() == RestPlaceBase::ApartmentState::Reserved && !place->customer) {
      // UsePlace just ends when its guest is gone and leaves the place Reserved; here it becomes
      // free again.
      place->SetState(RestPlaceBase::ApartmentState::Free);
    }
  }
  SendNextToPlace();
  TakePayments(_customersToPay, *payPoint, kPayDistance, _poolUseReward, *moneyStack, *_session);
}

int RestingRoomController::CustomersWithoutItem() const {
  // References to destroyed guests can stay in the list until their coroutine goes on; they claim
  // no item and are not counted.
  return static_cast<int>(std::ranges::count_if(_customersToGetTowel, [](const auto& guest) { return bool(guest); }));
}

void RestingRoomController::SendNextToPlace() {
  // Each guest still without an item has a claim on one. With 2 items and 2 such guests, 2 >= 2
  // holds back the third, even if a place is free.
  if (CustomersWithoutItem() >= towelsShelf->CurrentBoxesCount()) return;
  const auto place = std::ranges::find_if(sunBeds, [](const auto& p) { return p->IsFree(); });
  if (place == sunBeds.end()) return;
  // At most one guest leaves the line per call; the next update takes the next. The task is
  // detached, so nobody waits for its end.
  if (const engine::Ref<Customer> guest = _customersQueue.Next()) UsePlace(*place, guest).Detach();
}

// Both references are taken by value, so the coroutine keeps its own copies while it is suspended.
engine::Task<> RestingRoomController::UsePlace(engine::Ref<RestPlaceBase> place, engine::Ref<Customer> customer) {
  // Guest, state and list entry are all set before the first co_await. Otherwise an update in
  // between could give the place or the item to somebody else, or take the guest for a destroyed
  // one.
  place->customer = customer;
  place->SetState(RestPlaceBase::ApartmentState::Reserved);
  _customersToGetTowel.push_back(customer);
  engine::Node& hands = engine::App::Get().assets.Clone(holder->GetNode(), customer->GetNode());
  hands.SetLocalPosition({0, 0, 0});
  hands.SetActive(true);
  const engine::Ref<CharacterItemsHolder> item = hands.Need<CharacterItemsHolder>();
  co_await TakeItem(customer, item);
  // Comes before the check, so that the entry is removed whether or not the guest has survived the
  // wait.
  std::erase(_customersToGetTowel, customer);
  if (!customer) co_return;

  customer->SetHasBoxes(true);
  // He is on the list before he sets off, so that OnUpdate can pass him to TakePayments while this
  // coroutine still waits for the walk.
  _customersToPay.push_back(customer);
  co_await customer->SetDestination(payPoint->Position(), payPoint->Forward());
  if (!customer) co_return;
  The<GameEventSystem>().Emit(
      ClientServedEvent{upgrader, false, PriceInHotel(*_session, static_cast<float>(_poolUseReward))});
  co_await customer->SetDestination(place->playerPoint->Position(), place->playerPoint->Forward());
  if (!customer) co_return;

  engine::Destroy(item->GetNode());
  customer->SetHasBoxes(false);
  customer->SetLayingOnSunbed(true, Kind());
  customer->SetStay(CustomerStay::Rests);
  if (place->seat) customer->TakeSeat(place->seat.Get());
  // Busy comes last. Up to here the place is Reserved, so a guest lost on one of the walks still
  // frees it through OnUpdate.
  place->SetState(RestPlaceBase::ApartmentState::Busy);
}

engine::Task<> RestingRoomController::TakeItem(engine::Ref<Customer> customer,
                                               engine::Ref<CharacterItemsHolder> hands) {
  const engine::Node& shelf = towelsShelf->interactionHandler->GetNode();
  co_await customer->SetDestination(OnFloor(shelf.Position()), shelf.Forward());
  if (!customer) co_return;
  customer->SetStay(CustomerStay::AtShelf);
  hands->SetMaxItems(1);
  hands->Initialize(*_session);
  // The holder hangs below the guest and is destroyed with him; the test for that ends a wait that
  // could otherwise never finish.
  co_await engine::Until([hands] { return !hands || hands->CurrentBoxesCount() > 0; });
}

void RestingRoomController::Sunbed_OnStateChanged(RestPlaceBase& place, RestPlaceBase::ApartmentState state) {
  PoolCleaner* cleaner = poolCleaner->Cleaner();
  if (state == RestPlaceBase::ApartmentState::Dirty) {
    // The place forgets its guest before he is released, so a second Dirty finds nobody to send
    // home.
    if (const auto customer = std::exchange(place.customer, nullptr)) SendHome(*customer);
    if (cleaner) cleaner->AddTarget(place);
  } else if (cleaner) {
    cleaner->RemoveTarget(place);
  }
}

void RestingRoomController::SendHome(Customer& customer) {
  // Undoes what UsePlace did on arrival, before the CustomersController takes him back.
  customer.SetLayingOnSunbed(false, Kind());
  customer.TakeSeat(nullptr);
  _session->Hotel->customersController->ReleaseCustomerFromDuty(customer);
}

// --- Staff ---

void RestingRoomController::Events_Listener(const IEvent& evt) {
  const auto* hired = evt.As<BuyPoolCleanerEvent>();
  // The event bus is shared, so a cleaner hired for another zone has to be filtered out.
  if (!hired || &hired->upgrader->GetNode() != &poolCleaner->GetNode()) return;
  for (const auto& place : sunBeds) {
    // Places that became dirty before the hiring won't change state by themselves, so
    // Sunbed_OnStateChanged would not report them to the new cleaner.
    if (place->CurrentState() == RestPlaceBase::ApartmentState::Dirty) hired->cleaner->AddTarget(*place);
  }
}

}  // namespace game
