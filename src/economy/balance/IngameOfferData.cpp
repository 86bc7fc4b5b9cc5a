#include "economy/balance/IngameOfferData.h"

#include <algorithm>

#include <stdexcept>

#include "economy/balance/HotelsData.h"
#include "economy/balance/TessomGameConfig.h"
#include "engine/data/Records.h"

namespace game {

void IngameOfferData::FillRemoteBalance(const engine::OrderedMap<std::string, int>& vipTips,
                                        const HotelsData& hotelsData, const TessomGameConfig& config) {
  engine::OrderedMap<std::string, int> rewards;
  std::string problem;
  if (!engine::FromJson(config.softOfferBalance, rewards, &problem)) throw std::runtime_error(problem);
  if (!rewards.IsEmpty()) {
    offerRewardByLevel.clear();
    for (const auto& [level, amount] : rewards) {
      offerRewardByLevel.push_back({std::stoi(level), {game::Currency::Dollar, static_cast<float>(amount)}});
    }
  }
  for (IngameOfferInfo& info : ingameOfferInfoByHotel) {
    if (const int* tips = vipTips.Find(std::string(engine::ToName(info.id)))) {
      info.vipTips = {hotelsData.GetCurrencyByHotel(info.id), static_cast<float>(*tips)};
    }
  }
}

const IngameOfferData::IngameOfferInfo* IngameOfferData::FindHotel(HotelId hotel) const {
  const auto found = std::ranges::find(ingameOfferInfoByHotel, hotel, &IngameOfferInfo::id);
  return found == ingameOfferInfoByHotel.end() ? nullptr : &*found;
}

}  // namespace game
