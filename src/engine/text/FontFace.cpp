/*
 * Opens a font file with a FreeType library of its own and renders single glyphs by index into
 * distance pictures, whose pixels are copied out of FreeType's buffer.
 */
#include "engine/text/FontFace.h"

#include <fmt/core.h>
#include FT_MODULE_H

#include <stdexcept>

namespace engine {

FontFace::FontFace(const std::filesystem::path& file) {
  FT_Init_FreeType(&_library);
  const FT_Int spread = kSpread;
  // "bsdf" is the renderer that turns a finished bitmap into distances, the way Draw uses it; it
  // has its own spread setting.
  FT_Property_Set(_library, "bsdf", "spread", &spread);
  if (FT_New_Face(_library, file.c_str(), 0, &_face) != 0) {
    FT_Done_FreeType(_library);
    throw std::runtime_error(fmt::format("The font file {} can't be read", file.string()));
  }
  FT_Set_Pixel_Sizes(_face, 0, kPixels);
}

// Closing the library also closes the face.
FontFace::~FontFace() { FT_Done_FreeType(_library); }

std::optional<GlyphPicture> FontFace::Draw(unsigned index) const {
  if (FT_Load_Glyph(_face, index, FT_LOAD_NO_HINTING) != 0) return std::nullopt;
  const FT_GlyphSlot slot = _face->glyph;
  // First as a picture, then as distances: outlines whose strokes overlap come out right only this way.
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0 || slot->bitmap.width == 0) return std::nullopt;
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_SDF) != 0) return std::nullopt;
  const FT_Bitmap& bitmap = slot->bitmap;
  GlyphPicture drawn{
      {static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows), {}}, slot->bitmap_left, slot->bitmap_top};
  for (int row = 0; row < drawn.picture.height; ++row) {
    // Rows lie `pitch` bytes apart, which can be more than the width, so they are copied one by
    // one.
    const auto* from = bitmap.buffer + row * bitmap.pitch;
    drawn.picture.pixels.insert(drawn.picture.pixels.end(), from, from + bitmap.width);
  }
  return drawn;
}

}  // namespace engine
