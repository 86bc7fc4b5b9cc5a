/*
 * Ties a cleaner's waiting place to the upgrader that does the hiring.
 */
#pragma once

#include "hotel/BaseObject.h"

namespace hotel {
class Hallway;
}
namespace startup {
class GameSession;
}

namespace staff {

class CleanerUpgrader;

/// The post of a hallway's cleaner.
class CleanerBasePoint : public hotel::BaseObject {
 public:
  // CleanerUpgrader::WaitPoint finds this through its own node and dereferences it, so it must be
  // set.
  engine::Ref<engine::Node> cleanerWaitPoint;
  engine::Ref<staff::CleanerUpgrader> upgrader;

  static void Describe(engine::Fields<CleanerBasePoint>& fields);
  void Initialize(startup::GameSession& session, hotel::Hallway& parent);
};

}  // namespace staff
