#pragma once

#include <string>
#include <vector>

#include "core/HotelId.h"
#include "core/Saved.h"
#include "engine/base/OrderedMap.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

namespace game {
class BaseUpgrader;
class IEvent;

/// The hotels that the player already had when zones began to ask for carried items.
struct ResourcesZoneUnlockSharedSaves {
  static const Saved<std::string> HotelsWithBaseResourcesDiscount;
  static std::vector<HotelId> GetHotelsWithBaseResourcesDiscount();
};

/// Lowers prices for players who had hotels before zones began to ask for carried items. In those hotels, the zones
/// that are already for sale ask for fewer items (only once). So do the next few zones to be revealed in any hotel,
/// each with a smaller reduction; after these, nothing is reduced any more.
class ResourcesPriceDiscountHandler : public engine::Component {
 public:
  static void Describe(engine::Fields<ResourcesPriceDiscountHandler>&) {}
  /// Call each time a hotel opens, when its upgraders have been initialised.
  void Initialize(HotelId hotel, const std::vector<engine::Ref<BaseUpgrader>>& upgraders);

 private:
  void FillInitialHotels() const;
  void LoadData();
  void SaveData() const;
  bool CheckAllDiscountsApplied() const;
  bool WasReduced(const BaseUpgrader& upgrader) const;
  void CheckUnlockedUpgraders(HotelId hotel, const std::vector<engine::Ref<BaseUpgrader>>& upgraders);
  void Events_Listener(const IEvent& evt);
  void ApplyDiscount(BaseUpgrader& upgrader, float factor) const;

  std::vector<HotelId> _hotelsToCheckBaseDiscounts;
  engine::OrderedMap<std::string, std::vector<std::string>> _discountedPricesByHotelFirst;
  std::vector<std::string> _discountedPricesRest;
};

}  // namespace game
