#pragma once

#include <filesystem>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Texture.h"

namespace engine {

enum class FontWeight { Plain, Heavy };

/// A letter in the glyph atlas. Sizes are fractions of the font size; `corner` is the lower left one, relative to the
/// pen position.
struct Glyph {
  std::shared_ptr<const Texture> texture;  // none for blanks
  vec4 area{0};
  vec2 corner{0}, size{0};
};

/// A letter in its place in a row: one glyph may stand for several characters, and several for one.
struct ShapedGlyph {
  int file = 0;
  unsigned index = 0;
  std::size_t from = 0;  // byte in the text where its characters begin
  float advance = 0;
  vec2 offset{0};
};

/// The typeface of the game: files that hold different alphabets, in two weights, and the glyphs that were used so far.
class Fonts {
 public:
  explicit Fonts(const std::filesystem::path& folder);
  ~Fonts();

  /// Turns a text without line breaks into glyphs, from left to right. All digits get the same width.
  std::vector<ShapedGlyph> Shape(std::string_view text, FontWeight weight);
  /// Draws the glyph at its first use.
  const Glyph& GlyphOf(const ShapedGlyph& glyph);
  /// For a text that may be shown later: draws the alphabets that it needs beside the main loop, so that no frame
  /// waits.
  void Preload(std::string_view text);

  static constexpr float kLineHeight = 1.27f;
  static constexpr float kCapitalHeight = 0.705f;

 private:
  struct Data;
  std::unique_ptr<Data> _data;
};

}  // namespace engine
