#pragma once

#include <filesystem>

#include "engine/render/Texture.h"

namespace engine {

/// Reads a PNG or WebP file. Throws when it is missing or damaged.
Picture ReadPicture(const std::filesystem::path& file);
/// Throws when the file can't be written.
void WritePng(const Picture& picture, const std::filesystem::path& file);

}  // namespace engine
