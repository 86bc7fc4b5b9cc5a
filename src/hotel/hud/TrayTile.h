#pragma once

#include <vector>

#include "engine/ui/Image.h"

namespace game {

/// Sits on a tile that may lie in a TileTray, and asks for a place outside the tray while the tile has news.
class TrayTile : public engine::Component {
 public:
  static void Describe(engine::Fields<TrayTile>& fields);
  void OnEnabled() override;

  /// Lets time pass for the tile. Call only while the HUD is seen.
  void Pass(float seconds);
  /// Asks for a place outside the tray for this long.
  void Call(float seconds);
  bool WantsOut() const { return _isNew || _calls > 0 || EndsSoon(); }
  /// A lesson points at the tile, and has lifted it above the lesson's shade.
  bool IsTaught() const;
  bool HasDot() const;
  const engine::Image& Icon() const { return *_icon; }

  /// Places are the tile's centre, relative to the centre of the tray's button. A tile that comes out of the closed
  /// tray is in place at once and grows there, since something may be flying to it already.
  void StandInColumn(engine::vec2 place, bool isAtOnce);
  void StandOnCard(engine::vec2 place, bool isAtOnce);
  void LieInTray(bool isAtOnce);

 private:
  bool EndsSoon() const;
  void Learn();
  void MoveTo(engine::vec2 place, float size, bool isAtOnce);
  void SetPlace(engine::vec2 place);
  void AlignTime(float side);

  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Node> _time;
  std::vector<engine::Ref<engine::Node>> _dots;

  bool _isKnown = false, _isNew = false, _hadDot = false;
  // seconds since the tile appeared, seconds in view, and seconds left of a `Call`
  float _age = 0, _seen = 0, _calls = 0;
  engine::vec2 _place{0};
  float _size = 1;
};

}  // namespace game
