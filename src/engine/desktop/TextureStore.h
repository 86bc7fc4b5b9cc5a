#pragma once

#include <epoxy/gl.h>

#include <map>
#include <memory>

#include "engine/desktop/Surface.h"
#include "engine/render/Texture.h"

namespace engine {

/// Pictures on the graphics card, with alpha multiplied in, and the surfaces of cameras that draw to a texture.
class TextureStore {
 public:
  ~TextureStore();

  /// Copies the picture when its version has changed.
  GLuint Of(const std::shared_ptr<const Texture>& texture);
  Surface& TargetOf(const std::shared_ptr<const Texture>& texture);
  /// Lets go of what nobody holds any more.
  void Clean();

 private:
  struct Entry {
    std::weak_ptr<const Texture> texture;
    unsigned version = 0;
    GLuint id = 0;
    std::unique_ptr<Surface> surface;
  };

  Entry& Find(const std::shared_ptr<const Texture>& texture);
  static void Copy(const Texture& texture, Entry& entry);
  static void Release(Entry& entry);

  std::map<const Texture*, Entry> _entries;
};

}  // namespace engine
