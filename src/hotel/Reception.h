#pragma once

#include "hotel/BaseObject.h"

namespace staff {
enum class ConciergeId : int;
}
namespace startup {
class GameSession;
}

namespace hotel {

/// The desk where guests queue for a room.
class Reception : public BaseObject {
 public:
  static void Describe(engine::Fields<Reception>& fields) { fields.Inherit<BaseObject>(); }
  void Initialize(startup::GameSession&) {}
  void AddConcierge(staff::ConciergeId) {}
};

}  // namespace hotel
