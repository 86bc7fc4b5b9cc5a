/*
 * Overlays the offers' built-in balance with remote values, then serves lookups by hotel. What the
 * remote side leaves out keeps its present value.
 */
#include "passes/IngameOfferData.h"

#include <algorithm>

#include <stdexcept>

#include "engine/data/Records.h"
#include "startup/HotelsData.h"
#include "startup/TessomGameConfig.h"

namespace passes {

void IngameOfferData::FillRemoteBalance(const engine::OrderedMap<std::string, int>& vipTips,
                                        const startup::HotelsData& hotelsData,
                                        const startup::TessomGameConfig& config) {
  engine::OrderedMap<std::string, int> rewards;
  std::string problem;
  // A balance that can't be parsed throws before anything is changed.
  if (!engine::FromJson(config.softOfferBalance, rewards, &problem)) throw std::runtime_error(problem);
  if (!rewards.IsEmpty()) {
    // The remote table replaces the old one as a whole; levels aren't merged.
    offerRewardByLevel.clear();
    for (const auto& [level, amount] : rewards) {
      // The keys are levels written as text: "3" with 500 becomes level 3 with 500 dollars.
      // `std::stoi` throws when a key doesn't start with a number.
      offerRewardByLevel.push_back({std::stoi(level), {ui::Currency::Dollar, static_cast<float>(amount)}});
    }
  }
  for (IngameOfferInfo& info : ingameOfferInfoByHotel) {
    if (const int* tips = vipTips.Find(std::string(engine::ToName(info.id)))) {
      info.vipTips = {hotelsData.GetCurrencyByHotel(info.id), static_cast<float>(*tips)};
    }
  }
}

const IngameOfferData::IngameOfferInfo* IngameOfferData::FindHotel(startup::HotelId hotel) const {
  const auto found = std::ranges::find(ingameOfferInfoByHotel, hotel, &IngameOfferInfo::id);
  return found == ingameOfferInfoByHotel.end() ? nullptr : &*found;
}

}  // namespace passes
