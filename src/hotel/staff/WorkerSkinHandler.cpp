/*
 * Swaps a worker's look by level and puts skates on the look that is worn. A level change
 * schedules `Wear`, which shows the skin, reapplies the skates and hands the skin to the movement
 * animator. Whether skates are worn is kept in a flag, so it outlasts a change of skin.
 */
#include "hotel/staff/WorkerSkinHandler.h"

#include <algorithm>

#include "core/ServiceLocator.h"
#include "engine/anim/Animator.h"
#include "engine/tween/Tween.h"
#include "hotel/player/BaseMovementAnimator.h"
#include "ui/VfxService.h"

namespace game {

namespace {

constexpr float kSkatesHeight = 0.15f;

void ShowRollersBelow(const engine::Node& node, bool areWorn) {
  for (const auto& child : node.Children()) {
    if (child->Name().find("Roller") != std::string::npos) child->SetActive(areWorn);
    ShowRollersBelow(*child, areWorn);
  }
}

}  // namespace

void WorkerSkinHandler::Describe(engine::Fields<WorkerSkinHandler>& fields) {
  fields.Add<&WorkerSkinHandler::skins>("skins").Required();
  fields.Add<&WorkerSkinHandler::animator>("animator").Add<&WorkerSkinHandler::rollersVfxRoot>("rollersVfxRoot");
}

void WorkerSkinHandler::UpdateLevel(int currentLevel, bool useVfx) {
  if (useVfx) {
    ServiceLocator<VfxService>::GetOrMake().PlayLocalVfx(VfxType::WorkerUpgrade, GetNode(), engine::vec3(0));
  }
  // Levels count from 1 and skins from 0: with three skins, level 2 gives index 1, and level 5 is
  // held at 2.
  const int index = std::clamp(currentLevel - 1, 0, static_cast<int>(skins.size()) - 1);
  engine::CallAfter(*this, useVfx ? 0.3f : 0, [this, index] { Wear(index); }).IgnoreTimeScale();
}

void WorkerSkinHandler::Wear(int index) {
  if (_currentSkin != skins[index]) {
    _currentSkin = skins[index];
    // Read only when the skin changes. With skates on, the same skin already stands higher, and
    // reading it again would add the lift twice.
    _animatorPositionY = _currentSkin->GetNode().LocalPosition().y;
  }
  _currentSkin->GetNode().SetActive(true);
  SetWearingRollers(_isWearingRollers);
  animator->UpdateAnimator(_currentSkin.Get());
  for (const auto& skin : skins) {
    if (skin != _currentSkin) skin->GetNode().SetActive(false);
  }
}

void WorkerSkinHandler::SetWearingRollers(bool isWearing) {
  _isWearingRollers = isWearing;
  // Before the first skin is worn, only the flag is kept; `Wear` applies it later.
  if (!_currentSkin) return;
  engine::Node& skin = _currentSkin->GetNode();
  ShowRollersBelow(skin, isWearing);
  engine::vec3 place = skin.LocalPosition();
  place.y = _animatorPositionY + (isWearing ? kSkatesHeight : 0);
  skin.SetLocalPosition(place);
  if (isWearing) return ShowRollersVfx();
  if (_vfx) engine::Destroy(*_vfx);
  _vfx = nullptr;
}

void WorkerSkinHandler::ShowRollersVfx() {
  // The effect arrives through a handler, so the flag stops a repeated call from ordering a second
  // one meanwhile.
  if (_vfx || _isVfxOnItsWay || !rollersVfxRoot) return;
  _isVfxOnItsWay = true;
  ServiceLocator<VfxService>::GetOrMake().PlayLocalVfx(
      VfxType::VfxWorkerReactive, *rollersVfxRoot, engine::vec3(0),
      engine::Handler<engine::Node*>(*this, [this](engine::Node* made) {
        _isVfxOnItsWay = false;
        _vfx = made;
        // The skates may have come off while the effect was on its way; this call then destroys
        // it.
        if (!_isWearingRollers) SetWearingRollers(false);
      }));
}

}  // namespace game
