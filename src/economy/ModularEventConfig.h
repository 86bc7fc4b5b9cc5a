#pragma once

#include "economy/Currency.h"
#include "economy/ModularEventType.h"
#include "economy/UpgradeEventType.h"
#include "engine/assets/Assets.h"
#include "engine/base/OrderedMap.h"

namespace game {

/// What the rest of the game needs to know of the live event that runs; the event's own feature knows more.
struct ModularEventConfig {
  ModularEventType type = ModularEventType::None;
  engine::SpriteRef emblem;  // the picture by which players recognise the event
  engine::SpriteRef tool;
  Currency tools = Currency::None;
  Currency victoryPoints = Currency::None;

  // Points for the event's bar.
  engine::OrderedMap<UpgradeEventType, int> pointsOfUpgrades;
  int pointsOfOtherUpgrades = 0;
  int eventPointsCountInOffers = 0;         // for taking a money gift in the hotel
  int levelUpEventPointsCountInOffers = 0;  // for reaching a hotel level

  int GetRewardForUpgradeByType(UpgradeEventType upgrade) const {
    const int* points = pointsOfUpgrades.Find(upgrade);
    return points ? *points : pointsOfOtherUpgrades;
  }
};

}  // namespace game
