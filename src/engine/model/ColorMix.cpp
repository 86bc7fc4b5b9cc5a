/*
 * Splits the text of a mix at its last plus sign and blends two colours by the share found there.
 */
#include "engine/model/ColorMix.h"

#include <cstdlib>

namespace engine {

std::optional<ColorMix> ColorMix::Read(const std::string& text) {
  const std::size_t plus = text.rfind('+');
  const std::size_t end = text.find("% ", plus == std::string::npos ? 0 : plus);
  if (plus == std::string::npos || end == std::string::npos) return std::nullopt;
  // "a+25% b+50% c" gives "a+25% b", "+50% " and "c"; joined again, they are the whole text.
  return ColorMix{text.substr(0, plus), text.substr(plus, end + 2 - plus), text.substr(end + 2)};
}

Color ColorMix::Blend(const Color& first, const Color& second) const {
  // `strtof` accepts the plus and stops at the percent sign: "+25% " gives 0.25.
  const float part = std::strtof(share.c_str(), nullptr) / 100;
  const vec4 mixed =
      glm::mix(vec4(first.r, first.g, first.b, first.a), vec4(second.r, second.g, second.b, second.a), part);
  return {mixed.x, mixed.y, mixed.z, mixed.w};
}

}  // namespace engine
