/*
 * Collects the lines that the publisher raises and sends them in batches from an endless detached
 * task. The event's handler fills the waiting list, also while there is no backend; the task
 * empties it after a pause.
 */
#include "kit/ReportPost.h"

#include "engine/base/Log.h"
#include "kit/Backend.h"
#include "kit/Publisher.h"

namespace kit {

namespace {

constexpr double kPause = 10;  // real seconds between two batches
constexpr std::size_t kMostWaiting = 1000;

}  // namespace

// Refers to the owner's pointer itself, so a backend that is set later is noticed. That pointer
// must outlive this object.
ReportPost::ReportPost(Publisher& publisher, const std::unique_ptr<Backend>& backend) : _backend(backend) {
  publisher.OnReport.Add({*this, [this](const Report&, const std::string& report) {
                            if (_waiting.size() == kMostWaiting) _waiting.erase(_waiting.begin());
                            _waiting.push_back(report);
                          }});
  Run().Detach();
}

engine::Task<> ReportPost::Run() {
  while (true) {
    co_await engine::RealSeconds(kPause);
    if (!_backend || _waiting.empty()) continue;
    // Taken out before the wait, so that reports raised during sending gather in a new list.
    std::vector<std::string> sent = std::exchange(_waiting, {});
    try {
      co_await _backend->SendReports(sent);
    } catch (const std::exception& error) {
      engine::LogWarning("The reports don't arrive: {}", error.what());
      sent.insert(sent.end(), _waiting.begin(), _waiting.end());
      // The older lines stand in front: 1000 unsent and 30 new ones lose the first 30.
      if (sent.size() > kMostWaiting) sent.erase(sent.begin(), sent.end() - kMostWaiting);
      _waiting = std::move(sent);
    }
  }
}

}  // namespace kit
