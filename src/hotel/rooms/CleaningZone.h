#pragma once

#include <memory>
#include <vector>

#include "core/AnimatorParameter.h"
#include "core/State.h"
#include "engine/camera/Camera.h"
#include "hotel/rooms/Furniture.h"
#include "hotel/upgrades/ActivateZone.h"

namespace game {
class GameSession;
class Indicator;
class SoundWrapper;

class Apartment;

/// A spot that guests soil, and where the player or a cleaner stands to clean it. Nothing happens on a clean one.
class CleaningZone : public ActivateZone {
 public:
  enum class FurnitureState { Ready, Dirty, Cleaning };

  engine::Ref<engine::Animator> animator;  // shows the dirt
  engine::Ref<engine::Node> targetPoint;   // where a cleaner stands
  engine::Ref<engine::Node> clearIndicatorRoot;
  engine::Ref<engine::Node> fx;
  bool IsBlocked = false;  // stays clean

  engine::Event<CleaningZone&, FurnitureState> OnStateChanged;

  CleaningZone();
  static void Describe(engine::Fields<CleaningZone>& fields);
  void OnTriggerStay(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnDestroyed() override;
  void StartActivate() override;
  void StopActivate() override;
  void Activate() override;
  void OnActivateProgress(float progress) override;
  void OnComplete() override;

  void Initialize(engine::Camera* worldCamera);
  void Deinitialize();

  FurnitureState CurrentState() const { return _state.CurrentState(); }
  bool IsReady() const { return CurrentState() == FurnitureState::Ready; }
  engine::vec3 TargetPoint() const { return (targetPoint ? *targetPoint : GetNode()).Position(); }
  game::Apartment* Apartment() const { return _apartment.Get(); }

  void SetDirty();
  void SetCleaning() { _state.SetState(FurnitureState::Cleaning); }
  void ForceSetClean() { _state.SetState(FurnitureState::Ready); }
  /// Sets the animator's state again, which it loses while it is switched off.
  void ShowState();

 protected:
  virtual void State_onChangeState(FurnitureState previous, FurnitureState current);

 private:
  void LoadIndicator();
  void EndPlayersWork();
  void ShowIndicator();

  game::State<FurnitureState> _state;
  std::unique_ptr<AnimatorBoolParameter> _isDirtyAnim;
  engine::Ref<Indicator> _cleanIndicator;
  engine::Ref<GameSession> _session;
  engine::Ref<game::Apartment> _apartment;
  engine::Ref<SoundWrapper> _progressSound;
  engine::Ref<engine::Camera> _worldCamera;
  bool _wasIndicatorLoaded = false;
  bool _isActivatedByChar = false;
};

/// Also shows effects at other nodes while it is dirty.
class CleaningZoneWithVfx : public CleaningZone {
 public:
  std::vector<ItemVfxInfo> additionalDirtyItems;
  static void Describe(engine::Fields<CleaningZoneWithVfx>& fields);

 protected:
  void State_onChangeState(FurnitureState previous, FurnitureState current) override;

 private:
  std::vector<engine::Ref<engine::Node>> _dirtyVfx;
};

/// A spot was cleaned.
struct ClearedZoneEvent {
  engine::Ref<CleaningZone> Zone;
};

}  // namespace game
