/*
 * Defines the events that are emitted when a hired worker starts. Each holds the worker and his
 * upgrader; the one for a hallway's cleaner adds the hallway, so that CleaningManager can pair the
 * two.
 */
#pragma once

#include "engine/base/Mortal.h"

namespace game {
class Hallway;
}

/// News of hired people on the hotel's event bus.
namespace game {

class Cleaner;
class CleanerUpgrader;
class Supplier;
class SupplierUpgrader;
class PoolCleaner;
class PoolCleanerUpgrader;
class Waiter;
class WaiterUpgrader;

struct BuyCleanerEvent {
  engine::Ref<Cleaner> cleaner;
  engine::Ref<CleanerUpgrader> upgrader;
  engine::Ref<Hallway> parentSection;
};

struct BuySupplierEvent {
  engine::Ref<Supplier> sup;
  engine::Ref<SupplierUpgrader> upgrader;
};

struct BuyWaiterEvent {
  engine::Ref<Waiter> waiter;
  engine::Ref<WaiterUpgrader> upgrader;
};

struct BuyPoolCleanerEvent {
  engine::Ref<PoolCleaner> cleaner;
  engine::Ref<PoolCleanerUpgrader> upgrader;
};

}  // namespace game
