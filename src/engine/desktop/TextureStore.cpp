#include "engine/desktop/TextureStore.h"

namespace engine {

namespace {

std::vector<std::uint8_t> MultiplyAlphaIn(std::vector<std::uint8_t> pixels) {
  for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) {
    const unsigned alpha = pixels[i + 3];
    if (alpha == 255) continue;
    for (int channel = 0; channel < 3; ++channel) {
      pixels[i + channel] = static_cast<std::uint8_t>((pixels[i + channel] * alpha + 127) / 255);
    }
  }
  return pixels;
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
  if (entry.version != texture->version) Copy(*texture, entry);
  return entry.id;
}

void TextureStore::Copy(const Texture& texture, Entry& entry) {
  const Picture& picture = texture.picture;
  const GLenum format = texture.isDistanceField ? GL_RED : GL_RGBA;
  if (!entry.id) entry.id = MakeTexture(GL_RGBA8, 1, 1, GL_LINEAR);
  glBindTexture(GL_TEXTURE_2D, entry.id);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  const auto pixels = texture.isDistanceField ? picture.pixels : MultiplyAlphaIn(picture.pixels);
  glTexImage2D(GL_TEXTURE_2D, 0, texture.isDistanceField ? GL_R8 : GL_RGBA8, picture.width, picture.height, 0, format,
               GL_UNSIGNED_BYTE, pixels.data());
  if (!texture.isDistanceField) {
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
  }
  entry.version = texture.version;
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
