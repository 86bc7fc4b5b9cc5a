/*
 * Keeps a copy on the graphics card for textures that are asked for. `Of` finds the entry, makes
 * the texture if needed, and uploads the fresh patches when the version differs; a render target
 * gets a `Surface` instead. Entries don't keep their textures alive, so `Clean` can remove those
 * whose texture is gone. The OpenGL context has to be there even for the destructor.
 */
#include "engine/desktop/TextureStore.h"

#include <fmt/core.h>

#include <algorithm>
#include <utility>

#include "engine/base/LongWork.h"

namespace engine {

namespace {

void Send(const AtlasTexture::Patch& patch, int size, GLenum format) {
  const Picture& picture = (*patch.sizes)[size];
  // Writes to the texture that is bound. The place is halved for each smaller size: left 64
  // becomes 16 in size 2.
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
  // A new texture may get the address of a destroyed one. The weak pointer tells them apart, and
  // what belonged to the old one is released first.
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
  // An unchanged texture is returned without being bound, so the caller has to bind it.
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
  // Cleared, or leftovers in the card's memory would show beside small icons.
  const std::vector<std::uint8_t> nothing(static_cast<std::size_t>(width) * height * (texture.isDistanceField ? 1 : 4));
  if (texture.isDistanceField) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, nothing.data());
    return id;
  }
  // With a mipmap filter, a texture is incomplete unless its sizes up to this level exist; the
  // loop below makes exactly those.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, AtlasTexture::kSmallerSizes);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
  for (int size = 0; size <= AtlasTexture::kSmallerSizes; ++size) {
    glTexImage2D(GL_TEXTURE_2D, size, GL_RGBA8, std::max(width >> size, 1), std::max(height >> size, 1), 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, nothing.data());
  }
  return id;
}

void TextureStore::TakeFresh(const AtlasTexture& texture) {
  // Rows follow each other without gaps: a letter 5 pixels wide has rows of 5 bytes, where the
  // default alignment of 4 would step by 8.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  LongWork work("uploaded to a texture:", 0.3);
  work.Tell(
      [&] { return fmt::format("{} {}", texture.fresh.size(), texture.isDistanceField ? "letters" : "pictures"); });
  for (const AtlasTexture::Patch& patch : std::exchange(texture.fresh, {})) {
    const int count = static_cast<int>(patch.sizes->size());
    for (int size = 0; size < count; ++size) Send(patch, size, texture.isDistanceField ? GL_RED : GL_RGBA);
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
