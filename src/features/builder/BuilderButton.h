#pragma once

#include "core/GameEventSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "features/builder/Stations.h"
#include "hotel/worlds/WorldAbove.h"

namespace game::builder {

/// The HUD button that leads to the stations, and shows the progress of the open hotel's builds. It appears once a room
/// needs water or electricity, or the player knows a second hotel.
class BuilderButton : public WorldButton {
 public:
  static void Describe(engine::Fields<BuilderButton>& fields);
  void OnCreated() override;
  void OnUpdate() override;

 private:
  void Check();
  void ShowIfNeeded();

  engine::Ref<engine::Node> _progressRoot, _doneRoot;
  engine::Ref<engine::Image> _ring;
  std::optional<Station> _building;  // the station whose progress is shown
  float _untilCheck = 0;
  bool _isKnown = false;
};

}  // namespace game::builder
