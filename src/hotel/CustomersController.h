#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace startup {
class GameSession;
}

namespace hotel {

/// Brings guests into the house and sends them on their ways.
class CustomersController : public engine::Component {
 public:
  static void Describe(engine::Fields<CustomersController>&) {}
  void Initialize(startup::GameSession&) {}
  void Deinitialize() {}
};

}  // namespace hotel
