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
  float timeToActivate = 1;              // not a time but a rate: progress a second
  engine::Ref<BaseObject> linkedObject;  // what the zone belongs to, if anything
  bool IsActivated = false;

  engine::Event<> OnActivated;  // the progress has reached 1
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
  /// The character that came in; null when it may not use the zone.
  InteractionWithZone* Admit(const engine::Collider& other) const;
  /// Vibrates once, strongly and weakly by turns. Called again and again while something is being done.
  void Pulse();

  std::vector<engine::Ref<InteractionWithZone>> characters;  // inside, in the order in which they came
  float currentTimeToActivate = 1;
  float progress = 0;
  engine::Tween progressTween;

 private:
  engine::Tween _delayTween;
  bool _isStrongPulse = false;  // the next vibration is a strong one
};

/// Raises `OnActivated` when its progress is full; `IsActivated` stays true until everybody has left.
class SimpleInteractiveZone : public ActivateZone {
 public:
  static void Describe(engine::Fields<SimpleInteractiveZone>& fields) { fields.Inherit<ActivateZone>(); }
  void OnComplete() override;
};

}  // namespace game
