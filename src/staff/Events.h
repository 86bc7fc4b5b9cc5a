#pragma once

#include "engine/base/Mortal.h"

namespace hotel {
class Hallway;
}

/// News of hired people on the hotel's bus.
namespace staff {

class Cleaner;
class CleanerUpgrader;
class Supplier;
class SupplierUpgrader;

struct BuyCleanerEvent {
  engine::Ref<Cleaner> cleaner;
  engine::Ref<CleanerUpgrader> upgrader;
  engine::Ref<hotel::Hallway> parentSection;
};

struct BuySupplierEvent {
  engine::Ref<Supplier> sup;
  engine::Ref<SupplierUpgrader> upgrader;
};

}  // namespace staff
