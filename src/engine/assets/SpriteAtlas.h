#pragma once

#include <memory>
#include <vector>

#include "engine/render/AtlasTexture.h"

namespace engine {

/// A picture ready for the graphics card, with all slow work done.
struct AtlasPicture {
  /// On a small screen icons are never seen at full size: half the resolution is enough.
  AtlasPicture(Picture picture, bool isForSmallScreen);

  /// Its size in the texture, without the repeated border.
  glm::ivec2 InTexture() const {
    return isHalved ? glm::max(glm::ivec2(width, height) / 2, 1) : glm::ivec2(width, height);
  }

  int width, height;  // as in the file
  bool isAlone;       // too large to share a texture
  bool isHalved;
  std::shared_ptr<const std::vector<Picture>> sizes;
};

/// Puts small pictures together on few large textures. Such a page is freed with its last sprite.
class SpriteAtlas {
 public:
  std::shared_ptr<Sprite> Add(const AtlasPicture& picture);

 private:
  /// Pictures stand in rows, each as high as its first picture.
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
