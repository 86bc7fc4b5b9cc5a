#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Rectangle.h"
#include "hotel/hud/PeeksOut.h"
#include "hotel/hud/TrayCard.h"

namespace game {

/// A folder on the HUD for the tiles of offers, with a small picture of each on its button. A tap opens it, the next
/// touch of the hotel closes it. One tile at a time comes out by itself and stands below it: the one that a lesson
/// points at, else the first that has news. A single tile needs no tray. In a wide window, as many tiles stand outside
/// the tray as there is room for.
class TileTray : public engine::Component {
 public:
  static void Describe(engine::Fields<TileTray>& fields);
  void OnCreated() override;
  void OnUpdate() override;

  /// Call before something flies to a tile: if the tile can come out of the tray, it is in its place at once.
  static void CallOut(engine::Node& tile);
  bool IsOpen() const { return _isOpen; }

 private:
  using Tiles = std::vector<TrayTile*>;

  Tiles FindTiles() const;
  void Arrange();
  Tiles ChooseOutside(const Tiles& tiles) const;
  TrayTile* FindCaller(const Tiles& tiles) const;
  void AddPicture();
  void ShowPictures(const Tiles& inside);

  void FollowWindow();
  bool IsWide() const;
  int PlacesInColumn() const;
  float Top() const;

  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Node> _pictures, _alert, _timers;
  engine::Ref<TrayCard> _card;
  engine::Ref<engine::Rectangle> _below;
  engine::Ref<PeeksOut> _bar, _barUnderCard;

  bool _isOpen = false;
  engine::vec2 _window{0};
  int _framesAtOnce = 0;
};

}  // namespace game
