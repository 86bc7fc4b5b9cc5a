#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/physics/Physics.h"
#include "engine/tween/Tween.h"

namespace game {
class BaseObject;

class InteractionWithZone;

/// An area of the floor that does something once somebody has stood on it: it waits for `delay`, then its progress runs
/// to 1. Base of all such zones.
class ActivateZone : public engine::Component {
 public:
  bool isForPlayerOnly = false;
  engine::Ref<engine::Collider> triggerZone;
  float delay = 1;                       // real seconds
  float timeToActivate = 1;              // a pace: progress a second
  engine::Ref<BaseObject> linkedObject;  // what the zone belongs to, if anything
  bool IsActivated = false;

  engine::Event<> OnActivated;  // complete
  engine::Event<> OnStopActivate;
  engine::Event<> OnZoneEntered;

  static void Describe(engine::Fields<ActivateZone>& fields);

  void OnCreated() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  virtual void StartActivate();
  virtual void StopActivate();
  virtual void Activate();
  virtual void OnActivateProgress(float progress);
  virtual void OnComplete();

  std::string TargetId() const;
  bool HasPlayer() const;
  int CharactersCount() const { return static_cast<int>(characters.size()); }
  const std::vector<engine::Ref<InteractionWithZone>>& Characters() const { return characters; }

 protected:
  /// Who came in, when the zone lets them use it.
  InteractionWithZone* Admit(const engine::Collider& other) const;
  /// The finger feels that something is being done: strong and weak in turns.
  void Pulse();

  std::vector<engine::Ref<InteractionWithZone>> characters;  // inside, in the order in which they came
  float currentTimeToActivate = 1;
  float progress = 0;
  engine::Tween progressTween;

 private:
  engine::Tween _delayTween;
  bool _isStrongPulse = false;  // the next one
};

/// Fires whenever its progress is full, and reads as activated as long as somebody stays.
class SimpleInteractiveZone : public ActivateZone {
 public:
  static void Describe(engine::Fields<SimpleInteractiveZone>& fields) { fields.Inherit<ActivateZone>(); }
  void OnComplete() override;
};

}  // namespace game
