#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {
class GameSession;

class SupplierBase;

/// Tells the suppliers which places need something.
class SupplyManager : public engine::Component {
 public:
  static void Describe(engine::Fields<SupplyManager>&) {}

  /// To be called after the storage rooms are initialised.
  void Initialize(GameSession& gameSession);
  void Deinitialize();

 private:
  void Events_Listener(const IEvent& evt);

  engine::Ref<GameSession> _session;
  std::vector<engine::Ref<SupplierBase>> _bases;
};

}  // namespace game
