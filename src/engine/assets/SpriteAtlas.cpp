#include "engine/assets/SpriteAtlas.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

constexpr int kPageSize = 2048;
constexpr int kLargest = 512;  // larger pictures get a texture of their own
constexpr int kEdge = 2;       // repeated border pixels, so that no neighbour bleeds in

std::shared_ptr<Sprite> MakeSprite(const std::shared_ptr<Texture>& texture, int left, int top, const Picture& picture) {
  const vec2 page(texture->picture.width, texture->picture.height);
  const vec2 corner = vec2(left, top) / page;
  auto sprite = std::make_shared<Sprite>();
  sprite->texture = texture;
  sprite->size = vec2(picture.width, picture.height);
  sprite->area = vec4(corner, corner + sprite->size / page);
  return sprite;
}

void Paint(const Picture& picture, Picture& page, int left, int top) {
  for (int y = -kEdge; y < picture.height + kEdge; ++y) {
    const int fromRow = std::clamp(y, 0, picture.height - 1) * picture.width;
    for (int x = -kEdge; x < picture.width + kEdge; ++x) {
      const int from = fromRow + std::clamp(x, 0, picture.width - 1);
      const int to = (top + y) * page.width + left + x;
      std::memcpy(&page.pixels[static_cast<std::size_t>(to) * 4], &picture.pixels[static_cast<std::size_t>(from) * 4],
                  4);
    }
  }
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
    auto texture = std::make_shared<Texture>();
    texture->picture = picture;
    return MakeSprite(texture, 0, 0, picture);
  }
  std::erase_if(_pages, [](const Page& page) { return page.texture.expired(); });
  int left = 0, top = 0;
  std::shared_ptr<Texture> texture;
  for (Page& page : _pages) {
    if (!FindPlace(page, picture.width + 2 * kEdge, picture.height + 2 * kEdge, left, top)) continue;
    texture = page.texture.lock();
    break;
  }
  if (!texture) {
    texture = std::make_shared<Texture>();
    texture->picture = {kPageSize, kPageSize, std::vector<std::uint8_t>(std::size_t{kPageSize} * kPageSize * 4)};
    FindPlace(_pages.emplace_back(Page{texture, {}}), picture.width + 2 * kEdge, picture.height + 2 * kEdge, left, top);
  }
  left += kEdge;
  top += kEdge;
  Paint(picture, texture->picture, left, top);
  ++texture->version;
  return MakeSprite(texture, left, top, picture);
}

}  // namespace engine
