#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/text/Fonts.h"

namespace engine {

/// A text broken into lines and letters. Measures in canvas units.
struct TextBlock {
  struct Letter {
    ShapedGlyph glyph;
    vec2 pen{0};  // from the upper left corner of the block, y downwards; on the base line
    std::optional<Color> color;
  };

  float fontSize = 0;
  vec2 size{0};
  std::vector<Letter> letters;
  std::vector<float> lineWidths;
};

struct TextRules {
  float fontSize = 50;
  FontWeight weight = FontWeight::Heavy;
  float width = -1;    // lines are broken to fit into it; below 0: only at line breaks
  float align = 0.5f;  // 0 left, 1 right
};

/// Reads "<b>", "<color=#RRGGBB>" and their closing tags inside the text; anything else in "<>" is shown as it stands.
TextBlock MakeTextBlock(Fonts& fonts, std::string_view text, const TextRules& rules);

}  // namespace engine
