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
      .Add<&BarController::cocktailTemplate>("cocktailTemplate")
      .Add<&BarController::cocktailRoot>("cocktailRoot");
}

void BarController::Initialize(GameSession& session) {
  SimpleQueueRoomController::Initialize(session);
  engine::Assets& assets = engine::App::Get().assets;
  _cocktail = assets.Clone(*assets.ReadPrefab(cocktailTemplate.Key()), cocktailRoot ? *cocktailRoot : GetNode());
  _cocktail->SetActive(false);
}

void BarController::FillStartParams() {
  _delayBetweenCars = static_cast<float>(The<RemoteData>().barClientArrivalCooldown);
  _clientServeReward = static_cast<int>(engine::RoundHalfEven(GetServiceUseReward(UpgradeEventType::Bar)));
  _placement = MoneySourceTarget::Bar;
}

engine::Task<> BarController::StartWork(bool preFillClients) {
  co_await SimpleQueueRoomController::StartWork(preFillClients);
  if (!preFillClients) co_return;
  for (int i = 0; i < std::ssize(queuePoints); ++i) {
    engine::CallAfter(*this, 0.35f * static_cast<float>(i), [this] { LaunchNewClient(); }).IgnoreTimeScale();
  }
}

engine::Task<> BarController::BringClient() {
  Hotel& hotel = *_session->Hotel;
  const engine::Ref<Customer> customer =
      co_await hotel.customersController->CreateCustomer(GetNode(), hotel.mainEntrance->Position(), false);
  if (!customer) co_return;
  if (!HasRoom()) {
    engine::Destroy(customer->GetNode());
    co_return;
  }
  _customersQueue.push_back(customer);
  WalkToPlace(QueueLength() - 1);
}

void BarController::WalkToPlace(int place) {
  const engine::Node& point = *queuePoints[place];
  Customer& customer = *_customersQueue[place];
  customer.SetDestination(point.Position(), point.Forward()).Detach();
  customer.SetStay(CustomerStay::BarLine);
}

void BarController::UpdateQueue() {
  for (int place = 0; place < QueueLength(); ++place) WalkToPlace(place);
}

void BarController::OnUpdate() {
  if (!_isWorking) return;
  const bool isHeadHere = !_customersQueue.empty() && _customersQueue[0]->Stay() == CustomerStay::BarLine;
  if (isHeadHere && !_isClientWaiting) OnClientReachedPoint();
  SimpleQueueRoomController::OnUpdate();
}

void BarController::ServeClient() {
  UpdateIndicatorVisibility(false);
  if (!parker || !parker->Parker()) return CompleteServe();
  _isWorking = false;
  parker->SetCarServed();
  _cocktail->SetActive(true);
  engine::CallAfter(*this, 1.4f, [this] { CompleteServe(); }).IgnoreTimeScale();
}

void BarController::CompleteServe() {
  _isWorking = true;
  _isClientWaiting = false;
  _cocktail->SetActive(false);
  const engine::Ref<Customer> customer = _customersQueue.front();
  _customersQueue.erase(_customersQueue.begin());
  TakePayment(customer->GetNode().Position() + engine::kUp * 0.5f);
  customer->SetWalkingWithCan(true);
  engine::Node& drink = engine::App::Get().assets.Clone(*_cocktail, GetNode());
  drink.SetActive(true);
  if (!customer->PutItemInHand(drink)) engine::Destroy(drink);
  UpdateQueue();
  _session->Hotel->customersController->ReleaseCustomer(*customer);
}

}  // namespace game
