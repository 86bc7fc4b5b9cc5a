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
  /// Multiplies his speed while a boost lasts. Above 1 he also wears roller skates.
  void SetSpeedScaler(float scaler);
  /// Walks back to where he waits for work, and turns the way that point faces.
  void GoToCollectionPoint() { WalkHome().Detach(); }

 protected:
  /// True on every sixth call; to be called once per frame.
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
