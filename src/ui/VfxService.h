#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Event.h"
#include "engine/scene/Node.h"

namespace game {

// clang-format off
#define UI_EFFECTS(X)                                                                                                \
  X(None, 0) X(WorkerUpgrade, 1) X(VfxWorkerReactive, 2) X(VfxPlayerSwitch, 3) X(StarsPoof, 4)                       \
  X(WaterDripDynamicSharp, 5) X(WaterfallSharp, 6) X(WaterGeysirSharp, 7) X(VfxSleepingZzZ, 8) X(VfxFireChimney, 9)  \
  X(VfxChimneySmoke, 10) X(SmokeExplosionGlobalMapBig, 11) X(SmokeExplosionGlobalMapSmall, 12) X(GemShatterVfx, 13)  \
  X(PlayerUpgradeStageCompleted, 14) X(PlayerUpgradeAbilityStageCompleted, 15)
ENGINE_ENUM(VfxType, UI_EFFECTS)
// clang-format on

/// Creates effects: the prefab "Vfx/" and the name of the type. They arrive some frames later, and end by themselves.
class VfxService : public engine::Mortal {
 public:
  using LoadAction = engine::Handler<engine::Node*>;

  /// The root of the open hotel; without one nothing is played at a mere place.
  engine::Ref<engine::Node> HotelRoot;

  void PlayVfx(VfxType type, engine::vec3 position, LoadAction loadAction = {});
  /// Below a parent, at a place in the world. Nothing remains when the parent is gone before the effect is loaded.
  void PlayVfx(VfxType type, engine::Node& parent, engine::vec3 position, LoadAction loadAction = {});
  void PlayVfx(VfxType type, engine::Node& parent, LoadAction loadAction = {});
  /// The place is seen from the parent.
  void PlayLocalVfx(VfxType type, engine::Node& parent, engine::vec3 localPosition, LoadAction loadAction = {});
};

}  // namespace game
