#include "engine/assets/SpriteAtlas.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

constexpr int kPageSize = 1088;  // four usual icons in a row
constexpr int kLargest = 512;    // larger pictures get a texture of their own
constexpr int kEdge = 2;         // at least so many repeated border pixels, so that no neighbour bleeds in
/// Places and sizes are whole multiples, so that the smaller sizes of a picture share no pixel with its neighbours.
constexpr int kRaster = 1 << AtlasTexture::kSmallerSizes;

int WithEdges(int pixels) { return (pixels + 2 * kEdge + kRaster - 1) / kRaster * kRaster; }

std::shared_ptr<Sprite> MakeSprite(const std::shared_ptr<Texture>& texture, int left, int top, const Picture& picture) {
  const vec2 page(texture->picture.width, texture->picture.height);
  const vec2 corner = vec2(left, top) / page;
  auto sprite = std::make_shared<Sprite>();
  sprite->texture = texture;
  sprite->size = vec2(picture.width, picture.height);
  sprite->area = vec4(corner, corner + sprite->size / page);
  return sprite;
}

/// The picture with its border pixels repeated all around it.
Picture AddEdges(const Picture& picture) {
  Picture wide{WithEdges(picture.width), WithEdges(picture.height), {}};
  wide.pixels.resize(static_cast<std::size_t>(wide.width) * wide.height * 4);
  std::uint8_t* to = wide.pixels.data();
  for (int y = 0; y < wide.height; ++y) {
    const int fromRow = std::clamp(y - kEdge, 0, picture.height - 1) * picture.width;
    for (int x = 0; x < wide.width; ++x, to += 4) {
      const int from = fromRow + std::clamp(x - kEdge, 0, picture.width - 1);
      std::memcpy(to, &picture.pixels[static_cast<std::size_t>(from) * 4], 4);
    }
  }
  return wide;
}

}  // namespace

bool SpriteAtlas::FindPlace(Page& page, int width, int height, int& left, int& top) {
  int bottom = 0;
  for (Row& row : page.rows) {
    bottom = row.top + row.height;
    if (height > row.height || height * 2 < row.height || row.end + width > kPageSize) continue;
    left = row.end;
    top = row.top;
    row.end += width;
    return true;
  }
  if (bottom + height > kPageSize) return false;
  page.rows.push_back({bottom, height, width});
  left = 0;
  top = bottom;
  return true;
}

std::shared_ptr<Sprite> SpriteAtlas::Add(const Picture& picture) {
  if (std::max(picture.width, picture.height) > kLargest) {
    const auto texture = std::make_shared<AtlasTexture>(picture.width, picture.height);
    texture->Add({0, 0, picture});
    return MakeSprite(texture, 0, 0, picture);
  }
  std::erase_if(_pages, [](const Page& page) { return page.texture.expired(); });
  const int width = WithEdges(picture.width), height = WithEdges(picture.height);
  int left = 0, top = 0;
  std::shared_ptr<AtlasTexture> texture;
  for (Page& page : _pages) {
    if (!FindPlace(page, width, height, left, top)) continue;
    texture = page.texture.lock();
    break;
  }
  if (!texture) {
    texture = std::make_shared<AtlasTexture>(kPageSize, kPageSize);
    FindPlace(_pages.emplace_back(Page{texture, {}}), width, height, left, top);
  }
  texture->Add({left, top, AddEdges(picture)});
  return MakeSprite(texture, left + kEdge, top + kEdge, picture);
}

}  // namespace engine
