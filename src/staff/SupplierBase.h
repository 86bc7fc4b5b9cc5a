#pragma once

#include <vector>

#include "hotel/BaseObject.h"

namespace hotel {
class StorageShelf;
}
namespace startup {
class GameSession;
}

namespace staff {

/// The post of a storage room's suppliers.
class SupplierBase : public hotel::BaseObject {
 public:
  static void Describe(engine::Fields<SupplierBase>& fields) { fields.Inherit<BaseObject>(); }
  void Initialize(startup::GameSession&, const std::vector<engine::Ref<hotel::StorageShelf>>&) {}
};

}  // namespace staff
