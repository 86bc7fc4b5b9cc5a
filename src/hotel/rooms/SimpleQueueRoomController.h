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
/// while somebody stands in the zone, and pays. Subclasses decide what a client is, and how the line moves.
class SimpleQueueRoomController : public BaseObject {
 public:
  engine::Ref<BaseUpgrader> upgrader;
  engine::Ref<SimpleInteractiveZone> interactiveZone;
  engine::Ref<StackOfMoney> moneyStack;
  std::vector<engine::Ref<engine::Node>> queuePoints;  // front of the line first; clients face as the points do
  engine::Ref<engine::Node> indicatorRoot;
  engine::PrefabRef indicatorAsset;
  float clientServeTime = 1.5f;
  engine::Ref<ParkerBase> parker;  // where the attendant is hired

  static void Describe(engine::Fields<SimpleQueueRoomController>& fields);
  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdate() override;

  virtual int QueueLength() const = 0;
  bool IsClientWaiting() const { return _isClientWaiting; }
  virtual void Initialize(GameSession& session);

 protected:
  struct ServiceParams {
    float cooldown = 0;  // seconds from client to client
    float reward = 0;
    MoneySourceTarget stack = MoneySourceTarget::None;
  };
  virtual ServiceParams FillStartParams() const = 0;
  /// `preFillClients`: fills the line without waiting for the cooldown.
  virtual engine::Task<> StartWork(bool preFillClients);
  virtual void LaunchNewClient() = 0;
  virtual void ServeClient() = 0;

  void OnClientReachedPoint();
  void UpdateIndicatorVisibility(bool isVisible);
  /// Puts one client's payment on the stack; the bills fly in from `from`.
  void TakePayment(engine::vec3 from);
  bool HasRoom() const { return QueueLength() < std::ssize(queuePoints); }

  engine::Ref<GameSession> _session;
  bool _isWorking = false;
  bool _isClientWaiting = false;

 private:
  void Upgrader_OnItemLevelChanged(int level, bool force);

  float _clientCooldown = 0;
  int _clientServeReward = 0;
  engine::Ref<Indicator> _indicator;
  ProgressSound _sound;
  float _currentDelayBetweenClients = 0;
  float _activationTimer = 0;
};

}  // namespace game
