#pragma once

#include <vector>

#include "hotel/BaseObject.h"
#include "ui/VfxService.h"

namespace engine {
class Animator;
class Camera;
}  // namespace engine
namespace game {
class IsItemOnScreenChecker;

class CleaningZone;

/// An effect, and the node at which it plays.
struct ItemVfxInfo {
  engine::Ref<engine::Node> item;
  VfxType vfxType = VfxType::None;
  static void Describe(engine::Fields<ItemVfxInfo>& fields);
  void Play() const;
};

/// A piece of furniture; one that guests soil has a cleaning zone. Its animation stops while it is off screen.
class Furniture : public BaseObject {
 public:
  int activateLevel = 0;  // level of the room from which `UpdateActive` shows it; 0: always
  engine::Ref<CleaningZone> cleaningZone;
  std::vector<ItemVfxInfo> vfxSpots;
  bool IsInteractive = false;

  static void Describe(engine::Fields<Furniture>& fields);
  void OnEnabled() override;
  void OnUpdate() override;

  void Initialize(engine::Camera* worldCamera);
  void Deinitialize();
  void UpdateActive(int upgradeLevel) { GetNode().SetActive(activateLevel == 0 || upgradeLevel >= activateLevel); }
  virtual void Checker_OnVisibleStateChanged(bool isVisible);

 private:
  engine::Ref<IsItemOnScreenChecker> _checker;
  engine::Ref<engine::Animator> _animator;
  float _currentCheckTime = 0;
};

class Bed : public Furniture {
 public:
  engine::Ref<engine::Node> blanket;  // over whoever sleeps in it
  static void Describe(engine::Fields<Bed>& fields) { fields.Inherit<Furniture>().Add<&Bed::blanket>("blanket"); }
};

}  // namespace game
