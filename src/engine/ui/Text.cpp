/*
 * Lays out a string as a block of letters and paints each letter as a quad. Paint shrinks the font
 * until the block fits its area, and keeps the block until the area's size or a compared field
 * changes. Shadow, outline and letters are separate passes over the same block, painted from back
 * to front.
 */
#include "engine/ui/Text.h"

#include "engine/App.h"
#include "engine/ui/Interface.h"

namespace engine {

void TextMaterial::Describe(Fields<TextMaterial>& fields) {
  fields.Add<&TextMaterial::outline>("outline").Add<&TextMaterial::outlineWidth>("outlineWidth");
  fields.Add<&TextMaterial::shadow>("shadow").Add<&TextMaterial::shadowDrop>("shadowDrop");
}

void Text::Describe(Fields<Text>& fields) {
  fields.Add<&Text::text>("text").Add<&Text::color>("color").Add<&Text::fontSize>("fontSize");
  fields.Add<&Text::isPlain>("isPlain").Add<&Text::material>("material").Add<&Text::align>("align");
  fields.Add<&Text::wraps>("wraps").Add<&Text::smallest>("smallest");
}

bool Text::TakeChange() {
  // Compared in every frame: a tuple of references copies no text.
  const auto now = std::tie(text, color, fontSize, isPlain, material, align, wraps, smallest);
  if (now == _known) return false;
  _known = now;
  // Makes the stored block outdated: an area has no negative size, so the next Paint lays it out
  // again.
  _blockSpace = vec2(-2);
  return true;
}

TextBlock Text::MakeBlock(float size, float width) const {
  TextRules rules;
  rules.fontSize = size;
  rules.weight = isPlain ? FontWeight::Plain : FontWeight::Heavy;
  // A width of -1 stands for no wrapping, so the text keeps its own line breaks.
  rules.width = wraps ? width : -1;
  rules.align = align.x;
  return MakeTextBlock(App::Get().interface.Fonts(), text, rules);
}

std::optional<vec2> Text::ContentSize(float width) { return MakeBlock(fontSize, width).size; }

float Text::FittingSize(vec2 space) {
  constexpr float kStep = 0.95f;
  float size = fontSize;
  // Half a unit of tolerance keeps a text from shrinking over tiny differences.
  const auto fits = [&](vec2 needed) { return needed.x <= space.x + 0.5f && (!wraps || needed.y <= space.y + 0.5f); };
  const float least = fontSize * smallest;
  for (vec2 needed = MakeBlock(size, space.x).size; !fits(needed) && size > least;
       needed = MakeBlock(size, space.x).size) {
    // Too wide: shrinks in proportion, so size 50 with 200 needed and 150 available becomes 37.5.
    // Only too high: goes down in steps of 5 percent, since wrapping changes with the size and the
    // height can't be computed directly. The loop measures again each time and ends at `least`,
    // even if the text still doesn't fit.
    const float wanted = needed.x > space.x + 0.5f ? size * space.x / needed.x : size * kStep;
    size = std::max(wanted, least);
  }
  return size;
}

void Text::Paint(Painter& painter, const Area& area) {
  if (text.empty()) return;
  if (_blockSpace != area.size) {
    _block = MakeBlock(FittingSize(area.size), area.size.x);
    _blockSpace = area.size;
  }
  const vec2 rest = area.size - _block.size;
  // The upper left corner of the block, as letters run downwards from there. In an area 100 high,
  // a block of 40 with an `align.y` of 0.5 has its top at 40 + 30 = 70.
  const vec2 corner = area.corner + vec2(rest.x * align.x, _block.size.y + rest.y * align.y);
  const float shrunk = _block.fontSize / fontSize;  // outlines shrink with the letters
  // Only half of the stroke lies outside the letter: a width of 4 grows it by 2 at full size.
  const float grown = material.outlineWidth / 2 * shrunk;
  if (material.shadow.a > 0) {
    PaintLetters(painter, corner - vec2(0, material.shadowDrop * shrunk), material.shadow, true, grown);
  }
  // All outlines first, or each would cover the letter before it.
  if (material.outline.a > 0 && material.outlineWidth > 0) {
    PaintLetters(painter, corner, material.outline, true, grown);
  }
  PaintLetters(painter, corner, color, false, 0);
}

void Text::PaintLetters(Painter& painter, vec2 corner, const Color& all, bool isPlainColor, float grown) {
  engine::Fonts& fonts = App::Get().interface.Fonts();
  for (const TextBlock::Letter& letter : _block.letters) {
    const Glyph& glyph = fonts.GlyphOf(letter.glyph);
    // Nothing to draw, but the gap remains, since the other letters have their own pen positions.
    if (!glyph.texture) continue;
    Quad quad;
    quad.kind = Quad::Kind::Letter;
    quad.texture = glyph.texture;
    quad.area = glyph.area;
    quad.top = all;
    // Colors from tags apply to the letters themselves, not to shadow or outline. They keep the
    // text's alpha, so fading `color` fades the tagged letters too.
    if (letter.color && !isPlainColor) {
      quad.top = *letter.color;
      quad.top.a *= all.a;
    }
    quad.bottom = quad.top;
    quad.edge = quad.top;
    quad.edgeWidth = grown;
    // The pen counts downwards from the top of the block, the canvas upwards.
    const vec2 pen = corner + vec2(letter.pen.x, -letter.pen.y);
    painter.Add(std::move(quad),
                {pen + (letter.glyph.offset + glyph.corner) * _block.fontSize, glyph.size * _block.fontSize});
  }
}

}  // namespace engine
