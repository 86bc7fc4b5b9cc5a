/*
 * Keeps lists of running components by the frame hook they override, and walks a list when its
 * hook is due. `Enable` and `Disable` choose the lists by the flags of the component's type.
 * Components that haven't started also wait in `_toStart`, which is worked off before updates and
 * fixed updates, but not before late ones.
 */
#include "engine/scene/Hooks.h"

#include <algorithm>

#include "engine/base/EraseLast.h"
#include "engine/base/Log.h"
#include "engine/scene/Node.h"

namespace engine {

void Hooks::List::Remove(Component& component) {
  // Erasing during a walk would shift entries under the index of `ForEach`, so a null takes the
  // place until the outermost walk ends.
  if (_walks == 0) return EraseLast(_entries, &component);
  std::ranges::replace(_entries, &component, nullptr);
  _hasHoles = true;
}

void Hooks::List::Compact() {
  std::erase(_entries, nullptr);
  _hasHoles = false;
}

void Hooks::Enable(Component& component) {
  if (!component._isStarted) _toStart.push_back(component);
  const ComponentType& type = component.Type();
  if (type.hasPaused) _paused.Add(component);
  if (type.hasUpdate) _update.Add(component);
  if (type.hasFixedUpdate) _fixedUpdate.Add(component);
  if (type.hasLateUpdate) _late[static_cast<std::size_t>(type.latePhase)].Add(component);
}

void Hooks::Disable(Component& component) {
  // Otherwise a component that is disabled and enabled again before its start would wait twice. It
  // is blanked, not erased, because `RunStarts` may be walking the list by index.
  if (!component._isStarted) std::ranges::replace(_toStart, Ref<Component>(component), Ref<Component>());
  const ComponentType& type = component.Type();
  if (type.hasPaused) _paused.Remove(component);
  if (type.hasUpdate) _update.Remove(component);
  if (type.hasFixedUpdate) _fixedUpdate.Remove(component);
  if (type.hasLateUpdate) _late[static_cast<std::size_t>(type.latePhase)].Remove(component);
}

void Hooks::SetPaused(bool isPaused) {
  _paused.ForEach([isPaused](Component& c) { Call(c, "OnPaused", [&](Component& x) { x.OnPaused(isPaused); }); });
}

void Hooks::RunStarts() {
  // A start may bring new components, which start in the same pass.
  for (std::size_t i = 0; i < _toStart.size(); ++i) {
    Component* component = _toStart[i].Get();
    if (!component || !component->IsActive() || component->_isStarted) continue;
    // Set before the call, so a start that throws isn't repeated, and one that switches its
    // component off and on doesn't queue it again.
    component->_isStarted = true;
    Call(*component, "OnStarted", [](Component& c) { c.OnStarted(); });
  }
  _toStart.clear();
}

void Hooks::RunUpdate() {
  RunStarts();
  _update.ForEach([](Component& component) { Call(component, "OnUpdate", [](Component& c) { c.OnUpdate(); }); });
}

void Hooks::RunFixedUpdate() {
  RunStarts();
  _fixedUpdate.ForEach(
      [](Component& component) { Call(component, "OnFixedUpdate", [](Component& c) { c.OnFixedUpdate(); }); });
}

void Hooks::RunLateUpdate() {
  for (List& phase : _late) {
    phase.ForEach(
        [](Component& component) { Call(component, "OnLateUpdate", [](Component& c) { c.OnLateUpdate(); }); });
  }
}

void Hooks::LogFailure(const Component& component, const char* hook) {
  std::string reason = "unknown error";
  try {
    // Rethrows the exception that `Call` is handling, to get at its message. Outside a catch block
    // this would end the program.
    throw;
  } catch (const std::exception& error) {
    reason = error.what();
  } catch (...) {
  }
  LogError("{} of {} on '{}' failed: {}", hook, component.Type().name, component.GetNode().Path(), reason);
}

}  // namespace engine
