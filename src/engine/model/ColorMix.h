#pragma once

#include <optional>
#include <string>

#include "engine/base/Math.h"

namespace engine {

/// "teal+25% white": a colour with a share of another one, both by name. The first may itself be a mix.
struct ColorMix {
  std::string color;
  std::string share;  // "+25% "
  std::string other;

  /// None when the text is a single colour.
  static std::optional<ColorMix> Read(const std::string& text);
  Color Blend(const Color& first, const Color& second) const;
};

}  // namespace engine
