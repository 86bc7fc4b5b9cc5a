#pragma once

#include <memory>
#include <vector>

#include "engine/render/Texture.h"

namespace engine {

/// A texture to which pictures are added one by one; every texture that isn't a camera's target is of this kind.
/// `picture` has only its size: the pixels wait in `fresh` until the renderer uploads them.
struct AtlasTexture : Texture {
  struct Patch {
    int left = 0, top = 0;
    /// With premultiplied alpha. Pictures that are shown smaller than they are also bring mipmaps, each half as wide as
    /// the one before.
    std::shared_ptr<const std::vector<Picture>> sizes;
  };

  static constexpr int kSmallerSizes = 4;

  AtlasTexture(int width, int height) { picture = {width, height, {}}; }

  void Add(Patch patch) {
    fresh.push_back(std::move(patch));
    ++version;
  }

  mutable std::vector<Patch> fresh;
};

}  // namespace engine
