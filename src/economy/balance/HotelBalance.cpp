#include "economy/balance/HotelBalance.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/data/ConfigTypes.h"

namespace game {

namespace {

std::string KeyOf(HotelId hotel) { return fmt::format("{}/Balance", engine::ToName(hotel)); }

}  // namespace

void HotelBalance::Describe(engine::Fields<HotelBalance>& fields) {
  fields.Add<&HotelBalance::levels>("levels")
      .Add<&HotelBalance::prestige>("prestige")
      .Add<&HotelBalance::rooms>("rooms")
      .Add<&HotelBalance::services>("services")
      .Add<&HotelBalance::wish>("wish")
      .Add<&HotelBalance::vipTips>("vipTips")
      .Add<&HotelBalance::billValue>("billValue")
      .Add<&HotelBalance::stars>("stars")
      .Add<&HotelBalance::passiveIncome>("passiveIncome")
      .Add<&HotelBalance::incomeUpgrades>("incomeUpgrades")
      .Add<&HotelBalance::cleaners>("cleaners")
      .Add<&HotelBalance::suppliers>("suppliers")
      .Add<&HotelBalance::waiters>("waiters")
      .Add<&HotelBalance::objects>("objects");
}

const HotelBalance::Object* HotelBalance::Find(std::string_view id) const {
  const auto found = std::ranges::find(objects, id, &Object::id);
  return found == objects.end() ? nullptr : &*found;
}

const HotelBalance::Service* HotelBalance::FindService(UpgradeEventType kind) const {
  const auto found = std::ranges::find(services, kind, &Service::kind);
  return found == services.end() ? nullptr : &*found;
}

const std::vector<HotelId>& HotelsInOrder() {
  using enum HotelId;
  static const std::vector hotels = {Hotel_1, Hotel_2, Hotel_3, Hotel_4,  Hotel_6, Hotel_Halloween,
                                     Hotel_7, Hotel_8, Hotel_9, Hotel_10, Hotel_11};
  return hotels;
}

void RegisterHotelBalances() {
  for (const HotelId hotel : HotelsInOrder()) engine::RegisterConfig<HotelBalance>(KeyOf(hotel));
}

const HotelBalance& BalanceOf(HotelId hotel) {
  static std::map<HotelId, HotelBalance> balances;
  const auto [entry, isNew] = balances.try_emplace(hotel);
  if (isNew) engine::App::Get().assets.Read(KeyOf(hotel), entry->second);
  return entry->second;
}

}  // namespace game
