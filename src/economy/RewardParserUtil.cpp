/*
 * Turns ids and price lists into reward objects. An id is tried against one kind after another,
 * and the first match wins; vehicles, skins and bundles are made by functions that their features
 * set.
 */
#include "economy/RewardParserUtil.h"

#include "engine/base/Log.h"

namespace game {

RewardParserUtil::Reward RewardParserUtil::GetRewardByStringID(const std::string& id) {
  if (const auto currency = engine::FromName<Currency>(id)) return std::make_shared<RewardCurrency>(*currency, 0.0f);
  // While the feature hasn't set its function, a vehicle's name falls through to the checks below,
  // and so does a skin's.
  if (const auto vehicle = engine::FromName<TransportType>(id); vehicle && CreateTransportReward) {
    return CreateTransportReward(*vehicle);
  }
  if (const auto skin = engine::FromName<PlayerSkinType>(id); skin && CreateSkinReward) {
    return CreateSkinReward(*skin);
  }
  if (id == "NoAds") return std::make_shared<RewardNoAds>();
  if (id == "Premium") return std::make_shared<RewardPremiumCharacters>();
  const auto track = engine::FromName<game::BattlePassTrack>(id);
  if (track && *track != game::BattlePassTrack::None) return std::make_shared<RewardBattlePassTrack>(*track);
  if (Reward bundle = CreateSkinsBundleReward ? CreateSkinsBundleReward(id) : nullptr) return bundle;
  engine::LogError("Can't parse Reward with key: {}", id);
  return nullptr;
}

engine::OrderedMap<std::string, RewardParserUtil::Reward> RewardParserUtil::GetBaseRewardFromPrice(
    const std::vector<Price>& priceList) {
  engine::OrderedMap<std::string, Reward> rewards;
  for (const Price& price : priceList) {
    // The lookup creates an empty pointer for a new currency, so one that is already filled means
    // a repeated currency.
    Reward& reward = rewards[std::string(engine::ToName(price.currency))];
    if (reward) throw std::invalid_argument(price.ToString() + " stands there twice");
    reward = std::make_shared<RewardCurrency>(price.currency, price.value);
  }
  return rewards;
}

}  // namespace game
