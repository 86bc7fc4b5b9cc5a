/*
 * Turns text into positioned glyphs with HarfBuzz, and glyphs into areas of atlas textures with
 * FreeType. Shape splits a text into runs that one font file can serve, and its result names a
 * file and a glyph index. GlyphOf uses this pair to look up the glyph, or to draw it and place it
 * in the atlas at first use. Pictures come from a background Alphabet if it has got that far,
 * otherwise they are drawn on the spot. Positions in `files` serve as keys throughout, so the list
 * must not change after Open.
 */
#include "engine/text/Fonts.h"

#include <hb-ft.h>

#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "engine/render/AtlasTexture.h"
#include "engine/text/Alphabet.h"
#include "engine/text/FontFace.h"
#include "engine/text/Utf8.h"

namespace engine {

namespace {

constexpr int kAtlasSize = 1024;
// An advance of 1792 is 28 pixels, which is 0.5 of the font size.
constexpr float kFontUnit = 1.0f / (64.0f * FontFace::kPixels);  // from 26.6 fixed point to parts of the font size

struct FontFile {
  std::filesystem::path path;
  std::string_view letters;  // its alphabet: latin, latin-ext or cyrillic
  FontWeight weight{};
  std::unique_ptr<FontFace> face;
  // Uses `face` without owning it, and is destroyed by ~Fonts, not by this struct.
  hb_font_t* shaper = nullptr;
  std::unique_ptr<Alphabet> alphabet;  // started once its letters are needed
};

/// Glyphs side by side in rows. Starts a new texture when one is full.
class Atlas {
 public:
  // Keeps one pixel free between neighbours. The check for the row comes first, since a new row
  // moves _y down and may thereby make a new texture necessary. A picture 60 wide at _x = 980
  // would reach 1040, so it goes to the start of the next row. Glyphs in a full texture keep it
  // alive through their shared pointers.
  Glyph Add(Picture picture) {
    const int width = picture.width, height = picture.height;
    if (_x + width > kAtlasSize) {
      _x = 0;
      _y += _rowHeight + 1;
      _rowHeight = 0;
    }
    if (!_texture || _y + height > kAtlasSize) StartTexture();
    _texture->Add({_x, _y, std::make_shared<const std::vector<Picture>>(1, std::move(picture))});
    Glyph glyph;
    glyph.texture = _texture;
    // Left, top, right and bottom as parts of the texture: a picture 64 wide at _x = 128 spans
    // 0.125 to 0.1875.
    glyph.area = vec4(_x, _y, _x + width, _y + height) / static_cast<float>(kAtlasSize);
    _x += width + 1;
    _rowHeight = std::max(_rowHeight, height);
    return glyph;
  }

 private:
  void StartTexture() {
    _texture = std::make_shared<AtlasTexture>(kAtlasSize, kAtlasSize);
    _texture->isDistanceField = true;
    _texture->distanceRange = FontFace::kSpread;
    _x = _y = _rowHeight = 0;
  }

  std::shared_ptr<AtlasTexture> _texture;
  int _x = 0, _y = 0, _rowHeight = 0;
};

}  // namespace

struct Fonts::Data {
  std::vector<FontFile> files;
  // By file and glyph index. GlyphOf hands out references into this map, which stay valid when
  // further glyphs are inserted.
  std::map<std::pair<int, unsigned>, Glyph> glyphs;
  std::map<FontWeight, float> digitWidths;
  std::map<std::pair<std::string, FontWeight>, std::vector<ShapedGlyph>> shaped;  // recently shaped texts
  Atlas atlas;

  void Open(const std::filesystem::path& folder);
  int FileFor(char32_t character, FontWeight weight) const;
  float DigitWidth(FontWeight weight);
  void BeginAlphabet(const FontFile& needed);
  std::optional<GlyphPicture> Draw(const ShapedGlyph& glyph);
  std::vector<ShapedGlyph> Shape(std::string_view text, FontWeight weight);
  void ShapeRun(std::string_view text, std::size_t from, std::size_t to, int file, std::vector<ShapedGlyph>& glyphs);
};

// A file that can't be opened is logged and left out, so its letters are looked for in the others.
void Fonts::Data::Open(const std::filesystem::path& folder) {
  for (const FontWeight weight : {FontWeight::Heavy, FontWeight::Plain}) {
    for (const char* alphabet : {"latin", "latin-ext", "cyrillic"}) {
      const auto path =
          folder / fmt::format("nunito-{}-{}-normal.woff2", alphabet, weight == FontWeight::Heavy ? 900 : 800);
      try {
        FontFile file{path, alphabet, weight, std::make_unique<FontFace>(path)};
        file.shaper = hb_ft_font_create(file.face->Get(), nullptr);
        // The same flag as in FontFace::Draw and DigitWidth, so that advances fit the unhinted
        // shapes that are drawn.
        hb_ft_font_set_load_flags(file.shaper, FT_LOAD_NO_HINTING);
        files.push_back(std::move(file));
      } catch (const std::exception& error) {
        LogErrorOnce(error.what());
      }
    }
  }
}

Fonts::Fonts(const std::filesystem::path& folder) : _data(std::make_unique<Data>()) { _data->Open(folder); }

Fonts::~Fonts() {
  // The shapers go first, while the faces that they refer to are still open; _data is destroyed
  // after this body.
  for (const FontFile& file : _data->files) hb_font_destroy(file.shaper);
}

// Prefers a file of the wanted weight, then takes the first one of another weight that has the
// character. Returns -1 when no file has it.
int Fonts::Data::FileFor(char32_t character, FontWeight weight) const {
  int any = -1;
  for (int i = 0; i < static_cast<int>(files.size()); ++i) {
    if (FT_Get_Char_Index(files[i].face->Get(), character) == 0) continue;
    if (files[i].weight == weight) return i;
    if (any < 0) any = i;
  }
  return any;
}

// The width of the widest digit, as a part of the font size, measured once for each weight. It
// stays 0 if no file has digits.
float Fonts::Data::DigitWidth(FontWeight weight) {
  const auto [known, isNew] = digitWidths.try_emplace(weight, 0.0f);
  if (isNew) {
    for (char digit = '0'; digit <= '9'; ++digit) {
      const int file = FileFor(digit, weight);
      if (file < 0) continue;
      const FT_Face face = files[file].face->Get();
      if (FT_Load_Char(face, digit, FT_LOAD_NO_HINTING) != 0) continue;
      known->second = std::max(known->second, static_cast<float>(face->glyph->advance.x) * kFontUnit);
    }
  }
  return known->second;
}

/// Has the letters of this alphabet drawn on other threads, in both weights, since the other one will soon be needed,
/// too.
void Fonts::Data::BeginAlphabet(const FontFile& needed) {
  for (FontFile& file : files) {
    // Each Alphabet opens the file anew from its path, because `face` stays in use here for
    // shaping and drawing.
    if (!file.alphabet && file.letters == needed.letters) file.alphabet = std::make_unique<Alphabet>(file.path);
  }
}

void Fonts::Preload(std::string_view text) {
  for (std::size_t at = 0; at < text.size();) {
    // The weight hardly matters here, since BeginAlphabet starts the files of both weights that
    // share these letters.
    const int file = _data->FileFor(ReadCharacter(text, at), FontWeight::Plain);
    if (file >= 0) _data->BeginAlphabet(_data->files[file]);
  }
}

std::optional<GlyphPicture> Fonts::Data::Draw(const ShapedGlyph& glyph) {
  FontFile& needed = files[glyph.file];
  BeginAlphabet(needed);
  // None can mean that the thread hasn't reached the glyph yet, that it is blank, or that it was
  // taken before; FontFace::Draw then settles it.
  auto drawn = needed.alphabet->Take(glyph.index);
  return drawn ? std::move(drawn) : needed.face->Draw(glyph.index);
}

void Fonts::Data::ShapeRun(std::string_view text, std::size_t from, std::size_t to, int file,
                           std::vector<ShapedGlyph>& glyphs) {
  hb_buffer_t* buffer = hb_buffer_create();
  // HarfBuzz gets the whole text and the range to shape, so it sees the neighbouring characters,
  // and clusters count bytes from the start of the text, not of the run.
  hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(from),
                     static_cast<int>(to - from));
  hb_buffer_guess_segment_properties(buffer);
  // Replaces the direction guessed from the script, so that glyphs come out from left to right and
  // their advances can simply be added up.
  hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
  hb_shape(files[file].shaper, buffer, nullptr, 0);
  unsigned count = 0;
  // Both arrays belong to the buffer, so everything needed is copied before it is destroyed.
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  for (unsigned i = 0; i < count; ++i) {
    ShapedGlyph glyph;
    glyph.file = file;
    // After shaping, this field holds the glyph index, no longer the character.
    glyph.index = infos[i].codepoint;
    glyph.from = infos[i].cluster;
    glyph.advance = static_cast<float>(places[i].x_advance) * kFontUnit;
    glyph.offset = vec2(places[i].x_offset, places[i].y_offset) * kFontUnit;
    // One byte is enough to recognize a digit, since the bytes of longer UTF-8 characters are all
    // above the ASCII range.
    const char character = text[glyph.from];
    if (character >= '0' && character <= '9') {
      // Running counters would jitter if their digits differed in width.
      const float width = DigitWidth(files[file].weight);
      // Centres the digit in the common width: with an advance of 0.5 and a width of 0.6 it moves
      // right by 0.05.
      glyph.offset.x += (width - glyph.advance) / 2;
      glyph.advance = width;
    }
    glyphs.push_back(glyph);
  }
  hb_buffer_destroy(buffer);
}

/// Cached, since laying out a screen measures the same texts again and again.
std::vector<ShapedGlyph> Fonts::Shape(std::string_view text, FontWeight weight) {
  constexpr std::size_t kMost = 500;
  const std::pair key(std::string(text), weight);
  const auto known = _data->shaped.find(key);
  if (known != _data->shaped.end()) return known->second;
  // Callers get copies, so the whole cache can be dropped once it holds 500 texts.
  if (_data->shaped.size() >= kMost) _data->shaped.clear();
  return _data->shaped[key] = _data->Shape(text, weight);
}

// Collects characters while they need the same file and shapes them together when the file
// changes. "Go Да" gives a Latin run of bytes 0 to 3 and a Cyrillic one of bytes 3 to 7, if each
// alphabet has its own file. Characters that no file has get -1 and yield no glyphs.
std::vector<ShapedGlyph> Fonts::Data::Shape(std::string_view text, FontWeight weight) {
  std::vector<ShapedGlyph> glyphs;
  std::size_t from = 0;
  int file = -1;
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t start = at;
    const char32_t character = ReadCharacter(text, at);
    // A space stays in the current run, so that words of one alphabet aren't shaped separately. At
    // the start, or after a missing character, it looks for a file like any other.
    const int needed = character == ' ' && file >= 0 ? file : FileFor(character, weight);
    if (needed == file) continue;
    if (file >= 0) ShapeRun(text, from, start, file, glyphs);
    from = start;
    file = needed;
  }
  if (file >= 0) ShapeRun(text, from, text.size(), file, glyphs);
  return glyphs;
}

const Glyph& Fonts::GlyphOf(const ShapedGlyph& shaped) {
  // The empty entry is made before drawing, so a blank or a glyph that can't be drawn is
  // remembered without a texture and isn't tried again.
  const auto [known, isNew] = _data->glyphs.try_emplace({shaped.file, shaped.index});
  if (!isNew) return known->second;
  auto drawn = _data->Draw(shaped);
  if (!drawn) return known->second;
  constexpr float kUnit = 1.0f / FontFace::kPixels;
  // Measured before the picture is moved into the atlas.
  const vec2 size = vec2(drawn->picture.width, drawn->picture.height) * kUnit;
  Glyph& glyph = known->second;
  glyph = _data->atlas.Add(std::move(drawn->picture));
  // Size and corner are set after Add, because its result overwrites the whole entry.
  glyph.size = size;
  // `top` counts upwards from the base line to the upper edge, so subtracting the height gives the
  // lower one: a top of 48 and a height of 56 pixels lead to -8 / 56.
  glyph.corner = vec2(drawn->left, drawn->top) * kUnit - vec2(0, size.y);
  return glyph;
}

}  // namespace engine
