#pragma once

#include "engine/anim/Animator.h"
#include "engine/model/ModelView.h"
#include "engine/physics/Physics.h"
#include "features/live_events/LiveEventsData.h"
#include "features/live_events/hunt/Ways.h"
#include "ui/SoundWrapper.h"

namespace game::live_events {

/// A creature that runs back and forth on its way through the hotel until it is caught.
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

  /// While it is being caught, it runs quicker and has a bar above it.
  void SetBeingCaught(bool isBeingCaught);
  /// Adds `share` of the time that a catch takes. True when the creature is caught now.
  bool Catch(float share);
  /// Shows above the creature that the player has no tool to catch it.
  void ShowMissingTool();

 private:
  void Run(float metres);
  void BeCaught();
  void ShowBar();
  void FollowSound();

  float _speed = 1.5f;  // metres a second
  engine::Ref<engine::ModelView> _body;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::Node> _ring;  // on the floor, also below a creature that flies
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
