/*
 * Sets up a piece of furniture with its cleaning zone and effects, and switches its animator off
 * and on as an on-screen checker reports it hidden or visible.
 */
#include "hotel/rooms/Furniture.h"

#include "core/ServiceLocator.h"
#include "engine/App.h"
#include "engine/anim/Animator.h"
#include "engine/camera/Camera.h"
#include "hotel/player/IsItemOnScreenChecker.h"
#include "hotel/rooms/CleaningZone.h"

namespace game {

void ItemVfxInfo::Describe(engine::Fields<ItemVfxInfo>& fields) {
  fields.Add<&ItemVfxInfo::item>("item").Add<&ItemVfxInfo::vfxType>("vfxType");
}

void ItemVfxInfo::Play() const {
  if (item) ServiceLocator<VfxService>::GetOrMake().PlayLocalVfx(vfxType, *item, engine::vec3(0));
}

void Furniture::Describe(engine::Fields<Furniture>& fields) {
  fields.Inherit<BaseObject>()
      .Add<&Furniture::activateLevel>("activateLevel")
      .Add<&Furniture::cleaningZone>("cleaningZone")
      .Add<&Furniture::vfxSpots>("vfxSpots");
}

void Furniture::Initialize(engine::Camera* worldCamera) {
  if (cleaningZone) {
    IsInteractive = true;
    cleaningZone->Initialize(worldCamera);
  }
  for (const ItemVfxInfo& spot : vfxSpots) spot.Play();
  _animator = GetNode().GetBelow<engine::Animator>(true);
  if (!_animator) return;
  _checker = GetNode().Add<IsItemOnScreenChecker>();
  _checker->OnVisibleStateChanged.Add(this, &Furniture::Checker_OnVisibleStateChanged);
  // Starts out as visible, so the animator runs and shows the zone's state even without a camera;
  // the check below can then correct this. The zone must be initialized by now.
  Checker_OnVisibleStateChanged(true);
  if (worldCamera) _checker->CheckState(*worldCamera);
}

void Furniture::Deinitialize() {
  if (cleaningZone) cleaningZone->Deinitialize();
  if (!_checker) return;
  _checker->OnVisibleStateChanged.Remove(this, &Furniture::Checker_OnVisibleStateChanged);
  engine::Destroy(*_checker);
  // Cleared so that OnUpdate stops checking and a second call ends early.
  _checker = nullptr;
}

void Furniture::OnEnabled() { Checker_OnVisibleStateChanged(true); }

void Furniture::OnUpdate() {
  _currentCheckTime += engine::App::Get().time.delta;
  // Looks about once a second: with frames of 0.4 s the check comes at 1.2 s, and the extra 0.2 s
  // is dropped.
  if (_currentCheckTime < 1) return;
  _currentCheckTime = 0;
  if (_checker && _animator) _checker->CheckState();
}

void Furniture::Checker_OnVisibleStateChanged(bool isVisible) {
  if (!_animator) return;
  _currentCheckTime = 0;
  _animator->SetEnabled(isVisible);
  // Comes after the animator is enabled, since it loses its state while off.
  if (isVisible && cleaningZone) cleaningZone->ShowState();
}

}  // namespace game
