/*
 * Holds one palette for the whole program; setting it replaces all colours, and names are compared
 * exactly, including case.
 */
#include "engine/data/Palette.h"

namespace engine {

namespace {
OrderedMap<std::string, Color> palette;
}  // namespace

void SetPalette(OrderedMap<std::string, Color> colors) { palette = std::move(colors); }

std::optional<Color> FindPaletteColor(std::string_view name) {
  for (const auto& [known, color] : palette) {
    if (known == name) return color;
  }
  return std::nullopt;
}

}  // namespace engine
