#pragma once

#include <memory>
#include <string>

#include "core/HotelId.h"
#include "engine/data/Fields.h"

namespace game {

/// What has to be reached in a hotel before a feature opens. A ConditionTracker follows it.
struct ConditionInfo {
  HotelId hotel = HotelId::None;

  virtual ~ConditionInfo() = default;
  static void DescribeKinds(engine::KindsFor<std::shared_ptr<ConditionInfo>>& kinds);
};

/// A level of the hotel within its present prestige, counted from 0. After the first prestige it always counts as
/// reached.
struct HotelLevelReachedConditionInfo : ConditionInfo {
  int level = 0;
  static void Describe(engine::Fields<HotelLevelReachedConditionInfo>& fields);
};

/// An object of the hotel is unlocked.
struct ObjectUnlockedConditionInfo : ConditionInfo {
  std::string id;
  static void Describe(engine::Fields<ObjectUnlockedConditionInfo>& fields);
};

/// An object of the hotel has reached this level. After the hotel's first prestige it always counts as reached.
struct UpgradeLevelReachedConditionInfo : ConditionInfo {
  std::string id;
  int level = 0;
  static void Describe(engine::Fields<UpgradeLevelReachedConditionInfo>& fields);
};

}  // namespace game
