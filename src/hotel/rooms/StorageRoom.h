#pragma once

#include <vector>

#include "core/GameEventSystem.h"
#include "hotel/BaseObject.h"

namespace game {
class BaseUpgrader;
class SupplierBase;
class GameSession;

class StorageShelf;

/// Shelves, and the suppliers who work from them. Opens when the first object that needs their goods is bought.
class StorageRoom : public BaseObject {
 public:
  engine::Ref<BaseUpgrader> upgrader;
  bool isUnlcokedByDefault = false;
  engine::Ref<engine::Node> centerPoint;

  static void Describe(engine::Fields<StorageRoom>& fields);

  void Initialize(GameSession& session);
  bool IsUnlocked() const;
  /// Opens it at no cost.
  void ForceUnlock();

  const std::vector<engine::Ref<StorageShelf>>& Shelves() const { return _shelves; }
  const std::vector<engine::Ref<SupplierBase>>& Suppliers() const { return _suppliers; }

 private:
  void Events_Listener(const IEvent& evt);
  std::vector<StorageShelf*> ShelvesFor(const BaseUpgrader& user) const;
  bool ShowShelvesFor(const BaseUpgrader& user) const;

  std::vector<engine::Ref<StorageShelf>> _shelves;
  std::vector<engine::Ref<SupplierBase>> _suppliers;
};

}  // namespace game
