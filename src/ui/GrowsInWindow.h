#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "engine/ui/Rectangle.h"

namespace game {

/// Sits on a popup that fills the screen: where letters are small and there is room around the card, all of it grows.
/// In a low, wide window the cross and the balances stand beside the card, so that it may be as high as the window. A
/// card with a list gets lower as well, since the list scrolls.
class GrowsInWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<GrowsInWindow>& fields);
  /// Before anything on the card remembers its place.
  void OnCreated() override;
  void OnEnabled() override;
  void OnLateUpdate() override { Fit(); }
  /// For something that comes to stand on the card.
  void MakeRoomFor(const engine::Rectangle& crown);

 private:
  /// Something that stands in another place beside the card.
  struct Piece {
    engine::Ref<engine::Rectangle> rectangle;
    engine::vec2 anchor, position;
    engine::vec2 anchorBeside, positionBeside;
  };

  void AddPiece(engine::Rectangle& piece, engine::vec2 anchorBeside, engine::vec2 positionBeside);
  void Fit();
  /// Else it stands on the lower edge, so that one sees what it is about.
  bool IsInMiddle() const { return !_card->bottom && _card->anchorMin.y == 0.5f; }
  void SetBeside(bool isBeside);
  /// Of the window, for the card with all around it.
  float NeededHeight(float cardHeight, bool isBeside) const;

  engine::Ref<engine::Rectangle> _card, _closeButton;
  std::vector<engine::Ref<engine::Rectangle>> _currencies;  // the balances
  float _above = 66;       // how far something stands out over the card; by itself it is the header
  float _leastHeight = 0;  // of a card with a list
  float _fullHeight = 0;
  std::vector<Piece> _pieces;
  bool _isBeside = false;
};

/// Sits on a bubble over something in the hotel: where letters are small, it is larger.
class BubbleInWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<BubbleInWindow>&) {}
  void OnEnabled() override { Fit(); }
  void OnLateUpdate() override { Fit(); }

 private:
  void Fit();
};

/// Sits on a sign in a world above the hotels: where letters are small, it is larger.
class SignInWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<SignInWindow>&) {}
  void OnCreated() override { _usual = GetNode().LocalScale().x; }
  void OnLateUpdate() override;

 private:
  float _usual = 1;
};

/// Sits on a tile in a column at the side of the screen: in a low window it stands elsewhere, where there is room.
class MovesInLowWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<MovesInLowWindow>& fields) { fields.Add<&MovesInLowWindow::_by>("by"); }
  void OnEnabled() override { Fit(); }
  void OnLateUpdate() override { Fit(); }

 private:
  void Fit();

  engine::vec2 _by{0};
  bool _isMoved = false;
};

}  // namespace game
