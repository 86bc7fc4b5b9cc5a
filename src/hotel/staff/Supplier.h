#pragma once

#include "hotel/staff/Carrier.h"

namespace game {

/// Looks after whatever has run out of the goods of a storage room.
class Supplier : public Carrier {
 public:
  static void Describe(engine::Fields<Supplier>& fields) { fields.Inherit<Carrier>(); }
};

}  // namespace game
