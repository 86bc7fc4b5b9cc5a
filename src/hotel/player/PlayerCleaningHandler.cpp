/*
 * Keeps a list of the targets being cleaned and derives the rest from it: the cleaning animation
 * runs while the list has entries, and each entry owns at most one copy of the effect. Copies load
 * asynchronously, so ShowVfx checks the list again when one arrives.
 */
#include "hotel/player/PlayerCleaningHandler.h"

#include <algorithm>

#include "core/Collections.h"
#include "engine/App.h"
#include "hotel/player/PlayerAnimator.h"

namespace game {

using engine::Node;
using engine::Ref;

namespace {

constexpr float kVfxHeight = 0.1f;  // just above the floor

}  // namespace

void PlayerCleaningHandler::Describe(engine::Fields<PlayerCleaningHandler>& fields) {
  fields.Add<&PlayerCleaningHandler::cleaningTriggerCollider>("cleaningTriggerCollider");
}

void PlayerCleaningHandler::Initialize(PlayerAnimator* animator) {
  _animator = animator;
  SetSound(SoundType::None);
}

void PlayerCleaningHandler::SetRadius(float radius) {
  cleaningTriggerCollider->radius = radius;
  cleaningTriggerCollider->Refit();
}

void PlayerCleaningHandler::SetSound(SoundType sound) {
  _cleaningSound = sound == SoundType::None ? SoundType::cleaning_process : sound;
}

void PlayerCleaningHandler::ApplyCleaningVfx(Node& target) {
  if (!Contains(_cleaningVfx, &target, &Effect::target)) _cleaningVfx.push_back({target});
  ShowWork();
  const auto effect = std::ranges::find(_cleaningVfx, &target, &Effect::target);
  // `isComing` is marked only once an effect is set, so a target added before that can still get
  // its copy on a later call. After that, repeated calls load nothing more.
  if (!_vfxLink.IsSet() || std::exchange(effect->isComing, true)) return;
  engine::App::Get().assets.Instantiate(_vfxLink.Key(), GetNode().Parent(),
                                        {*this, [this, target = Ref(target)](Node* made) { ShowVfx(target, made); }});
}

void PlayerCleaningHandler::ShowVfx(Ref<Node> target, Node* made) {
  if (!made) return;
  const auto effect = std::ranges::find(_cleaningVfx, target, &Effect::target);
  // The target may have been stopped or destroyed during loading. If it was stopped and applied
  // again, two copies are on their way: the first to arrive is kept, the second is destroyed here.
  if (!target || effect == _cleaningVfx.end() || effect->shown) return Destroy(*made);
  const engine::vec3 place = target->Position();
  made->SetPosition({place.x, kVfxHeight, place.z});
  effect->shown = made;
}

void PlayerCleaningHandler::StopCleaningVfx(Node& target) {
  const auto effect = std::ranges::find(_cleaningVfx, &target, &Effect::target);
  if (effect == _cleaningVfx.end()) return;
  if (effect->shown) Destroy(*effect->shown);
  _cleaningVfx.erase(effect);
  ShowWork();
}

void PlayerCleaningHandler::ShowWork() {
  if (_animator) _animator->SetIsCleaning(!_cleaningVfx.empty());
}

void PlayerCleaningHandler::Deinitiailize() {
  // The list is emptied before the copies are destroyed, so a copy still loading finds no entry
  // later and is destroyed on arrival.
  for (const Effect& effect : std::exchange(_cleaningVfx, {})) {
    if (effect.shown) Destroy(*effect.shown);
  }
  ShowWork();
}

}  // namespace game
