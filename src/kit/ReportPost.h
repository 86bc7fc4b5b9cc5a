#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Mortal.h"
#include "engine/task/Task.h"

namespace kit {
class Backend;
class Publisher;

/// Forwards reports to the backend in batches, once there is a backend. What doesn't arrive is sent with the next
/// batch; after a long time offline only the latest reports are sent, though the report file may hold more.
class ReportPost : public engine::Mortal {
 public:
  ReportPost(Publisher& publisher, const std::unique_ptr<Backend>& backend);

 private:
  engine::Task<> Run();

  const std::unique_ptr<Backend>& _backend;
  std::vector<std::string> _waiting;
};

}  // namespace kit
