#pragma once

#include "hotel/staff/CarrierBase.h"

namespace game {
class GameSession;

/// The post of a restaurant's waiters. The open orders are their targets.
class WaiterBase : public CarrierBase {
 public:
  static void Describe(engine::Fields<WaiterBase>& fields) { fields.Inherit<CarrierBase>(); }
  void Initialize(GameSession& session, const Shelves& foodShelves);
};

}  // namespace game
