#include "engine/ui/Slider.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"

namespace engine {

void Slider::Describe(Fields<Slider>& fields) {
  fields.Inherit<TouchTarget>().Add<&Slider::bar>("bar").Add<&Slider::handle>("handle");
  fields.Add<&Slider::isReadOnly>("isReadOnly").Add<&Slider::shortest>("shortest").Add<&Slider::_value>("value");
}

void Slider::Join(CanvasEntry& entry) {
  if (!isReadOnly) TouchTarget::Join(entry);
}

bool Slider::TakeChange() {
  const bool hasChanged = TakeChangeOf(GetNode().Need<Rectangle>().Size().x, _knownWidth);
  if (hasChanged) Show();
  return hasChanged;
}

void Slider::SetValue(float value) {
  value = std::clamp(value, 0.0f, 1.0f);
  const bool hasChanged = value != _value;
  _value = value;
  Show();
  if (hasChanged) onChanged.Raise(_value);
}

void Slider::Show() {
  const float width = GetNode().Need<Rectangle>().Size().x;
  if (bar) {
    const float inside = width - 2 * std::max(bar->LowerLeftInset().x, 0.0f);
    bar->GetNode().SetActive(_value > 0);
    const float left = bar->LowerLeftInset().x;
    bar->SetWidth(std::max(inside * _value, shortest));
    bar->SetPosition({left + bar->size.x * bar->pivot.x, bar->Position().y});
  }
  if (handle) handle->SetPosition({width * _value, handle->Position().y});
}

void Slider::OnMoved(vec2 pixel, bool) {
  const Rectangle& rectangle = GetNode().Need<Rectangle>();
  const vec2 point = App::Get().interface.ToLocal(GetNode(), pixel);
  SetValue((point.x - rectangle.Corner().x) / std::max(rectangle.Size().x, 1.0f));
}

}  // namespace engine
