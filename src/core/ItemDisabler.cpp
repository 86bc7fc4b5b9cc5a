/*
 * Hides the node at the start and polls the condition at intervals instead of handling its event;
 * the component destroys itself once the condition is true.
 */
#include "core/ItemDisabler.h"

#include "engine/App.h"

namespace game {

namespace {

constexpr float kTimeToCheckCondition = 0.3f;

}  // namespace

void ItemDisabler::Describe(engine::Fields<ItemDisabler>& fields) {
  fields.Add<&ItemDisabler::rootForDisable>("rootForDisable").Add<&ItemDisabler::condition>("condition");
}

void ItemDisabler::OnEnabled() { condition->Initialize(); }

void ItemDisabler::OnStarted() {
  // Already true, so the node is left as it is and never flickers.
  if (condition->IsTrue()) return Destroy(*this);
  rootForDisable->SetActive(false);
  _currentTime = kTimeToCheckCondition;
}

void ItemDisabler::OnUpdate() {
  _currentTime -= engine::App::Get().time.delta;
  // After the first check at 0.3 seconds, each further one waits as long again.
  if (_currentTime > 0) return;
  _currentTime = kTimeToCheckCondition;
  if (!condition->IsTrue()) return;
  rootForDisable->SetActive(true);
  Destroy(*this);
}

void ItemDisabler::OnDisabled() { condition->Deinitialize(); }

}  // namespace game
