#pragma once

#include <functional>

#include "cosmetics/PlayerSkinType.h"
#include "player/TransportType.h"
#include "ui/RewardBase.h"

namespace ui {

/// Makes rewards from what stands in saved records and remote documents.
struct RewardParserUtil {
  using Reward = std::shared_ptr<RewardBase>;

  /// Kinds of other features; set by them.
  static inline std::function<Reward(player::TransportType)> CreateTransportReward;
  static inline std::function<Reward(cosmetics::PlayerSkinType)> CreateSkinReward;
  static inline std::function<Reward(const std::string& bundle)> CreateSkinsBundleReward;

  /// Of the kind that the id names, with a count of 0. None, with a log line, for any other text.
  static Reward GetRewardByStringID(const std::string& id);
  /// By the names of their currencies; throws when one stands there twice.
  static engine::OrderedMap<std::string, Reward> GetBaseRewardFromPrice(const std::vector<Price>& priceList);
};

}  // namespace ui
