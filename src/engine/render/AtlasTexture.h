#pragma once

#include <vector>

#include "engine/render/Texture.h"

namespace engine {

/// Every texture that no camera fills: pictures come into it one by one. `picture` has its size, but no pixels: the
/// renderer takes each patch when it first draws from the texture, and nothing of it stays here.
struct AtlasTexture : Texture {
  struct Patch {
    int left = 0, top = 0;
    Picture picture;
  };

  /// For pictures that are shown smaller than they are: each half as wide as the one before.
  static constexpr int kSmallerSizes = 4;

  AtlasTexture(int width, int height) { picture = {width, height, {}}; }

  void Add(Patch patch) {
    fresh.push_back(std::move(patch));
    ++version;
  }

  mutable std::vector<Patch> fresh;
};

}  // namespace engine
