#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace startup {
class GameSession;
}

namespace staff {

/// Sends the suppliers to whoever has run out of something.
class SupplyManager : public engine::Component {
 public:
  static void Describe(engine::Fields<SupplyManager>&) {}
  void Initialize(startup::GameSession&) {}
  void Deinitialize() {}
};

}  // namespace staff
