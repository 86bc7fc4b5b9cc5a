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

/// Creates visual effects from the prefabs "Vfx/TYPE". They appear some frames later. Except for looping ones, they end
/// by themselves.
class VfxService : public engine::Mortal {
 public:
  using LoadAction = engine::Handler<engine::Node*>;

  /// The root of the open hotel; without it, effects that have no parent aren't played.
  engine::Ref<engine::Node> HotelRoot;

  void PlayVfx(VfxType type, engine::vec3 position, LoadAction loadAction = {});
  /// Creates the effect below a parent, at a position in the world. Nothing appears if the parent is destroyed before
  /// the effect is loaded.
  void PlayVfx(VfxType type, engine::Node& parent, engine::vec3 position, LoadAction loadAction = {});
  void PlayVfx(VfxType type, engine::Node& parent, LoadAction loadAction = {});
  /// The position is relative to the parent.
  void PlayLocalVfx(VfxType type, engine::Node& parent, engine::vec3 localPosition, LoadAction loadAction = {});
};

}  // namespace game
