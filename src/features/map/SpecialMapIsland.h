#pragma once

#include "hotel/worlds/WorldCamera.h"
#include "ui/UIEventTimer.h"

namespace game::map {

/// The hotel of the season on the map: shows how long it stays open, or clouds while there is none.
class SpecialMapIsland : public MapClickableItem {
 public:
  static void Describe(engine::Fields<SpecialMapIsland>& fields);
  /// Shows the season's present state. Call it again when that changes.
  void Initialize();

 private:
  engine::Ref<engine::Node> _root, _defaultRoot;
  engine::Ref<engine::Node> _timeRoot, _youAreHereRoot;
  engine::Ref<UIEventTimer> _timer;
};

}  // namespace game::map
