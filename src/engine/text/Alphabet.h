#pragma once

#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/text/FontFace.h"

namespace engine {

/// Draws the letters of a font file beside the main loop, in the order of their codes. A popup with thirty new letters
/// would otherwise take as long as four frames.
class Alphabet {
 public:
  explicit Alphabet(std::filesystem::path file);

  /// Hands over a letter that is drawn already; each only once.
  std::optional<GlyphPicture> Take(unsigned index);

 private:
  void Draw(const std::stop_token& stop, const std::filesystem::path& file);

  std::mutex _mutex;
  std::map<unsigned, GlyphPicture> _drawn;
  std::jthread _thread;
};

}  // namespace engine
