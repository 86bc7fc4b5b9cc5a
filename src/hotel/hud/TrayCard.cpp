#include "hotel/hud/TrayCard.h"

#include <algorithm>

#include "engine/ui/Rectangle.h"
#include "ui/Approach.h"

namespace game {

using engine::vec2;

namespace {

constexpr vec2 kCell{232, 200};   // from one tile to the next; wide enough for "23h 59min"
constexpr vec2 kFirst{114, 114};  // the middle of the first tile, from the upper left corner
constexpr vec2 kLast{114, 134};   // the middle of the last tile, from the lower right corner; its time hangs below it
// Far enough to the right to clear the time texts of the buttons above the tray.
constexpr vec2 kLowerLeft{175, -135};

}  // namespace

void TrayCard::Show(const std::vector<TrayTile*>& tiles, bool isOpen, float top, bool isAtOnce) {
  const int count = std::max(static_cast<int>(tiles.size()), 1);
  const int columns = count == 4 ? 2 : std::min(count, 3);
  const vec2 size = kFirst + kLast + kCell * vec2(columns - 1, (count - 1) / columns);
  const vec2 corner(kLowerLeft.x, std::min(kLowerLeft.y + size.y, top));  // the upper left
  for (int i = 0; i < static_cast<int>(tiles.size()); ++i) {
    const vec2 cell = kFirst + kCell * vec2(i % columns, i / columns);
    isOpen ? tiles[i]->StandOnCard(corner + cell * vec2(1, -1), isAtOnce) : tiles[i]->LieInTray(isAtOnce);
  }

  const float wanted = isOpen ? 1.0f : 0.0f;
  _size = isAtOnce ? wanted : Approach(_size, wanted);
  GetNode().SetActive(_size > 0);
  if (_size == 0) return;
  auto& rectangle = GetNode().Need<engine::Rectangle>();
  rectangle.size = size;
  rectangle.SetPosition(_size * (corner + size * vec2(0.5f, -0.5f)));
  GetNode().SetLocalScale(_size);
}

}  // namespace game
