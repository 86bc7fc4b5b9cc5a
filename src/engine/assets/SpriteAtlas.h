#pragma once

#include <memory>
#include <vector>

#include "engine/render/AtlasTexture.h"

namespace engine {

/// A picture as textures want it, with the work done that takes long.
struct AtlasPicture {
  /// On a small screen icons are never seen as large as they are: half as wide is enough.
  AtlasPicture(Picture picture, bool isForSmallScreen);

  /// Without edges.
  glm::ivec2 InTexture() const {
    return isHalved ? glm::max(glm::ivec2(width, height) / 2, 1) : glm::ivec2(width, height);
  }

  int width, height;  // as in the file
  bool isAlone;       // too large to share a texture
  bool isHalved;
  std::shared_ptr<const std::vector<Picture>> sizes;
};

/// Puts small pictures together on few large textures. A page goes when its last sprite is gone.
class SpriteAtlas {
 public:
  std::shared_ptr<Sprite> Add(const AtlasPicture& picture);

 private:
  /// Pictures stand in rows, each as high as its first.
  struct Row {
    int top, height, end;
  };
  struct Page {
    std::weak_ptr<AtlasTexture> texture;
    int size;
    std::vector<Row> rows;
  };

  static bool FindPlace(Page& page, int width, int height, int& left, int& top);
  std::vector<Page> _pages;
};

}  // namespace engine
