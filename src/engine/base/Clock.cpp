/*
 * Supplies dates from the system clock as long as it isn't behind the last one given, and
 * otherwise moves that last one on by the steady clock. The latest date and its steady seconds
 * belong together and are set together.
 */
#include "engine/base/Clock.h"

#include <chrono>
#include <ctime>

namespace engine {

namespace {

std::int64_t SteadyNanoseconds() {
  return std::chrono::duration_cast<std::chrono::nanoseconds>(std::chrono::steady_clock::now().time_since_epoch())
      .count();
}

}  // namespace

Date Clock::UtcNow() {
  const double seconds = Seconds();
  const Date device = DeviceDate();
  // Latest 12:00, device set back to 11:00: a call 5 s later gives 12:00:05.
  _latest = device >= _latest ? device : _latest + TimeSpan::FromSeconds(seconds - _latestSeconds);
  _latestSeconds = seconds;
  return _latest;
}

void Clock::GoOnFrom(Date latest) {
  _latest = latest;
  _latestSeconds = Seconds();
}

SystemClock::SystemClock() : _start(SteadyNanoseconds()) {}

double SystemClock::Seconds() { return static_cast<double>(SteadyNanoseconds() - _start) * 1e-9; }

Date SystemClock::DeviceDate() {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return Date::FromUnixTicks(std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100);
}

Date SystemClock::ToDeviceTime(Date utc) const {
  const std::time_t seconds = utc.UnixTicks() / TimeSpan::kTicksPerSecond;
  std::tm local{};
  if (!localtime_r(&seconds, &local)) return utc;
  // The offset is the one in force at `utc`, daylight saving included.
  return utc + TimeSpan::FromSeconds(static_cast<double>(local.tm_gmtoff));
}

}  // namespace engine
