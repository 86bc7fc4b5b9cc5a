/*
 * Decodes PNG and WebP files into RGBA pixels, and encodes such pixels as PNG. `ReadPicture` loads
 * the whole file, picks a decoder by its first bytes, and puts the file's name in front of the
 * decoder's error. Both decoders get their buffer from `Sized`, so the size is checked before
 * memory is reserved.
 */
#include "engine/render/PictureFile.h"

#include <fmt/core.h>
#include <png.h>
#include <webp/decode.h>

#include <fstream>
#include <iterator>

namespace engine {

namespace {

constexpr int kLongestSide = 8192;

Picture Sized(int width, int height) {
  if (width < 1 || height < 1 || width > kLongestSide || height > kLongestSide) {
    throw std::runtime_error(fmt::format("{} x {} pixels", width, height));
  }
  // Four bytes a pixel with no gaps between rows, as both decoders are told: 100 x 50 pixels give
  // 20000 bytes.
  return {width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4)};
}

Picture ReadPng(const std::string& data) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, data.data(), data.size())) throw std::runtime_error(image.message);
  image.format = PNG_FORMAT_RGBA;
  try {
    Picture picture = Sized(static_cast<int>(image.width), static_cast<int>(image.height));
    if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr)) {
      throw std::runtime_error(image.message);
    }
    return picture;
  } catch (...) {
    // `Sized` may refuse the size when libpng has read only the header and still holds its reading
    // state, which has to be freed here.
    png_image_free(&image);
    throw;
  }
}

Picture ReadWebp(const std::string& data) {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(data.data());
  int width = 0, height = 0;
  if (!WebPGetInfo(bytes, data.size(), &width, &height)) throw std::runtime_error("no picture");
  Picture picture = Sized(width, height);
  if (!WebPDecodeRGBAInto(bytes, data.size(), picture.pixels.data(), picture.pixels.size(), width * 4)) {
    throw std::runtime_error("damaged");
  }
  return picture;
}

}  // namespace

Picture ReadPicture(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::runtime_error(fmt::format("{} is missing", file.string()));
  const std::string data{std::istreambuf_iterator<char>(stream), {}};
  try {
    // A WebP file is a RIFF container. Everything else goes to libpng, so an empty or foreign file
    // fails with its message.
    return data.starts_with("RIFF") ? ReadWebp(data) : ReadPng(data);
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{} can't be read: {}", file.string(), error.what()));
  }
}

void WritePng(const Picture& picture, const std::filesystem::path& file) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = static_cast<png_uint_32>(picture.width);
  image.height = static_cast<png_uint_32>(picture.height);
  image.format = PNG_FORMAT_RGBA;
  // Stride 0 means rows without gaps, so `pixels` must hold width * height * 4 bytes.
  if (!png_image_write_to_file(&image, file.c_str(), 0, picture.pixels.data(), 0, nullptr)) {
    throw std::runtime_error(fmt::format("{} can't be written: {}", file.string(), image.message));
  }
}

}  // namespace engine
