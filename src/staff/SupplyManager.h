#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace startup {
class GameSession;
}

namespace staff {

class SupplierBase;

/// Tells the suppliers who has run out of something.
class SupplyManager : public engine::Component {
 public:
  static void Describe(engine::Fields<SupplyManager>&) {}

  /// After the storage rooms.
  void Initialize(startup::GameSession& gameSession);
  void Deinitialize();

 private:
  void Events_Listener(const core::IEvent& evt);

  engine::Ref<startup::GameSession> _session;
  std::vector<engine::Ref<SupplierBase>> _bases;
};

}  // namespace staff
