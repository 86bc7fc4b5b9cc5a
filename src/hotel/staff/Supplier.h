#pragma once

#include "hotel/staff/Carrier.h"

namespace game {

/// Carries the goods of a storage room to the places that need them.
class Supplier : public Carrier {
 public:
  static void Describe(engine::Fields<Supplier>& fields) { fields.Inherit<Carrier>(); }
};

}  // namespace game
