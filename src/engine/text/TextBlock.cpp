/*
 * Lays out marked-up text in three steps. ReadMarkup splits it into spans of one weight and
 * colour, MakePieces shapes these into a flat list of glyphs and line ends, and LineBreaker cuts
 * the list into lines and gives each letter its pen position. Lines are stretches of indexes into
 * the list, so a line may cross spans. Counting lines and building them both go through EndOfLine
 * with the current _width, and so agree on where lines end. Horizontal alignment comes last, when
 * the widest line is known.
 */
#include "engine/text/TextBlock.h"

#include <algorithm>

#include "engine/text/Utf8.h"

namespace engine {

namespace {

/// A stretch of text of one weight and colour.
struct Span {
  std::string text;
  FontWeight weight;
  std::optional<Color> color;
};

// None also for a colour that can't be read, so such a tag stays visible as text.
std::optional<Color> ReadColor(std::string_view tag) {
  constexpr std::string_view kStart = "color=";
  if (!tag.starts_with(kStart)) return std::nullopt;
  try {
    return Color::FromHex(tag.substr(kStart.size()));
  } catch (const std::exception&) {
    return std::nullopt;
  }
}

// Tags nest: colours form a stack, so a closing tag returns to the colour around it, and bold tags
// are counted. Each recognized tag starts a new span, which may stay empty: "a<b>b</b>" gives "a",
// a heavy "b" and "".
std::vector<Span> ReadMarkup(std::string_view text, FontWeight weight) {
  std::vector<Span> spans{{"", weight, std::nullopt}};
  std::vector<std::optional<Color>> colors;
  int boldness = 0;
  const auto start = [&] {
    const std::optional<Color> color = colors.empty() ? std::nullopt : colors.back();
    spans.push_back({"", boldness > 0 ? FontWeight::Heavy : weight, color});
  };
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t end = text[at] == '<' ? text.find('>', at) : std::string_view::npos;
    // Without a closing bracket the tag is empty, matches nothing and the "<" is shown.
    const std::string_view tag = end == std::string_view::npos ? "" : text.substr(at + 1, end - at - 1);
    if (const auto color = ReadColor(tag)) {
      colors.push_back(color);
    } else if (tag == "/color" && !colors.empty()) {
      colors.pop_back();
    } else if (tag == "b") {
      ++boldness;
    } else if (tag == "/b" && boldness > 0) {
      --boldness;
    } else {
      // Adds one byte only, so that a tag right behind is still found: "<<b>" shows "<" and then
      // turns bold.
      spans.back().text.push_back(text[at++]);
      continue;
    }
    at = end + 1;
    start();
  }
  return spans;
}

struct Piece {
  TextBlock::Letter letter;
  bool isBlank = false;
  bool isLineEnd = false;
  bool allowsBreak = false;  // a line may end after this piece
};

// The range covers Chinese and Japanese characters, which are written without spaces between
// words, so a line may end after each.
bool IsWide(char32_t character) { return character >= 0x2E80 && character < 0xFF00; }

std::vector<Piece> MakePieces(Fonts& fonts, std::string_view text, const TextRules& rules) {
  std::vector<Piece> pieces;
  for (const Span& span : ReadMarkup(text, rules.weight)) {
    for (std::size_t from = 0; from <= span.text.size();) {
      // The last line of a span ends at the span's end. If the span closes with a line break, that
      // line is empty and adds no pieces.
      const std::size_t end = std::min(span.text.find('\n', from), span.text.size());
      const std::string_view line = std::string_view(span.text).substr(from, end - from);
      for (const ShapedGlyph& glyph : fonts.Shape(line, span.weight)) {
        // Counts from the start of this line, as only the line was given to Shape.
        std::size_t at = glyph.from;
        const char32_t character = ReadCharacter(line, at);
        Piece& piece = pieces.emplace_back();
        piece.letter.glyph = glyph;
        piece.letter.color = span.color;
        piece.isBlank = character == ' ';
        piece.allowsBreak = piece.isBlank || character == '-' || IsWide(character);
      }
      if (end < span.text.size()) pieces.emplace_back().isLineEnd = true;
      from = end + 1;
    }
  }
  return pieces;
}

// Keeps a reference to the rules, which must outlive it. Run moves the block out, so it can be
// called only once.
class LineBreaker {
 public:
  LineBreaker(std::vector<Piece> pieces, const TextRules& rules) : _pieces(std::move(pieces)), _rules(rules) {}

  TextBlock Run() {
    // FindEvenWidth changes _width while it tries out widths, so its result has to be stored
    // afterwards.
    if (_rules.align == 0.5f && _rules.width >= 0) _width = FindEvenWidth();
    _block.fontSize = _rules.fontSize;
    std::size_t from = 0;
    for (;;) {
      const std::size_t end = EndOfLine(from);
      // Added even if it has no pieces, so an empty text has one line, and so has the end of a
      // text after a final line break.
      AddLine(from, end);
      if (end == _pieces.size()) break;
      // A word is cut only if it fills the line from its start, so `from` is where it begins. The
      // block then reports the width that the uncut word needs, which exceeds the permitted one.
      if (CutsWord(end)) _block.size.x = std::max(_block.size.x, WidthOfWord(from));
      from = _pieces[end].isLineEnd ? end + 1 : end;
    }
    _block.size.y = static_cast<float>(_block.lineWidths.size()) * Fonts::kLineHeight * _rules.fontSize;
    Align();
    return std::move(_block);
  }

 private:
  /// The narrowest width at which the text needs no more lines: in the middle of a card a last line of one short word
  /// looks lost.
  float FindEvenWidth() {
    const int lines = CountLines(_rules.width);
    // One line has nothing to even out, and at 0 a word is cut even at the full width.
    if (lines <= 1) return _rules.width;
    float tooNarrow = 0, enough = _rules.width;
    // Halves the range, with `enough` always a width that keeps the number of lines, until it is
    // within a quarter of the font size. From 400 at font size 40 this takes six steps.
    while (enough - tooNarrow > _rules.fontSize / 4) {
      const float width = (tooNarrow + enough) / 2;
      (CountLines(width) == lines ? enough : tooNarrow) = width;
    }
    return enough;
  }

  /// 0 where a word would have to be cut.
  int CountLines(float width) {
    _width = width;
    int lines = 1;
    for (std::size_t from = 0, end; (end = EndOfLine(from)) < _pieces.size(); from = end, ++lines) {
      if (CutsWord(end)) return 0;
      // The line end itself belongs to no line, so the next one starts behind it, as in Run.
      if (_pieces[end].isLineEnd) ++end;
    }
    return lines;
  }

  // `end` must be a result of EndOfLine short of the last piece. Unless it is a line end, at least
  // one piece precedes it in the line.
  bool CutsWord(std::size_t end) const { return !_pieces[end].isLineEnd && !_pieces[end - 1].allowsBreak; }

  float WidthOfWord(std::size_t from) const {
    float width = 0;
    for (; from < _pieces.size() && !_pieces[from].isBlank && !_pieces[from].isLineEnd; ++from) {
      width += Advance(from);
      if (_pieces[from].allowsBreak) break;
    }
    return width;
  }

  float Advance(std::size_t piece) const { return _pieces[piece].letter.glyph.advance * _rules.fontSize; }

  // Returns the index behind the line's last piece, or that of the line end which closes it. With
  // a width of 100 and advances of 30, "ab cd" passes the limit at "c" with 120 and returns to 3,
  // behind the space. Without an earlier break it cuts at the piece that is too much, but takes at
  // least one piece, or the callers' loops would never advance.
  std::size_t EndOfLine(std::size_t from) const {
    float width = 0;
    std::size_t lastBreak = from;
    for (std::size_t i = from; i < _pieces.size(); ++i) {
      if (_pieces[i].isLineEnd) return i;
      width += Advance(i);
      // Spaces at the end of a line may exceed its width.
      if (_width >= 0 && width > _width + 0.01f && !_pieces[i].isBlank && i > from) {
        return lastBreak > from ? lastBreak : i;
      }
      if (_pieces[i].allowsBreak) lastBreak = i + 1;
    }
    return _pieces.size();
  }

  void AddLine(std::size_t from, std::size_t end) {
    // Blanks are dropped only where the line was wrapped; before a written line break or the end
    // of the text they count towards the width.
    std::size_t visibleEnd = end;
    if (end < _pieces.size() && !_pieces[end].isLineEnd) {
      while (visibleEnd > from && _pieces[visibleEnd - 1].isBlank) --visibleEnd;
    }
    // The middle of the capitals lies in the middle of the line.
    const float line = static_cast<float>(_block.lineWidths.size()) + 0.5f;
    // For the first line at font size 50: (0.5 * 1.27 + 0.705 / 2) * 50 = 49.375.
    const float baseLine = (line * Fonts::kLineHeight + Fonts::kCapitalHeight / 2) * _rules.fontSize;
    float x = 0;
    for (std::size_t i = from; i < visibleEnd; ++i) {
      TextBlock::Letter& letter = _block.letters.emplace_back(_pieces[i].letter);
      letter.pen = {x, baseLine};
      x += Advance(i);
    }
    // The letters of this line were just appended, so it starts that many before the end.
    _lineStarts.push_back(_block.letters.size() - (visibleEnd - from));
    _block.lineWidths.push_back(x);
    _block.size.x = std::max(_block.size.x, x);
  }

  void Align() {
    for (std::size_t line = 0; line < _lineStarts.size(); ++line) {
      const std::size_t end = line + 1 < _lineStarts.size() ? _lineStarts[line + 1] : _block.letters.size();
      // A line of 120 in a block of 200 moves by 40 when centred and by 80 at the right.
      const float shift = (_block.size.x - _block.lineWidths[line]) * _rules.align;
      for (std::size_t i = _lineStarts[line]; i < end; ++i) _block.letters[i].pen.x += shift;
    }
  }

  std::vector<Piece> _pieces;
  const TextRules& _rules;
  float _width = _rules.width;
  TextBlock _block;
  std::vector<std::size_t> _lineStarts;
};

}  // namespace

TextBlock MakeTextBlock(Fonts& fonts, std::string_view text, const TextRules& rules) {
  return LineBreaker(MakePieces(fonts, text, rules), rules).Run();
}

}  // namespace engine
