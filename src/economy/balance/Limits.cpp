#include "economy/balance/Limits.h"

#include <fmt/core.h>

#include <stdexcept>

namespace game {

double Limits::Check(double value) const {
  if (value >= least && value <= most) return value;  // so nothing else gets through, like "nan"
  throw std::runtime_error(fmt::format("{} isn't between {} and {}", value, least, most));
}

}  // namespace game
