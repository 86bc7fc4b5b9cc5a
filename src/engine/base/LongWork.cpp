#include "engine/base/LongWork.h"

#include <spdlog/spdlog.h>

#include <ctime>

namespace engine {

namespace {

double ProcessorMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

}  // namespace

LongWork::LongWork(std::string_view name, double shortest)
    : _name(name), _shortest(shortest), _isTimed(spdlog::should_log(spdlog::level::debug)) {
  if (_isTimed) _start = ProcessorMilliseconds();
}

LongWork::~LongWork() {
  if (!_isTimed) return;
  const double passed = ProcessorMilliseconds() - _start;
  if (passed < _shortest) return;
  spdlog::debug("{}{}{} {:.1f} ms", _name, _details.empty() ? "" : " ", _details, passed);
}

}  // namespace engine
