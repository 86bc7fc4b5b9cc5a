#pragma once

#include "hotel/staff/CarrierBase.h"

namespace game {
class GameSession;

/// Where a restaurant's waiters are hired, and wait for work. They deliver to the tables with open orders.
class WaiterBase : public CarrierBase {
 public:
  static void Describe(engine::Fields<WaiterBase>& fields) { fields.Inherit<CarrierBase>(); }
  void Initialize(GameSession& session, const Shelves& foodShelves);
};

}  // namespace game
