#include "engine/desktop/TextureStore.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

void MultiplyAlphaIn(std::vector<std::uint8_t>& pixels) {
  for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) {
    const unsigned alpha = pixels[i + 3];
    if (alpha == 255) continue;
    for (int channel = 0; channel < 3; ++channel) {
      pixels[i + channel] = static_cast<std::uint8_t>((pixels[i + channel] * alpha + 127) / 255);
    }
  }
}

/// Each pixel is the mean of four.
Picture HalfAsWide(const Picture& large) {
  Picture small{std::max(large.width / 2, 1), std::max(large.height / 2, 1), {}};
  small.pixels.reserve(static_cast<std::size_t>(small.width) * small.height * 4);
  const int right = large.width > 1 ? 4 : 0, below = large.height > 1 ? large.width * 4 : 0;
  for (int y = 0; y < small.height; ++y) {
    const std::uint8_t* from = &large.pixels[static_cast<std::size_t>(y) * 2 * large.width * 4];
    for (int x = 0; x < small.width; ++x, from += 8) {
      for (int channel = 0; channel < 4; ++channel) {
        const std::uint8_t* at = from + channel;
        small.pixels.push_back(static_cast<std::uint8_t>((at[0] + at[right] + at[below] + at[right + below] + 2) / 4));
      }
    }
  }
  return small;
}

void Send(const AtlasTexture::Patch& patch, int size, GLenum format) {
  const Picture& picture = patch.picture;
  glTexSubImage2D(GL_TEXTURE_2D, size, patch.left >> size, patch.top >> size, picture.width, picture.height, format,
                  GL_UNSIGNED_BYTE, picture.pixels.data());
}

}  // namespace

TextureStore::~TextureStore() {
  for (auto& [key, entry] : _entries) Release(entry);
}

void TextureStore::Release(Entry& entry) {
  if (entry.id) glDeleteTextures(1, &entry.id);
  entry = {};
}

TextureStore::Entry& TextureStore::Find(const std::shared_ptr<const Texture>& texture) {
  Entry& entry = _entries[texture.get()];
  if (entry.texture.lock() != texture) {
    Release(entry);
    entry.texture = texture;
  }
  return entry;
}

Surface& TextureStore::TargetOf(const std::shared_ptr<const Texture>& texture) {
  Entry& entry = Find(texture);
  if (!entry.surface) entry.surface = std::make_unique<Surface>();
  entry.surface->Resize(texture->picture.width, texture->picture.height);
  return *entry.surface;
}

GLuint TextureStore::Of(const std::shared_ptr<const Texture>& texture) {
  if (texture->isRenderTarget) return TargetOf(texture).PictureTexture();
  Entry& entry = Find(texture);
  if (entry.version == texture->version) return entry.id;
  const auto& atlas = static_cast<const AtlasTexture&>(*texture);
  if (!entry.id) entry.id = Make(atlas);
  glBindTexture(GL_TEXTURE_2D, entry.id);
  TakeFresh(atlas);
  entry.version = texture->version;
  return entry.id;
}

GLuint TextureStore::Make(const AtlasTexture& texture) {
  const auto [width, height, pixels] = texture.picture;
  const GLuint id = MakeTexture(GL_RGBA8, 1, 1, GL_LINEAR);
  if (texture.isDistanceField) {
    const std::vector<std::uint8_t> nothing(static_cast<std::size_t>(width) * height);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, nothing.data());
    return id;
  }
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, AtlasTexture::kSmallerSizes);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
  for (int size = 0; size <= AtlasTexture::kSmallerSizes; ++size) {
    glTexImage2D(GL_TEXTURE_2D, size, GL_RGBA8, std::max(width >> size, 1), std::max(height >> size, 1),
                 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  }
  return id;
}

void TextureStore::TakeFresh(const AtlasTexture& texture) {
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  for (AtlasTexture::Patch& patch : std::exchange(texture.fresh, {})) {
    if (texture.isDistanceField) {
      Send(patch, 0, GL_RED);
      continue;
    }
    MultiplyAlphaIn(patch.picture.pixels);
    for (int size = 0; size <= AtlasTexture::kSmallerSizes; ++size) {
      if (size > 0) patch.picture = HalfAsWide(patch.picture);
      Send(patch, size, GL_RGBA);
    }
  }
}

void TextureStore::Clean() {
  for (auto each = _entries.begin(); each != _entries.end();) {
    if (!each->second.texture.expired()) {
      ++each;
      continue;
    }
    Release(each->second);
    each = _entries.erase(each);
  }
}

}  // namespace engine
