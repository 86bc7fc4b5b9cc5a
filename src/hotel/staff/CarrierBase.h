#pragma once

#include <vector>

#include "hotel/BaseObject.h"

namespace game {
class StorageShelf;
class TrashBin;
class ItemsHolderBase;
struct SupplierUpgradeData;
enum class TransferableItemType : int;

class Carrier;
class CrewUpgrader;

/// Where the staff who carry goods wait for work, and the list of places that need a delivery.
class CarrierBase : public BaseObject {
 public:
  using Shelves = std::vector<engine::Ref<StorageShelf>>;

  std::vector<engine::Ref<engine::Node>> waitPoints;  // one for each carrier
  engine::Ref<CrewUpgrader> upgrader;
  engine::Ref<TrashBin> bin;

  static void Describe(engine::Fields<CarrierBase>& fields);

  void AddTarget(ItemsHolderBase& holder);
  void RemoveTarget(const ItemsHolderBase& holder);
  /// The places that this carrier may supply, the one that has waited longest first. Other carriers have the rest.
  std::vector<engine::Ref<ItemsHolderBase>> TargetsFor(const Carrier& carrier) const;
  void Book(const ItemsHolderBase& holder, Carrier& carrier);

  engine::Node& GetWaitPoint(int index) const;
  StorageShelf* FindShelf(TransferableItemType type) const;

 protected:
  /// Brings in the carriers that were hired, to work from these shelves.
  void Open(const Shelves& shelves, const std::vector<SupplierUpgradeData>& levels);

 private:
  struct Target {
    engine::Ref<ItemsHolderBase> holder;
    engine::Ref<Carrier> carrier;  // whoever has taken on this delivery
  };

  std::vector<Target> _targets;
  Shelves _shelves;
};

}  // namespace game
