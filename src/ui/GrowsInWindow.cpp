#include "ui/GrowsInWindow.h"

#include <algorithm>

#include "engine/ui/Canvas.h"

namespace game {

namespace {

constexpr float kAboveAndBelow = 254;  // the balances over a card, and the cross below it

}  // namespace

void GrowsInWindow::Describe(engine::Fields<GrowsInWindow>& fields) {
  using T = GrowsInWindow;
  fields.Add<&T::_card>("card").Add<&T::_above>("above").Add<&T::_leastHeight>("leastHeight");
}

void GrowsInWindow::Fit() {
  const engine::Canvas& canvas = *GetNode().GetAbove<engine::Canvas>();
  const engine::vec2 window = canvas.GetNode().Need<engine::Rectangle>().Size();
  const float height = _leastHeight > 0 ? _leastHeight : _card->Size().y;
  const engine::vec2 needed(engine::Canvas::kReference.x, height + 2 * (kAboveAndBelow + _above));
  const float room = std::min(window.x / needed.x, window.y / needed.y);
  const float growth = std::clamp(engine::Canvas::kReadableFactor / canvas.Factor(), 1.0f, std::max(room, 1.0f));
  if (_leastHeight > 0) {
    _card->size.y = std::clamp(window.y / growth - 2 * kAboveAndBelow, _leastHeight, _fullHeight);
  }
  if (GetNode().LocalScale().x == growth) return;
  GetNode().SetLocalScale(growth);
  GetNode().Need<engine::Rectangle>().size = window * (1 / growth - 1);  // it still ends where the window ends
}

void BubbleInWindow::Fit() {
  const float growth = std::max(engine::Canvas::kReadableFactor / GetNode().GetAbove<engine::Canvas>()->Factor(), 1.0f);
  if (GetNode().LocalScale().x != growth) GetNode().SetLocalScale(growth);
}

}  // namespace game
