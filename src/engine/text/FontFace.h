#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include <filesystem>
#include <optional>

#include "engine/render/Texture.h"

namespace engine {

/// A letter as distances from its outline, one byte a pixel. `left` and `top` lead from the pen position to its upper
/// left corner, in pixels.
struct GlyphPicture {
  Picture picture;
  int left = 0, top = 0;
};

/// An open font file. It shares nothing with others, so each thread can draw with its own.
class FontFace {
 public:
  static constexpr int kPixels = 56;  // the size in which letters are drawn
  static constexpr int kSpread = 8;   // pixels that the distances reach beyond a letter, as room for its outline

  /// Throws when the file can't be read.
  explicit FontFace(const std::filesystem::path& file);
  ~FontFace();
  FontFace(const FontFace&) = delete;

  FT_Face Get() const { return _face; }
  /// Takes about two milliseconds. None for blanks.
  std::optional<GlyphPicture> Draw(unsigned index) const;

 private:
  FT_Library _library = nullptr;
  FT_Face _face = nullptr;
};

}  // namespace engine
