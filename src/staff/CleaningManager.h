#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace hotel {
class Apartment;
}
namespace startup {
class GameSession;
}

namespace staff {

/// Sends the cleaners to dirty rooms.
class CleaningManager : public engine::Component {
 public:
  static void Describe(engine::Fields<CleaningManager>&) {}
  void Initialize(startup::GameSession&) {}
  void SetDirtyApartment(hotel::Apartment&) {}
};

}  // namespace staff
