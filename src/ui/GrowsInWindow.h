#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "engine/ui/Rectangle.h"

namespace game {

/// Sits on a popup that fills the screen. Where its texts would be too small to read, it enlarges the popup as far as
/// the window has room. In a low, wide window the close button and the currency balances move to the sides of the card,
/// so that the card can use the full height. A card with a scrolling list also gets shorter.
class GrowsInWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<GrowsInWindow>& fields);
  /// Fits the card before anything on it remembers its position.
  void OnCreated() override;
  void OnEnabled() override;
  void OnLateUpdate() override { Fit(); }
  /// Call it after adding a decoration (`crown`) on top of the card, so that both fit in the window.
  void MakeRoomFor(const engine::Rectangle& crown);

 private:
  /// A part of the popup, with its usual position and the one in the layout for low windows.
  struct Piece {
    engine::Ref<engine::Rectangle> rectangle;
    engine::vec2 anchor, position;
    engine::vec2 anchorBeside, positionBeside;
  };

  void AddPiece(engine::Rectangle& piece, engine::vec2 anchorBeside, engine::vec2 positionBeside);
  void Fit();
  /// False for a card at the lower edge of the window, above which stays visible what the card is about.
  bool IsInMiddle() const { return !_card->bottom && _card->anchorMin.y == 0.5f; }
  void SetBeside(bool isBeside);
  /// The height of the window that the card needs with everything around it.
  float NeededHeight(float cardHeight, bool isBeside) const;

  engine::Ref<engine::Rectangle> _card, _closeButton;
  std::vector<engine::Ref<engine::Rectangle>> _currencies;  // the currency balances
  float _above = 66;                                        // how far the header, or a crown, stands out above the card
  float _leastHeight = 0;  // how low a card with a list may get; 0: its height stays as it is
  float _fullHeight = 0;
  std::vector<Piece> _pieces;
  bool _isBeside = false;
};

/// Enlarges a bubble over something in the hotel when its text would be too small to read.
class BubbleInWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<BubbleInWindow>&) {}
  void OnEnabled() override { Fit(); }
  void OnLateUpdate() override { Fit(); }

 private:
  void Fit();
};

/// Enlarges a sign on the map or at a supply station when its text would be too small to read.
class SignInWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<SignInWindow>&) {}
  void OnCreated() override { _usual = GetNode().LocalScale().x; }
  void OnLateUpdate() override;

 private:
  float _usual = 1;
};

/// Moves a tile from the column at the side of the screen to a place with more room, as long as the window is low.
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
