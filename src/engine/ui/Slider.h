#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

/// A value from 0 to 1, shown as a bar whose right edge moves, and set with a finger unless it is only to be read.
class Slider : public TouchTarget {
 public:
  Ref<Rectangle> bar;  // stretched from the left edge
  Ref<Rectangle> handle;
  bool isReadOnly = true;
  float shortest = 0;  // of the bar, so that round ends stay round
  Event<float> onChanged;

  static void Describe(Fields<Slider>& fields);
  void OnCreated() override { SetValue(_value); }

  float Value() const { return _value; }
  void SetValue(float value);

  void Join(CanvasEntry& entry) override;
  bool TakeChange() override;
  void OnPressed(vec2 pixel) override { OnMoved(pixel, true); }
  void OnMoved(vec2 pixel, bool isInside) override;

 private:
  void Show();
  float _value = 0;
  float _knownWidth = -1;
};

}  // namespace engine
