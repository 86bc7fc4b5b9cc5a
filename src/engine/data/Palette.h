#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"

namespace engine {

/// The colours that content may call by name instead of "#RRGGBB". The asset store reads them from config/Palette.json.
void SetPalette(OrderedMap<std::string, Color> colors);
std::optional<Color> FindPaletteColor(std::string_view name);

}  // namespace engine
