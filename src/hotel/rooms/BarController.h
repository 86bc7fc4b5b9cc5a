#pragma once

#include "hotel/guests/GuestLine.h"
#include "hotel/rooms/SimpleQueueRoomController.h"

namespace game {

/// Serves drinks to guests who come in from the street just for that.
class BarController : public SimpleQueueRoomController {
 public:
  engine::PrefabRef coctailTemplate;
  engine::Ref<engine::Node> coctailRoot;  // on the counter

  static void Describe(engine::Fields<BarController>& fields);
  void OnUpdate() override;
  int QueueLength() const override { return _customersQueue.Length(); }
  void Initialize(GameSession& session) override;

 private:
  ServiceParams FillStartParams() const override;
  engine::Task<> StartWork(bool preFillClients) override;
  void LaunchNewClient() override { BringClient().Detach(); }
  void ServeClient() override;
  engine::Task<> BringClient();
  void CompleteServe();

  GuestLine _customersQueue{queuePoints, CustomerStay::BarLine};
  engine::Ref<engine::Node> _coctail;  // stands on the counter while the barman serves
};

}  // namespace game
