#pragma once

#include "hotel/worlds/WorldCamera.h"
#include "ui/UIEventTimer.h"

namespace game::map {

/// The hotel of the season: open with the time that is left, or asleep in the clouds.
class SpecialMapIsland : public MapClickableItem {
 public:
  static void Describe(engine::Fields<SpecialMapIsland>& fields);
  /// Shows how things stand now.
  void Initialize();

 private:
  engine::Ref<engine::Node> _root, _defaultRoot;
  engine::Ref<engine::Node> _timeRoot, _youAreHereRoot;
  engine::Ref<UIEventTimer> _timer;
};

}  // namespace game::map
