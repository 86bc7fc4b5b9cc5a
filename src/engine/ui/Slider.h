#pragma once

#include "engine/ui/InterfacePart.h"
#include "engine/ui/Rectangle.h"

namespace engine {

/// A value from 0 to 1, shown as a bar whose right edge moves.
class Slider : public InterfacePart {
 public:
  Ref<Rectangle> bar;  // its left edge stays where it is; its width shows the value
  float shortest = 0;  // least width of the bar, so that its round ends stay round

  static void Describe(Fields<Slider>& fields);
  void OnCreated() override { SetValue(_value); }

  float Value() const { return _value; }
  void SetValue(float value);

  void Join(CanvasEntry&) override {}
  bool TakeChange() override;

 private:
  void Show();
  float _value = 0;
  float _knownWidth = -1;
};

}  // namespace engine
