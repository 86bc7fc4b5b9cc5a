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

/// What quads are drawn with: an `AtlasTexture`, or the picture of a camera (`isRenderTarget`).
struct Texture {
  Picture picture;
  unsigned version = 1;
  /// Letters: instead of a colour, each pixel has one byte with its distance from the outline (0.5 on it).
  bool isDistanceField = false;
  float distanceRange = 8;      // pixels from the outline (0.5) to where the distance is 0 or 1
  bool isRenderTarget = false;  // drawn by the camera whose `target` it is
};

/// A part of a texture. `size` in pixels of the original picture.
class Sprite {
 public:
  std::shared_ptr<Texture> texture;
  vec4 area{0, 0, 1, 1};  // left, top, right, bottom as fractions of the texture
  vec2 size{0};
};

}  // namespace engine
