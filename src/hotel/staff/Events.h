#pragma once

#include "engine/base/Mortal.h"

namespace game {
class Hallway;
}

/// News of hired people on the hotel's bus.
namespace game {

class Cleaner;
class CleanerUpgrader;
class Supplier;
class SupplierUpgrader;

struct BuyCleanerEvent {
  engine::Ref<Cleaner> cleaner;
  engine::Ref<CleanerUpgrader> upgrader;
  engine::Ref<Hallway> parentSection;
};

struct BuySupplierEvent {
  engine::Ref<Supplier> sup;
  engine::Ref<SupplierUpgrader> upgrader;
};

}  // namespace game
