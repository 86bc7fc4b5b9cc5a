#pragma once

#include <vector>

#include "hotel/BaseObject.h"

namespace game {
class Hallway;
class GameSession;
struct ConciergeUpgradeSpeedData;

class CleanerUpgrader;
class PoolCleaner;

/// Where a hallway's cleaner is hired, and waits for work.
class CleanerBasePoint : public BaseObject {
 public:
  engine::Ref<engine::Node> cleanerWaitPoint;
  engine::Ref<CleanerUpgrader> upgrader;

  static void Describe(engine::Fields<CleanerBasePoint>& fields);
  void Initialize(GameSession& session, Hallway& parent);

 protected:
  /// Brings in the cleaner, if one was hired.
  void Open(const std::vector<ConciergeUpgradeSpeedData>& levels);
};

/// Where the cleaner of a resting room is hired, and waits for work.
class PoolCleanerBase : public CleanerBasePoint {
 public:
  static void Describe(engine::Fields<PoolCleanerBase>& fields) { fields.Inherit<CleanerBasePoint>(); }
  void Initialize(GameSession& session);
  /// None while nobody is hired.
  PoolCleaner* Cleaner() const;
};

}  // namespace game
