#pragma once

#include <filesystem>

#include "engine/render/Texture.h"

namespace engine {

/// Throws when the file can't be written.
void WritePng(const Picture& picture, const std::filesystem::path& file);

}  // namespace engine
