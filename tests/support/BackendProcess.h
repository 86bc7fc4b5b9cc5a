#pragma once

#include <sys/types.h>

#include <string>
#include <vector>

#include "tests/support/TemporaryFolder.h"

namespace tests {

/// The real backend, a process of its own on a free port, with an empty folder. Ends with this object.
class BackendProcess {
 public:
  static constexpr const char* kKey = "the key of this test";

  BackendProcess();
  ~BackendProcess();
  BackendProcess(const BackendProcess&) = delete;
  BackendProcess& operator=(const BackendProcess&) = delete;

  /// What goes wrong with the next requests, in this order: "None", "Refused", "Late", "Cut" or "Lost".
  void Plan(const std::vector<std::string>& troubles) const;
  void SendMail(const std::string& account, const std::string& attachment) const;
  /// The exit code of another backend process with these arguments; -1 when it doesn't end within ten seconds.
  int Run(std::vector<std::string> arguments) const;
  std::string Log() const { return folder.Read("log"); }

  TemporaryFolder folder;  // "bundles" in it is what can be downloaded
  std::string url;

 private:
  pid_t Start(std::vector<std::string> arguments, int output) const;

  pid_t _process = 0;
};

}  // namespace tests
