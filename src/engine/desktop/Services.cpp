#include "engine/desktop/Services.h"

#include <spawn.h>
#include <sys/wait.h>

#include <thread>
#include <vector>

#include "engine/base/Log.h"

extern char** environ;

namespace engine {

namespace {

void Start(std::vector<std::string> words) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t process = 0;
  if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) {
    LogWarning("This desktop has no {}", words[0]);
    return;
  }
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

}  // namespace

void OpenInBrowser(const std::string& url) { Start({"xdg-open", url}); }

void ShowNote(const std::string& title, const std::string& body) {
  Start({"notify-send", "--app-name=Quenvale", "--", title, body});
}

}  // namespace engine
