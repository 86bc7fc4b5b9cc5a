#pragma once

#include <vector>

#include "engine/ui/Image.h"

namespace game {

/// Sits on a tile that may lie in a TileTray. It knows when it has something to say, and wants out.
class TrayTile : public engine::Component {
 public:
  static void Describe(engine::Fields<TrayTile>& fields);
  void OnEnabled() override;

  /// Time in which the HUD is seen.
  void Pass(float seconds);
  /// It has something to say for so long.
  void Call(float seconds);
  bool WantsOut() const { return _isNew || _calls > 0 || EndsSoon(); }
  /// A lesson points at it, and has lifted it over its shade.
  bool IsTaught() const;
  bool HasDot() const;
  const engine::Image& Icon() const { return *_icon; }

  /// Places are those of its middle, seen from the middle of the tray's button.
  /// Who comes out of the closed tray is there at once and grows, since something may be flying to it already.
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
  float _age = 0, _seen = 0, _calls = 0;  // seconds
  engine::vec2 _place{0};
  float _size = 1;
};

}  // namespace game
