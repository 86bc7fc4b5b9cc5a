#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "progression/UpgradeEventType.h"

namespace progression {

/// Raises one object of the hotel level by level. So far only what conditions ask of it; buying and showing come with
/// the unlock zones.
class BaseUpgrader : public engine::Component {
 public:
  UpgradeEventType upgradeEventType = UpgradeEventType::None;
  int currentLevel = 0;  // 0 while locked

  /// The new level, and whether it was set without a purchase.
  engine::Event<int, bool> OnItemLevelChanged;
};

}  // namespace progression
