#pragma once

#include "engine/scene/Node.h"
#include "engine/ui/Rectangle.h"

namespace game {

/// Sits on a popup that fills the screen: where letters are small and there is room around the card, all of it grows.
/// A card with a list gets lower for that, since the list scrolls.
class GrowsInWindow : public engine::Component {
 public:
  static void Describe(engine::Fields<GrowsInWindow>& fields);
  /// Before anything on the card remembers its place.
  void OnCreated() override {
    _fullHeight = _card->size.y;
    Fit();
  }
  void OnLateUpdate() override { Fit(); }

 private:
  void Fit();

  engine::Ref<engine::Rectangle> _card;
  float _above = 0;        // how far something stands out over the card
  float _leastHeight = 0;  // of a card with a list
  float _fullHeight = 0;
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

}  // namespace game
