/*
 * Runs the backend program as a child process and steers it through its command line, its log file
 * and its HTTP port. The constructor starts the server and waits until the log tells where it
 * listens, and `Plan` sends its requests there. `Run` and `SendMail` start further processes on
 * the same folder and wait for them to end.
 */
#include "tests/support/BackendProcess.h"

#include <curl/curl.h>
#include <doctest/doctest.h>
#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/data/Records.h"

namespace tests {

namespace {

// The backend is looked for beside the running test program, so the working directory doesn't
// matter.
std::filesystem::path Program() { return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "backend"; }

}  // namespace

pid_t BackendProcess::Start(std::vector<std::string> arguments, int output) const {
  setenv("QUENVALE_SERVER_KEY", kKey, true);
  arguments.insert(arguments.begin(), {Program().string(), "--folder", folder.path.string()});
  std::vector<char*> words;
  // `words` points into the strings of `arguments`, which mustn't change from here until the
  // spawn.
  for (std::string& argument : arguments) words.push_back(argument.data());
  words.push_back(nullptr);
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, output, STDOUT_FILENO);
  pid_t process = 0;
  REQUIRE(posix_spawn(&process, words[0], &files, nullptr, words.data(), environ) == 0);
  posix_spawn_file_actions_destroy(&files);
  return process;
}

BackendProcess::BackendProcess() {
  const int log = open((folder.path / "log").c_str(), O_CREAT | O_WRONLY | O_APPEND | O_CLOEXEC, 0600);
  // Port 0 lets the system choose a free port, so the log is the one place to learn it.
  _process = Start({"--port", "0", "--tested", "--bundles", (folder.path / "bundles").string()}, log);
  close(log);
  std::string line;
  // Waits ten seconds or a little more. A line break at the end shows that the line was written
  // whole.
  for (int i = 0; i < 5000 && !line.ends_with('\n'); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    line = Log();
  }
  REQUIRE(line.starts_with("Listening on "));
  // Cuts off the 13 characters of "Listening on " and the line break: "Listening on host:80\n" has
  // 21 characters, and the 7 from index 13 are "host:80".
  url = "http://" + line.substr(13, line.size() - 14);
}

BackendProcess::~BackendProcess() {
  kill(_process, SIGKILL);
  // Reaps the process, so that it is gone before the folder is deleted.
  waitpid(_process, nullptr, 0);
}

void BackendProcess::Plan(const std::vector<std::string>& troubles) const {
  CURL* request = curl_easy_init();
  const std::string body = engine::ToJson(troubles);
  curl_easy_setopt(request, CURLOPT_URL, (url + "/trouble").c_str());
  curl_easy_setopt(request, CURLOPT_CUSTOMREQUEST, "PUT");
  // curl keeps only the pointer, so `body` must outlive the request. The method stays PUT, as set
  // above.
  curl_easy_setopt(request, CURLOPT_POSTFIELDS, body.c_str());
  // Swallows the answer, which curl would otherwise print. Returning less than `count` would make
  // the transfer fail.
  curl_easy_setopt(
      request, CURLOPT_WRITEFUNCTION, +[](char*, std::size_t, std::size_t count, void*) { return count; });
  REQUIRE(curl_easy_perform(request) == CURLE_OK);
  curl_easy_cleanup(request);
}

void BackendProcess::SendMail(const std::string& account, const std::string& attachment) const {
  REQUIRE(Run({"--mail", account, attachment}) == 0);
}

int BackendProcess::Run(std::vector<std::string> arguments) const {
  const pid_t process = Start(std::move(arguments), STDOUT_FILENO);
  int status = 0;
  for (int i = 0; i < 1000; ++i) {
    // `waitpid` gives 0 as long as the process runs.
    if (waitpid(process, &status, WNOHANG) != 0) return WEXITSTATUS(status);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  kill(process, SIGKILL);
  waitpid(process, &status, 0);
  return -1;
}

}  // namespace tests
