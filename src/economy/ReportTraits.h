#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace game {

/// What only one feature knows of the player, for the description that ends each report. It says so in `Register`;
/// without the feature, nobody does.
struct ReportTraits {
  struct Opening {
    bool isActive = false;
    int number = 0;  // how many there were, with this one
    int stage = 0;   // that the player works for, counted from 1
  };
  static inline std::function<std::optional<Opening>()> grandOpening;

  /// The packs of hotel money for sale now, by their size: money, tickets, price in gems, discount in percent.
  static inline std::function<engine::OrderedMap<std::string, std::vector<int>>()> softOffers;
};

}  // namespace game
