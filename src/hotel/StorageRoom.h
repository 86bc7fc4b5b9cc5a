#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "hotel/BaseObject.h"

namespace progression {
class BaseUpgrader;
}
namespace staff {
class SupplierBase;
}
namespace startup {
class GameSession;
}

namespace hotel {

class StorageShelf;

/// Shelves, and the suppliers who work from them. Bought on an unlock zone.
class StorageRoom : public BaseObject {
 public:
  engine::Ref<progression::BaseUpgrader> upgrader;
  bool isUnlcokedByDefault = false;
  engine::Ref<engine::Node> centerPoint;

  static void Describe(engine::Fields<StorageRoom>& fields);

  void Initialize(startup::GameSession& session);
  bool IsUnlocked() const;
  /// Opens it at no cost.
  void ForceUnlock();

  const std::vector<engine::Ref<StorageShelf>>& Shelves() const { return _shelves; }
  const std::vector<engine::Ref<staff::SupplierBase>>& Suppliers() const { return _suppliers; }

 private:
  void Events_Listener(const core::IEvent& evt);

  std::vector<engine::Ref<StorageShelf>> _shelves;
  std::vector<engine::Ref<staff::SupplierBase>> _suppliers;
};

}  // namespace hotel
