#pragma once

#include "hotel/BaseObject.h"

namespace hotel {
class Hallway;
}
namespace startup {
class GameSession;
}

namespace staff {

/// The post of a hallway's cleaner.
class CleanerBasePoint : public hotel::BaseObject {
 public:
  static void Describe(engine::Fields<CleanerBasePoint>& fields) { fields.Inherit<BaseObject>(); }
  void Initialize(startup::GameSession&, hotel::Hallway&) {}
};

}  // namespace staff
