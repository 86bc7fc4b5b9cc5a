#pragma once

#include "hotel/staff/CleaningWorker.h"

namespace game {

/// Cleans the rooms of one hallway, as the CleaningManager tells.
class Cleaner : public CleaningWorker {
 public:
  bool IsFree = true;  // serves no room

  static void Describe(engine::Fields<Cleaner>& fields) { fields.Inherit<Worker>(); }
};

}  // namespace game
