/*
 * Prepares pictures for the graphics card and packs the small ones onto shared pages. AtlasPicture
 * does the slow part on its own data: multiply by alpha, halve if wanted, add edges, make the
 * smaller sizes. SpriteAtlas::Add then looks for a free place, copies the sizes there and returns
 * a sprite that covers the picture without its edges. The atlas holds its pages weakly, so the
 * sprites decide how long a page lives.
 */
#include "engine/assets/SpriteAtlas.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

constexpr int kPageSize = 1088, kHalvedPageSize = 576;  // pixels; holds four icons of the usual size in a row
// A picture of this size with its edges must fit on an empty page, and half of it on a halved one,
// because Add does not check the place it gets on a new page.
constexpr int kLargest = 512;                           // larger pictures get a texture of their own
constexpr int kEdge = 2;  // least width of the border of repeated pixels, which keeps neighbours from bleeding in
/// Positions and sizes are multiples of this, so that the mipmaps of a picture share no pixel with its neighbours.
constexpr int kRaster = 1 << AtlasTexture::kSmallerSizes;

// Rounds up to the raster. If that is 16, 256 pixels become 272, and four of these fill 1088.
int WithEdges(int pixels) { return (pixels + 2 * kEdge + kRaster - 1) / kRaster * kRaster; }

std::shared_ptr<Sprite> MakeSprite(const std::shared_ptr<Texture>& texture, int left, int top,
                                   const AtlasPicture& picture) {
  const vec2 page(texture->picture.width, texture->picture.height);
  const vec2 corner = vec2(left, top) / page;
  auto sprite = std::make_shared<Sprite>();
  sprite->texture = texture;
  // The size stays that of the file even when the texture holds half of it, so layout does not
  // depend on the screen. The area is left, top, right and bottom as shares of the page.
  sprite->size = vec2(picture.width, picture.height);
  sprite->area = vec4(corner, corner + vec2(picture.InTexture()) / page);
  return sprite;
}

/// The picture with its border pixels repeated all around it.
Picture AddEdges(const Picture& picture) {
  Picture wide{WithEdges(picture.width), WithEdges(picture.height), {}};
  wide.pixels.resize(static_cast<std::size_t>(wide.width) * wide.height * 4);
  std::uint8_t* to = wide.pixels.data();
  for (int y = 0; y < wide.height; ++y) {
    // With an edge of 2, columns 0, 1 and 2 all read pixel 0, and column 3 reads pixel 1. What
    // rounding adds is filled on the right and below. The picture needs at least one pixel.
    const int fromRow = std::clamp(y - kEdge, 0, picture.height - 1) * picture.width;
    for (int x = 0; x < wide.width; ++x, to += 4) {
      const int from = fromRow + std::clamp(x - kEdge, 0, picture.width - 1);
      std::memcpy(to, &picture.pixels[static_cast<std::size_t>(from) * 4], 4);
    }
  }
  return wide;
}

void MultiplyAlphaIn(std::vector<std::uint8_t>& pixels) {
  for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) {
    const unsigned alpha = pixels[i + 3];
    if (alpha == 255) continue;
    for (int channel = 0; channel < 3; ++channel) {
      // Adding 127 rounds to the nearest value: 200 at alpha 128 gives 25727 / 255 = 100.
      pixels[i + channel] = static_cast<std::uint8_t>((pixels[i + channel] * alpha + 127) / 255);
    }
  }
}

/// Each pixel is the mean of four.
Picture HalfAsWide(const Picture& large) {
  Picture small{std::max(large.width / 2, 1), std::max(large.height / 2, 1), {}};
  small.pixels.reserve(static_cast<std::size_t>(small.width) * small.height * 4);
  // In a picture one pixel wide or high the neighbour is the pixel itself, so nothing is read past
  // the end. The last column or row of an odd size is left out.
  const int right = large.width > 1 ? 4 : 0, below = large.height > 1 ? large.width * 4 : 0;
  for (int y = 0; y < small.height; ++y) {
    const std::uint8_t* from = &large.pixels[static_cast<std::size_t>(y) * 2 * large.width * 4];
    for (int x = 0; x < small.width; ++x, from += 8) {
      for (int channel = 0; channel < 4; ++channel) {
        const std::uint8_t* at = from + channel;
        small.pixels.push_back(static_cast<std::uint8_t>((at[0] + at[right] + at[below] + at[right + below] + 2) / 4));
      }
    }
  }
  return small;
}

}  // namespace

AtlasPicture::AtlasPicture(Picture picture, bool isForSmallScreen)
    : width(picture.width),
      height(picture.height),
      isAlone(std::max(width, height) > kLargest),
      isHalved(isForSmallScreen && !isAlone) {
  // Must come before any halving: otherwise the colour of transparent pixels would weigh as much
  // as that of visible ones in the mean.
  MultiplyAlphaIn(picture.pixels);
  if (isHalved) picture = HalfAsWide(picture);
  std::vector<Picture> made;
  // The edges are added after halving, so they have their full width in the texture. A picture
  // with its own texture has no neighbours and needs none.
  made.push_back(isAlone ? std::move(picture) : AddEdges(picture));
  for (int size = 0; size < AtlasTexture::kSmallerSizes; ++size) made.push_back(HalfAsWide(made.back()));
  sizes = std::make_shared<const std::vector<Picture>>(std::move(made));
}

bool SpriteAtlas::FindPlace(Page& page, int width, int height, int& left, int& top) {
  int bottom = 0;
  for (Row& row : page.rows) {
    bottom = row.top + row.height;
    // A row takes pictures from half its height up to its full height: one of 272 takes 136 to
    // 272. Lower ones would waste too much of it.
    if (height > row.height || height * 2 < row.height || row.end + width > page.size) continue;
    left = row.end;
    top = row.top;
    row.end += width;
    return true;
  }
  // Rows are stacked without gaps, so the end of the last one is where a new one begins. Places
  // are not given back one by one.
  if (bottom + height > page.size) return false;
  page.rows.push_back({bottom, height, width});
  left = 0;
  top = bottom;
  return true;
}

std::shared_ptr<Sprite> SpriteAtlas::Add(const AtlasPicture& picture) {
  if (picture.isAlone) {
    const auto texture = std::make_shared<AtlasTexture>(picture.width, picture.height);
    texture->Add({0, 0, picture.sizes});
    return MakeSprite(texture, 0, 0, picture);
  }
  // Removes pages whose sprites are all gone, so that no place is looked for on them.
  std::erase_if(_pages, [](const Page& page) { return page.texture.expired(); });
  const int width = WithEdges(picture.InTexture().x), height = WithEdges(picture.InTexture().y);
  int left = 0, top = 0;
  std::shared_ptr<AtlasTexture> texture;
  for (Page& page : _pages) {
    if (!FindPlace(page, width, height, left, top)) continue;
    texture = page.texture.lock();
    break;
  }
  if (!texture) {
    const int size = picture.isHalved ? kHalvedPageSize : kPageSize;
    texture = std::make_shared<AtlasTexture>(size, size);
    // The page keeps a weak pointer; the local one holds the texture until the sprite has it.
    FindPlace(_pages.emplace_back(Page{texture, size, {}}), width, height, left, top);
  }
  texture->Add({left, top, picture.sizes});
  // Skips the edge, which belongs to the place on the page but not to the sprite.
  return MakeSprite(texture, left + kEdge, top + kEdge, picture);
}

}  // namespace engine
