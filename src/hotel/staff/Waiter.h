#pragma once

#include "hotel/staff/Carrier.h"

namespace game {

/// Brings the guests of the restaurant what they ordered.
class Waiter : public Carrier {
 public:
  static void Describe(engine::Fields<Waiter>& fields) { fields.Inherit<Carrier>(); }
};

}  // namespace game
