/*
 * Orders the canvases, lays them out and leads each touch to a target. `_canvases` runs from back
 * to front for drawing and is searched in reverse for touches, while `_outerFirst` serves the
 * layout. A press picks the frontmost target, which `_pressed` holds until release or loss;
 * meanwhile a target around it may take the touch over. Callbacks run after the shared state has
 * been updated, and `_pressed` is checked again after them, since they may change it.
 */
#include "engine/ui/Interface.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/assets/Assets.h"
#include "engine/input/Pointer.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Hooks.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

Interface::Interface() = default;
Interface::~Interface() = default;

engine::Fonts& Interface::Fonts() {
  if (!_fonts) _fonts = std::make_unique<engine::Fonts>(App::Get().assets.Folder() / "fonts");
  return *_fonts;
}

vec4 Interface::SafeArea() const { return {0, 0, App::Get().renderer.Width(), App::Get().renderer.Height()}; }

// --- Canvases ---

void Interface::Add(Canvas& canvas) {
  _canvases.push_back(&canvas);
  _isSorted = false;
}

void Interface::Remove(Canvas& canvas) {
  std::erase(_canvases, &canvas);
  std::erase(_outerFirst, &canvas);
  // The renderer holds a pointer to the canvas's layer, which must not outlive the canvas.
  std::erase(App::Get().renderer.canvases, &canvas._layer);
}

void Interface::Sort() {
  // Comparing with the orders of the last sort notices an `order` that was changed directly.
  const bool isSame = _isSorted && std::ranges::equal(_canvases, _orders, {}, &Canvas::order);
  if (isSame) return;
  std::ranges::stable_sort(_canvases, {},
                           [](const Canvas* canvas) { return std::pair(!canvas->isInWorld, canvas->order); });
  _orders.clear();
  auto& layers = App::Get().renderer.canvases;
  layers.clear();
  for (const Canvas* canvas : _canvases) {
    _orders.push_back(canvas->order);
    layers.push_back(&canvas->_layer);
  }
  std::vector<std::pair<int, Canvas*>> depths;
  for (Canvas* canvas : _canvases) depths.emplace_back(canvas->Depth(), canvas);
  // An outer canvas sets the size and place of a nested one, so it must be laid out first.
  std::ranges::stable_sort(depths, {}, &std::pair<int, Canvas*>::first);
  _outerFirst.clear();
  for (const auto& [depth, canvas] : depths) _outerFirst.push_back(canvas);
  _isSorted = true;
}

void Interface::LayOut() {
  Sort();
  Renderer& renderer = App::Get().renderer;
  for (Canvas* canvas : _outerFirst) {
    if (canvas->_wasShrunkAway && canvas->IsShrunkAway()) continue;
    if (!canvas->isInWorld || renderer.IsNearPicture(canvas->GetNode())) canvas->LayOut();
  }
}

void Interface::LayOutNow(const Node& node) {
  std::vector<Canvas*> above;
  for (const Node* place = &node; place; place = place->Parent()) {
    if (Canvas* canvas = place->Get<Canvas>()) above.push_back(canvas);
  }
  // Collected from the node upwards, hence run in reverse: outermost first.
  for (auto canvas = above.rbegin(); canvas != above.rend(); ++canvas) (*canvas)->LayOut();
}

// --- Touches ---

namespace {

template <class Call>
void Tell(TouchTarget& target, const char* what, Call call) {
  Hooks::Call(target, what, [&](Component&) { call(target); });
}

/// The nearest touch target around this one.
TouchTarget* TargetAround(const TouchTarget& target) {
  const Node* parent = target.GetNode().Parent();
  return parent ? parent->GetAbove<TouchTarget>() : nullptr;
}

}  // namespace

void Interface::HandleTouches() {
  for (const Pointer::Event& event : App::Get().pointer.TakeEvents()) {
    switch (event.kind) {
      case Pointer::Event::Kind::Down: Press(event.position); break;
      case Pointer::Event::Kind::Move: Move(event.position); break;
      case Pointer::Event::Kind::Up: Release(event.position); break;
    }
  }
}

TouchHit Interface::TargetAt(vec2 pixel) const {
  for (auto canvas = _canvases.rbegin(); canvas != _canvases.rend(); ++canvas) {
    if (const TouchHit hit = (*canvas)->TargetAt(pixel); hit.target) return hit;
  }
  return {};
}

vec2 Interface::ToLocal(const Node& node, vec2 pixel) const {
  const Canvas* canvas = node.GetAbove<Canvas>();
  return canvas ? vec2(node.ToLocal(canvas->PixelToWorld(pixel))) : pixel;
}

bool Interface::IsStillOver(const TouchTarget& target, vec2 pixel) const {
  // The target must also be the frontmost hit, so a touch counts as outside once something else
  // covers it.
  const TouchHit hit = TargetAt(pixel);
  return hit.target == &target && hit.isInteractable;
}

void Interface::Press(vec2 pixel) {
  // A press that is still held is ended first, so that its target hears of the loss.
  LoseTouch();
  Sort();
  const TouchHit hit = TargetAt(pixel);
  // Raised with null too, when the touch hits nothing.
  onPressed.Raise(hit.target);
  if (!hit.target || !hit.isInteractable) return;
  _pressed = hit.target;
  _pressedAt = pixel;
  for (TouchTarget* around = TargetAround(*hit.target); around; around = TargetAround(*around)) {
    Tell(*around, "OnPressedInside", [](TouchTarget& t) { t.OnPressedInside(); });
  }
  if (_pressed) Hold(*_pressed, pixel);
}

void Interface::Hold(TouchTarget& target, vec2 pixel) {
  _pressed = target;
  target._isHeld = true;
  Tell(target, "OnPressed", [&](TouchTarget& t) { t.OnPressed(pixel); });
}

void Interface::HandOver(TouchTarget& target) {
  if (!_pressed || _pressed == &target) return;
  LoseTouch();
  // The new target gets the place where the touch began, not where the finger is now.
  Hold(target, _pressedAt);
}

Ref<TouchTarget> Interface::LetGo() {
  if (_pressed) _pressed->_isHeld = false;
  // Empties `_pressed` before the caller tells the old target, so a callback finds no touch held.
  return std::exchange(_pressed, nullptr);
}

void Interface::Move(vec2 pixel) {
  if (!_pressed || !_pressed->IsActive()) return;
  // From the inside out: the nearest target that wants the touch gets it.
  for (TouchTarget* around = TargetAround(*_pressed); around; around = TargetAround(*around)) {
    if (!around->TakesOver(_pressedAt, pixel)) continue;
    LoseTouch();
    Hold(*around, _pressedAt);
    break;
  }
  if (!_pressed) return;
  const bool isInside = IsStillOver(*_pressed, pixel);
  Tell(*_pressed, "OnDragged", [&](TouchTarget& t) { t.OnDragged(pixel, isInside); });
}

void Interface::Release(vec2 pixel) {
  // Must come before `LetGo`: while the target is held, its touch area is enlarged, and a finger
  // near the edge still counts as inside.
  const bool isInside = _pressed && IsStillOver(*_pressed, pixel);
  const Ref<TouchTarget> pressed = LetGo();
  if (!pressed || !pressed->IsActive()) return;
  Tell(*pressed, "OnReleased", [&](TouchTarget& t) { t.OnReleased(pixel, isInside); });
}

void Interface::LoseTouch() {
  const Ref<TouchTarget> pressed = LetGo();
  if (pressed && pressed->IsActive()) Tell(*pressed, "OnTouchLost", [](TouchTarget& t) { t.OnTouchLost(); });
}

}  // namespace engine
