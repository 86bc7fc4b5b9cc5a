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

/// The hotels whose players had come far before zones began to ask for carried items.
struct ResourcesZoneUnlockSharedSaves {
  static const Saved<std::string> HotelsWithBaseResourcesDiscount;
  static std::vector<HotelId> GetHotelsWithBaseResourcesDiscount();
};

/// Eases the new prices for those players: each zone that stands open gets one reduction, the next few that are revealed
/// one each, less and less.
class ResourcesPriceDiscountHandler : public engine::Component {
 public:
  static void Describe(engine::Fields<ResourcesPriceDiscountHandler>&) {}
  /// For a hotel that has just been set up.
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
