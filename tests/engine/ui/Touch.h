#pragma once

#include "engine/App.h"
#include "engine/input/Pointer.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace tests {

/// A widget of this size, in the middle of its parent unless `position` moves it.
template <class T>
T& AddWidget(engine::Node& parent, std::string name, engine::vec2 size, engine::vec2 position = engine::vec2(0)) {
  auto node = std::make_unique<engine::Node>(std::move(name));
  auto& rectangle = node->Add<engine::Rectangle>();
  rectangle.size = size;
  rectangle.SetPosition(position);
  if constexpr (!std::is_same_v<T, engine::Rectangle>) node->Add<T>();
  return *parent.Add(std::move(node)).template Get<T>();
}

/// The pixel under a place of the screen's canvas, seen from its middle.
inline engine::vec2 PixelAt(engine::vec2 place) {
  const engine::App& app = engine::App::Get();
  const engine::vec2 window(app.renderer.Width(), app.renderer.Height());
  return window / 2.0f +
         place * std::min(window.x / engine::Canvas::kReference.x, window.y / engine::Canvas::kReference.y);
}

inline void Push(engine::Pointer::Event::Kind kind, engine::vec2 place) {
  engine::App::Get().pointer.Push({kind, PixelAt(place)});
  engine::App::Get().Step();
}
inline void Press(engine::vec2 place) { Push(engine::Pointer::Event::Kind::Down, place); }
inline void Move(engine::vec2 place) { Push(engine::Pointer::Event::Kind::Move, place); }
inline void Release(engine::vec2 place) { Push(engine::Pointer::Event::Kind::Up, place); }
inline void Tap(engine::vec2 place) {
  Press(place);
  Release(place);
}

}  // namespace tests
