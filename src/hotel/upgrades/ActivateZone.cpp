/*
 * Turns the presence of characters into a timed activation. The first to enter starts the delay,
 * after which a tween runs the progress to 1 and OnComplete announces it; when the last one
 * leaves, both are stopped. Derived zones override these steps.
 */
#include "hotel/upgrades/ActivateZone.h"

#include <algorithm>

#include "core/Collections.h"
#include "engine/scene/Node.h"
#include "hotel/BaseObject.h"
#include "hotel/upgrades/InteractionWithZone.h"
#include "ui/Feedback.h"

namespace game {

void ActivateZone::Describe(engine::Fields<ActivateZone>& fields) {
  fields.Add<&ActivateZone::isForPlayerOnly>("isForPlayerOnly")
      .Add<&ActivateZone::triggerZone>("triggerZone")
      .Add<&ActivateZone::delay>("delay")
      .Add<&ActivateZone::timeToActivate>("timeToActivate");
}

void ActivateZone::OnCreated() {
  if (!triggerZone) triggerZone = GetNode().Get<engine::Collider>();
  if (triggerZone) triggerZone->SetEnabled(true);
  currentTimeToActivate = timeToActivate;
}

InteractionWithZone* ActivateZone::Admit(const engine::Collider& other) const {
  auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character || character->InteractionIsBlocked()) return nullptr;
  return isForPlayerOnly && !character->IsPlayer() ? nullptr : character;
}

void ActivateZone::OnTriggerEnter(engine::Collider& other) {
  InteractionWithZone* character = Admit(other);
  if (!character) return;
  if (!Contains(characters, engine::Ref(character))) characters.emplace_back(character);
  // Others who join don't restart the delay or the progress.
  if (characters.size() == 1) StartActivate();
  OnZoneEntered.Raise();
}

void ActivateZone::OnTriggerExit(engine::Collider& other) {
  // Doesn't ask Admit: a character who was blocked after entering must still be taken off the
  // list.
  auto* character = other.GetNode().Get<InteractionWithZone>();
  if (!character) return;
  std::erase(characters, engine::Ref(character));
  if (characters.empty()) StopActivate();
}

void ActivateZone::StartActivate() {
  IsActivated = true;
  if (delay <= 0) return Activate();
  _delayTween = engine::CallAfter(*this, delay, [this] { Activate(); }).IgnoreTimeScale();
}

void ActivateZone::Activate() {
  // With progress 0.25 and a rate of 0.5 a second, the remaining 0.75 takes 1.5 seconds.
  const float duration = (1 - progress) / currentTimeToActivate;
  // Written as a negation so that a result that isn't a number also completes at once.
  if (!(duration > 0.0001f)) return OnComplete();
  progressTween = engine::TweenFloat(progress, 1, duration, [this](float now) { OnActivateProgress(now); })
                      .Link(*this)
                      .OnComplete([this] { OnComplete(); });
}

void ActivateZone::OnActivateProgress(float now) { progress = now; }

// The progress is kept, so the next visit goes on from where this one broke off.
void ActivateZone::StopActivate() {
  _delayTween.Kill();
  progressTween.Kill();
  IsActivated = false;
  OnStopActivate.Raise();
}

void ActivateZone::OnComplete() {
  // Reset before the event, so that listeners find the zone ready for another run.
  progress = 0;
  IsActivated = false;
  OnActivated.Raise();
}

void ActivateZone::Pulse() {
  const HapticType pulse = _isStrongPulse ? HapticType::LightImpact : HapticType::Selection;
  // The turn changes only when Vibrate reports success, so a refused pulse doesn't upset the
  // alternation.
  if (Vibrate(pulse)) _isStrongPulse = !_isStrongPulse;
}

std::string ActivateZone::TargetId() const { return linkedObject ? linkedObject->id : std::string(); }

bool ActivateZone::HasPlayer() const {
  return std::ranges::any_of(characters, [](const auto& character) { return character && character->IsPlayer(); });
}

void SimpleInteractiveZone::OnComplete() {
  progress = 0;
  OnActivated.Raise();
}

}  // namespace game
