#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace kit {
class Backend;
class Publisher;

/// Sends the reports on to the backend, some at a time, as soon as there is one. What doesn't arrive goes with the next
/// ones; who plays long without a connection keeps only the last of them, and all that the file has.
class ReportPost : public engine::Mortal {
 public:
  ReportPost(Publisher& publisher, const std::unique_ptr<Backend>& backend);

 private:
  engine::Task<> Run();

  const std::unique_ptr<Backend>& _backend;
  std::vector<std::string> _waiting;
};

}  // namespace kit
