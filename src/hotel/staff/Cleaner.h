#pragma once

#include "hotel/staff/CleaningWorker.h"

namespace game {

/// Cleans the rooms of one hallway, as the CleaningManager tells him.
class Cleaner : public CleaningWorker {
 public:
  bool IsFree = true;  // cleans no room now

  static void Describe(engine::Fields<Cleaner>& fields) { fields.Inherit<Worker>(); }
};

}  // namespace game
