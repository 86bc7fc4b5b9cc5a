#pragma once

#include <epoxy/gl.h>

#include <map>
#include <memory>

#include "engine/desktop/Surface.h"
#include "engine/render/AtlasTexture.h"

namespace engine {

/// Pictures on the graphics card, with premultiplied alpha, and the surfaces of cameras that draw to a texture.
class TextureStore {
 public:
  ~TextureStore();

  /// The texture on the graphics card, after uploading whatever is new in it.
  GLuint Of(const std::shared_ptr<const Texture>& texture);
  Surface& TargetOf(const std::shared_ptr<const Texture>& texture);
  /// Frees textures that nobody uses any more.
  void Clean();

 private:
  struct Entry {
    std::weak_ptr<const Texture> texture;
    unsigned version = 0;
    GLuint id = 0;
    std::unique_ptr<Surface> surface;
  };

  Entry& Find(const std::shared_ptr<const Texture>& texture);
  static GLuint Make(const AtlasTexture& texture);
  static void TakeFresh(const AtlasTexture& texture);
  static void Release(Entry& entry);

  std::map<const Texture*, Entry> _entries;
};

}  // namespace engine
