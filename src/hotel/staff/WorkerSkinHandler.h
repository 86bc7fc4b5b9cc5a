#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace engine {
class Animator;
}
namespace game {
class BaseMovementAnimator;

/// Dresses somebody hired: one look for each level, and roller skates while all staff is in a hurry.
class WorkerSkinHandler : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Animator>> skins;  // level 1 first; the last one stays
  engine::Ref<BaseMovementAnimator> animator;
  engine::Ref<engine::Node> rollersVfxRoot;

  static void Describe(engine::Fields<WorkerSkinHandler>& fields);

  /// Never changes inside the call; with the effect a moment later.
  void UpdateLevel(int currentLevel, bool useVfx);
  void SetWearingRollers(bool isWearing);

 private:
  void Wear(int index);
  void ShowRollersVfx();

  engine::Ref<engine::Animator> _currentSkin;
  float _animatorPositionY = 0;  // of the skin without skates
  engine::Ref<engine::Node> _vfx;
  bool _isWearingRollers = false;
  bool _isVfxOnItsWay = false;
};

}  // namespace game
