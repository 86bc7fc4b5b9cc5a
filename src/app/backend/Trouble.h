#pragma once

#include <deque>
#include <mutex>
#include <vector>

#include "engine/base/Enum.h"

namespace backend {

// clang-format off
#define BACKEND_TROUBLES(X)                                        \
  X(None, 0)                                                       \
  X(Refused, 1) /* nothing is done */                              \
  X(Late, 2)    /* done, but the answer takes its time */          \
  X(Cut, 3)     /* half of the answer comes */                     \
  X(Lost, 4)    /* done, but the connection ends before the text of the answer */
// clang-format on
ENGINE_ENUM(TroubleKind, BACKEND_TROUBLES)

/// What goes wrong with the next requests, one after another; for tests.
class Trouble {
 public:
  void Plan(const std::vector<TroubleKind>& kinds) {
    const std::lock_guard lock(_mutex);
    _next.assign(kinds.begin(), kinds.end());
  }
  TroubleKind Next() {
    const std::lock_guard lock(_mutex);
    if (_next.empty()) return TroubleKind::None;
    const TroubleKind kind = _next.front();
    _next.pop_front();
    return kind;
  }

 private:
  std::mutex _mutex;
  std::deque<TroubleKind> _next;
};

}  // namespace backend
