#pragma once

#include <unistd.h>

namespace tests {

/// Like `fork`, but a child that hangs ends after five minutes, so that no test waits for it for ever.
inline pid_t Fork() {
  const pid_t child = fork();
  if (child == 0) alarm(300);
  return child;
}

}  // namespace tests
