#pragma once

#include "engine/anim/Animator.h"
#include "engine/model/ModelView.h"
#include "engine/physics/Physics.h"
#include "features/live_events/LiveEventsData.h"
#include "features/live_events/hunt/Ways.h"
#include "ui/SoundWrapper.h"

namespace game::live_events {

/// Runs up and down its way until it is caught.
class RunningCreature : public engine::Component {
 public:
  static void Describe(engine::Fields<RunningCreature>& fields);
  void OnUpdate() override;
  void OnDisabled() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

  void Begin(const Creature& look, const game::live_events::Way& way, float share);
  const std::string& WayId() const { return _way.id; }
  /// The player can reach it.
  bool IsInReach() const { return _isInReach && !_isCaught; }
  bool IsCaught() const { return _isCaught; }

  /// It runs quicker, and has a bar above it.
  void SetBeingCaught(bool isBeingCaught);
  /// Adds a part of the time that a catch takes. True when it is caught now.
  bool Catch(float share);
  /// The player has no tool for it.
  void ShowMissingTool();

 private:
  void Run(float metres);
  void BeCaught();
  void ShowBar();
  void FollowSound();

  float _speed = 1.5f;  // metres a second
  engine::Ref<engine::ModelView> _body;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::Node> _ring;  // on the floor, also below one that flies
  engine::PrefabRef _barPrefab, _missingTool;

  game::live_events::Way _way;
  Creature _look;
  std::size_t _next = 0;
  int _step = 1;
  bool _isInReach = false, _isBeingCaught = false, _isCaught = false;
  float _progress = 0;
  engine::Ref<engine::Node> _bar, _bubble;
  engine::Ref<SoundWrapper> _sound;
};

}  // namespace game::live_events
