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

/// The post of people who carry goods, and the list of who waits for them.
class CarrierBase : public BaseObject {
 public:
  using Shelves = std::vector<engine::Ref<StorageShelf>>;

  std::vector<engine::Ref<engine::Node>> waitPoints;  // one for each of them
  engine::Ref<CrewUpgrader> upgrader;
  engine::Ref<TrashBin> bin;

  static void Describe(engine::Fields<CarrierBase>& fields);

  void AddTarget(ItemsHolderBase& holder);
  void RemoveTarget(const ItemsHolderBase& holder);
  /// What this one may look after, first come first served; the rest is taken by others.
  std::vector<engine::Ref<ItemsHolderBase>> TargetsFor(const Carrier& carrier) const;
  void Book(const ItemsHolderBase& holder, Carrier& carrier);

  engine::Node& GetWaitPoint(int index) const;
  StorageShelf* FindShelf(TransferableItemType type) const;

 protected:
  /// Brings in who was hired, to work from these shelves.
  void Open(const Shelves& shelves, const std::vector<SupplierUpgradeData>& levels);

 private:
  struct Target {
    engine::Ref<ItemsHolderBase> holder;
    engine::Ref<Carrier> carrier;  // who has taken it on
  };

  std::vector<Target> _targets;
  Shelves _shelves;
};

}  // namespace game
