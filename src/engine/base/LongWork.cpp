/*
 * Times a scope and logs it on destruction; whether it is timed is settled once in the
 * constructor, so a later change of log level has no effect.
 */
#include "engine/base/LongWork.h"

#include <spdlog/spdlog.h>

#include "engine/base/ThreadTime.h"

namespace engine {

LongWork::LongWork(std::string_view name, double shortest)
    : _name(name), _shortest(shortest), _isTimed(spdlog::should_log(spdlog::level::debug)) {
  if (_isTimed) _start = ThreadSeconds();
}

LongWork::~LongWork() {
  if (!_isTimed) return;
  const double passed = (ThreadSeconds() - _start) * 1000;
  if (passed < _shortest) return;
  spdlog::debug("{}{}{} {:.1f} ms", _name, _details.empty() ? "" : " ", _details, passed);
}

}  // namespace engine
