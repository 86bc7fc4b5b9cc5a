/*
 * Encodes an RGBA picture as a PNG file with libpng's simplified interface, and turns a failure
 * into an exception that names the file and libpng's reason.
 */
#include "engine/render/Png.h"

#include <png.h>

#include <stdexcept>

namespace engine {

void WritePng(const Picture& picture, const std::filesystem::path& file) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(picture.width);
  image.height = static_cast<png_uint_32>(picture.height);
  image.format = PNG_FORMAT_RGBA;
  if (!png_image_write_to_file(&image, file.c_str(), 0, picture.pixels.data(), 0, nullptr)) {
    throw std::runtime_error("The picture '" + file.string() + "' can't be written: " + image.message);
  }
}

}  // namespace engine
