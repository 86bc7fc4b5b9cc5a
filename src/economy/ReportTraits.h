#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace game {

/// Facts about the player that only a single feature knows. Most reports end with a description of the player, which
/// contains some or all of them. The feature sets these functions in `Register`; without the feature they stay empty.
struct ReportTraits {
  struct Opening {
    bool isActive = false;
    int number = 0;  // how many openings there were, including this one
    int stage = 0;   // the stage that the player is working on, counted from 1
  };
  static inline std::function<std::optional<Opening>()> grandOpening;

  /// The packs of hotel money for sale now, by size. Each lists its money, tickets, price in gems before the discount,
  /// and discount in percent.
  static inline std::function<engine::OrderedMap<std::string, std::vector<int>>()> softOffers;
};

}  // namespace game
