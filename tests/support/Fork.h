#pragma once

#include <unistd.h>

namespace tests {

/// As `fork`, for a game that is waited for: one that hangs ends after five minutes.
inline pid_t Fork() {
  const pid_t child = fork();
  if (child == 0) alarm(300);
  return child;
}

}  // namespace tests
