#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// A picture in memory: rows from the top, four bytes a pixel (red, green, blue, alpha), sRGB.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;
};

/// A picture that is drawn from. Whoever changes the pixels counts the version up; the renderer then copies it anew.
struct Texture {
  Picture picture;
  unsigned version = 1;
  /// One byte a pixel with the distance to an edge (0.5 on it), as glyphs have it, instead of colour.
  bool isDistanceField = false;
  float distanceRange = 8;      // how many of its pixels lie between the edge (0.5) and the values 0 and 1
  bool isRenderTarget = false;  // filled by a camera that names it
};

/// A part of a texture. `size` in pixels of the original picture.
class Sprite {
 public:
  std::shared_ptr<Texture> texture;
  vec4 area{0, 0, 1, 1};  // left, top, right, bottom in parts of the texture
  vec2 size{0};
};

}  // namespace engine
