#pragma once

#include "hotel/rooms/SimpleQueueRoomController.h"

namespace game {

class Customer;

/// Serves drinks to guests who come in from the street for one.
class BarController : public SimpleQueueRoomController {
 public:
  engine::PrefabRef cocktailTemplate;
  engine::Ref<engine::Node> cocktailRoot;  // on the counter

  static void Describe(engine::Fields<BarController>& fields);
  void OnUpdate() override;
  int QueueLength() const override { return static_cast<int>(std::ssize(_customersQueue)); }
  void Initialize(GameSession& session) override;
  void FillStartParams() override;
  engine::Task<> StartWork(bool preFillClients) override;
  void LaunchNewClient() override { BringClient().Detach(); }
  void UpdateQueue() override;
  void ServeClient() override;

 private:
  engine::Task<> BringClient();
  void WalkToPlace(int place);
  void CompleteServe();

  std::vector<engine::Ref<Customer>> _customersQueue;  // head first
  engine::Ref<engine::Node> _cocktail;                 // stands on the counter while the barman serves
};

}  // namespace game
