/*
 * Decodes and encodes UTF-8 by hand. Counting, cutting and changing case all step through a text
 * with ReadCharacter, which moves on by at least one byte even in broken text, so their loops end.
 */
#include "engine/text/Utf8.h"

namespace engine {

// `at` must lie inside the text.
char32_t ReadCharacter(std::string_view text, std::size_t& at) {
  constexpr char32_t kBroken = 0xFFFD;
  const auto first = static_cast<unsigned char>(text[at++]);
  if (first < 0x80) return first;
  // The number of bytes that follow. 0xC0, 0xC1 and bytes from 0xF5 on never begin a valid
  // character, nor do continuation bytes.
  const int more = first >= 0xF0 && first < 0xF5   ? 3
                   : first >= 0xE0 && first < 0xF0 ? 2
                   : first >= 0xC2 && first < 0xE0 ? 1
                                                   : 0;
  if (more == 0 || at + more > text.size()) return kBroken;
  // The mask keeps the payload of the first byte: 0xC3 0xA9 gives 3, then 3 << 6 | 0x29 = 0xE9.
  char32_t character = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    const auto next = static_cast<unsigned char>(text[at + i]);
    // `at` is still just behind the first byte, so the bytes after it are read again on their own:
    // 0xE2 0x82 0x41 gives two replacement characters and an "A".
    if ((next & 0xC0) != 0x80) return kBroken;
    character = character << 6 | (next & 0x3F);
  }
  at += more;
  return character;
}

void AppendCharacter(std::string& text, char32_t c) {
  const auto add = [&text](char32_t byte) { text.push_back(static_cast<char>(byte)); };
  if (c < 0x80) {
    add(c);
  } else if (c < 0x800) {
    add(0xC0 | c >> 6);
    add(0x80 | (c & 0x3F));
  } else if (c < 0x10000) {
    add(0xE0 | c >> 12);
    add(0x80 | (c >> 6 & 0x3F));
    add(0x80 | (c & 0x3F));
  } else {
    add(0xF0 | c >> 18);
    add(0x80 | (c >> 12 & 0x3F));
    add(0x80 | (c >> 6 & 0x3F));
    add(0x80 | (c & 0x3F));
  }
}

std::size_t CountCharacters(std::string_view text) {
  std::size_t count = 0;
  for (std::size_t at = 0; at < text.size(); ++count) ReadCharacter(text, at);
  return count;
}

std::string_view FirstCharacters(std::string_view text, std::size_t count) {
  std::size_t at = 0;
  while (count-- > 0 && at < text.size()) ReadCharacter(text, at);
  return text.substr(0, at);
}

namespace {

char32_t ToUpper(char32_t c) {
  if (c >= 'a' && c <= 'z') return c - 32;
  if (c < 0x80) return c;
  // 0xF7 is the division sign, which has no capital.
  if (c >= 0xE0 && c <= 0xFE && c != 0xF7) return c - 32;
  if (c == 0xFF) return 0x178;
  if (c == 0x131) return 'I';
  // Latin letters from here on stand in pairs, the capital first.
  if ((c >= 0x100 && c <= 0x137) || (c >= 0x14A && c <= 0x177)) return c & ~1u;
  // In these two ranges the capitals are the odd codes, so 0x17A becomes 0x179.
  if ((c >= 0x139 && c <= 0x148) || (c >= 0x179 && c <= 0x17E)) return (c & 1) ? c : c - 1;
  if (c == 0x3AC) return 0x386;
  if (c >= 0x3AD && c <= 0x3AF) return c - 37;
  // The sigma at the end of words shares its capital with the usual one. It must be caught before
  // the range below, which would turn it into the unassigned 0x3A2.
  if (c == 0x3C2) return 0x3A3;
  if (c >= 0x3B1 && c <= 0x3CB) return c - 32;
  if (c == 0x3CC) return 0x38C;
  if (c == 0x3CD || c == 0x3CE) return c - 63;
  if (c >= 0x430 && c <= 0x44F) return c - 32;
  if (c >= 0x450 && c <= 0x45F) return c - 80;
  if (c >= 0x460 && c <= 0x4BF) return c & ~1u;
  return c;
}

}  // namespace

// The result can differ in length from the text: a broken byte, for one, becomes the three bytes
// of the replacement character.
std::string ToUpperCase(std::string_view text) {
  std::string upper;
  upper.reserve(text.size());
  for (std::size_t at = 0; at < text.size();) {
    const char32_t character = ReadCharacter(text, at);
    if (character == 0xDF) {
      upper += "SS";
    } else {
      AppendCharacter(upper, ToUpper(character));
    }
  }
  return upper;
}

}  // namespace engine
