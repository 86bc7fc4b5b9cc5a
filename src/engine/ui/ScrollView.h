#pragma once

#include "engine/base/Event.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// Moves its content up and down under a finger. Its own rectangle is the viewport (mostly with a Mask).
class ScrollView : public TouchTarget {
 public:
  Ref<Rectangle> content;
  Ref<Rectangle> thumb;  // shows which part is seen

  /// Raised after each movement, whatever caused it.
  Event<> onScrolled;

  static void Describe(Fields<ScrollView>& fields);
  void OnUpdate() override;

  /// How far the content has been moved on from its start, in canvas units.
  float Offset() const;
  void SetOffset(float offset);
  float LargestOffset() const;
  /// Moves as little as needed to show all of a widget inside the content.
  void Show(const Rectangle& item);
  void Stop() { _speed = 0; }

  bool TakesOver(vec2 from, vec2 to) override;
  void OnPressedInside() override { Stop(); }
  void OnPressed(vec2 pixel) override;
  void OnDragged(vec2 pixel, bool isInside) override;
  void OnReleased(vec2, bool) override { _isDragged = false; }
  void OnTouchLost() override { _isDragged = false; }
  void OnDisabled() override;

 private:
  float ToUnits(float pixels) const;
  void Move(float offset);
  void ShowThumb();

  bool _isDragged = false;
  float _dragStart = 0, _offsetAtStart = 0;
  float _speed = 0;  // canvas units a second
  float _lastOffset = 0, _lastLargest = -1;
};

}  // namespace engine
