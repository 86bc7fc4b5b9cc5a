#pragma once

#include <functional>

#include "economy/PlayerSkinType.h"
#include "economy/RewardBase.h"
#include "economy/TransportType.h"

namespace game {

/// Makes rewards from what stands in saved records and remote documents.
struct RewardParserUtil {
  using Reward = std::shared_ptr<RewardBase>;

  /// Kinds of other features; set by them.
  static inline std::function<Reward(TransportType)> CreateTransportReward;
  static inline std::function<Reward(PlayerSkinType)> CreateSkinReward;
  static inline std::function<Reward(const std::string& bundle)> CreateSkinsBundleReward;

  /// Of the kind that the id names, with a count of 0. None, with a log line, for any other text.
  static Reward GetRewardByStringID(const std::string& id);
  /// By the names of their currencies; throws when one stands there twice.
  static engine::OrderedMap<std::string, Reward> GetBaseRewardFromPrice(const std::vector<Price>& priceList);
};

}  // namespace game
