/*
 * Starts xdg-open as a separate process and returns without waiting for it to end.
 */
#include "engine/desktop/Browser.h"

#include <spawn.h>
#include <sys/wait.h>

#include <thread>

#include "engine/base/Log.h"

extern char** environ;

namespace engine {

void OpenInBrowser(const std::string& url) {
  std::string program = "xdg-open", address = url;
  char* arguments[] = {program.data(), address.data(), nullptr};
  pid_t process = 0;
  if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
    LogError("No browser can be opened for {}", url);
    return;
  }
  // Without this wait the ended process would stay a zombie; its own thread keeps the caller from
  // blocking.
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

}  // namespace engine
