#pragma once

#include <memory>
#include <vector>

#include "economy/Cost.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {
class BaseObject;

class UnlockZone;

/// Opens something once its price is paid on a zone: lighter than an upgrader, without levels and stars.
class BaseUnlocker : public engine::Component {
 public:
  bool isUnlockByDefault = false;
  std::vector<engine::Ref<engine::Node>> openedObjects, toRemoveObjects;
  engine::Ref<UnlockZone> activateZone;

  static void Describe(engine::Fields<BaseUnlocker>& fields);
  void OnCreated() override;

  /// Stays locked while there is something to pay.
  void Initialize(BaseObject& target, bool isUnlock, std::shared_ptr<CostData> costs);
  void Unlock();
  bool IsUnlocked() const { return _isUnlocked; }
  virtual void ActivateZone_OnUnlock(std::string) {}

 private:
  bool _isUnlocked = false;
};

class RoomUnlocker : public BaseUnlocker {
 public:
  static void Describe(engine::Fields<RoomUnlocker>& fields) { fields.Inherit<BaseUnlocker>(); }
};

/// A stand.
class StendUnlocker : public BaseUnlocker {
 public:
  static void Describe(engine::Fields<StendUnlocker>& fields) { fields.Inherit<BaseUnlocker>(); }
  void ActivateZone_OnUnlock(std::string id) override;
};

/// A stand was paid.
struct UnlockStendEvent {
  std::string Id;
};

}  // namespace game
