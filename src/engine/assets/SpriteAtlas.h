#pragma once

#include <memory>
#include <vector>

#include "engine/render/AtlasTexture.h"

namespace engine {

/// Puts small pictures together on few large textures. A page goes when its last sprite is gone.
class SpriteAtlas {
 public:
  std::shared_ptr<Sprite> Add(const Picture& picture);

 private:
  /// Pictures stand in rows, each as high as its first.
  struct Row {
    int top, height, end;
  };
  struct Page {
    std::weak_ptr<AtlasTexture> texture;
    std::vector<Row> rows;
  };

  static bool FindPlace(Page& page, int width, int height, int& left, int& top);
  std::vector<Page> _pages;
};

}  // namespace engine
