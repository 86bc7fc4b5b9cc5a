#pragma once

#include "hotel/BaseObject.h"

namespace game {
class Hallway;
class GameSession;

class CleanerUpgrader;

/// The post of a hallway's cleaner.
class CleanerBasePoint : public BaseObject {
 public:
  engine::Ref<engine::Node> cleanerWaitPoint;
  engine::Ref<CleanerUpgrader> upgrader;

  static void Describe(engine::Fields<CleanerBasePoint>& fields);
  void Initialize(GameSession& session, Hallway& parent);
};

}  // namespace game
