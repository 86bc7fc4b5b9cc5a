/*
 * Brings guests in from the entrance, lines them up and hands the one at the front a drink for
 * money. OnUpdate notices when the head of the line has arrived, ServeClient shows the drink and
 * waits, and CompleteServe takes the payment and lets the guest go. The inherited flags _isWorking
 * and _isClientWaiting keep a second serving from starting before the first is over.
 */
#include "hotel/rooms/BarController.h"

#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "engine/App.h"
#include "hotel/GameSession.h"
#include "hotel/Hotel.h"
#include "hotel/guests/Customer.h"
#include "hotel/guests/CustomersController.h"
#include "hotel/rooms/ParkerBase.h"

namespace game {

void BarController::Describe(engine::Fields<BarController>& fields) {
  fields.Inherit<SimpleQueueRoomController>()
      .Add<&BarController::coctailTemplate>("coctailTemplate")
      .Add<&BarController::coctailRoot>("coctailRoot");
}

void BarController::Initialize(GameSession& session) {
  SimpleQueueRoomController::Initialize(session);
  engine::Assets& assets = engine::App::Get().assets;
  _coctail = assets.Clone(*assets.ReadPrefab(coctailTemplate.Key()), coctailRoot ? *coctailRoot : GetNode());
  _coctail->SetActive(false);
}

SimpleQueueRoomController::ServiceParams BarController::FillStartParams() const {
  return {static_cast<float>(The<RemoteData>().barClientArrivalCooldown), GetServiceUseReward(UpgradeEventType::Bar),
          MoneySourceTarget::Bar};
}

engine::Task<> BarController::StartWork(bool preFillClients) {
  co_await SimpleQueueRoomController::StartWork(preFillClients);
  if (!preFillClients) co_return;
  for (int i = 0; i < std::ssize(queuePoints); ++i) {
    // One guest for each queue point, 0.35 s apart: the first at 0 s, the second at 0.35 s, the
    // third at 0.7 s.
    engine::CallAfter(*this, 0.35f * static_cast<float>(i), [this] { LaunchNewClient(); }).IgnoreTimeScale();
  }
}

engine::Task<> BarController::BringClient() {
  Hotel& hotel = *_session->Hotel;
  const engine::Ref<Customer> customer =
      co_await hotel.customersController->CreateCustomer(GetNode(), hotel.mainEntrance->Position(), false);
  if (!customer) co_return;
  // Creating the guest takes time and the line may have filled up meanwhile, so the room is
  // checked only now.
  if (HasRoom()) {
    _customersQueue.Add(*customer);
  } else {
    engine::Destroy(customer->GetNode());
  }
}

void BarController::OnUpdate() {
  if (!_isWorking) return;
  if (!_isClientWaiting && _customersQueue.IsHeadThere()) OnClientReachedPoint();
  SimpleQueueRoomController::OnUpdate();
}

void BarController::ServeClient() {
  UpdateIndicatorVisibility(false);
  if (!parker || !parker->Parker()) return CompleteServe();
  // Stops OnUpdate, base part included, until CompleteServe sets it again 1.4 s later.
  _isWorking = false;
  parker->SetCarServed();
  _coctail->SetActive(true);
  engine::CallAfter(*this, 1.4f, [this] { CompleteServe(); }).IgnoreTimeScale();
}

void BarController::CompleteServe() {
  _isWorking = true;
  _isClientWaiting = false;
  _coctail->SetActive(false);
  // The line must not be empty here, as the guest is used at once.
  const engine::Ref<Customer> customer = _customersQueue.Next();
  TakePayment(customer->GetNode().Position() + engine::kUp * 0.5f);
  customer->SetWalkingWithCan(true);
  engine::Node& drink = engine::App::Get().assets.Clone(*_coctail, GetNode());
  // The drink on the counter was hidden above, so its copy is switched on explicitly.
  drink.SetActive(true);
  if (!customer->PutItemInHand(drink)) engine::Destroy(drink);
  _session->Hotel->customersController->ReleaseCustomer(*customer);
}

}  // namespace game
