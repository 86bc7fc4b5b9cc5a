#include "engine/text/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H
#include <hb-ft.h>

#include <algorithm>
#include <array>
#include <map>

#include "engine/base/Log.h"
#include "engine/render/AtlasTexture.h"
#include "engine/text/Utf8.h"

namespace engine {

namespace {

constexpr int kPixels = 56;  // size at which glyphs are drawn into the atlas
constexpr int kSpread = 8;   // pixels around a letter for its outline
constexpr int kAtlasSize = 1024;
constexpr float kFontUnit = 1.0f / (64.0f * kPixels);  // from 26.6 fixed point to parts of the font size

struct FontFile {
  FT_Face face = nullptr;
  hb_font_t* shaper = nullptr;
  FontWeight weight{};
};

/// Glyphs side by side in rows. Starts a new texture when one is full.
class Atlas {
 public:
  Glyph Add(const FT_Bitmap& bitmap) {
    const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    if (_x + width > kAtlasSize) {
      _x = 0;
      _y += _rowHeight + 1;
      _rowHeight = 0;
    }
    if (!_texture || _y + height > kAtlasSize) StartTexture();
    AtlasTexture::Patch patch{_x, _y, {width, height, {}}};
    for (int row = 0; row < height; ++row) {
      const auto* from = bitmap.buffer + row * bitmap.pitch;
      patch.picture.pixels.insert(patch.picture.pixels.end(), from, from + width);
    }
    _texture->Add(std::move(patch));
    Glyph glyph;
    glyph.texture = _texture;
    glyph.area = vec4(_x, _y, _x + width, _y + height) / static_cast<float>(kAtlasSize);
    _x += width + 1;
    _rowHeight = std::max(_rowHeight, height);
    return glyph;
  }

 private:
  void StartTexture() {
    _texture = std::make_shared<AtlasTexture>(kAtlasSize, kAtlasSize);
    _texture->isDistanceField = true;
    _texture->distanceRange = kSpread;
    _x = _y = _rowHeight = 0;
  }

  std::shared_ptr<AtlasTexture> _texture;
  int _x = 0, _y = 0, _rowHeight = 0;
};

}  // namespace

struct Fonts::Data {
  FT_Library library = nullptr;
  std::vector<FontFile> files;
  std::map<std::pair<int, unsigned>, Glyph> glyphs;
  std::map<FontWeight, float> digitWidths;
  Atlas atlas;

  void Open(const std::filesystem::path& folder);
  int FileFor(char32_t character, FontWeight weight) const;
  float DigitWidth(FontWeight weight);
  void ShapeRun(std::string_view text, std::size_t from, std::size_t to, int file, std::vector<ShapedGlyph>& glyphs);
};

void Fonts::Data::Open(const std::filesystem::path& folder) {
  for (const FontWeight weight : {FontWeight::Heavy, FontWeight::Plain}) {
    for (const char* alphabet : {"latin", "latin-ext", "cyrillic"}) {
      const auto path =
          folder / fmt::format("nunito-{}-{}-normal.woff2", alphabet, weight == FontWeight::Heavy ? 900 : 800);
      FontFile file;
      file.weight = weight;
      if (FT_New_Face(library, path.c_str(), 0, &file.face) != 0) {
        LogErrorOnce(fmt::format("The font file {} can't be read", path.string()));
        continue;
      }
      FT_Set_Pixel_Sizes(file.face, 0, kPixels);
      file.shaper = hb_ft_font_create(file.face, nullptr);
      hb_ft_font_set_load_flags(file.shaper, FT_LOAD_NO_HINTING);
      files.push_back(file);
    }
  }
}

Fonts::Fonts(const std::filesystem::path& folder) : _data(std::make_unique<Data>()) {
  FT_Init_FreeType(&_data->library);
  const FT_Int spread = kSpread;
  FT_Property_Set(_data->library, "bsdf", "spread", &spread);
  _data->Open(folder);
}

Fonts::~Fonts() {
  for (const FontFile& file : _data->files) {
    hb_font_destroy(file.shaper);
    FT_Done_Face(file.face);
  }
  FT_Done_FreeType(_data->library);
}

int Fonts::Data::FileFor(char32_t character, FontWeight weight) const {
  int any = -1;
  for (int i = 0; i < static_cast<int>(files.size()); ++i) {
    if (FT_Get_Char_Index(files[i].face, character) == 0) continue;
    if (files[i].weight == weight) return i;
    if (any < 0) any = i;
  }
  return any;
}

float Fonts::Data::DigitWidth(FontWeight weight) {
  const auto [known, isNew] = digitWidths.try_emplace(weight, 0.0f);
  if (isNew) {
    for (char digit = '0'; digit <= '9'; ++digit) {
      const int file = FileFor(digit, weight);
      if (file < 0 || FT_Load_Char(files[file].face, digit, FT_LOAD_NO_HINTING) != 0) continue;
      known->second = std::max(known->second, static_cast<float>(files[file].face->glyph->advance.x) * kFontUnit);
    }
  }
  return known->second;
}

void Fonts::Data::ShapeRun(std::string_view text, std::size_t from, std::size_t to, int file,
                           std::vector<ShapedGlyph>& glyphs) {
  hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(from),
                     static_cast<int>(to - from));
  hb_buffer_guess_segment_properties(buffer);
  hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
  hb_shape(files[file].shaper, buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  for (unsigned i = 0; i < count; ++i) {
    ShapedGlyph glyph;
    glyph.file = file;
    glyph.index = infos[i].codepoint;
    glyph.from = infos[i].cluster;
    glyph.advance = static_cast<float>(places[i].x_advance) * kFontUnit;
    glyph.offset = vec2(places[i].x_offset, places[i].y_offset) * kFontUnit;
    const char character = text[glyph.from];
    if (character >= '0' && character <= '9') {
      // Counters would tremble if their digits differed in width.
      const float width = DigitWidth(files[file].weight);
      glyph.offset.x += (width - glyph.advance) / 2;
      glyph.advance = width;
    }
    glyphs.push_back(glyph);
  }
  hb_buffer_destroy(buffer);
}

std::vector<ShapedGlyph> Fonts::Shape(std::string_view text, FontWeight weight) {
  std::vector<ShapedGlyph> glyphs;
  std::size_t from = 0;
  int file = -1;
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t start = at;
    const char32_t character = ReadCharacter(text, at);
    const int needed = character == ' ' && file >= 0 ? file : _data->FileFor(character, weight);
    if (needed == file) continue;
    if (file >= 0) _data->ShapeRun(text, from, start, file, glyphs);
    from = start;
    file = needed;
  }
  if (file >= 0) _data->ShapeRun(text, from, text.size(), file, glyphs);
  return glyphs;
}

const Glyph& Fonts::GlyphOf(const ShapedGlyph& shaped) {
  const auto [known, isNew] = _data->glyphs.try_emplace({shaped.file, shaped.index});
  if (!isNew) return known->second;
  const FT_Face face = _data->files[shaped.file].face;
  if (FT_Load_Glyph(face, shaped.index, FT_LOAD_NO_HINTING) != 0) return known->second;
  const FT_GlyphSlot slot = face->glyph;
  // First as a picture, then as distances: outlines whose strokes overlap come out right only this way.
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0 || slot->bitmap.width == 0) return known->second;
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_SDF) != 0) return known->second;
  Glyph& glyph = known->second;
  glyph = _data->atlas.Add(slot->bitmap);
  const float unit = 1.0f / kPixels;
  glyph.size = vec2(slot->bitmap.width, slot->bitmap.rows) * unit;
  glyph.corner = vec2(slot->bitmap_left, slot->bitmap_top) * unit - vec2(0, glyph.size.y);
  return glyph;
}

}  // namespace engine
