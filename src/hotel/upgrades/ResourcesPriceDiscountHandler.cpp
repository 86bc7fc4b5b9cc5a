/*
 * Reduces the number of carried items that zones ask for, in two ways. Zones already for sale when
 * a qualifying hotel opens share the first factor of resourcesPricesDiscounts and are recorded by
 * hotel. Zones revealed later take the following factors one by one, so the length of their record
 * is also the position in the factor list. Initialize loads both records before it checks or
 * reduces anything, and both ways end in ApplyDiscount and SaveData.
 */
#include "hotel/upgrades/ResourcesPriceDiscountHandler.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/GameEventSystem.h"
#include "core/ServiceLocator.h"
#include "economy/balance/ItemsTransferData.h"
#include "economy/balance/TessomGameConfig.h"
#include "economy/progress/GameData.h"
#include "engine/base/Log.h"
#include "hotel/upgrades/UnlockZone.h"
#include "hotel/upgrades/UpgradeEvents.h"

namespace game {

namespace {

const Saved<std::string> kDiscountedResourcesPrices{"DiscountedResourcesPrices"};

template <class T>
T ReadOr(const std::string& text, T value, std::string_view problemText) {
  std::string problem;
  if (!text.empty() && !engine::FromJson(text, value, &problem)) engine::LogError("{}: {}", problemText, problem);
  return value;
}

bool AsksForItems(const BaseUpgrader& upgrader) {
  const auto cost = upgrader.NextUpgradeCost();
  return cost && !cost->IsZeroResources();
}

}  // namespace

const Saved<std::string> ResourcesZoneUnlockSharedSaves::HotelsWithBaseResourcesDiscount{
    "HotelsWithBaseResourcesDiscount"};

std::vector<HotelId> ResourcesZoneUnlockSharedSaves::GetHotelsWithBaseResourcesDiscount() {
  std::vector<HotelId> hotels;
  const auto numbers =
      ReadOr(HotelsWithBaseResourcesDiscount.Get(), std::vector<int>(), "problem with saved hotels with base discount");
  for (const int number : numbers) hotels.push_back(static_cast<HotelId>(number));
  return hotels;
}

void ResourcesPriceDiscountHandler::Initialize(HotelId hotel, const std::vector<engine::Ref<BaseUpgrader>>& upgraders) {
  if (Remote().enableResourcesZoneUnlock == 0) return;
  // Empty text means not decided yet. FillInitialHotels saves JSON even for an empty list, so it
  // isn't run again, and LoadData must come after it to see the result.
  if (ResourcesZoneUnlockSharedSaves::HotelsWithBaseResourcesDiscount.Get().empty()) FillInitialHotels();
  LoadData();
  if (CheckAllDiscountsApplied()) return;
  CheckUnlockedUpgraders(hotel, upgraders);
  The<GameEventSystem>().Listener.Add(this, &ResourcesPriceDiscountHandler::Events_Listener);
}

/// Decided once: a new player knows no other prices, and gets no discount.
void ResourcesPriceDiscountHandler::FillInitialHotels() const {
  const GameData& game = The<GameData>();
  std::vector<int> hotels;
  for (const HotelId hotel : game.GetUnlockedHotels()) hotels.push_back(static_cast<int>(hotel));
  // One hotel at level 1 clears the list; one hotel at level 2, or two hotels, keeps it.
  if (hotels.size() <= 1 && game.GetHotelLevel(HotelId::Hotel_1, true) <= 1) hotels.clear();
  ResourcesZoneUnlockSharedSaves::HotelsWithBaseResourcesDiscount.Set(engine::ToJson(hotels));
}

void ResourcesPriceDiscountHandler::LoadData() {
  _hotelsToCheckBaseDiscounts = ResourcesZoneUnlockSharedSaves::GetHotelsWithBaseResourcesDiscount();
  const std::string saved = kDiscountedResourcesPrices.Get();
  // Without a '|' the border is the end of the text, and the second part stays empty. Ids in the
  // first part must not contain '|', or the split falls in the wrong place.
  const std::size_t border = std::min(saved.find('|'), saved.size());
  constexpr std::string_view kProblem = "problem with saved resources discounts";
  _discountedPricesByHotelFirst = ReadOr(saved.substr(0, border), decltype(_discountedPricesByHotelFirst)(), kProblem);
  const std::string rest = border < saved.size() ? saved.substr(border + 1) : "";
  _discountedPricesRest = ReadOr(rest, std::vector<std::string>(), kProblem);
}

void ResourcesPriceDiscountHandler::SaveData() const {
  kDiscountedResourcesPrices.Set(engine::ToJson(_discountedPricesByHotelFirst) + "|" +
                                 engine::ToJson(_discountedPricesRest));
}

bool ResourcesPriceDiscountHandler::CheckAllDiscountsApplied() const {
  const std::size_t factors = std::max<std::size_t>(The<ItemsTransferData>().resourcesPricesDiscounts.size(), 1);
  // The second record doesn't count the first factor, hence the + 1: with 4 factors, 3 revealed
  // zones end it. With one factor or none it is over at once, which keeps front() and the index in
  // Events_Listener in range.
  return _discountedPricesRest.size() + 1 >= factors || _hotelsToCheckBaseDiscounts.empty();
}

bool ResourcesPriceDiscountHandler::WasReduced(const BaseUpgrader& upgrader) const {
  return Contains(_discountedPricesRest, upgrader.Id());
}

void ResourcesPriceDiscountHandler::CheckUnlockedUpgraders(HotelId hotel,
                                                           const std::vector<engine::Ref<BaseUpgrader>>& upgraders) {
  const std::string name(engine::ToName(hotel));
  const bool qualifies = Contains(_hotelsToCheckBaseDiscounts, hotel);
  if (!qualifies || _discountedPricesByHotelFirst.Contains(name)) return;
  // The entry is made even if no zone fits, and it is what stops a second pass over this hotel.
  auto& zones = _discountedPricesByHotelFirst[name];
  for (const auto& upgrader : upgraders) {
    if (!upgrader || !upgrader->CanUpgrade() || !AsksForItems(*upgrader) || WasReduced(*upgrader)) continue;
    zones.push_back(upgrader->Id());
    ApplyDiscount(*upgrader, The<ItemsTransferData>().resourcesPricesDiscounts.front());
  }
  SaveData();
}

void ResourcesPriceDiscountHandler::Events_Listener(const IEvent& evt) {
  const auto* revealed = evt.As<ItemUpgradeUnlockedEvent>();
  if (!revealed || !revealed->upgrader || !AsksForItems(*revealed->upgrader) || CheckAllDiscountsApplied()) return;
  if (WasReduced(*revealed->upgrader)) return;
  // The id is pushed only after this, since the record's size picks the factor: index 1 for the
  // first revealed zone, 2 for the second.
  ApplyDiscount(*revealed->upgrader,
                The<ItemsTransferData>().resourcesPricesDiscounts[_discountedPricesRest.size() + 1]);
  _discountedPricesRest.push_back(revealed->upgrader->Id());
  SaveData();
}

void ResourcesPriceDiscountHandler::ApplyDiscount(BaseUpgrader& upgrader, float factor) const {
  // Both callers have checked AsksForItems, so there is a cost here.
  const auto cost = upgrader.NextUpgradeCost();
  const int least = The<ItemsTransferData>().minPiceInResources;
  std::vector<TransferableItemSet> items = cost->transferItems;
  for (TransferableItemSet& item : items) {
    const int reduced = static_cast<int>(engine::RoundHalfEven(factor * static_cast<float>(item.value)));
    // With a factor of 0.5 and a least of 3, 10 items become 5, 4 become 3, and 2 stay 2.
    item.value = std::max(reduced, std::min(least, item.value));
  }
  if (upgrader.PriceZone()) upgrader.PriceZone()->ForceSetResourcesValue(items);
}

}  // namespace game
