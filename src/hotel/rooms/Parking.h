#pragma once

#include "engine/tween/Tween.h"
#include "hotel/rooms/SimpleQueueRoomController.h"

namespace game {

class PointsFollower;

/// Cars come down the street, wait in a row, pay at the barrier and drive off.
class Parking : public SimpleQueueRoomController {
 public:
  engine::Ref<engine::Node> carTargetPoint;  // where served cars disappear
  std::vector<engine::PrefabRef> cars;
  engine::Ref<engine::Node> carsSpawnPoint;
  float carsMovementSpeed = 5, carsRotationSpeed = 3;
  engine::Ref<engine::Node> barrier;

  static void Describe(engine::Fields<Parking>& fields);
  void OnCreated() override;
  int QueueLength() const override { return static_cast<int>(std::ssize(_carsQueue)); }

 private:
  ServiceParams FillStartParams() const override;
  engine::Task<> StartWork(bool preFillClients) override;
  void LaunchNewClient() override { BringCar().Detach(); }
  void ServeClient() override;

  engine::Task<engine::Ref<PointsFollower>> CreateCar(int kinds);
  engine::Task<> BringCar();
  void UpdateQueue();
  void SendOff(engine::Ref<engine::Node> car);

  std::vector<engine::Ref<PointsFollower>> _carsQueue;  // front of the row first
  engine::vec3 _closedBarrier{0};
  engine::Tween _barrierTurn;
};

}  // namespace game
