/*
 * Draws the glyphs of a font file on a thread of its own and collects them in a map, from which
 * another thread takes them by glyph index.
 */
#include "engine/text/Alphabet.h"

namespace engine {

Alphabet::Alphabet(std::filesystem::path file)
    : _thread([this, file = std::move(file)](const std::stop_token& stop) { Draw(stop, file); }) {}

void Alphabet::Draw(const std::stop_token& stop, const std::filesystem::path& file) {
  try {
    const FontFace face(file);
    unsigned index = 0;
    for (FT_ULong character = FT_Get_First_Char(face.Get(), &index); index != 0 && !stop.stop_requested();
         character = FT_Get_Next_Char(face.Get(), character, &index)) {
      // Drawn before the lock is taken, so that Take waits at most for a map insertion and not for
      // a drawing.
      auto glyph = face.Draw(index);
      if (!glyph) continue;
      const std::lock_guard lock(_mutex);
      _drawn.emplace(index, std::move(*glyph));
    }
  } catch (const std::exception&) {
    // Each letter is then drawn when a text first needs it.
  }
}

std::optional<GlyphPicture> Alphabet::Take(unsigned index) {
  const std::lock_guard lock(_mutex);
  auto found = _drawn.extract(index);
  if (found.empty()) return std::nullopt;
  return std::move(found.mapped());
}

}  // namespace engine
