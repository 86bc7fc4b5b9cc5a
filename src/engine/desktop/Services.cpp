/*
 * Starts desktop programs as child processes for web pages and notifications. Each notification
 * gets a detached thread that waits on a pipe for the click and leaves the id in an atomic, which
 * `TakeClickedNote` polls and resets.
 */
#include "engine/desktop/Services.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <thread>
#include <vector>

#include "engine/base/Log.h"

extern char** environ;

namespace engine {

namespace {

std::atomic<int> clickedNote = 0;  // 0: none

void Start(std::vector<std::string> words, int output = STDOUT_FILENO) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, output, STDOUT_FILENO);
  pid_t process = 0;
  const int error = posix_spawnp(&process, arguments[0], &files, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&files);
  if (error) return LogWarning("{} can't be started; is it installed?", words[0]);
  // Collects the child's exit status, so that it doesn't stay a zombie, without holding up the
  // caller.
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

}  // namespace

void OpenInBrowser(const std::string& url) { Start({"xdg-open", url}); }

void ShowNote(int id, const std::string& title, const std::string& body) {
  int pipe[2];
  // Close-on-exec keeps both ends out of other children. With the writing end closed here too, the
  // read below also ends when notify-send exits without a click.
  if (::pipe2(pipe, O_CLOEXEC) != 0) return LogWarning("A desktop notification can't be shown: no pipe");
  Start({"notify-send", "--app-name=Quenvale", "--action=default=Quenvale", "--", title, body}, pipe[1]);
  ::close(pipe[1]);
  std::thread([id, answer = pipe[0]] {
    char letter = 0;
    if (::read(answer, &letter, 1) == 1) clickedNote = id;  // on a click, notify-send prints the action's name
    ::close(answer);
  }).detach();
}

std::optional<int> TakeClickedNote() {
  // Reads and resets in one step, so a click arriving meanwhile isn't lost.
  const int id = clickedNote.exchange(0);
  return id ? std::optional(id) : std::nullopt;
}

}  // namespace engine
