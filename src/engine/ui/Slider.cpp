/*
 * Shows a value by the width of a bar, and fits the bar again when the slider's own width changes.
 */
#include "engine/ui/Slider.h"

#include <algorithm>

namespace engine {

void Slider::Describe(Fields<Slider>& fields) {
  fields.Add<&Slider::bar>("bar").Add<&Slider::shortest>("shortest").Add<&Slider::_value>("value");
}

bool Slider::TakeChange() {
  const bool hasChanged = TakeChangeOf(GetNode().Need<Rectangle>().Size().x, _knownWidth);
  if (hasChanged) Show();
  return hasChanged;
}

void Slider::SetValue(float value) {
  _value = std::clamp(value, 0.0f, 1.0f);
  Show();
}

void Slider::Show() {
  if (!bar) return;
  const float left = bar->LowerLeftInset().x;
  // The gap on the left is repeated on the right: width 200 and gap 5 leave 190, so a value of 0.5
  // gives 95.
  const float inside = GetNode().Need<Rectangle>().Size().x - 2 * std::max(left, 0.0f);
  bar->GetNode().SetActive(_value > 0);
  bar->SetWidth(std::max(inside * _value, shortest));
  // Follows SetWidth because it needs the new size to keep the left edge in place.
  bar->SetPosition({left + bar->size.x * bar->pivot.x, bar->Position().y});
}

}  // namespace engine
