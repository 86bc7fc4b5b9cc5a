/*
 * Runs a row of cars that wait at a barrier to be served. Cars are created asynchronously, either
 * placed straight on their points when work starts or driven in one by one by BringCar.
 * UpdateQueue sends each car to the point that matches its place in `_carsQueue`, and the front
 * car reports its arrival. ServeClient takes that car out, opens the barrier and takes the
 * payment, and SendOff then drives it away and moves the others up.
 */
#include "hotel/rooms/Parking.h"

#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/RemoteData.h"
#include "economy/progress/CostsAndRewards.h"
#include "engine/App.h"
#include "hotel/Events.h"
#include "hotel/GameSession.h"
#include "hotel/rooms/ParkerBase.h"
#include "hotel/rooms/PointsFollower.h"
#include "hotel/upgrades/ActivateZone.h"
#include "ui/SoundService.h"

namespace game {

namespace {

constexpr float kBarrierSeconds = 0.35f;
constexpr engine::vec3 kOpenBarrier{0, 0, 50};

}  // namespace

void Parking::Describe(engine::Fields<Parking>& fields) {
  fields.Inherit<SimpleQueueRoomController>()
      .Add<&Parking::carTargetPoint>("carTargetPoint")
      .Add<&Parking::cars>("cars")
      .Add<&Parking::carsSpawnPoint>("carsSpawnPoint")
      .Add<&Parking::carsMovementSpeed>("carsMovementSpeed")
      .Add<&Parking::carsRotationSpeed>("carsRotationSpeed")
      .Add<&Parking::barrier>("barrier");
}

/// Reads the closed position only once: when the next car comes, the barrier may still be on its way down.
void Parking::OnCreated() {
  if (barrier) _closedBarrier = engine::ToEuler(barrier->LocalRotation());
}

SimpleQueueRoomController::ServiceParams Parking::FillStartParams() const {
  return {static_cast<float>(The<RemoteData>().parkingCarArrivalCooldown),
          GetServiceUseReward(UpgradeEventType::Parking), MoneySourceTarget::Parking};
}

// Picks among the first `kinds` entries of `cars`; the result is null when the car could not be
// created.
engine::Task<engine::Ref<PointsFollower>> Parking::CreateCar(int kinds) {
  engine::App& app = engine::App::Get();
  const std::string key = cars.at(app.random.Range(0, kinds)).Key();
  const engine::Ref<engine::Node> car = co_await app.assets.Instantiate(key, carsSpawnPoint);
  co_return car ? engine::Ref(car->Need<PointsFollower>()) : nullptr;
}

engine::Task<> Parking::StartWork(bool preFillClients) {
  co_await SimpleQueueRoomController::StartWork(preFillClients);
  if (!preFillClients) co_return;
  _isWorking = false;
  // With three kinds the row is filled from the first two; with a single kind, max(0, 1) still
  // leaves that one.
  const int kinds = std::max(static_cast<int>(std::ssize(cars)) - 1, 1);  // the last kind only drives in later
  while (HasRoom()) {
    const engine::Ref<PointsFollower> car = co_await CreateCar(kinds);
    // A failed load does not lengthen the row, so going on could repeat this loop without end.
    if (!car) break;
    const engine::Node& point = *queuePoints[QueueLength()];
    car->GetNode().SetPosition(point.Position());
    car->GetNode().SetForward(point.Forward());
    _carsQueue.push_back(car);
  }
  // These cars were placed and never drove, so no arrival event comes from the front one.
  if (!_carsQueue.empty()) OnClientReachedPoint();
  _isWorking = true;
}

engine::Task<> Parking::BringCar() {
  const engine::Ref<PointsFollower> car = co_await CreateCar(static_cast<int>(std::ssize(cars)));
  if (!car) co_return;
  if (!HasRoom()) {  // the row has filled up while this car was loading
    engine::Destroy(car->GetNode());
    co_return;
  }
  _carsQueue.push_back(car);
  UpdateQueue();
}

void Parking::UpdateQueue() {
  for (int i = 0; i < QueueLength(); ++i) {
    PointsFollower& car = *_carsQueue[i];
    if (PointsFollower::IsOn(car.GetNode(), *queuePoints[i])) continue;
    if (i == 0) {
      // This can run again while the front car is still driving; without clearing, its arrival
      // would be reported twice.
      car.OnPointReached.Clear();
      car.OnPointReached.Add(engine::Handler<>(*this, [this] { OnClientReachedPoint(); }));
    }
    car.UpdatePath(queuePoints, i, carsMovementSpeed, carsRotationSpeed);
  }
}

// Needs a car in the row, as it takes the front one unchecked.
void Parking::ServeClient() {
  if (parker) parker->SetCarServed();
  engine::Node& car = _carsQueue.front()->GetNode();
  _carsQueue.erase(_carsQueue.begin());
  _isClientWaiting = false;
  if (auto* sounds = ServiceLocator<SoundService>::Get()) {
    sounds->PlayAtPosition(SoundType::car_motion, car.Position());
  }
  // The closing turn from the previous car may still be pending or running, and would work against
  // this one.
  _barrierTurn.Kill();
  _barrierTurn = engine::TurnTo(*barrier, _closedBarrier + kOpenBarrier, kBarrierSeconds);
  // The served car has left the row by now, so the length counts only those still waiting.
  The<GameEventSystem>().Emit(ParkingCarServed{car, QueueLength(), interactiveZone->HasPlayer()});
  TakePayment(car.Position() + car.Right() * 0.5f);
  engine::CallAfter(*this, kBarrierSeconds, [this, car = engine::Ref(car)] { SendOff(car); });
}

void Parking::SendOff(engine::Ref<engine::Node> car) {
  const engine::vec3 end = carTargetPoint->Position();
  // A car 12 units away at speed 4 takes 3 s, so the barrier starts to close after 1.5 s.
  const float seconds = glm::distance(car->Position(), end) / carsMovementSpeed;
  engine::MoveTo(*car, end, seconds).With(engine::Ease::Linear).OnComplete([car] { engine::Destroy(*car); });
  _barrierTurn = engine::TurnTo(*barrier, _closedBarrier, kBarrierSeconds).Delay(seconds / 2);
  UpdateIndicatorVisibility(false);
  UpdateQueue();
}

}  // namespace game
