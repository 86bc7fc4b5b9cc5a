#pragma once

#include <array>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

/// Calls the frame hooks of all active components, in the order in which they were enabled. An exception costs a log
/// line and the rest of that one call.
class Hooks {
 public:
  void Enable(Component& component);
  void Disable(Component& component);
  void SetPaused(bool isPaused);

  void RunUpdate();
  void RunFixedUpdate();
  void RunLateUpdate();

  /// Runs one hook of one component inside the error boundary.
  template <class Hook>
  static void Call(Component& component, const char* name, Hook hook) {
    try {
      hook(component);
    } catch (...) {
      LogFailure(component, name);
    }
  }

 private:
  /// A list that may change while it is walked: removed entries leave a hole, new ones wait for the next pass.
  class List {
   public:
    void Add(Component& component) { _entries.push_back(&component); }
    void Remove(Component& component);
    template <class Call>
    void ForEach(Call call) {
      const std::size_t count = _entries.size();
      ++_walks;
      constexpr std::size_t kAhead = 6;  // how far to prefetch: components lie scattered in memory, and most do little
      for (std::size_t i = 0; i < count; ++i) {
        if (i + kAhead < count) __builtin_prefetch(_entries[i + kAhead]);
        if (_entries[i]) call(*_entries[i]);
      }
      if (--_walks == 0 && _hasHoles) Compact();
    }

   private:
    void Compact();
    std::vector<Component*> _entries;
    int _walks = 0;
    bool _hasHoles = false;
  };

  static void LogFailure(const Component& component, const char* hook);
  void RunStarts();

  std::vector<Ref<Component>> _toStart;
  List _update, _fixedUpdate, _paused;
  std::array<List, 4> _late;
};

}  // namespace engine
