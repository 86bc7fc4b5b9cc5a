/*
 * Leads guests from a line through a set of cabins and collects their money. A guest goes from
 * SendCustomerToCabin to the line and from SendNextToCabin to UseCabin; the cabin's own timer then
 * ends his stay, Cabin_OnStateChanged hears of it, and LeaveCabin walks him out and hands him
 * back. Payment runs beside this: UseCabin puts him on _customersToPay and OnUpdate collects.
 * Reward, duration and pack size come from the subclass through FillStartParams, which Initialize
 * reads once.
 */
#include "hotel/rooms/CabinsRoomController.h"

#include <algorithm>

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "economy/progress/HotelData.h"
#include "engine/App.h"
#include "engine/prefs/Preferences.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/money/StackOfMoney.h"

namespace game {

namespace {

constexpr float kPayDistance = 0.8f;

}  // namespace

void CabinsRoomController::Describe(engine::Fields<CabinsRoomController>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&CabinsRoomController::cabins>("cabins")
      .Add<&CabinsRoomController::queuePoints>("queuePoints")
      .Add<&CabinsRoomController::maxQueue>("maxQueue")
      .Add<&CabinsRoomController::upgrader>("upgrader")
      .Add<&CabinsRoomController::moneyStack>("moneyStack")
      .Add<&CabinsRoomController::payPoint>("payPoint")
      .Add<&CabinsRoomController::moneySourcePlacement>("moneySourcePlacement")
      .Add<&CabinsRoomController::cabinsType>("cabinsType");
}

void CabinsRoomController::Initialize(GameSession& session, engine::Camera* gameCamera) {
  _session = session;
  // Has to come before SavedUpgrade and GetCabinState, which read what is saved.
  if (needReset) ResetSavedProgress();
  OpenStack(*moneyStack, *this, *upgrader, moneySourcePlacement, session);

  upgrader->OnItemLevelChanged.Add(this, &CabinsRoomController::Upgrader_OnItemLevelChanged);
  upgrader->Initialize(SavedUpgrade(*this));

  const UseParams use = FillStartParams();
  // A half goes to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
  _cabinUseReward = static_cast<int>(engine::RoundHalfEven(use.reward));
  for (int i = 0; i < std::ssize(cabins); ++i) {
    BaseCabin& cabin = *cabins[i];
    cabin.Type = upgrader->upgradeEventType;
    cabin.Initialize(session, use.busyTime, use.customersPerPack, gameCamera, GetCabinState(i), cabinsType);
    cabin.OnStateChanged.Add(this, &CabinsRoomController::Cabin_OnStateChanged);
  }
}

void CabinsRoomController::Deinitialize() {
  if (upgrader) upgrader->OnItemLevelChanged.Remove(this, &CabinsRoomController::Upgrader_OnItemLevelChanged);
  for (const auto& cabin : cabins) {
    if (cabin) cabin->Deinitialize();
  }
}

/// A level that the player has bought leaves all cabins out of supplies: they have to be filled first.
void CabinsRoomController::Upgrader_OnItemLevelChanged(int, bool force) {
  if (force) return;
  // This empties cabins in use as well: Cabin_OnStateChanged sends out the guest inside, or the
  // one still walking there.
  for (const auto& cabin : cabins) cabin->SetState(BaseCabin::State::OutOfResource);
}

// --- Saved states ---

/// The states of cabins are saved on this device only, as they change with every guest.
std::string CabinsRoomController::CabinKey(int number) const {
  // The number is the place in cabins, so a new order in that list would swap saved states. The
  // hotel's name keeps equal ids in two hotels apart.
  return "State_" + id + "_" + std::string(engine::ToName(_session->hotel)) + std::to_string(number);
}

BaseCabin::State CabinsRoomController::GetCabinState(int number) const {
  const std::string saved = engine::App::Get().preferences.GetText(CabinKey(number), "Empty");
  // A saved name that matches no state counts as Empty.
  return engine::FromName<BaseCabin::State>(saved).value_or(BaseCabin::State::Empty);
}

void CabinsRoomController::SetCabinState(int number, BaseCabin::State state) const {
  engine::App::Get().preferences.SetText(CabinKey(number), std::string(engine::ToName(state)));
}

void CabinsRoomController::ResetSavedProgress() {
  BaseObject::ResetSavedProgress();
  for (int i = 0; i < std::ssize(cabins); ++i) SetCabinState(i, BaseCabin::State::Empty);
}

// --- Guests ---

bool CabinsRoomController::CanSendCustomer() const { return upgrader->IsUnlocked() && _customersQueue.HasRoom(); }

void CabinsRoomController::SendCustomerToCabin(Customer& customer) {
  customer.SetWantCabinState(true, cabinsType);
  // He joins the line even when a cabin is free, so he does not overtake those already waiting.
  _customersQueue.Add(customer);
  SendNextToCabin();
}

void CabinsRoomController::SendNextToCabin() {
  // The cabin is looked for first, because Next takes a guest out of the line and he would have
  // nowhere to go.
  const auto cabin = std::ranges::find_if(cabins, [](const auto& c) { return c->IsFree(); });
  if (cabin == cabins.end()) return;
  if (const engine::Ref<Customer> customer = _customersQueue.Next()) UseCabin(*cabin, customer).Detach();
}

engine::Task<> CabinsRoomController::UseCabin(engine::Ref<BaseCabin> cabin, engine::Ref<Customer> customer) {
  // He is on the list before he has reached the cabin, so he can pay on the way in.
  _customersToPay.push_back(customer);
  cabin->customer = customer;
  cabin->SetState(BaseCabin::State::Reserved);
  The<GameEventSystem>().Emit(
      ClientServedEvent{upgrader, false, PriceInHotel(*_session, static_cast<float>(_cabinUseReward))});
  engine::vec3 place = cabin->ClientPoint().Position();
  place.y = 0;
  co_await customer->SendToCabin(place, cabin->ClientPoint().Forward(), cabinsType);
  if (cabin->customer != customer) co_return;  // an upgrade has sent him out
  // He may be gone after the walk; the cabin turns Busy all the same, so its timer frees it rather
  // than leaving it Reserved.
  if (customer) customer->SetStay(CustomerStay::InCabin);
  cabin->SetState(BaseCabin::State::Busy);
}

void CabinsRoomController::Cabin_OnStateChanged(BaseCabin& cabin, BaseCabin::State state) {
  const bool isOver = state == BaseCabin::State::Empty || state == BaseCabin::State::OutOfResource;
  if (isOver) LeaveCabin(cabin).Detach();
  const auto number = std::ranges::find(cabins, engine::Ref(cabin)) - cabins.begin();
  // Guests inside are not saved, so Reserved and Busy are written as Empty; only a lack of
  // supplies outlives a restart.
  SetCabinState(static_cast<int>(number), state == BaseCabin::State::OutOfResource ? state : BaseCabin::State::Empty);
}

engine::Task<> CabinsRoomController::LeaveCabin(engine::Ref<BaseCabin> cabin) {
  // Taking the guest out of the cabin first tells UseCabin, if it still waits for his walk, that
  // he was sent away.
  const engine::Ref<Customer> customer = std::exchange(cabin->customer, nullptr);
  if (!customer) co_return;
  // Keeps IsFree false until he is out, although the state may be Empty already.
  cabin->leavingCustomer = customer;
  FinishUse(*customer);
  co_await customer->ExitCabin(cabinsType);
  cabin->leavingCustomer = nullptr;
  if (customer) _session->Hotel->customersController->ReleaseCustomerFromDuty(*customer);
}

void CabinsRoomController::OnUpdate() {
  if (!_session) return;
  // Tried at each update, since a cabin whose last guest has just got out changes no state to
  // announce it.
  SendNextToCabin();
  TakePayments(_customersToPay, *payPoint, kPayDistance, _cabinUseReward, *moneyStack, *_session);
}

// --- Kinds ---

CabinsRoomController::UseParams ToiletController::FillStartParams() const {
  const RemoteData& balance = The<RemoteData>();
  return {GetServiceUseReward(UpgradeEventType::Toilet), balance.customerInToiletDuration,
          balance.customersPerToiletPaperPack};
}

void VendingController::Describe(engine::Fields<VendingController>& fields) {
  fields.Inherit<CabinsRoomController>().Add<&VendingController::canTemplate>("canTemplate");
}

CabinsRoomController::UseParams VendingController::FillStartParams() const {
  const RemoteData& balance = The<RemoteData>();
  return {GetServiceUseReward(UpgradeEventType::Vending), balance.vendingUseDuration, balance.customersToEmptyVending};
}

void VendingController::FinishUse(Customer& customer) {
  engine::Assets& assets = engine::App::Get().assets;
  engine::Node& can = assets.Clone(*assets.ReadPrefab(canTemplate.Key()), GetNode());
  // A guest who cannot take the can leaves without it, and the copy must not stay behind.
  if (!customer.PutItemInHand(can)) engine::Destroy(can);
}

}  // namespace game
