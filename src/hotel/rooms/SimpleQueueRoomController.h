#pragma once

#include <vector>

#include "engine/assets/Assets.h"
#include "engine/task/Task.h"
#include "hotel/rooms/ServicePoint.h"

namespace game {
class BaseUpgrader;
class SimpleInteractiveZone;
class Indicator;

class ParkerBase;
class StackOfMoney;

/// An amenity that draws clients of its own, one after each cooldown while its line has room. The first one is served
/// while somebody stands in the zone, and pays. What a client is, and how the line moves, belongs to the kinds.
class SimpleQueueRoomController : public BaseObject {
 public:
  engine::Ref<BaseUpgrader> upgrader;
  engine::Ref<SimpleInteractiveZone> interactiveZone;
  engine::Ref<StackOfMoney> moneyStack;
  std::vector<engine::Ref<engine::Node>> queuePoints;  // head first; who stands there looks ahead
  engine::Ref<engine::Node> indicatorRoot;
  engine::PrefabRef indicatorAsset;
  float clientServeTime = 1.5f;
  engine::Ref<ParkerBase> parker;  // the post of the attendant

  static void Describe(engine::Fields<SimpleQueueRoomController>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;

  virtual int QueueLength() const { return 0; }
  bool IsClientWaiting() const { return _isClientWaiting; }
  virtual void Initialize(GameSession& session);
  /// Cooldown, payment and the name of the stack.
  virtual void FillStartParams();
  /// `preFillClients`: the line is full at once.
  virtual engine::Task<> StartWork(bool preFillClients);
  virtual void LaunchNewClient() {}
  virtual void UpdateQueue() {}
  virtual void ServeClient() {}

 protected:
  void OnClientReachedPoint();
  void UpdateIndicatorVisibility(bool isVisible);
  /// Pays for one client, the bills coming from there.
  void TakePayment(engine::vec3 from);
  bool HasRoom() const { return QueueLength() < std::ssize(queuePoints); }

  engine::Ref<GameSession> _session;
  float _delayBetweenCars = 0;
  int _clientServeReward = 0;
  MoneySourceTarget _placement = MoneySourceTarget::None;
  bool _isWorking = false;
  bool _isClientWaiting = false;

 private:
  void Upgrader_OnItemLevelChanged(int level, bool force);

  engine::Ref<Indicator> _indicator;
  ProgressSound _sound;
  float _currentDelayBetweenClients = 0;
  float _activationTimer = 0;
};

}  // namespace game
