#pragma once

#include <memory>
#include <vector>

#include "economy/Cost.h"
#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace game {
class BaseObject;

class UnlockZone;

/// Something that can be opened by paying on a zone: lighter than an upgrader, without levels and stars. A derived
/// class has to call `Unlock` when the price is paid.
class BaseUnlocker : public engine::Component {
 public:
  bool isUnlockByDefault = false;
  std::vector<engine::Ref<engine::Node>> openedObjects, toRemoveObjects;
  engine::Ref<UnlockZone> activateZone;

  static void Describe(engine::Fields<BaseUnlocker>& fields);
  void OnCreated() override;

  /// Unlocks at once if `isUnlock`, or if there is nothing to pay.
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

/// Unlocks a stand, and announces it on the hotel's event bus.
class StendUnlocker : public BaseUnlocker {
 public:
  static void Describe(engine::Fields<StendUnlocker>& fields) { fields.Inherit<BaseUnlocker>(); }
  void ActivateZone_OnUnlock(std::string id) override;
};

/// The price of a stand was paid in full.
struct UnlockStendEvent {
  std::string Id;
};

}  // namespace game
