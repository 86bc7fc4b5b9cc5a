#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"
#include "engine/task/Task.h"
#include "hotel/player/AIMovement.h"

namespace game {
class GameSession;

class WorkerSkinHandler;

/// Somebody hired who walks about and has a place to wait.
class Worker : public engine::Component {
 public:
  engine::Ref<AIMovement> movement;
  engine::Ref<WorkerSkinHandler> skinHandler;

  static void Describe(engine::Fields<Worker>& fields);
  void OnCreated() override;

  void Initialize(GameSession& gameSession, engine::Node& waitPoint);
  void SetLevel(int level, float speed, bool useVfx);
  /// Above 1 all staff is in a hurry, on roller skates.
  void SetSpeedScaler(float scaler);
  /// Home, to wait there facing the house.
  void GoToCollectionPoint() { WalkHome().Detach(); }

 protected:
  /// On every sixth frame; to be asked once in each.
  bool IsTimeToDecide();

  engine::Ref<GameSession> session;
  engine::Ref<engine::Node> collectionPoint;

 private:
  engine::Task<> WalkHome();

  int _framesPassed = 0;
  float _speed = 4;
  float _speedScaler = 1;
};

}  // namespace game
