#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Node.h"

namespace engine {
class Animator;
}
namespace game {
class BaseMovementAnimator;

/// Dresses somebody hired: one look for each level of training, and roller skates while a boost makes all staff faster.
class WorkerSkinHandler : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Animator>> skins;  // level 1 first; further levels keep the last one
  engine::Ref<BaseMovementAnimator> animator;
  engine::Ref<engine::Node> rollersVfxRoot;

  static void Describe(engine::Fields<WorkerSkinHandler>& fields);

  /// The skin changes just after this call, never during it; with the effect, 0.3 seconds later.
  void UpdateLevel(int currentLevel, bool useVfx);
  void SetWearingRollers(bool isWearing);

 private:
  void Wear(int index);
  void ShowRollersVfx();

  engine::Ref<engine::Animator> _currentSkin;
  float _animatorPositionY = 0;  // the skin's height without skates
  engine::Ref<engine::Node> _vfx;
  bool _isWearingRollers = false;
  bool _isVfxOnItsWay = false;
};

}  // namespace game
