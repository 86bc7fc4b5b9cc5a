#include "features/character/Character.h"

#include <fmt/core.h>

#include "core/NumberFormat.h"

namespace game::character {

std::string ShowAmount(float value) {
  const int tenths = static_cast<int>(engine::RoundHalfEven(value * 10));
  if (tenths % 10 == 0) return std::to_string(tenths / 10);
  return fmt::format("{}{}{}", tenths / 10, DecimalMark(), tenths % 10);
}

}  // namespace game::character
