/*
 * Tells the data reader which fields each kind of condition has, and which name in the data stands
 * for which kind.
 */
#include "economy/ConditionInfo.h"

namespace game {

// The names are part of the data format: renaming one here means changing the data too. A new kind
// of condition must be added here before data can name it.
void ConditionInfo::DescribeKinds(engine::KindsFor<std::shared_ptr<ConditionInfo>>& kinds) {
  kinds.Add<HotelLevelReachedConditionInfo>("HotelLevel")
      .Add<ObjectUnlockedConditionInfo>("ObjectUnlocked")
      .Add<UpgradeLevelReachedConditionInfo>("ObjectLevel");
}

void HotelLevelReachedConditionInfo::Describe(engine::Fields<HotelLevelReachedConditionInfo>& fields) {
  // Each kind lists the inherited `hotel` itself, as the base struct describes no fields.
  fields.Add<&HotelLevelReachedConditionInfo::hotel>("hotel").Add<&HotelLevelReachedConditionInfo::level>("level");
}

void ObjectUnlockedConditionInfo::Describe(engine::Fields<ObjectUnlockedConditionInfo>& fields) {
  fields.Add<&ObjectUnlockedConditionInfo::hotel>("hotel").Add<&ObjectUnlockedConditionInfo::id>("id");
}

void UpgradeLevelReachedConditionInfo::Describe(engine::Fields<UpgradeLevelReachedConditionInfo>& fields) {
  fields.Add<&UpgradeLevelReachedConditionInfo::hotel>("hotel")
      .Add<&UpgradeLevelReachedConditionInfo::id>("id")
      .Add<&UpgradeLevelReachedConditionInfo::level>("level");
}

}  // namespace game
