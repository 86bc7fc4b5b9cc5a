#include "economy/balance/Limits.h"

#include <fmt/core.h>

#include <stdexcept>

namespace game {

double Limits::Check(double value) const {
  if (value >= least && value <= most) return value;  // written so that NaN is refused, too
  throw std::runtime_error(fmt::format("{} isn't between {} and {}", value, least, most));
}

}  // namespace game
